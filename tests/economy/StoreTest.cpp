// The store as a player uses it, with the real service and a simulated shop.
#include "game/backend/BackendDataManager.h"
#include "game/backend/ozyx/GameData.h"
#include "game/backend/ozyx/IAPValidationRequest.h"
#include "game/backend/ozyx/ReceiptBody.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/devtools/StoreIAPDemo.h"
#include "game/economy/Popup_StarPowerItem.h"
#include "game/economy/RewardPopup.h"
#include "game/economy/StarPowerPopup.h"
#include "game/economy/store/IAPManager.h"
#include "game/economy/store/ShopSheet.h"
#include "game/home/GameLaunchPopupManager.h"
#include "game/partners/ads/AdsManager.h"
#include "game/progression/CharacterManager.h"
#include "game/progression/StaminaDataManager.h"
#include "game/records/DataUpdatedResponse.h"
#include "game/records/PublicId.h"
#include "game/roster/bikes/BikeRepairPopup.h"
#include "game/shell/GameManager.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/popups/ToastMessage.h"
#include "service/Content.h"
#include "service/Receipt.h"
#include "tests/shell/GameTest.h"

#include "engine/storage/Preferences.h"
#include "engine/text/Text.h"

using namespace engine;

namespace {

// Payload is JSON held as text within JSON, so whoever builds one converts twice.
struct Whole { // a shop's receipt
    std::string Payload;
    FIELDS(Payload)
};

// The game runs here with its screens and popups against a real service, and the tests press what
// a player would press. Press, Shows and RunUntil let the game go on until something is there,
// while Input::Get().Press acts at once and tells whether it could; tests use the latter to get
// ahead of an answer or to show that a button is dead. Most compare the wallet on the game's side
// before and after.
class StoreTest : public GameTest {
protected:
    static int Units(const char* currency) { return BackendDataManager::GetCurrency(currency); }
    void Open(const std::string& tab) {
        ASSERT_TRUE(Visit(eScreens::StoreScreen));
        // The shop opens some time after the game, and a card for money needs it. An ASSERT in a
        // helper leaves only the helper, so the test itself goes on after a failure here.
        ASSERT_TRUE(RunUntil([] { return GameManager::instance->m_isShopOpen; }));
        Press("Tabs/" + tab);
    }
    // Changes the account first and then the game's copy. With the copy alone, the next answer of
    // the server would bring back the old stamina.
    void Tire(const std::string& superstar) { // as after some races
        SuperStarDetails tired;
        ChangeAccount([&](service::Account& account) {
            account.ChangeSuperstar(superstar).stamina = 0;
            account.ChangeSuperstar(superstar).upgrade_health = 40;
            tired = account.GetSuperstar(superstar);
        });
        Run(0.1); // an answer from before would rest him at once
        CharacterManager::Instance().UpdateMySuperstar({tired}, false);
    }
    // Until the server tells its time again.
    static void PassHours(int hours) {
        // An answer still under way would set the time back, hence the wait. Only the game's idea
        // of the server's time moves; the service's own clock does not, and badges and offers that
        // ask it again show that.
        Http::Get().WaitForAll(60);
        OzyX::GameData::Instance().SetServerTime(OzyX::GameData::ServerNow() + TimeSpan::FromSeconds(3600.0 * hours));
    }
    void WatchAll(AdPlacements placement) { // of this hour
        // Goes on until the placement has to wait, whatever number of videos an hour allows. Each
        // round runs 6.5 seconds for the video before its reward is taken.
        while (AdsManager::GetWait(placement) <= TimeSpan()) {
            ASSERT_TRUE(RunUntil([&] { return AdsManager::IsAdAvailable(placement); })) << "the connection is slow";
            AdsManager::ShowRewardedAd(placement, [] {});
            Run(6.5);
            Press("RewardedVideo/Take");
            Run(0.5);
        }
    }
    // Finishes open requests and runs a moment first, so that the part shows the latest answers.
    // The path must exist, as the result is dereferenced.
    Object& ScreenPart(const char* path) {
        Http::Get().WaitForAll(60);
        Run(0.1);
        return *ScreenController::Instance->GetCurrentScreen()->GetObject().Find(path);
    }
    void Continue() {
        ASSERT_TRUE(Shows(ePopupName::GenericRewardPopup));
        Press("Continue");
    }
};

TEST_F(StoreTest, SellsForCoinsGemsAndNothing) {
    GoHome();
    // Both are copies from before any purchase, and the sums below build on them: 100 free coins,
    // then 600 for 10 gems, make 700 more.
    const int coins = Units("COIN"), gems = Units("GEMS");
    Open("Daily");
    Press("DAILY_FREE_COINS/Buy");
    Continue();
    EXPECT_EQ(Units("COIN"), coins + 100);
    Run(0.5);
    Press("DAILY_FREE_COINS/Buy"); // claimed: nothing happens
    Run(0.5);
    EXPECT_FALSE(PopupManager::Instance->IsPopup());
    EXPECT_EQ(Units("COIN"), coins + 100);

    // Relies on the player having fewer than 700 coins even after the free ones.
    Press("DAILY_TRAINING/Buy"); // costs 700
    ASSERT_TRUE(Shows(ePopupName::InsufficientPopup));
    Press("Buttons/Store"); // leads to the coins
    EXPECT_TRUE(IsShown(eScreens::StoreScreen)) << "it stays open";
    Press("COINS_POUCH/Buy");
    Press("Tabs/Gems"); // the reply finds its card hidden
    Continue();
    EXPECT_EQ(Units("COIN"), coins + 700);
    EXPECT_EQ(Units("GEMS"), gems - 10);
}

TEST_F(StoreTest, OffersNoPackOfSuperstarsWhomThePlayerHas) {
    GoHome();
    // Marks the superstars with one star as owned in the game alone; the account knows nothing of
    // it. The draw then has nobody left to give, while the elite pack still does and merely costs
    // too much.
    for (const auto& star : CharacterManager::Instance().AllSuperStars()) star->m_isOwned |= star->m_starLevel == 1;
    Open("Superstars");
    Press("SUPERSTAR_ELITE/Buy"); // has two stars
    EXPECT_TRUE(Shows(ePopupName::InsufficientPopup));
    Press("Close");
    EXPECT_FALSE(Input::Get().Press("SUPERSTAR_DRAW/Buy"));
}

// The shelf may be filled anew before the answer comes, as by a look at another tab.
TEST_F(StoreTest, WhatIsPressedTwiceIsBoughtAndShownOnce) {
    GoHome();
    // Each row names the tab, the card, the currency to watch and the change that one purchase
    // makes.
    for (const auto& [tab, card, currency, change] : {std::tuple{"Coins", "COINS_POUCH/Buy", "GEMS", -10},
                                                      {"Resources", "RESOURCE_TRAINING/Buy", "GEMS", -30},
                                                      {"Daily", "DAILY_FREE_COINS/Buy", "COIN", 100}}) {
        SCOPED_TRACE(card);
        Open(tab);
        Http::Get().WaitForAll(60);
        const int before = Units(currency);
        // None of these presses waits, so the second Buy falls before the answer to the first. The
        // detour over another tab refills the shelf, so a mark kept on the card alone would not
        // stop the second purchase.
        Input::Get().Press(card);
        Input::Get().Press("Tabs/Superstars");
        Input::Get().Press("Tabs/" + std::string(tab));
        m_world.EndFrame();
        Input::Get().Press(card);
        Http::Get().WaitForAll(60);
        Continue();
        // A second popup here would mean that the reward was shown twice.
        EXPECT_FALSE(PopupManager::Instance->IsPopup());
        EXPECT_EQ(Units(currency), before + change);
    }
}

TEST_F(StoreTest, SellsFixedAmountsAlsoAtFullEnergy) {
    GoHome();
    // Refers to the live profile, so held.energy below follows the server's answers, while the
    // copy keeps the starting value.
    const CampaignEnergy& held = BackendDataManager::instance->playerProfileData.data.energy;
    const int energy = held.energy, gems = Units("GEMS");
    ASSERT_EQ(energy, held.max_energy);
    Open("Energy");
    // At full energy this card does nothing and takes no gems, but the fixed ten are sold and lift
    // the energy above its maximum.
    Press("ENERGY_FULL/Offer/Buy");
    Run(1);
    EXPECT_EQ(Units("GEMS"), gems) << "it would bring nothing";
    Press("ENERGY_TEN/Offer/Buy");
    EXPECT_TRUE(RunUntil([&] { return held.energy == energy + 10; }));
    EXPECT_EQ(Units("GEMS"), gems - 10);
}

TEST_F(StoreTest, SaysThatThereIsNoConnection) {
    GoHome();
    OzyX::OzyXSetting::Instance().dummyDisableInternetStat = true;
    ScreenController::Instance->ShowStore(eStoreTabs::Tab_DailyStore);
    EXPECT_TRUE(Shows(ePopupName::GenericErrorPopup));
    Press("Buttons/Ok");
    // Three seconds are left for a second error to appear.
    Run(3);
    EXPECT_FALSE(PopupManager::Instance->IsPopup()) << "once";
    EXPECT_TRUE(IsShown(eScreens::StoreScreen));
}

TEST_F(StoreTest, ALostConnectionHidesNoPurchaseAndEndsNone) {
    GoHome();
    const int coins = Units("COIN");
    Open("Coins");
    Http::Get().WaitForAll(60);
    // The request is out before the connection is declared lost. Its reward must still appear
    // after the error is closed, and the card must accept another purchase: twice 600 coins make
    // the 1200.
    Input::Get().Press("COINS_POUCH/Buy");
    OzyX::OzyXSetting::Instance().dummyDisableInternetStat = true;
    EXPECT_TRUE(Shows(ePopupName::GenericErrorPopup));
    Press("Buttons/Ok");
    OzyX::OzyXSetting::Instance().dummyDisableInternetStat = false;
    Continue();
    Press("COINS_POUCH/Buy");
    Continue();
    EXPECT_EQ(Units("COIN"), coins + 1200);
}

// What it asks for as it opens fails before it is up.
TEST_F(StoreTest, TheEnergyPopupCanBeLeftWithoutAConnection) {
    GoHome();
    OzyX::OzyXSetting::Instance().dummyDisableInternetStat = true;
    // The error has to come first and the energy popup after it; closing must then leave nothing
    // active behind.
    PopupManager::Instance->ShowToClose(ePopupName::CampaignEnergyPopup);
    EXPECT_TRUE(Shows(ePopupName::GenericErrorPopup));
    Press("Buttons/Ok");
    EXPECT_TRUE(Shows(ePopupName::CampaignEnergyPopup));
    Press("Panel/Close");
    EXPECT_FALSE(PopupManager::Instance->IsPopup());
    EXPECT_FALSE(PopupManager::Instance->GetObject().Find("CampaignEnergyPopup")->IsActive());
}

TEST_F(StoreTest, TellsAnalyticsWhatWasBought) {
    GoHome();
    const MySuperStar& star = *CharacterManager::Instance().OwnedSuperStars().front();
    const StaminaData& pack = StaminaDataManager::Instance().GetStaminaCollection().front();
    RewardItem reward;
    reward.inventory = {{star.m_characterId, 1}, {"UNKNOWN", 1}, {pack.m_pack_id, 3}};
    // A superstar is written as code, stars and stamina, a pack as code and units, with "#"
    // between them. The unknown id is dropped and leaves no empty place.
    EXPECT_EQ(IAPManager::GetItemIdAndItemQuantity(reward), star.m_item_code + "|" + std::to_string(star.m_starLevel) +
                                                                "|" + std::to_string(star.m_stamina) + "#" +
                                                                pack.m_item_code + "|3");
    // As soon as there is currency, the text holds the currencies alone, each followed by "||",
    // and the inventory is left out.
    reward.currency = {{"COIN", 600}, {"GEMS", 5}};
    EXPECT_EQ(IAPManager::GetItemIdAndItemQuantity(reward), "COIN|600||GEMS|5||");
}

TEST_F(StoreTest, MoneyIsPaidOnceAndOnlyWhenThePlayerSays) {
    GoHome();
    const int gems = Units("GEMS");
    Open("Gems");
    // Three ways to pay nothing come first: leaving the question, going back, and paying with the
    // empty card, which takes two presses on Card to reach. The gems may not move in any of them.
    Press("STASH_SMALL/Buy");
    Press("Question/Leave");
    Press("STASH_SMALL/Buy");
    Input::Get().m_onBack.Raise();
    Run(1);
    EXPECT_TRUE(IsShown(eScreens::StoreScreen)) << "it closes the sheet alone";
    Press("STASH_SMALL/Buy");
    Press("Question/Card");
    Press("Question/Card"); // the empty one
    Press("Question/Pay");
    Run(2);
    EXPECT_EQ(Units("GEMS"), gems);

    Press("STASH_SMALL/Buy");
    // The key pays as the button does.
    Tap("Return");
    Continue();
    EXPECT_EQ(Units("GEMS"), gems + 80);
    // The shop's file lists orders that still wait to be confirmed, so an empty list means that
    // this one was delivered and closed.
    EXPECT_EQ(ReadFile(DataFolder() + "shop.json"), "[]") << "confirmed";
}

// Its receipts would be refused, and again at each start.
TEST_F(StoreTest, NobodyPaysOnAnotherServer) {
    ConnectBackend(m_service->GetAddress());
    GoHome();
    Open("Gems");
    Press("STASH_SMALL/Buy");
    // The purchase stops before the shop asks anything; the player gets a message instead of the
    // sheet.
    EXPECT_FALSE(m_world.FindTagged("ShopSheet"));
    EXPECT_EQ(ToastMessage::Instance->m_displayText->m_text, "The store is closed right now. Nothing was paid.");
}

TEST_F(StoreTest, WhatWasPaidWaitsForTheEndOfARace) {
    GoHome();
    // The purchase below goes straight to the manager and skips the store screen, so the shop has
    // to be open before the race starts.
    ASSERT_TRUE(RunUntil([] { return GameManager::instance->m_isShopOpen; }));
    const int gems = Units("GEMS");
    ASSERT_TRUE(Visit(eScreens::PVPScreen));
    Press("Quick");
    ASSERT_TRUE(RunUntil([this] { return IsShown(eScreens::GamePlayScreen); }));
    IAPManager::Instance->Purchase("com.halvard.grindlap.android.stashsmall"); // with a slow card
    m_world.FindTagged("ShopSheet")->Get<ShopSheet>()->Pay();
    // Now the money is paid but the reward is still on its way, the state in which a popup could
    // break into the race.
    ASSERT_TRUE(RunUntil([] { return IAPManager::Instance->IsFinishing(); }));
    RewardPopup::Show({}, 1, true); // of a day that was claimed before the race, and is answered late
    Run(3);
    EXPECT_FALSE(PopupManager::Instance->IsPopup());
    // Leaving the race for the home screen is what lets the waiting reward appear.
    SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::HomeScreen);
    Continue();
    EXPECT_EQ(Units("GEMS"), gems + 80);
}

