#include "UiPlayerProfileScreen.h"

#include "EnterNamePopup.h"
#include "LevelProgress.h"
#include "NameInput.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/platform/Device.h"
#include "engine/text/Text.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/content/AssetDataManager.h"
#include "game/content/rewards/RewardList.h"
#include "game/leagues/league/LeagueSystemManager.h"
#include "game/looks/SuperstarPortrait.h"
#include "game/progression/CharacterManager.h"
#include "game/records/PublicId.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/popups/ToastMessage.h"

using namespace engine;

REGISTER_COMPONENT(UiPlayerProfileScreen)

namespace {

const PlayerProfileAPIData& Profile() { return BackendDataManager::instance->playerProfileData.data; }

int GetWinPercent(const PlayerLevelDetails& scores) {
    return scores.TOTAL_MATCH > 0 ? static_cast<int>(scores.TOTAL_WIN * 100LL / scores.TOTAL_MATCH) : 0;
}

} // namespace

void UiPlayerProfileScreen::OnEnable() {
    profileButton->SetQuietly(true);
    OpenTab(false);
    EditName(false);
    ShowPlayer();
    ShowFigures();
    ShowLeagueReward();
    enteredNameText->m_onAnswer.Hear(this, &UiPlayerProfileScreen::OnNameAnswer);
    EnterNamePopup::userNameUpdated.Hear(this, &UiPlayerProfileScreen::OnUserNameUpdated);
    LeagueSystemManager::OnLeagueUpdated.Hear(this, &UiPlayerProfileScreen::ShowLeagueReward);
    AnalyticsHandlerHelper::User_Profile();
    AnalyticsHandlerHelper::User_Profile_Racemode_Info();
}

void UiPlayerProfileScreen::ShowPlayer() {
    ShowOwnName();
    const auto star = CharacterManager::Instance().GetMySuperStar(GameManager::instance->currentSelectedCharId);
    if (star) m_portrait->m_picture = PortraitOf(star->m_characterShortName);
    // Never the id itself: whoever knows it can log in with it.
    playerUID_Text->SetText(PublicId(Profile().id));
    const LevelProgress level = LevelProgress::Get();
    level_Text->SetText(std::to_string(Profile().scores.LEVEL));
    playerXP_Text->SetText(level.Write());
    progressBar->m_fill = level.GetFill();
}

void UiPlayerProfileScreen::ShowFigures() {
    const PlayerLevelDetails& scores = Profile().scores;
    const auto write = [](const Ref<Label>& label, int value) { label->SetText(Number(value, "#,##0")); };
    write(gamesPlayed_text, scores.TOTAL_MATCH);
    write(rankedFirst_text, scores.FIRST_RANK);
    write(totalknockDown_text, scores.TOTAL_KNOCKOUT);
    write(bestWinStreak_text, scores.BEST_WIN_STREAK);
    write(superStarUnlocked_text, scores.SUPERSTARS_UNLOCKED);
    winPercent_text->SetText(std::to_string(GetWinPercent(scores)) + "%");
}

void UiPlayerProfileScreen::ShowLeagueReward() {
    const LeagueSystemManager& league = LeagueSystemManager::Instance();
    const int next = league.GetNextTrophy(), trophies = Profile().scores.TROPHY;
    const RewardItem* reward = trophies < next ? league.GetMilestoneReward(next) : nullptr; // none is left at the end
    const auto best = reward ? FindBest(*reward) : std::nullopt;
    m_leagueReward->SetActive(best.has_value());
    if (!best) return;
    AssetDataManager::SetSprite(*m_leagueRewardImage, best->id, best->kind, true);
    m_leagueRewardTrophies->SetText(std::to_string(trophies) + "/" + std::to_string(next));
}

// ---- Tabs.

void UiPlayerProfileScreen::OpenTab(bool isLevels) {
    m_profilePanel->SetActive(!isLevels);
    m_levelPanel->SetActive(isLevels);
}

void UiPlayerProfileScreen::ProfileTabClicked() {
    AnalyticsHandlerHelper::Button_Clicked("Profile");
    OpenTab(false);
}

void UiPlayerProfileScreen::LevelRewardsTabClicked() {
    AnalyticsHandlerHelper::Button_Clicked("Level Rewards");
    OpenTab(true);
}

// ---- The name.

void UiPlayerProfileScreen::EditName(bool isOn) {
    m_editGroup->SetActive(!isOn);
    m_saveGroup->SetActive(isOn);
}

void UiPlayerProfileScreen::ShowOwnName() { enteredNameText->Set(Profile().username); }
void UiPlayerProfileScreen::OnUserNameUpdated(const std::string&) { ShowOwnName(); }

void UiPlayerProfileScreen::OnEditButtonClicked() {
    PopupManager::Instance->ShowPopup(ePopupName::EnterNamePopup, LocalizationUtility::GetTermValue("Enter Name"), " ",
                                      true, 0, [](int) { PopupManager::Instance->Hide(); });
}

void UiPlayerProfileScreen::OnNameSelect() { EditName(true); }
void UiPlayerProfileScreen::OnNameSaveButtonClicked() { enteredNameText->Send(); }

void UiPlayerProfileScreen::OnNameCancelButtonClicked() {
    EditName(false);
    ShowOwnName();
}

void UiPlayerProfileScreen::OnNameAnswer(bool) { EditName(false); }

void UiPlayerProfileScreen::OnClickCopyButton() {
    SetClipboard(playerUID_Text->m_text);
    ToastMessage::ShowMessage(LocalizationUtility::GetTermValue("UID_COPIED_TO_CLIPBOARD"), eToastTypes::POSITIVE);
}
