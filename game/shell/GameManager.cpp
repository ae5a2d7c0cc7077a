#include "GameManager.h"

#include "SceneController.h"
#include "engine/core/TemplateFile.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/DataUpdatedResponse.h"
#include "game/progression/CharacterManager.h"
#include "game/progression/StaminaDataManager.h"
#include "game/race/RaceMode.h"

using namespace engine;

REGISTER_COMPONENT(GameManager)

const std::map<std::string, VehicleClassAndType, std::less<>> GameManager::charItemCodeToBikeTypeMapping = {
    {"MORTVALE", {PLAYER_BIKE_CLASS::eCHOPPER, PLAYER_BIKE_TYPE::eMORTVALE_CHOPPER}},
    {"DAGO_KRELLIS", {PLAYER_BIKE_CLASS::eCHOPPER, PLAYER_BIKE_TYPE::eDAGOKRELLIS_CHOPPER}},
    {"TOVER_BRASK", {PLAYER_BIKE_CLASS::eCHOPPER, PLAYER_BIKE_TYPE::eTOVERBRASK_CHOPPER}},
    {"NALE_OSTRAVIN", {PLAYER_BIKE_CLASS::eCRUSIER, PLAYER_BIKE_TYPE::eNALEOSTRAVIN_CRUSIER}},
    {"VIREK_DALLOS", {PLAYER_BIKE_CLASS::eCRUSIER, PLAYER_BIKE_TYPE::eVIREKDALLOS_CRUSIER}},
    {"ARNE_PELLACO", {PLAYER_BIKE_CLASS::eCRUSIER, PLAYER_BIKE_TYPE::eARNEPELLACO_CRUSIER}},
    {"MIKO_TARVEN", {PLAYER_BIKE_CLASS::eCRUSIER, PLAYER_BIKE_TYPE::eMIKOTARVEN_CRUISER}},
    {"QUORIN_V", {PLAYER_BIKE_CLASS::eCRUSIER, PLAYER_BIKE_TYPE::eQUORINV_CRUISER}},
    {"HALDO_VRENK", {PLAYER_BIKE_CLASS::eCRUSIER, PLAYER_BIKE_TYPE::eHALDOVRENK_CRUISER}},
    {"EZRI_MANTO", {PLAYER_BIKE_CLASS::eCRUSIER, PLAYER_BIKE_TYPE::eEZRIMANTO_CRUISER}},
    {"PAVIR_KOSHET", {PLAYER_BIKE_CLASS::eCRUSIER, PLAYER_BIKE_TYPE::ePAVIRKOSHET_CRUISER}},
    {"LORCAN_DUVESSE", {PLAYER_BIKE_CLASS::eCRUSIER, PLAYER_BIKE_TYPE::eLORCAN_DUVESSE_CRUISER}},
    {"OTTO_VELMIRE", {PLAYER_BIKE_CLASS::eDIRTBIKE, PLAYER_BIKE_TYPE::eOTTOVELMIRE_DIRTBIKE}},
    {"SELVA_ORTHENE", {PLAYER_BIKE_CLASS::eCRUSIER, PLAYER_BIKE_TYPE::eSELVA_ORTHENE_CRUISER}},
    {"TAMIRE", {PLAYER_BIKE_CLASS::eDIRTBIKE, PLAYER_BIKE_TYPE::eTAMIRE_DIRTBIKE}},
    {"KORINNA", {PLAYER_BIKE_CLASS::eDIRTBIKE, PLAYER_BIKE_TYPE::eKORINNA_DIRTBIKE}},
    {"ILSA_FARROWEN", {PLAYER_BIKE_CLASS::eDIRTBIKE, PLAYER_BIKE_TYPE::eILSA_FARROWEN_DIRTBIKE}},
    {"NOVA_GARETHE", {PLAYER_BIKE_CLASS::eDIRTBIKE, PLAYER_BIKE_TYPE::eNOVA_GARETHE_DIRTBIKE}},
    {"MARTA_VESKEL", {PLAYER_BIKE_CLASS::eDIRTBIKE, PLAYER_BIKE_TYPE::eMARTA_VESKEL_DIRTBIKE}},
    {"LIRA_DONOVEK", {PLAYER_BIKE_CLASS::eDIRTBIKE, PLAYER_BIKE_TYPE::eLIRA_DONOVEK_DIRTBIKE}},
    {"ODA_KRAMBERG", {PLAYER_BIKE_CLASS::eDIRTBIKE, PLAYER_BIKE_TYPE::eODA_KRAMBERG_DIRTBIKE}},
};

void GameManager::OnCreate() { instance = this; }

void GameManager::UpdateLocalData(const ApiResponse::DataUpdatedResponse* a_userData, const OtherApiUpdates* a_otherData) {
    m_newCharacterId.clear();
    m_liquidateQueue.clear();
    if (a_userData && BackendDataManager::instance) {
        PlayerProfileAPIData& profile = BackendDataManager::instance->playerProfileData.data;
        if (a_userData->updated_score) profile.scores = *a_userData->updated_score;
        const auto& wallet = a_userData->updated_wallet;
        if (wallet && wallet->currencies) profile.wallet.UpdateAllCurrencies(&*wallet->currencies);
    }
    if (a_userData && a_userData->updated_items) {
        CharacterManager::Instance().UpdateMySuperstar(*a_userData->updated_items, true);
        StaminaDataManager::Instance().UpdateStamina(*a_userData->updated_items);
    }
    if (a_otherData) AddLiquidateItem(*a_otherData);
}

void GameManager::AddLiquidateItem(const OtherApiUpdates& updates) {
    if (!updates.liquidate) return;
    for (const Liquidate_Item& item : *updates.liquidate) m_liquidateQueue.push_back(std::make_shared<const Liquidate_Item>(item));
}

void GameManager::GoToInGame() {
    SceneController::Instance->ShowScreen(eScenes::CommonIngameScene, eScreens::GamePlayScreen);
    m_gameState = eGameState::Gameplay;
}

std::shared_ptr<const Liquidate_Item> GameManager::PeekLiquidateItem() const {
    return m_liquidateQueue.empty() ? nullptr : m_liquidateQueue.front();
}

std::shared_ptr<const Liquidate_Item> GameManager::GetLiquidateItem() {
    auto item = PeekLiquidateItem();
    if (item) m_liquidateQueue.pop_front();
    return item;
}

std::string GameManager::GetSelectedGameModeTitle(RACE_MODE mode) {
    switch (mode) {
    case RACE_MODE::eRAPTURE_RAMPAGE: return "Rupture Rampage";
    case RACE_MODE::eVAULT_RUN: return "Vault Run";
    case RACE_MODE::eLAST_MAN_STANDING: return "Last Man Standing";
    case RACE_MODE::eFTUE_2: return "League Trials";
    default: return "Racing Brawl";
    }
}

std::string GameManager::getQualityName(int qualityLevel) { return "level " + std::to_string(qualityLevel); }