TEST_F(StoreTest, APackThatIsSoldOnceIsPaidOnce) {
    GoHome();
    // A price that is no longer empty shows that the shop has answered and can sell the pack.
    ASSERT_TRUE(RunUntil(
        [] { return !IAPManager::Instance->GetPrice("com.halvard.grindlap.android.grixstarterpack").empty(); }));
    IAPManager::Instance->Purchase("com.halvard.grindlap.android.grixstarterpack");
    m_world.FindTagged("ShopSheet")->Get<ShopSheet>()->Pay();
    // The pack counts as being bought from here on, although the account does not have it yet. The
    // second attempt may therefore not even raise the sheet.
    ASSERT_TRUE(RunUntil([] { return IAPManager::Instance->IsFinishing(); }));
    IAPManager::Instance->Purchase("com.halvard.grindlap.android.grixstarterpack"); // before the server has answered
    EXPECT_FALSE(m_world.FindTagged("ShopSheet"));
}

// The gift is given at home, and the player is in the store.
TEST_F(StoreTest, WhatWasPaidDoesNotWaitForTheEarlyBirdsGift) {
    GoHome();
    const int gems = Units("GEMS");
    Open("Gems");
    IAPManager::Instance->Purchase("com.halvard.grindlap.android.preregister");
    m_world.FindTagged("ShopSheet")->Get<ShopSheet>()->Pay();
    // The gift stays unfinished while the player is in the store. The stash bought after it must
    // still be delivered, so one open purchase may not hold up the next.
    ASSERT_TRUE(RunUntil([] { return IAPManager::Instance->IsFinishing(); }));
    Press("STASH_SMALL/Buy");
    Press("Question/Pay");
    Continue();
    EXPECT_EQ(Units("GEMS"), gems + 80);
}

