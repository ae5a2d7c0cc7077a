#pragma once
// The window and everything drawn in it. Headless runs have none: callers ask Current first.
#include "Picture.h"

#include <memory>
#include <string>

namespace engine {

struct View;

class Stage {
public:
    Stage(const std::string& title, int width, int height); // throws with one clear sentence: no display, no OpenGL
    ~Stage();
    static Stage* Current();

    // Reads the window's events into Input, Canvas and World (focus, pause); false when it was closed.
    bool ReadEvents();
    void Draw(); // brings all renderers, cameras and the interface up to date and shows the picture
    void SavePicture(const std::string& file);
    void Resize(int width, int height); // the picture's size after the window's

    // A picture's texture as the interface's draw lists want it, uploaded at the first call. 0 when it is still to be
    // drawn, or too many were uploaded in this frame: ask again in the next one.
    std::uint64_t TextureOf(const Picture& picture, bool isGrey = false);

    struct Counts {
        std::size_t batches = 0, triangles = 0;
        std::size_t uploads = 0; // meshes, pictures and renderers that the graphics memory holds
        double milliseconds = 0; // of the last Draw
    };
    Counts GetCounts() const;
    void SetRenderScale(float scale); // of the 3D picture; the interface stays full size
    void SetQuality(int preset);      // 0 or 1; 0 has no shadows, plain shading and no post-processing
    void SetPostProcessing(bool isOn);
    void SetVSync(int refreshes);       // screen refreshes for each frame; 0: the application keeps the pace
    void SetTextureLimit(int halvings); // halves the sides of pictures uploaded from now on, this many times

    const View& FindView(int layer) const; // of the camera that shows it

private:
    struct Inner;
    std::unique_ptr<Inner> m_inner;
};

} // namespace engine
