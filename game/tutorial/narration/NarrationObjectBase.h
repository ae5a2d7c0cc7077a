#pragma once
// Shows a dialogue line by line: the speaker's picture is bright, the other one darker.
#include "NarrationData.h"
#include "engine/core/Component.h"

namespace engine {
class Image;
class Label;
} // namespace engine

class NarrationObjectBase : public engine::Component {
public:
    engine::Ref<engine::Object> m_templateBg;
    engine::Maybe<engine::Image> m_npc_1, m_npc_2, m_centerImage;
    engine::Ref<engine::Label> m_dialogueText, m_speaker;
    FIELDS(m_templateBg, m_npc_1, m_npc_2, m_centerImage, m_dialogueText, m_speaker)
    HANDLERS(OnClick_Continue, OnClick_Skip)

    bool m_actionProcess = false; // an entry is playing

    void StartNarration(const NarrationInfo& entry);
    void OnClick_Continue();
    void OnClick_Skip();

private:
    engine::Routine Tell(NarrationInfo entry);
    void ShowLine(const NarrationInfo& entry, const NarrationDialogue& line);

    bool m_continueClick = false;
};