// Two duplicate superstars, a pack that found no room, and an error that covers one of the popups.
TEST_F(StoreTest, ShowsEachConversionOnce) {
    GoHome();
    GameManager& game = *GameManager::instance;
    OtherApiUpdates updates;
    updates.liquidate = {{"KORINNA_STAR_1", 1, {{"GEMS", 50}}},
                         {"MORTVALE_STAR_1", 1, {{"GEMS", 60}}},
                         {"STAMINA_PACK_CRATE", 1, {{"COIN", 400}}}};
    game.AddLiquidateItem(updates);
    const int gems = Units("GEMS");
    PopupManager& popups = *PopupManager::Instance;
    // The popup takes the first entry off the queue as it opens. Another popup then covers it and
    // goes away, and the queue must still begin with the second entry: uncovering it may not take
    // one more.
    popups.ShowToClose(ePopupName::LiquidatePopup);
    popups.ShowToClose(ePopupName::GenericPopup);
    popups.Hide();
    ASSERT_TRUE(Shows(ePopupName::LiquidatePopup));
    EXPECT_EQ(game.PeekLiquidateItem()->item_id, "MORTVALE_STAR_1");
    Press("Continue");
    // The second superstar is presented before the popup tells what became of her, so two presses
    // lead on to the pack, which is shown without such an introduction.
    ASSERT_TRUE(Shows(ePopupName::CharacterUnlockPopup));
    Press("Continue");
    Press("Continue");
    ASSERT_TRUE(Shows(ePopupName::LiquidatePopup)) << "a pack is no superstar";
    // The last entry left the queue when its popup opened, not when it is closed.
    EXPECT_FALSE(game.IsItemsToLiquidate());
    Press("Continue");
    EXPECT_FALSE(popups.IsPopup());
    EXPECT_EQ(Units("GEMS"), gems) << "the wallet came with the reply";
}

