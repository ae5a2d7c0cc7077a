#include "NarrationSystem.h"

#include "NarrationObjectBase.h"
#include "engine/core/TemplateFile.h"
#include "engine/storage/GameFile.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/shell/screens/BackKeyHandler.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(NarrationSystem)

void NarrationSystem::OnCreate() {
    Instance = this;
    m_narrationDataCollection = ReadGameFile<NarrationDataCollection>("assets/narration.json");
    ManageTemplateDisplay(nullptr);
}

// When the menu is left during a dialogue, StopNarration is not called.
void NarrationSystem::OnDisable() {
    if (IsPlaying()) BackKeyHandler::IS_BACK_KEY_AVAILABLE = true;
}

void NarrationSystem::StartNarration(const std::string& id, Result callback) {
    const auto& all = m_narrationDataCollection.m_narrationData;
    const auto narration = std::ranges::find(all, id, &NarrationData::m_narrationId);
    if (narration == all.end()) {
        if (callback) callback(false, false);
        return;
    }
    if (IsPlaying()) StopNarration(true);
    m_currentNarrationId = id;
    m_narrationResult = std::move(callback);
    BackKeyHandler::IS_BACK_KEY_AVAILABLE = false;
    StartRoutine(Play(*narration));
}

Routine NarrationSystem::Play(NarrationData narration) {
    for (const NarrationInfo& entry : narration.m_narrationInfo) {
        const Ref<NarrationObjectBase> shown = GetNarrationTemplate(entry.m_narrationTemplateType);
        if (!shown) continue;
        ManageTemplateDisplay(shown);
        shown->StartNarration(entry);
        co_await Until([shown] { return !shown->m_actionProcess; });
    }
    StopNarration(false);
}

void NarrationSystem::StopNarration(bool isSkipped) {
    AnalyticsHandlerHelper::Campaign_Narration(m_currentNarrationId, std::to_string(m_currentnarrationDialogue),
                                               isSkipped ? "True" : "False");
    StopAllRoutines();
    ManageTemplateDisplay(nullptr);
    m_currentnarrationDialogue = 0;
    m_currentNarrationId.clear();
    if (const Result tell = std::exchange(m_narrationResult, {})) tell(true, isSkipped);
    BackKeyHandler::IS_BACK_KEY_AVAILABLE = !IsPlaying(); // the callback may have started the next one
}

NarrationObjectBase* NarrationSystem::GetNarrationTemplate(eNarrationTemplateType type) const {
    const auto index = static_cast<std::size_t>(type) - 1;
    return index < m_templates.size() ? m_templates[index].Get() : nullptr;
}

void NarrationSystem::ManageTemplateDisplay(const NarrationObjectBase* shown) {
    for (const auto& each : m_templates) each->GetObject().SetActive(each.Get() == shown);
}
