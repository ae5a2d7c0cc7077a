#pragma once
// What is drawn in a scene. Renderers follow their object's pose; on a moving body they are drawn
// between its last two poses. All work without a window and then draw nothing.
#include "Mesh.h"
#include "Picture.h"
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {

// Names of layers, each a bit of a camera's mask.
enum class Layer { World = 0, Interface = 5, Minimap = 8, Stage = 9 };

// A material's values for one slot of a renderer.
struct Material {
    Colour colour{1, 1, 1, 1}; // multiplies the vertices' colours
    PictureRef picture;
    Vec2 offset{0, 0};
};

class Drawn; // a renderer's counterpart in the 3D library

class Renderer : public Component {
public:
    bool m_isVisible = true;
    int m_layer = static_cast<int>(Layer::World);
    int m_order = 0; // higher is drawn later, for see-through things
    bool m_hasShadow = true;
    Material m_material; // its own copy
    FIELDS(("visible", m_isVisible), ("layer", m_layer), ("order", m_order), ("shadow", m_hasShadow))

    void OnEnable() override;
    void OnDisable() override;
    virtual std::shared_ptr<Drawn> MakeDrawn() = 0; // called when it is first drawn
    std::shared_ptr<Drawn> m_drawn;
};

class MeshRenderer : public Renderer {
public:
    // The far mesh, if there is one, takes over beyond this distance from the camera.
    void SetMesh(MeshRef near, MeshRef far = {}, float farDistance = 22);
    const MeshRef& GetMesh() const { return m_near; }
    std::shared_ptr<Drawn> MakeDrawn() override;

    MeshRef m_near, m_far;
    float m_farDistance = 22;
    int m_version = 0; // counts changes of the mesh
};

// A jointed figure in one batch: each of the mesh's bones is an object, anywhere below or beside this one. A hidden
// object's part is not drawn.
class FigureRenderer : public MeshRenderer {
public:
    std::vector<Ref<Object>> m_bones;
};

class Sprite : public Renderer { // a picture in the world that faces the camera
public:
    Vec2 m_size{1, 1};
    std::shared_ptr<Drawn> MakeDrawn() override;
};

class WorldText : public Renderer {
public:
    std::string m_text;
    float m_size = 0.5f;       // metres
    bool m_facesCamera = true; // else it stands as its object does, to be read along z
    bool m_isOnTop = false;    // nothing that stands before it hides it
    std::shared_ptr<Drawn> MakeDrawn() override;
};

class LineRenderer : public Renderer {
public:
    std::vector<Vec3> m_points; // in the world
    float m_width = 0.2f;
    bool m_isLoop = false;
    std::shared_ptr<Drawn> MakeDrawn() override;
};

class Trail : public Renderer {
public:
    float m_lifetime = 0; // seconds; 0 leaves no marks
    float m_width = 0.2f;
    bool m_isFlat =
        false; // lies along its object's right, as marks on the ground do; else it glows and faces the camera
    void Clear();
    int m_clears = 0;
    std::shared_ptr<Drawn> MakeDrawn() override;
};

// How particles look, move and are emitted.
struct ParticleLook {
    std::string surface = "puff"; // "puff", "spark" or "glow"
    Colour start, end{1, 1, 1, 0};
    float lifeLow = 0.3f, lifeHigh = 0.6f;
    float speedLow = 1, speedHigh = 3, angle = 20; // about the object's up
    float startSize = 0.2f, growth = 0;            // metres, metres a second
    Vec3 pull{0, 0, 0};                            // acceleration
    float rate = 30;                               // a second
    float rateOverDistance = 0;                    // a metre
    int burst = 0;                                 // emitted at once by Play
    int most = 100;
    float seconds = 0; // emits that long when it does not loop
    bool isLooping = true;
    bool isInWorld = true; // particles stay behind when the object moves
};

class Particles : public Renderer { // plays when it is activated
public:
    ParticleLook m_look;
    bool m_playsOnEnable = true;
    bool m_isEmitting = true;
    void Play();
    void Stop();            // living ones die out
    bool IsPlaying() const; // until the last one has died
    void OnEnable() override;
    void OnDisable() override;
    std::shared_ptr<Drawn> MakeDrawn() override;

    double m_startedAt = -1, m_endsAt = -1;
    int m_plays = 0;
};

class Light : public Component { // a lamp; the sun belongs to the Mood
public:
    Colour m_colour; // its alpha is the strength, also above 1
    float m_range = 10;
    void OnEnable() override;
    void OnDisable() override;
};

// Sky, sun, fog and the light from above and below: one for the scene that shows.
struct Mood {
    Vec3 toSun{0.3f, 0.3f, 0.9f};
    Colour sun, skyTop, skyHorizon, skyGlow;
    Colour fromSky, fromGround, rim; // light from above, from below and along the edges; alpha is its strength
    float sunStrength = 1, fogDensity = 0.002f, grain = 1;
    float stars = 0, clouds = 1;
    float shadowSpan = 70; // metres before the camera; 0 = no shadow
    bool operator==(const Mood&) const = default;
};
void SetMood(const Mood& mood);
const Mood& GetMood();

} // namespace engine
