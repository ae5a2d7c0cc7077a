#pragma once
// Presents the tutorial's rewards page by page: after the first race a case with a superstar and items to upgrade her,
// after the league trials all others. The tutorial's file says what is shown; the player receives it with the reply to
// the last page's report.
#include "game/shell/screens/UIScreen.h"

namespace engine {
class Image;
class Label;
} // namespace engine

struct FTUERewardData;
struct FTUEStageRewardData;
struct ShownReward;

class FTUERewardHandler : public UIScreen {
public:
    enum class ePages : int { superstarPack, lootbox, unlock, training, ignisia, upgrade, preregistration, phiskit };

    engine::Ref<engine::Object> m_page;                       // all that is shown
    engine::Ref<engine::Object> m_superStarPack, m_packWords; // the second is a text about the case's superstar
    engine::Ref<engine::Image> m_case;
    engine::Ref<engine::Object> m_rewardItemHolder, m_rewardObject;
    engine::Ref<engine::Label> m_headerText, m_descriptionText;
    engine::Ref<engine::Label> m_continueButtonText;
    MORE_FIELDS(UIScreen, m_page, m_superStarPack, m_packWords, m_case, m_rewardItemHolder, m_rewardObject,
                m_headerText, m_descriptionText, m_continueButtonText)
    MORE_HANDLERS(UIScreen, OncontinueClick)

    ePages m_currentPage = ePages::superstarPack;
    std::string m_charId; // the superstar among the rewards
    bool isShown = false; // the superstar was presented

    void SetRewards();
    void ChangeState(ePages page);
    void OncontinueClick();
    void SetStatus(int stage);

    void OnEnable() override;

private:
    ePages ChooseFirstRacePage();
    void AddReward(const ShownReward& reward);
    void ShowPage(ePages page);
    void OpenCase();
    void IntroduceSuperstar();
    void OnSuccess(const FTUERewardData& reply);

    const FTUEStageRewardData* data = nullptr; // owned by FTUEManager
    bool m_isReporting = false;
};
