#pragma once
// A challenge on a card: how far it is, what it brings, and what to do next. "Prefabs/ChallengeItem" in a layout.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <memory>

namespace engine {
class Button;
class Label;
class Shape;
} // namespace engine

class RewardRow;
struct Challenge;

class ChallengeItem : public engine::Component {
public:
    engine::Ref<engine::Label> m_nameText, discription_Text, m_dayText, mCurrentProgress, currentEarn_Text;
    engine::Ref<engine::Shape> progressFiller;
    engine::Ref<RewardRow> m_rewards;
    // Only one is shown; the gold one says that the challenge needs the season pass.
    engine::Ref<engine::Object> goButtonObject, claimedButtonObject, goldButtonObject;
    engine::Ref<engine::Button> collectButtonObject;
    FIELDS(m_nameText, discription_Text, m_dayText, mCurrentProgress, currentEarn_Text, progressFiller, m_rewards,
           goButtonObject, claimedButtonObject, goldButtonObject, collectButtonObject)
    HANDLERS(Collect, Go)

    void Init(const std::shared_ptr<Challenge>& aChallenge, bool showsGain);
    void Refresh();
    void Collect();
    void Go();

private:
    std::shared_ptr<Challenge> m_challenge;
    bool m_isWaiting = false; // for the claim's answer
};
