/*
 * Checks how a wallet takes in new amounts, which gains it marks with a badge, and how currencies
 * are sorted into kinds by their ids. The fixture gives each test new preferences and a game whose
 * state the tests switch: amounts that arrive during Launch are the starting point, those that
 * arrive in the menu can count as gains. Most tests fill a wallet directly, while one sends whole
 * profiles through the backend. The last test needs no fixture, as it asks only the catalogue.
 */
#include "engine/core/World.h"
#include "engine/storage/Preferences.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/ServerSidePlayerPref.h"
#include "game/progression/CurrencyDataManager.h"
#include "game/shell/GameManager.h"
#include "tests/TestFolder.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

class Wallet : public testing::Test {
protected:
    Wallet() {
        // Members are built before this body runs, so the game manager exists already when the
        // preferences are opened. The new folder keeps badges saved by one test out of the next.
        Preferences::Get().Open(FreshFolder() + "preferences.json");
        m_game.m_gameState = eGameState::Menu_1;
    }
    ~Wallet() override { Preferences::Get().Open(""); }
    static void Fill(VirtualCurrencyData& wallet, const std::vector<GameItem>& items) {
        wallet.UpdateAllCurrencies(&items);
    }

    // The world has to stay above the game manager, whose initialiser creates an object in it.
    World m_world;
    GameManager& m_game = m_world.NewObject("Game").Add<GameManager>();
    VirtualCurrencyData m_wallet;
};

constexpr eCurrencyTypes Enhancers[] = {eCurrencyTypes::ENHANCERS};

TEST_F(Wallet, MarksWhatWasGainedUntilThePlayerLooks) {
    EXPECT_EQ(m_wallet.GetCurrency("COIN"), 0);
    m_game.m_gameState = eGameState::Launch;
    Fill(m_wallet, {{"COIN", 100}, {"COMMON_ENHANCER", 3}});
    EXPECT_FALSE(m_wallet.ValidateBadgeInfo(Enhancers)) << "the start of the game is no gain";

    m_game.m_gameState = eGameState::Menu_1;
    Fill(m_wallet, {{"COIN", 500}, {"COMMON_ENHANCER", 5}, {"ROAD_RACE_KEY", 1}});
    // The amount before the latest fill is kept beside the present one: 500 - 100 = 400. Coins get
    // no badge even so, while the key does.
    EXPECT_EQ(m_wallet.GetCurrency("COIN") - m_wallet.GetPreviousCurrency("COIN"), 400);
    EXPECT_FALSE(m_wallet.ValidateBadgeInfo("COIN"));
    EXPECT_TRUE(m_wallet.ValidateBadgeInfo("ROAD_RACE_KEY"));
    // Enhancers fall from 5 to 1 and the key is not listed at all, yet neither loses its mark; the
    // saved text below still names the key.
    Fill(m_wallet, {{"COIN", 500}, {"COMMON_ENHANCER", 1}});
    EXPECT_TRUE(m_wallet.ValidateBadgeInfo(Enhancers)) << "spending does not unmark";

    // Only the marks of the given kinds go, so the key is the one entry left to be saved.
    m_wallet.RemoveBadge(Enhancers);
    m_wallet.SaveBadgeData();
    EXPECT_EQ(ServerSidePlayerPref::pInstance().GetString("CurrencyBadge"),
              R"({"currList":[{"id":"ROAD_RACE_KEY","units":1}]})");
    EXPECT_FALSE(m_wallet.GetAllTrainingCards());
    EXPECT_EQ(m_wallet.GetAllEnHancers()->size(), 1u);
}

TEST_F(Wallet, AProfileThatIsReadAgainIsNoGain) {
    auto& backend = m_world.NewObject("Backend").Add<BackendDataManager>();
    PlayerProfile profile;
    profile.data.wallet.currencies = {{"COMMON_ENHANCER", 3}, {"ROAD_RACE_KEY", 2}};
    m_game.m_gameState = eGameState::Launch;
    backend.SetPlayerProfile(profile);
    m_game.m_gameState = eGameState::Menu_1;
    profile.data.wallet.currencies[1].units = 4;
    // The second profile brings a wallet of its own, so the amounts known before must be carried
    // over to compare with. Keys went from 2 to 4 and are marked; enhancers stayed at 3, which
    // would look like a gain if counted from zero.
    backend.SetPlayerProfile(profile);
    const VirtualCurrencyData& wallet = backend.playerProfileData.data.wallet;
    EXPECT_EQ(wallet.GetCurrency("ROAD_RACE_KEY"), 4);
    EXPECT_TRUE(wallet.ValidateBadgeInfo("ROAD_RACE_KEY"));
    EXPECT_FALSE(wallet.ValidateBadgeInfo(Enhancers));
}

TEST_F(Wallet, AddsToWhatIsThere) {
    int changes = 0;
    // The event is static, so it is reached through the class and not through one wallet.
    VirtualCurrencyData::OnCurrencyUpdated.Add(&m_game, [&] { ++changes; });
    Fill(m_wallet, {{"COIN", 10}});
    m_wallet.AddCurrency({"COIN", 5});
    m_wallet.AddCurrency({"GEMS", 5});
    // Coins make 10 + 5 = 15. Gems had no entry, and adding to them creates none, so they stay at
    // 0. The fill and both additions are each announced, which makes three.
    EXPECT_EQ(std::tuple(m_wallet.GetCurrency("COIN"), m_wallet.GetCurrency("GEMS"), changes), std::tuple(15, 0, 3));
}

TEST(Currencies, AreToldApartByTheirIds) {
    using enum eCurrencyTypes;
    // METAL_ENHANCER holds words of two kinds and must count as an enhancer. The lower-case coin
    // matches nothing, as case matters.
    for (const auto& [id, type] : {std::pair("COMMON_UPGRADE_METAL", UPGRADE_METALS),
                                   {"METAL_ENHANCER", ENHANCERS},
                                   {"COIN", COINS},
                                   {"ROAD_RACE_KEY", RACE_KEYS},
                                   {"GIANT_TRAINING", TRAINING_CARDS},
                                   {"coin", NONE}})
        EXPECT_EQ(CurrencyDataManager::GetCurrencyType(id), type) << id;

    CurrencyDataManager catalogue;
    catalogue.PopulateData(
        {{{"A_ENHANCER"}, {"B_ENHANCER"}}, {{"A_TRAINING"}, {"B_TRAINING"}, {"C_TRAINING"}}, {}, {}, {}});
    for (const int most : {2, 5}) {
        // The second argument names kinds to leave out. Without the two enhancers three cards
        // remain, so asking for 2 gives 2 and asking for 5 gives 3, without repeats to fill up the
        // number.
        const auto picks = catalogue.GetRandomCurrencyStructures(most, {ENHANCERS});
        EXPECT_EQ(picks.size(), static_cast<std::size_t>(std::min(most, 3)));
        for (const GameItemId& pick : picks) EXPECT_EQ(pick.m_curencyTypes, TRAINING_CARDS);
    }
}

} // namespace
