#pragma once
// Plays the story's dialogues over the menus, one at a time.
#include "NarrationData.h"
#include "engine/core/Component.h"

#include <functional>

class NarrationObjectBase;

class NarrationSystem : public engine::Component {
public:
    static inline engine::Ref<NarrationSystem> Instance;
    using Result = std::function<void(bool isCompleted, bool isSkipped)>;

    // One for each kind of entry: one character, two, and two with a picture.
    std::vector<engine::Ref<NarrationObjectBase>> m_templates;
    FIELDS(m_templates)

    // An unknown id calls back (false, false) at once. A dialogue that still plays is ended first.
    void StartNarration(const std::string& id, Result callback = {});
    void StopNarration(bool isSkipped);
    bool IsPlaying() const { return !m_currentNarrationId.empty(); }

    std::string m_currentNarrationId;
    int m_currentnarrationDialogue = 0; // line of the current entry

    void OnCreate() override;
    void OnDisable() override;

private:
    engine::Routine Play(NarrationData narration);
    NarrationObjectBase* GetNarrationTemplate(eNarrationTemplateType type) const;
    void ManageTemplateDisplay(const NarrationObjectBase* shown);

    NarrationDataCollection m_narrationDataCollection;
    Result m_narrationResult;
};
