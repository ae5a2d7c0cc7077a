#pragma once
// A scene before the game's start that tells why it cannot start, or what happened to damaged files of the player.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Label;
}

class StartNotice : public engine::Component {
public:
    struct Message {
        std::string term;     // key of the text
        std::string detail{}; // not translated: a file, a reason
        bool isFinal = true;  // the game ends after it
    };
    static void Prepare(Message message); // then load the scene "StartNotice"

    engine::Ref<engine::Label> m_text, m_detail;
    FIELDS(m_text, m_detail)
    HANDLERS(GoOn)

    void GoOn(); // to the game, or ends it

    void OnStart() override;
};