TEST_F(StoreTest, OffersAPackOnceADayToThoseWhoRace) {
    GoHome();
    ASSERT_TRUE(RunUntil([] { return IAPManager::Instance->GetUserDay() > 0; }));
    GameLaunchPopupManager& offers = GameLaunchPopupManager::Instance();
    offers.ShowLaunchPopup();
    // Without a race behind him the player gets no offer at launch.
    EXPECT_FALSE(PopupManager::Instance->IsPopup());
    BackendDataManager::instance->playerProfileData.data.scores.XP = 60; // a race of the story
    std::vector<std::string> shown;
    // The first visit shows the starter pack and the second nothing, as the day has had its offer.
    // Before the third the day's mark is cleared, which brings the trainer's pack, and the fourth
    // is silent again: four visits, two titles.
    for (int visit = 0; visit < 4; ++visit) {
        if (visit == 2) Preferences::Get().SetInt("DailyFirstLogin", 0); // another day
        offers.ShowLaunchPopup();
        if (!PopupManager::Instance->IsPopup()) continue;
        shown.push_back(PopupManager::Instance->GetCurrentPopup()->_TextTitle->m_term);
        PopupManager::Instance->Hide();
    }
    EXPECT_EQ(shown, (std::vector<std::string>{"KEY_SLOT_COMBO_STARTER", "KEY_SLOT_COMBO_TRAINER"}));
}

