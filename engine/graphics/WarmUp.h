#pragma once
// Graphics drivers finish a surface's programs when it is first drawn, which takes long enough to be felt. So each
// is drawn once, unseen, in the first pictures after the start: nothing moves there yet. So are portraits.
#include "Drawing.h"
#include "Picture.h"

namespace engine {

class WarmUp {
public:
    WarmUp();
    ~WarmUp();
    bool Next();        // before each picture; false once all are done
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
