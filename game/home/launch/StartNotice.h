#pragma once
// The scene that tells, before the game starts, why it cannot, or what has become of the player's files.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Label;
}

class StartNotice : public engine::Component {
public:
    struct Message {
        std::string term;     // its text's key
        std::string detail{}; // as it is: a file, a reason
        bool isFinal = true;  // the game ends with it
    };
    static void Prepare(Message message); // then load the scene "StartNotice"

    engine::Ref<engine::Label> m_text, m_detail;
    FIELDS(m_text, m_detail)
    HANDLERS(GoOn)

    void GoOn(); // to the game, or out of it

    void OnStart() override;
};
