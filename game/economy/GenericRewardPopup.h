#pragma once
// Shows what a purchase has brought.
#include "RewardPopup.h"

class GenericRewardPopup : public RewardPopup {
public:
    MORE_FIELDS(RewardPopup)
    MORE_HANDLERS(RewardPopup)

    // The source is where a new superstar came from, for analytics: "Store" or "Pre-registration".
    void ParseAndShowRewardItem(const RewardItem& slot_output, const std::string& superstarUnlockSource);
    void OnCliclck_Continue(int aNumber) override;

private:
    std::string superstarUnlockSourceForEvents;
};
