#include "BikeRepairPopup.h"

#include "BikeHealthProgressBar.h"
#include "BikeRepairSystem.h"
#include "BikeStatBar.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/storage/Preferences.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/OzyXManager.h"
#include "game/content/AssetDataManager.h"
#include "game/content/StaticFiles.h"
#include "game/partners/ads/AdsManager.h"
#include "game/progression/MySuperStar.h"
#include "game/records/BikeRepairAPIResponce.h"
#include "game/records/PlayerBike.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/popups/ToastMessage.h"
#include "game/shell/scenes/SceneController.h"

using namespace engine;

REGISTER_COMPONENT(BikeRepairPopup)

namespace {

// Counts for analytics.
constexpr const char *RepairCount = "RepairCount", *AdCount = "AdCount", *RaceCount = "RaceCountForAnalytics";

int Count(const char* what) {
    Preferences& stored = Preferences::Get();
    stored.SetInt(what, stored.GetInt(what) + 1);
    return stored.GetInt(what);
}

// The bike's abilities in its state, and the cost of a full repair. Null if the file has no such entry.
const ApiResponse::RepairData* FindRepair(const MySuperStar& star) {
    const auto& files = StaticFiles::Instance;
    if (!files) return nullptr;
    const int health = star.m_upgradeHealth;
    for (const auto& block : files->m_bikeRepairDataObject.data.bike_repair) {
        if (block.star_level != star.m_starLevel) continue;
        for (const auto& band : block.repair_data)
            if (health >= band.min_health &&
                (health < band.max_health || (&band == &block.repair_data.back() && health == band.max_health)))
                return &band;
    }
    return nullptr;
}

} // namespace

bool BikeRepairPopup::IsTooWorn(const MySuperStar& superStar) {
    constexpr int LeastHealth = 25; // percent
    return superStar.m_upgradeHealth < LeastHealth;
}

void BikeRepairPopup::Show(std::shared_ptr<MySuperStar> superStar, const std::string& repair_Source) {
    auto* popup =
        dynamic_cast<BikeRepairPopup*>(PopupManager::Instance->ShowToClose(ePopupName::BikeRepairPopup, true));
    if (popup) popup->Init(std::move(superStar), false, repair_Source);
}

void BikeRepairPopup::CountRace() { Count(RaceCount); }

void BikeRepairPopup::OnEnable() {
    m_isWaiting = false;
    for (const char* count : {RepairCount, AdCount}) Preferences::Get().SetInt(count, 0);
    const std::string screen = ToName(SceneController::GetCurrentScreen());
    AnalyticsHandlerHelper::Popup_Action("BikeRepairPopup", screen, "Open");
    AnalyticsHandlerHelper::Ad_Screen_Details("Bike_Repair", screen);
}

void BikeRepairPopup::Init(std::shared_ptr<MySuperStar> superStar, bool isThisRefresh,
                           const std::string& repair_Source) {
    OnDisable();
    mySuperStar = std::move(superStar);
    mySuperStar->OnSuperStarUpdated.Add(this, &BikeRepairPopup::ShowHealth);
    repairSource = repair_Source;
    initialBikePercentage = std::to_string(mySuperStar->m_upgradeHealth);
    ShowHealth(*mySuperStar);
    if (!isThisRefresh)
        AnalyticsHandlerHelper::Superstar_Bike_Status(initialBikePercentage,
                                                      ToName(SceneController::GetCurrentScreen()), *mySuperStar);
}

void BikeRepairPopup::OnDisable() {
    if (mySuperStar) mySuperStar->OnSuperStarUpdated.Remove(this, &BikeRepairPopup::ShowHealth);
}

void BikeRepairPopup::ShowHealth(MySuperStar& superStar) {
    bikeHealth->SetText(std::to_string(superStar.m_upgradeHealth) + "%");
    bikeRepairStatusIcon->m_colour = BikeRepairSystem::GetIconColorAsPerHealth(superStar.m_upgradeHealth);
    bikeHealthProgressBar->Show(superStar.m_upgradeHealth);
    ShowStats();
    ShowButtons();
}

