/*
 * Fills a racer's card from the matched player and the superstar, or turns it into a pulsing blank
 * that asks for a choice. Init and InitBlank can follow each other on the same card, so both set
 * the pictures, texts and scale that the other may have changed. A filled card listens to its
 * superstar and recolours the bike sign when that changes. The clicks work with the globally
 * selected character id, which InitBlank clears, and pass a hint to the screen they open.
 */
#include "MatchMakingScreenItem.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Tween.h"
#include "engine/text/Text.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/analytics/FirstSteps.h"
#include "game/audio/SoundController.h"
#include "game/content/AssetDataManager.h"
#include "game/content/icons/ClassColour.h"
#include "game/content/icons/StarRow.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/lobby/MatchedPlayersData.h"
#include "game/progression/CharacterManager.h"
#include "game/roster/bikes/BikeRepairSystem.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/scenes/SceneController.h"
#include "game/shell/screens/ScreenController.h"

using namespace engine;

REGISTER_COMPONENT(MatchMakingScreenItem)

void MatchMakingScreenItem::OnEnable() {
    SoundController& sound = *SoundController::pInstance();
    sound.m_SoundHelper.PlayOneShotSFX(sound.m_commonAudioEvents.randomMatchMakingSelection, &GetObject());
}

void MatchMakingScreenItem::Init(const MatchedPlayersData& racer, bool a_isOverrideSelection, bool a_isBossOpponent,
                                 bool a_showOtherUI) {
    // A card can be filled more than once. It must leave the former superstar before the pointer
    // is replaced, or changes to that one would still recolour this card.
    if (m_superStar) m_superStar->OnSuperStarUpdated.Remove(this, &MatchMakingScreenItem::ShowBike);
    m_superStar = racer.m_superStar;
    m_superStar->OnSuperStarUpdated.Add(this, &MatchMakingScreenItem::ShowBike);
    // The event tells only of later changes, so the present state is shown by hand.
    ShowBike(*m_superStar);
    const MySuperStar& star = *m_superStar;
    const bool isCampaign = GamePlayDataManager::Instance().m_selectedGameMode == GAME_MODE::eCAMPAIGN;
    // The flag counts in the campaign only; in other modes the marker stays off and the background
    // plain.
    const bool isBoss = isCampaign && a_isBossOpponent;
    m_isSelection = a_isOverrideSelection;
    // Undoes InitBlank, which shows the default picture in place of the portrait.
    m_defaultPic->SetActive(false);
    m_profilePic->SetActive(true);
    AssetDataManager::GetSprite(star.m_characterShortName, TextureTypes::CharacterArt).ShowIn(*m_profilePic);
    const bool hasLevel = racer.m_current_level > 0; // the campaign's opponents have no player
    m_level->SetText(hasLevel ? LocalizationUtility::GetTermValue("Level") + " " + std::to_string(racer.m_current_level)
                              : "");
    m_superstarName->SetTerm(star.m_displayName);
    m_playerName->SetText(racer.m_username);
    m_power->SetText(Number(star.GetCurrentPower(), "#,##0"));
    m_trainingLevel->SetText(std::to_string(star.m_training_level));
    m_seasonPass->SetActive(racer.m_has_season_pass);
    // Shows at least one star, even for a star level of 0.
    m_stars->Show(std::max(star.m_starLevel, 1));
    m_classIcon->SetActive(true);
    AssetDataManager::GetCompositeIconSprites(star.m_characterClass, CompositeIconSpriteTypes::Icons)
        .ShowIn(*m_classIcon);
    SetClassColour(*m_classColour, star.m_characterClass);
    m_bossMarker->SetActive(isBoss);
    m_background->m_look = isBoss ? "cardChosen" : "card";
    // A blank card pulses. The tween has to end before the scale is reset, or it would go on
    // changing it.
    Tween::Cancel(GetObject());
    GetObject().Get<Rect>()->m_scale = Vec2(1);
    // Outside the campaign these parts are shown whatever the parameter says.
    ShowOtherUI(!isCampaign || a_showOtherUI);
}

