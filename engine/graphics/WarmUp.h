#pragma once
// Graphics drivers compile a surface's shaders when it is first drawn, which makes the game stutter. So each surface is
// drawn once, unseen, in the first frames after the start, when nothing moves yet. Portraits too.
#include "Drawing.h"
#include "Picture.h"

namespace engine {

class WarmUp {
public:
    WarmUp();
    ~WarmUp();
    bool Next();        // before each frame; false once all are done
    void Paint() const; // with the interface

private:
    class Speck;
    std::unique_ptr<Speck> m_speck;
    MeshRef m_rigid, m_jointed;
    PictureRef m_portrait;
    Ogre::SceneNode* m_node;
    std::size_t m_next = 0;
};

} // namespace engine
