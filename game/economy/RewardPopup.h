#pragma once
// What the player has just received. A new superstar is introduced next.
#include "game/shell/popups/UiPopup.h"

#include <vector>

struct RewardItem;
struct ShownReward;
class RewardRow;

class RewardPopup : public UiPopup {
public:
    engine::Ref<RewardRow> rewardParent;
    std::vector<engine::Ref<engine::Label>> _TextButtonList;
    MORE_FIELDS(UiPopup, rewardParent, _TextButtonList)
    MORE_HANDLERS(UiPopup, OnCliclck_Continue)

    // Closes itself when the reward has race cases, which have their own screen, unless `showLootboxReward` is set.
    static void Show(const RewardItem& reward, int multiplier = 1, bool showLootboxReward = false,
                     std::function<void()> onClosed = {});
    void SetReward(const RewardItem& reward, int multiplier, bool showLootboxReward);
    void SetButtonText(const std::string& text1, const std::string& text2 = {}); // empty ones leave their labels
    virtual void OnCliclck_Continue(int aNumber);

protected:
    // The new superstar, else what became of one that the player has already.
    void ShowNewSuperstar();

    std::string m_rewardSuperStar; // id
    std::string m_newSuperstar;    // id; the last reply may be another one when the popup is closed
};
