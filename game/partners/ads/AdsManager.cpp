#include "AdsManager.h"

#include "KvIronSourceManager.h"
#include "engine/core/TemplateFile.h"
#include "engine/storage/Preferences.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/ozyx/GameData.h"
#include "game/backend/ozyx/NetworkVerifier.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/progression/MiscDataManager.h"
#include "game/shell/GlobalTimeManager.h"

using namespace engine;

REGISTER_COMPONENT(AdsManager)

namespace {

constexpr const char* InstallDate = "appInstalledDateTime";

// None before the files have come.
const ApiResponse::Ad_Data* GetRules() {
    const auto& rules = MiscDataManager::Instance().interstitialAdsControlDetails;
    return rules && rules->race_interstitial_ads && rules->interstitial_ads_delay ? &*rules : nullptr;
}

DateTime Now() { return GlobalTimeManager::GetCurrentDateTime(); }

} // namespace

bool AdsManager::IsAdAvailable(AdPlacements aAdPlacementName, const std::string& purpose) {
    return OzyX::NetworkVerifier::IsInternetAvailable() &&
           (HasKept(purpose) || KvIronSourceManager::Instance().isRewardedVideoAvailable(ToName(aAdPlacementName)));
}

TimeSpan AdsManager::GetWait(AdPlacements placement) {
    return TimeSpan::FromSeconds(KvIronSourceManager::Instance().GetWait(ToName(placement)));
}

void AdsManager::ShowRewardedAd(AdPlacements aAdPlacementName, std::function<void()> aShowAdResult,
                                const std::string& purpose) {
    if (HasKept(purpose)) {
        instance->m_keptUntil.erase(purpose);
        return aShowAdResult();
    }
    const std::string placement = ToName(aAdPlacementName);
    AnalyticsHandlerHelper::Ad_Click(placement, true);
    if (!IsAdAvailable(aAdPlacementName)) return;
    KvIronSourceManager::Instance().ShowRewardedVideo(
        placement, [tell = std::move(aShowAdResult)](const RewardedVideoPlacement&) { tell(); });
}

bool AdsManager::HasKept(const std::string& purpose) {
    if (!instance) return false;
    const auto kept = instance->m_keptUntil.find(purpose);
    return kept != instance->m_keptUntil.end() && OzyX::GameData::ServerNow() < kept->second;
}

void AdsManager::KeepVideo(const std::string& purpose, int code) {
    if (instance && !OzyX::ResopnseCode::IsRefusal(code))
        instance->m_keptUntil[purpose] = OzyX::GameData::ServerNow() + TimeSpan::FromSeconds(3600);
}

// ---- Those that come by themselves.

void AdsManager::OnCreate() {
    if (!ClaimInstance(instance)) return;
    KvIronSourceManager::OnClosed.Add(this, [this](bool isRewarded) {
        const auto* rules = GetRules();
        if (!rules) return;
        const auto& delay = *rules->interstitial_ads_delay;
        PutOff(isRewarded ? delay.delayAfterRewarded : delay.delayBetweenTwoAds);
    });
}

void AdsManager::OnStart() {
    Preferences& stored = Preferences::Get();
    if (!DateTime::Parse(stored.GetText(InstallDate)))
        stored.SetText(InstallDate, DateTime::LocalNow().Date().ToText());
    appInstalledDateTime = DateTime::Parse(stored.GetText(InstallDate)).value_or(DateTime());
    StartRoutine(SetLaunchDelay());
}

Routine AdsManager::SetLaunchDelay() {
    co_await Until([] { return GetRules() != nullptr; });
    co_await Seconds(2);
    PutOff(GetRules()->interstitial_ads_delay->launchDelay);
}

void AdsManager::PutOff(int seconds) { adTargetTime = std::max(Now(), adTargetTime) + TimeSpan::FromSeconds(seconds); }

void AdsManager::DecrementRaceEndScreenCounter() {
    const auto* rules = GetRules();
    if (--raceEndScreenCounter < 0) raceEndScreenCounter = rules ? rules->race_interstitial_ads->gap_between_races : 0;
}

bool AdsManager::CheckAdControlLogic() const {
    const auto* rules = GetRules();
    const auto& data = BackendDataManager::instance;
    bool mayShow = true;
    OnAsked.Raise(mayShow);
    if (!mayShow || !rules || !data || data->playerProfileData.data.is_paid_user) return false;
    const auto& race = *rules->race_interstitial_ads;
    if ((Now() - appInstalledDateTime).Days() < race.new_user_no_ads_days) return false;
    return raceEndScreenCounter >= race.gap_between_races && Now() > adTargetTime;
}

bool AdsManager::ShowRaceEndAd() {
    KvIronSourceManager& network = KvIronSourceManager::Instance();
    const std::string placement = ToName(AdPlacements::Race_End);
    if (!CheckAdControlLogic() || !OzyX::NetworkVerifier::IsInternetAvailable() ||
        !network.isInterstitialAvailable(placement))
        return false;
    network.ShowInterstitial(placement);
    return true;
}
