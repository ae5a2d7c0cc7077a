#pragma once
// The card of a campaign race: its objective, rewards and opponents.
#include "game/shell/popups/UiPopup.h"

class RaceModeSign;
class RewardRow;

class CampaignRaceInfoPopup : public UiPopup {
public:
    engine::Ref<RaceModeSign> m_raceModeSmallImage;
    engine::Ref<engine::Label> m_raceModeText, m_raceInfoText, m_ObjectiveText;
    engine::Ref<RewardRow> m_oneTimeRewardContainer, m_possibleRewardContainer;
    engine::Ref<engine::Object> m_possibleRewards;   // with their heading
    engine::Ref<engine::Object> m_opponentContainer; // its first child is copied for each
    MORE_FIELDS(UiPopup, m_raceModeSmallImage, m_raceModeText, m_raceInfoText, m_ObjectiveText,
                m_oneTimeRewardContainer, m_possibleRewardContainer, m_possibleRewards, m_opponentContainer)
    MORE_HANDLERS(UiPopup, ContinueButtonClicked)

    void Init(); // for the selected race, after each showing
    void ContinueButtonClicked();

private:
    void ShowOpponents();
};