void BikeRepairPopup::ShowStats() {
    const std::string kind = ToName(static_cast<PLAYER_BIKE_CLASS>(mySuperStar->m_bikeType));
    AssetDataManager::GetVehicleIcon(ToName(GameManager::GetSignatureBike(mySuperStar->m_characterShortName)))
        .ShowIn(*bikeImage);
    bikeTitle->SetTerm(kind);
    const ApiResponse::RepairData* now = FindRepair(*mySuperStar);
    acceleration->Show(BikeRepairSystem::GetAccelerationVal(kind), now ? static_cast<float>(now->acceleration) : 100);
    topSpeed->Show(BikeRepairSystem::GetTopSpeedVal(kind), now ? static_cast<float>(now->top_speed) : 100);
    handling->Show(BikeRepairSystem::GetHandlingVal(kind), now ? static_cast<float>(now->handling) : 100);
    currencyUnits = now ? now->full_repair_cost.units : 0;
    currencyName = now ? now->full_repair_cost.id : "";
    repairCostText->SetText(std::to_string(currencyUnits));
}

// The number on the free repair's button: how many of them repair the bike fully.
void BikeRepairPopup::ShowButtons() {
    static constexpr const char* titles[] = {"BIKE_HEALTH_0_25_POPUP_TITLE", "BIKE_HEALTH_25_50_POPUP_TITLE",
                                             "BIKE_HEALTH_50_75_POPUP_TITLE", "BIKE_HEALTH_75_100_POPUP_TITLE"};
    const int health = mySuperStar->m_upgradeHealth,
              region = static_cast<int>(BikeRepairSystem::GetBikeHealthRegion(health));
    const bool isWorn = health < 100;
    const std::string text = LocalizationUtility::GetTermValue(LocalizeKey::BIKE_REPAIR_PP_BUTTON_FREEREPAIR);
    popupTitle->SetTerm(titles[region]);
    freeRepairButtonText->SetText(isWorn ? text + " (" + std::to_string(4 - region) + ")" : text);
    fullRepairButton->SetInteractable(isWorn && !m_isWaiting);
    partialRepairButton->SetInteractable(
        isWorn && !m_isWaiting && AdsManager::IsAdAvailable(AdPlacements::Bike_Repair, mySuperStar->m_characterId));
}

// Videos may be there again while the player looks at it.
void BikeRepairPopup::OnFrame() {
    if (mySuperStar) ShowButtons();
}

void BikeRepairPopup::FullRepairPressed() {
    m_isByAdvertisement = false;
    if (BackendDataManager::GetCurrency("GEMS") >= currencyUnits) return Repair("full");
    ButtonPressInvoke(0);
    GameManager::instance->ShowInsufficientCash(currencyUnits);
}

void BikeRepairPopup::FreeRepairPressed() {
    const auto repair = [this] {
        m_isByAdvertisement = true;
        Count(AdCount);
        Repair("partial");
    };
    AdsManager::ShowRewardedAd(AdPlacements::Bike_Repair, IfAlive(this, repair), mySuperStar->m_characterId);
}

void BikeRepairPopup::Repair(const char* type) {
    m_isWaiting = true;
    // The price is kept: by the time of the answer, the popup shows that of the next repair.
    OzyXManager::instance->UpdateBikeRepairStatus(
        IfAlive(this, [this, price = currencyUnits](const BikeRepairAPIResponce&) { OnBikeRepairSuccess(price); }),
        IfAlive(this,
                [this, star = mySuperStar->m_characterId, isByAdvertisement = m_isByAdvertisement](int code) {
                    if (isByAdvertisement) AdsManager::KeepVideo(star, code);
                    m_isWaiting = false;
                    ToastMessage::ShowMessage(LocalizationUtility::GetTermValue("Purchase Failed"),
                                              eToastTypes::WARNING);
                }),
        mySuperStar->m_characterId, type);
}

void BikeRepairPopup::OnBikeRepairSuccess(int price) {
    std::string repairs = std::to_string(Count(RepairCount));
    if (m_isByAdvertisement) {
        AnalyticsHandlerHelper::Ad_Watched("Bike_Repair", true);
        repairs += "|" + std::to_string(Preferences::Get().GetInt(AdCount));
    }
    const std::string races = std::to_string(Preferences::Get().GetInt(RaceCount)),
                      bike = LocalizationUtility::GetTermValue(bikeTitle->m_term);
    AnalyticsHandlerHelper::Superstar_Bike_Repair(
        m_isByAdvertisement ? "Watch_Ad" : "Instant", currencyName, std::to_string(price), *mySuperStar,
        initialBikePercentage, "100", bike, races, repairSource, repairs, m_isByAdvertisement ? "" : "Sink");
    Preferences::Get().SetInt(RaceCount, 0);
    m_isWaiting = false;
    Init(mySuperStar, true, repairSource);
}
