#pragma once
// What a body is told when it touches something.
#include "engine/core/Life.h"
#include "engine/core/Transform.h"

#include <vector>

namespace engine {

class Body;
class Collider;

struct ContactPoint {
    Vec3 point{0}, normal{0, 1, 0}; // toward the one that is told
    float impulse = 0;
};

struct Contact {
    Ref<Collider> collider, mine;     // the other's and one's own
    Ref<Body> body;                   // the other's; none for fixed things
    int layer = -1;                   // the other's
    std::vector<ContactPoint> points; // none at an end, nor for triggers
    Vec3 relativeVelocity{0};         // of the other one, before they touched
};

// For components that want to hear of contacts, on the body's object, or on the collider's if that has no body. They
// hear of a pair once however many points and blocks touch, after the physics step. When one of two that touch is
// switched off or destroyed, the other one is told the end.
class ContactListener {
public:
    virtual ~ContactListener() = default;
    virtual void OnContactBegin(const Contact&) {}
    virtual void OnContactStay(const Contact&) {}
    virtual void OnContactEnd(const Contact&) {}
    virtual void OnTriggerEnter(const Contact&) {}
    virtual void OnTriggerExit(const Contact&) {}
};

} // namespace engine
