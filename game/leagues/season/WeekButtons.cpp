#include "WeekButtons.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/shell/LocalizationUtility.h"

using namespace engine;

REGISTER_COMPONENT(WeekButtons)

void WeekButtons::Show(const State& state) {
    if (state.week == 0) btnText->SetTerm("CHALLENGE_TODAY");
    else btnText->SetText(Format(LocalizationUtility::GetTermValue("CHALLENGE_WEEK"), {state.week}));
    progressText->SetText(std::to_string(state.completed) + "/" + std::to_string(state.total));
    progressText->GetObject().SetActive(!state.isLocked);
    lockImage->SetActive(state.isLocked);
    badge->SetActive(state.isWaiting);
}
