/*
 * Runs one search at a time in one or two requests: where needed the superstar is announced first,
 * then the racers are asked for. Begin marks a search as on and hands out a function that both
 * replies share; it says whether the reply still counts and ends the search. Cancel only raises
 * the number, so a late reply finds that it no longer matches and does nothing. Callers learn of
 * failure through onFail, while success leads straight to the waiting screen.
 */
#include "OpponentSearch.h"

#include "engine/core/Object.h"
#include "engine/interface/Elements.h"
#include "game/backend/OzyXManager.h"
#include "game/lobby/GamePlayDataManager.h"
#include "game/progression/CharacterManager.h"
#include "game/records/JsonMatchMakingApi.h"
#include "game/roster/bikes/BikeRepairPopup.h"
#include "game/shell/GameManager.h"
#include "game/shell/scenes/SceneController.h"

using engine::IfAlive;

std::function<bool()> OpponentSearch::Begin() {
    m_isOn = true;
    // Search 1 keeps the number 1; after Cancel the counter is 2, so its reply gets false. It is
    // also true just once, because the exchange switches the flag off. The comparison must come
    // first, or an old reply would end a newer search.
    return [this, number = ++m_number] { return number == m_number && std::exchange(m_isOn, false); };
}

void OpponentSearch::Start(const TrackData& track, std::function<void()> onFail) {
    GamePlayDataManager& next = GamePlayDataManager::Instance();
    const auto star = CharacterManager::Instance().GetMySuperStar(GameManager::instance->currentSelectedCharId);
    // A second start is dropped silently, without onFail. A missing superstar or race type fails
    // at once, before the search is marked as on.
    if (m_isOn) return;
    if (!star || !next.m_currentRaceType) return onFail();
    next.SetCurrentTrackData(track);
    // Copied into both callbacks, so whichever reply comes first settles the search.
    const auto end = Begin();
    const auto show = [end](const JsonMatchMakingApi::JsonMatchMakingData&) {
        if (end()) SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::SearchingPlayersScreen);
    };
    OzyXManager::instance->MatchmakingAPI(IfAlive(this, show),
                                          IfAlive(this,
                                                  [end, onFail](int) {
                                                      if (end()) onFail();
                                                  }),
                                          next.m_currentRaceType->m_id, star->GetCurrentPower());
}

void OpponentSearch::StartWithSuperstar(const TrackData& track, std::function<void()> onFail) {
    if (m_isOn) return;
    const auto star = CharacterManager::Instance().GetMySuperStar(GameManager::instance->currentSelectedCharId);
    const auto& race = GamePlayDataManager::Instance().m_currentRaceType;
    // Having exactly the least stamina is enough: if 5 is needed, 4 is tired and 5 is not. Without
    // a superstar or race type this is false, and Start reports the failure later.
    const bool isTired = star && race && star->m_stamina < race->GetLeastStamina();
    if (isTired || (star && BikeRepairPopup::IsTooWorn(*star)))
        return SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::SuperstarSelectScreen);
    // The first request counts as a search of its own. Its reply must end it before calling Start,
    // which returns at once while one is on.
    const auto end = Begin();
    OzyXManager::instance->CharacterSelection(IfAlive(this,
                                                      [this, end, track, onFail] {
                                                          if (end()) Start(track, onFail);
                                                      }),
                                              IfAlive(this,
                                                      [end, onFail](int) {
                                                          if (end()) onFail();
                                                      }),
                                              GameManager::instance->currentSelectedCharId);
}

// Shows the state of this moment only, so the caller has to call it again when a search begins or
// ends.
void OpponentSearch::ShowOn(engine::Object& button, const char* term) const {
    button.Get<engine::Button>()->SetInteractable(!m_isOn);
    button.GetInChildren<engine::Label>()->SetTerm(m_isOn ? "KEY_FINDING_RACERS" : term);
}