TEST_F(StoreTest, AnAdvertisementRefreshesATiredSuperstar) {
    GoHome();
    // The popup draws on the store's data, so that must have come before it is opened.
    ASSERT_TRUE(RunUntil([] { return IAPManager::Instance->FindTab("KEY_STAMINA_PACKS") != nullptr; }));
    const auto star = CharacterManager::Instance().GetMySuperStar(GameManager::instance->currentSelectedCharId);
    // The superstar has to be at zero, or the video would have nothing to refresh that the last
    // line could see.
    Tire(star->m_characterId);
    PopupManager::Instance->ShowToClose(ePopupName::StarPowerPopup);
    Press("Watch");
    Run(6.5);
    Tap("Return");
    EXPECT_TRUE(RunUntil([&] { return star->m_stamina > 0; }));
}

TEST_F(StoreTest, APackUsedForOneSuperstarIsGoneFromTheNextOnesPopup) {
    GoHome();
    for (const auto& star : CharacterManager::Instance().OwnedSuperStars()) Tire(star->m_characterId);
    const auto open = [](std::size_t star) {
        GameManager::instance->currentSelectedCharId =
            CharacterManager::Instance().OwnedSuperStars()[star]->m_characterId;
        PopupManager::Instance->ShowToClose(ePopupName::StarPowerPopup);
    };
    // A reference into the manager's data, whose units fall when the answer comes; the number
    // before is copied for that reason.
    const StaminaData& bottle = *StaminaDataManager::Instance().GetStaminaData_ById("STAMINA_PACK_BOTTLE");
    const int before = bottle.m_units;
    open(0);
    // Use is pressed without waiting and the popup closed at once, so the answer arrives while the
    // next superstar's popup is already open. That popup has to follow the new number.
    Input::Get().Press("Use");
    PopupManager::Instance->Hide();
    open(1);
    ASSERT_TRUE(RunUntil([&] { return bottle.m_units == before - 1; }));
    const auto& popup = dynamic_cast<const StarPowerPopup&>(*PopupManager::Instance->GetCurrentPopup());
    // The space before the number matters: without it, a popup still showing "13/" would pass for
    // "3/".
    EXPECT_NE(popup.m_packParent->GetChild(1).Get<Popup_StarPowerItem>()->ownedText->m_text.find(
                  " " + std::to_string(bottle.m_units) + "/"),
              std::string::npos);
}

