/*
 * Compares the bike's health at the start of the race with its present health each time the object
 * is enabled, and shows both as bars and in figures.
 */
#include "RacedSuperstar.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/progression/CharacterManager.h"
#include "game/roster/SuperstarPlate.h"
#include "game/roster/bikes/BikeHealthProgressBar.h"
#include "game/roster/bikes/BikeRepairSystem.h"
#include "game/roster/stage/CenterBikeHandler.h"
#include "game/shell/GameManager.h"

using namespace engine;

REGISTER_COMPONENT(RacedSuperstar)

void RacedSuperstar::OnEnable() {
    CenterBikeHandler::instance()->EnablePlayerBike(true, CharacterUIStates::Idle);
    const auto star = CharacterManager::Instance().GetMySuperStar(GameManager::instance->currentSelectedCharId);
    // Without a superstar the bike has already been shown, but the bars and texts keep their
    // former content.
    if (!star) return;
    const int now = star->m_upgradeHealth, before = GameManager::instance->bikeHealthOnGameStart;
    m_plate->Show(*star);
    m_healthBefore->Show(before);
    m_healthNow->Show(now);
    m_bikeIcon->m_colour = BikeRepairSystem::GetIconColorAsPerHealth(now);
    m_bikeHealthText->SetText(std::to_string(now) + "%");
    // A loss comes out negative by itself: from 80 to 65 the text is "-15%".
    m_bikeDamageText->SetText(std::to_string(now - before) + "%");
}
