#pragma once
// The home screen's button of the season. Grey until the player's level opens it.
#include "engine/core/Component.h"
#include "engine/core/DateTime.h"
#include "engine/core/Fields.h"

namespace engine {
class Icon;
class Label;
} // namespace engine

class SeasonButtonScript : public engine::Component {
public:
    engine::Ref<engine::Icon> m_toBeGreyed;
    engine::Ref<engine::Object> m_Badge; // something can be claimed
    engine::Maybe<engine::Object> m_lock;
    engine::Ref<engine::Label> timerTxt;
    FIELDS(m_toBeGreyed, m_Badge, m_lock, timerTxt)
    HANDLERS(OnBtnClicked)

    void OnBtnClicked();
    void OnEnable() override;
    void OnDisable() override { CancelInvoke(); }

    static std::string GetTimeRemainingText(engine::TimeSpan t);
    static bool IsRewardWaiting(); // on a tier that is reached
    static bool IsChallengeWaiting();

private:
    void ShowLock();
    void ShowBadge(const std::string& = {});
    void ShowTime();
};
