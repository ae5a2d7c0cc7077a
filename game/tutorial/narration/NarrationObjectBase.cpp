#include "NarrationObjectBase.h"

#include "NarrationSystem.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Tween.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/content/AssetDataManager.h"
#include "game/shell/LocalizationUtility.h"

#include <limits>

using namespace engine;

REGISTER_COMPONENT(NarrationObjectBase)

namespace {

void ShowPicture(const Maybe<Image>& image, const std::string& id) {
    if (image) image->m_picture = AssetDataManager::GetSprite(id, TextureTypes::NarrationImages).picture;
}

void SetSpeaking(const Maybe<Image>& image, bool isSpeaking) {
    constexpr float Listening = 0.94f;
    if (!image) return;
    image->m_colour = isSpeaking ? Colour{} : Hex(0x6E6494);
    Tween::Cancel(image->GetObject());
    Tween::Scale(image->GetObject(), Vec2(isSpeaking ? 1 : Listening), 0.15, {.ease = Ease::OutQuad});
}

} // namespace

void NarrationObjectBase::StartNarration(const NarrationInfo& entry) {
    m_actionProcess = true;
    StartRoutine(Tell(entry));
}

Routine NarrationObjectBase::Tell(NarrationInfo entry) {
    const Ref<NarrationSystem> system = NarrationSystem::Instance;
    system->m_currentnarrationDialogue = 0;
    for (const NarrationDialogue& line : entry.m_dialogue) {
        m_continueClick = false;
        ShowLine(entry, line);
        const double end = line.m_autoContinue ? GetWorld().m_time + static_cast<double>(entry.m_dialogueDelay)
                                               : std::numeric_limits<double>::max();
        co_await Until([this, end] { return m_continueClick || GetWorld().m_time >= end; });
        ++system->m_currentnarrationDialogue;
    }
    m_actionProcess = false;
}

void NarrationObjectBase::ShowLine(const NarrationInfo& entry, const NarrationDialogue& line) {
    const bool isRight = line.m_isRightAligned;
    m_templateBg->SetActive(!entry.m_disableBG);
    ShowPicture(m_npc_1, entry.m_npcName_1);
    ShowPicture(m_npc_2, entry.m_npcName_2);
    ShowPicture(m_centerImage, entry.m_centerImage);
    SetSpeaking(m_npc_1, !isRight);
    SetSpeaking(m_npc_2, isRight);
    m_speaker->m_align = m_dialogueText->m_align = isRight ? Align::Right : Align::Left;
    m_speaker->SetTerm(isRight ? entry.m_npcName_2 : entry.m_npcName_1);
    m_dialogueText->SetTerm(line.m_dialogue);
}

void NarrationObjectBase::OnClick_Continue() {
    m_continueClick = true;
    AnalyticsHandlerHelper::Button_Clicked("Continue");
}

void NarrationObjectBase::OnClick_Skip() {
    StopAllRoutines();
    m_actionProcess = false;
    NarrationSystem::Instance->StopNarration(true);
    AnalyticsHandlerHelper::Button_Clicked(LocalizationUtility::GetTermValue("NARRATION_SKIP"));
}