TEST_F(StoreTest, ACardWhoseVideosAreUsedUpTellsHowLong) {
    GoHome();
    WatchAll(AdPlacements::Free_Coins);
    Open("Daily");
    Run(1.5);
    // Held across the two hours, so the card has to change in place and not be rebuilt.
    const Object& card = ScreenPart("Shelf/Cards/DAILY_AD_KEYS");
    EXPECT_TRUE(card.Find("Timer")->IsActive());
    EXPECT_FALSE(card.Find("Buy")->Get<Button>()->m_isInteractable);
    // Two hours are more than the wait for new videos, and the short run after them gives the card
    // time to notice.
    PassHours(2); // as while the machine sleeps
    Run(1.5);
    EXPECT_FALSE(card.Find("Timer")->IsActive());
    EXPECT_TRUE(card.Find("Buy")->Get<Button>()->m_isInteractable);
}

TEST_F(StoreTest, AnOpenPopupOffersVideosAgainAfterTheHour) {
    GoHome();
    const auto star = CharacterManager::Instance().GetMySuperStar(GameManager::instance->currentSelectedCharId);
    Tire(star->m_characterId);
    // Checks that the button is dead at first and comes alive in the same open popup once the wait
    // is over. The condition itself presses the button, so when it holds the video is already
    // open, and it is left without being watched.
    const auto expectOffer = [this](AdPlacements placement, const char* button) {
        Run(0.1);
        EXPECT_FALSE(Input::Get().Press(button));
        EXPECT_TRUE(RunUntil([&] {
            if (AdsManager::GetWait(placement) > TimeSpan()) PassHours(2); // again, if a late answer tells the time
            return Input::Get().Press(button);
        }));
        Press("RewardedVideo/Leave");
        PopupManager::Instance->HideAll();
    };
    // The videos are used up before the popup opens, so that it starts with a dead button. The
    // same is then done for the stamina popup, which has a placement of its own.
    WatchAll(AdPlacements::Bike_Repair);
    BikeRepairPopup::Show(star, "Direct");
    expectOffer(AdPlacements::Bike_Repair, "Free");
    WatchAll(AdPlacements::Store_Free_Stamina);
    PopupManager::Instance->ShowToClose(ePopupName::StarPowerPopup);
    expectOffer(AdPlacements::Store_Free_Stamina, "Watch");
}

TEST_F(StoreTest, ThePopupOfAnOfferThatEndsCloses) {
    GoHome();
    ASSERT_TRUE(RunUntil([] { return IAPManager::Instance->GetUserDay() > 0; }));
    PopupManager::Instance->ShowToClose(ePopupName::StarterPackPopup);
    // Two seconds with the popup still there show that it closes later because of the time and not
    // by itself.
    Run(2);
    ASSERT_TRUE(Shows(ePopupName::StarterPackPopup));
    // A week ahead, the starter pack's offer is over. Opening the same popup again must show a
    // pack without an end, and that one stays.
    OzyX::GameData::Instance().SetServerTime(DateTime::UtcNow() + TimeSpan::FromDays(7));
    Run(2);
    EXPECT_FALSE(PopupManager::Instance->IsPopup());
    PopupManager::Instance->ShowToClose(ePopupName::StarterPackPopup);
    Run(2);
    EXPECT_TRUE(Shows(ePopupName::StarterPackPopup)) << "with another pack, which has no end";
}

