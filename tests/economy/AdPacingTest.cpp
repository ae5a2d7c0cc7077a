/*
 * Checks when an interstitial may be shown after a race, under rules set up by the fixture: a gap
 * of two races, a day of grace for new players, and pauses after earlier ads. The tests move the
 * global clock and raise the closing event by hand, then ask CheckAdControlLogic.
 */
#include "engine/core/World.h"
#include "engine/storage/Preferences.h"
#include "game/backend/BackendDataManager.h"
#include "game/partners/ads/AdsManager.h"
#include "game/partners/ads/KvIronSourceManager.h"
#include "game/progression/MiscDataManager.h"
#include "game/shell/GlobalTimeManager.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

class AdPacing : public testing::Test {
protected:
    AdPacing() {
        Preferences::Get().Open("");
        // Stored preferences outlive a test, so they are cleared before the managers are created.
        Preferences::Get().DeleteAll();
        ApiResponse::MiscData rules;
        rules.ad_data.emplace();
        rules.ad_data->race_interstitial_ads = {.gap_between_races = 2, .new_user_no_ads_days = 1};
        rules.ad_data->interstitial_ads_delay = {
            .launchDelay = 60, .delayBetweenTwoAds = 300, .delayAfterRewarded = 60};
        MiscDataManager::Instance().PopulateData(rules);
        m_world.NewObject("Data").Add<BackendDataManager>();
        m_world.Frame(0.02);
        // Moves past the single day without ads, or the tests would start with a new player.
        PassDays(1);
    }
    // Counts from the device's present time, so calls do not add up; Wait goes on from the clock's
    // own time.
    void PassDays(int days) { m_clock.SetGlobalTime(DateTime::LocalNow() + TimeSpan::FromDays(days)); }
    void Wait(double seconds) { m_clock.SetGlobalTime(m_clock.mNetworkDateTime + TimeSpan::FromSeconds(seconds)); }

    World m_world;
    GlobalTimeManager& m_clock = m_world.NewObject("Clock").Add<GlobalTimeManager>();
    AdsManager& m_ads = m_world.NewObject("Ads").Add<AdsManager>();
};

TEST_F(AdPacing, LeavesTwoRacesWithoutOne) {
    std::string races;
    for (int race = 1; race <= 7; ++race) {
        m_ads.DecrementRaceEndScreenCounter();
        if (m_ads.CheckAdControlLogic()) races += std::to_string(race) + " ";
    }
    EXPECT_EQ(races, "1 4 7 ");
}

TEST_F(AdPacing, SparesNewAndPayingPlayers) {
    m_ads.DecrementRaceEndScreenCounter();
    EXPECT_TRUE(m_ads.CheckAdControlLogic());
    PassDays(0);
    EXPECT_FALSE(m_ads.CheckAdControlLogic());
    // The day of grace is over again, which leaves the payment as the reason for the refusal.
    PassDays(1);
    BackendDataManager::instance->playerProfileData.data.is_paid_user = true;
    EXPECT_FALSE(m_ads.CheckAdControlLogic());
}

TEST_F(AdPacing, PausesAddUp) {
    m_ads.DecrementRaceEndScreenCounter();
    KvIronSourceManager::OnClosed.Raise(false);
    KvIronSourceManager::OnClosed.Raise(true);
    // The two closings hold ads back for 300 + 60 = 360 seconds: 359 is too early, 361 is enough.
    Wait(359);
    EXPECT_FALSE(m_ads.CheckAdControlLogic());
    Wait(2);
    EXPECT_TRUE(m_ads.CheckAdControlLogic());
}

} // namespace
