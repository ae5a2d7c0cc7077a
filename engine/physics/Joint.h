#pragma once
// Joins two bodies at a point with limited turning: the limbs of a fallen rider. Joined bodies don't touch.
#include "Body.h"

namespace engine {

class Joint : public Component { // on the object of the one body
public:
    Ref<Body> m_other;
    Vec3 m_anchor{0}; // local to this object, as is the limb's length
    Vec3 m_axis{0, 1, 0};
    float m_swing = 45, m_twist = 20; // degrees off that axis, and about it

    void OnEnable() override;
    void OnDisable() override;

    struct Link;
    std::shared_ptr<Link> m_link;
};

} // namespace engine