TEST_F(StoreTest, AnOfferThatEndsLeavesTheOpenShelf) {
    GoHome();
    Open("Offers");
    const Object& cards = ScreenPart("Shelf/Cards");
    ASSERT_TRUE(cards.Find("COMBO_STARTER"));
    ChangeAccount([](service::Account& account) {
        // The date is set in the account and in the game's profile alike, so both sides agree that
        // the player joined a week ago and that the offer has ended.
        account.profile.joined_date = BackendDataManager::instance->playerProfileData.data.joined_date =
            (DateTime::UtcNow() - TimeSpan::FromDays(7)).ToText();
    });
    EXPECT_TRUE(RunUntil([&] { return !cards.Find("COMBO_STARTER"); }, 10)) << "it would take money for nothing";
    // The neighbour without an end must stay, so the shelf loses one card and is not simply
    // emptied.
    EXPECT_TRUE(cards.Find("COMBO_TRAINER"));
}

TEST_F(StoreTest, AShelfStillBeginsWithItsFirstCardInANarrowerWindow) {
    GoHome();
    Open("Daily");
    // The wide window comes first, because the fault to catch is a shelf that keeps its place from
    // there and leaves its first card beyond the left edge, at an x below 0.
    for (const int width : {2400, 1440}) {
        Canvas::Resize(width, 1080);
        LayOutInterface();
        Run(1);
    }
    EXPECT_GE(ScreenPart("Shelf/Cards").GetChild(0).Get<Rect>()->GetWorldBox().low.x, 0);
}

TEST_F(StoreTest, BadgesTellWhetherFreeCoinsWait) {
    GoHome();
    Open("Daily");
    EXPECT_TRUE(ScreenPart("Tabs/Daily/Badge").IsActive());
    Press("DAILY_FREE_COINS/Buy");
    Continue();
    const Object& tab = ScreenPart("Tabs/Daily/Badge");
    // The same badge is followed through the whole round: off once the coins are taken, on when
    // the game believes a day has passed, off again when the service denies it.
    EXPECT_TRUE(RunUntil([&] { return !tab.IsActive(); }));
    Press("Tabs/Coins");
    PassHours(24);
    EXPECT_TRUE(RunUntil([&] { return tab.IsActive(); }));
    Press("Tabs/Daily"); // asks the server, for whom no time has passed
    EXPECT_TRUE(RunUntil([&] { return !tab.IsActive(); }));

    ASSERT_TRUE(Visit(eScreens::HomeScreen));
    // The door on the home screen follows the same rule without the store being open.
    const Object& door = ScreenPart("Doors/Store/Badge");
    EXPECT_FALSE(door.IsActive());
    PassHours(24);
    EXPECT_TRUE(RunUntil([&] { return door.IsActive(); }));
}

TEST_F(StoreTest, TheShopAsksWhatTheOffersSay) {
    GoHome();
    const IAPManager& store = *IAPManager::Instance;
    ASSERT_TRUE(RunUntil([&] { return store.storeData.has_value(); }));
    const auto& content = service::Content::Get();
    // Compares the price in the content with the text that the shop shows, as 1.99 with "$1.99".
    // Offers without a package id or a price are not sold for money and are skipped.
    const auto check = [&](const PackageIds& ids, double price) {
        if (ids.android.empty() || price <= 0) return;
        EXPECT_EQ(store.GetPrice(ids.android), "$" + Number(price, "0.00")) << ids.android;
    };
    for (const auto& tab : content.market.market_tabs)
        for (const auto& slot : tab.tab_items) check(slot.package_ids, slot.cost_value);
    for (const auto* list : {&content.packs.m_enhancer, &content.packs.m_upgradeMetal, &content.packs.m_trainingCard})
        for (const auto& pack : *list) check(pack.package_ids, ParseInt(pack.item_cost));
    // For the pass it is enough that the shop knows a price.
    EXPECT_FALSE(store.GetPrice(content.season.package_ids.android).empty());
}