// The player may have it repaired before the race.
void MatchMakingScreenItem::ShowBike(MySuperStar& star) {
    m_bikeHealth->m_colour = BikeRepairSystem::GetIconColorAsPerHealth(star.m_upgradeHealth);
}

// Empties the global choice as well as the card; OnClick_SelectSuperStar later recognises a blank
// card by that empty id.
void MatchMakingScreenItem::InitBlank(bool a_showOtherUI) {
    GameManager::instance->currentSelectedCharId.clear();
    m_isSelection = true;
    m_defaultPic->SetActive(true);
    m_profilePic->SetActive(false);
    m_classIcon->SetActive(false);
    for (Label* label : {m_level.Get(), m_playerName.Get(), m_power.Get(), m_trainingLevel.Get()}) label->SetText("");
    m_superstarName->SetTerm("KEY_SELECT_SUPERSTAR");
    m_stars->Show(1);
    m_seasonPass->SetActive(false);
    Tween::Cancel(GetObject());
    GetObject().Get<Rect>()->m_scale = Vec2(1);
    // Repeats back and forth between full size and 0.9 until Init or InitBlank cancels it.
    Tween::Scale(GetObject(), Vec2(0.9f), 1, {.repeats = -1, .isBackAndForth = true});
    ShowOtherUI(a_showOtherUI);
}

// Covers bike health, power and stars. Names, level and portrait are not affected.
void MatchMakingScreenItem::ShowOtherUI(bool a_show) {
    m_bikeHealth->GetObject().SetActive(a_show);
    m_powerObject->SetActive(a_show);
    m_stars->GetObject().SetActive(a_show);
}

// With m_parentRect set, the card's own scale is left alone; that is the one which the pulse and
// the resets in Init and InitBlank use.
void MatchMakingScreenItem::SetScale(float a_value) {
    (m_parentRect ? m_parentRect.Get() : GetObject().Get<Rect>())->m_scale = Vec2(a_value);
}

void MatchMakingScreenItem::OnClick_SelectSuperStar() {
    // Cards filled without the override, such as those of opponents, ignore the click.
    if (!m_isSelection) return;
    ScreenController::Instance->ShowScreen(eScreens::CampaignSelectSuperstarScreen);
    if (UIScreen* choice = ScreenController::Instance->GetScreen(eScreens::CampaignSelectSuperstarScreen)) {
        // The data is set in both cases, so an earlier "ForceEmpty" does not remain on the screen
        // when a superstar is already chosen.
        const bool isBlank = GameManager::instance->currentSelectedCharId.empty();
        choice->SetCustonData_1(isBlank ? std::any(std::string("ForceEmpty")) : std::any());
    }
    ReportFirstStep("Click_Select_Superstar", "is_FTUE_EVENT_Click_Select_Superstar_Fired");
}

void MatchMakingScreenItem::OnClick_UpgradeSuperStar(bool a_isBikeRepair) {
    AnalyticsHandlerHelper::Button_Clicked(LocalizationUtility::GetTermValue("KEY_UPGRADE"));
    // Looks up the globally selected superstar, not the one on this card.
    const auto star = CharacterManager::Instance().GetMySuperStar(GameManager::instance->currentSelectedCharId);
    AnalyticsHandlerHelper::Superstar_Roaster(true, false, false, false, star.get());
    // The current screen is read before the change and handed on with it. The data for bike repair
    // follows afterwards, and only if the screen can be found.
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::SuperstarScreen,
                                          SceneController::GetCurrentScreen());
    if (UIScreen* screen = ScreenController::Instance->GetScreen(eScreens::SuperstarScreen); screen && a_isBikeRepair)
        screen->SetCustonData_1(std::string("BikeRepair"));
}
