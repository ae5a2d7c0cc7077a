/*
 * Shows one race type as a card and decides on entry by the player's level. Init has to run first,
 * because the press and the info button use the race data, mode and level text that it stores. A
 * press on an open card records the race type and mode globally and goes on to the choice of a
 * superstar; on a locked one it shows the hint with the required level.
 */
#include "PVPModesItem.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/lobby/RaceManager.h"
#include "game/lobby/RaceModeInfoPopup.h"
#include "game/lobby/RaceModePicture.h"
#include "game/lobby/RaceModeSign.h"
#include "game/lobby/RaceModeUnlockPopup.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/Utilities.h"
#include "game/shell/scenes/SceneController.h"

using namespace engine;

REGISTER_COMPONENT(PVPModesItem)
REGISTER_COMPONENT(PVPRankedModesItem)
REGISTER_COMPONENT(PVPUnRankedModesItem)

void PVPModesItem::Init(std::shared_ptr<const RaceTypeData> race) {
    mRaceData = std::move(race);
    raceId = mRaceData->m_id;
    raceMode = Utilities::GetRaceMode(mRaceData->m_race_mode);
    const int level = mRaceData->GetRequiredLevel();
    // Reaching the level is enough: for level 5, a player at 5 enters and one at 4 does not. It is
    // worked out only here, so a later rise in level needs another Init.
    m_canEnter = BackendDataManager::GetScores().LEVEL >= level;

    m_title->SetTerm(mRaceData->m_name);
    m_description->SetTerm(mRaceData->m_description);
    m_modeIcon->Show(raceMode);
    // The picture of the mode is set before the downloader is asked for the race's own.
    m_modeImage->m_picture = PictureOf(raceMode);
    GameManager::instance->m_imageDownloader.ShowIn(*m_modeImage, mRaceData->m_img_url);
    // Filled in for open races too, though hidden there; Press reuses the text for the hint.
    m_unlockText->SetText(LocalizationUtility::GetTermValue("Level") + " " + std::to_string(level));
    m_unlockObject->SetActive(!m_canEnter);
}

void PVPModesItem::Press(const std::string& buttonName, const std::string& prefix) {
    AnalyticsHandlerHelper::Button_Clicked(LocalizationUtility::GetTermValue(buttonName));
    if (!m_canEnter) {
        // The popup is optional. Without SetModeUnlockPopupGo a press on a locked card is only
        // reported to analytics.
        if (m_RaceModeUnlockPopup)
            m_RaceModeUnlockPopup->ShowBeside(*GetObject().Get<Rect>(), raceMode, prefix + m_unlockText->m_text);
        return;
    }
    // Both choices are stored before the screen changes, so they are in place when the next one
    // opens.
    RaceManager::Instance().SetCurrentRaceType(raceId);
    GamePlayDataManager::Instance().SetSelectedRaceMode(raceMode);
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::SuperstarSelectScreen);
}

// Works for locked races as well, since it does not look at m_canEnter.
void PVPModesItem::RaceModeInfoBtnClicked() {
    AnalyticsHandlerHelper::Button_Clicked("Race mode info");
    RaceModeInfoPopup::Show(*mRaceData);
}