TEST_F(StoreTest, APurchaseWaitsForThePlayerWhoPaid) {
    const std::string orders =
        R"([{"receipt":{"orderId":"a","productId":"com.halvard.grindlap.android.stashsmall","buyer":"another","price":1.99,"time":"2026-01-01T00:00:00Z"},"note":""}])";
    // Written before the game starts, so that the shop finds the order when it opens.
    WriteFile(DataFolder() + "shop.json", orders);
    GoHome();
    // By then the shop has read its orders. One paid by somebody else is neither handed in nor
    // dropped: the file must be the same to the letter.
    ASSERT_TRUE(
        RunUntil([] { return !IAPManager::Instance->GetPrice("com.halvard.grindlap.android.stashsmall").empty(); }));
    EXPECT_FALSE(IAPManager::Instance->IsFinishing());
    EXPECT_EQ(ReadFile(DataFolder() + "shop.json"), orders);
}

// As developers' tools do, without the store.
TEST_F(StoreTest, AReceiptCanBeHandedInByItsPath) {
    GoHome();
    const service::Receipt paid{"order", "com.halvard.grindlap.android.stashsmall", PublicId(OzyX::UserData::UserId()),
                                1.99};
    // Signed with the key of the local store; the buyer is this player's public id, so the service
    // can accept it.
    const service::Proof proof{paid, service::Sign(paid, LocalStoreKey())};
    std::optional<OzyX::IAPValidationResponse> answer;
    const auto handIn = [&] {
        // Cleared first, or the second call would take the first answer for its own.
        answer.reset();
        OzyX::IAPVerificationRequest request;
        // The proof becomes text, that text becomes the Payload, and the whole becomes text once
        // more, the shape in which a shop gives its receipt.
        request.SetStoreId("GRINDLAP_MARKET").SetElementID("STASH_SMALL").SetReceipt(ToJson(Whole{ToJson(proof)}));
        request.Execute([&](const auto& reply) { answer = reply; });
        EXPECT_TRUE(RunUntil([&] { return answer.has_value(); }));
        return answer->status.code;
    };
    EXPECT_EQ(handIn(), 200);
    // The small stash brings 80 gems, so 130 means that the player began with 50. The wallet comes
    // as text and is searched as such.
    EXPECT_NE(answer->iapValidationData->data.updated_wallet.find(R"("id":"GEMS","units":130)"), std::string::npos);
    // The same order id again: refused, and without any data of a purchase.
    EXPECT_EQ(handIn(), OzyX::ResopnseCode::ERR_DUPLICATE_ORDER);
    EXPECT_FALSE(answer->iapValidationData);
}

TEST_F(StoreTest, TheDevelopersPanelBuysWithoutTheGame) {
    // Loaded in place of the game's own start, so no home screen or store stands behind the panel.
    m_world.LoadScene("StoreIAPDemo");
    const auto says = [&](const char* message) {
        return RunUntil([&] {
            // Looked up anew in each round, as the panel may not be there yet when the waiting
            // begins.
            const Object* panel = m_world.FindTagged("StoreIAPDemo");
            return panel && panel->Get<StoreIAPDemo>()->m_message->m_text == message;
        });
    };
    ASSERT_TRUE(says("The shop is open"));
    Press("Buy0");
    Press("Question/Leave");
    EXPECT_TRUE(says("Purchase Failed: Cancelled"));
    Press("Buy0");
    Press("Question/Pay");
    EXPECT_TRUE(says("Purchase Success"));
    // The purchase was confirmed here too, and the cancelled one left no order.
    EXPECT_EQ(ReadFile(DataFolder() + "shop.json"), "[]");
}

TEST(ReceiptBody, HoldsThePurchaseAndItsSignature) {
    // The receipt inside is text within text within text. It comes out as a plain object beside
    // its signature, with its escapes removed.
    EXPECT_EQ(OzyX::WriteReceiptBody(R"({"Payload":"{\"json\":\"{\\\"a\\\":1}\",\"signature\":\"s\"}"})"),
              R"({"signature":"s","receipt":{"a":1}})");
    // A Payload without a receipt and signature of that kind is passed on as it stands.
    EXPECT_EQ(OzyX::WriteReceiptBody(R"({"Payload":"{\"other\":2}"})"), R"({"other":2})");
    // Nothing at all, no Payload, a list, a Payload that is no JSON, and one whose inner receipt
    // breaks off: each gives no body instead of a damaged one.
    for (const char* broken : {"", "{}", "[]", R"({"Payload":"x"})", R"({"Payload":"{\"json\":\"{\"}"})"})
        EXPECT_FALSE(OzyX::WriteReceiptBody(broken)) << broken;
}

} // namespace
