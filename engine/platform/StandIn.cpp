/*
 * Delays a callback by hanging it on an object of its own in the world.
 */
#include "StandIn.h"

#include "engine/core/World.h"

namespace engine {

namespace {

class LateAnswer : public Component {
public:
    std::function<void()> m_answer;
    void Give() {
        GetWorld().Destroy(&GetObject());
        m_answer();
    }
};

} // namespace

void AnswerLater(double seconds, std::function<void()> answer) {
    Object& object = World::Get().NewObject("LateAnswer");
    // A scene change could otherwise take the object away, and the answer would never come.
    World::Get().KeepAcrossScenes(object);
    auto& late = object.Add<LateAnswer>();
    late.m_answer = std::move(answer);
    late.Invoke(&LateAnswer::Give, seconds);
}

} // namespace engine
