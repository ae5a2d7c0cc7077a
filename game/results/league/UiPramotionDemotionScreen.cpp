/*
 * Compares the league last remembered with the present one, and leaves at once if they are equal.
 * A promotion starts with the news, which the Forge routine stages step by step; its continue
 * button then leads to the rewards, or straight out if there are none. A demotion has a single
 * page. The rewards lie in the league manager from before this screen opens until OnDisable clears
 * them, and the exits of both branches go through Leave.
 */
#include "UiPramotionDemotionScreen.h"

#include "engine/core/Maths.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Tween.h"
#include "engine/platform/Application.h"
#include "engine/text/Text.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/audio/SoundController.h"
#include "game/backend/BackendDataManager.h"
#include "game/content/rewards/RewardList.h"
#include "game/content/rewards/RewardRow.h"
#include "game/leagues/league/LeagueEmblem.h"
#include "game/leagues/league/LeagueSystemManager.h"
#include "game/race/InGameSceneManager.h"
#include "game/roster/stage/CenterBikeHandler.h"
#include "game/roster/stage/MainMenu3dController.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/scenes/SceneController.h"

using namespace engine;

REGISTER_COMPONENT(UiPramotionDemotionScreen)

namespace {

constexpr double Admire = 0.6, Tremble = 0.9, Fall = 0.22, Echo = 0.45; // seconds
constexpr float Height = 5;                                             // the scale from which the new emblem drops

// Close to the superstar, left of the news.
UICamera_Anim_Variables LeftOfTheNews() {
    // The sideways offset grows with the width of the canvas: at 16:9 it is 0.9 * 1.78 - 0.6 =
    // 1.0, at 4:3 it is 0.6. The float factor comes first, which keeps the division from being one
    // of whole numbers.
    return {.positionOffset = {0.9f * Canvas::Width() / Canvas::Height() - 0.6f, -0.05f, 0.5f}};
}

void Play(const std::string& sound) { SoundController::pInstance()->m_SoundHelper.PlayOneShotSFX(sound); }

// Shakes more and more, or less and less, and rests where it was.
void Shake(Object& object, float strength, double seconds, bool isGrowing) {
    Rect& rect = *object.Get<Rect>();
    // The resting position is copied when the shake starts, so that each step is offset from the
    // same point and the steps do not add up. A second shake begun before the first has ended
    // would take a displaced position as its home.
    const auto shake = [&rect, strength, isGrowing, home = rect.m_position](float part) {
        const Vec2 way(Random::Range(-1.0f, 1.0f), Random::Range(-1.0f, 1.0f));
        // The last step has no force in either mode, which puts the element back exactly. Without
        // this a growing shake would stop at its widest. With strength 14, a growing shake at part
        // 0.5 moves by up to 7 on each axis.
        const float force = part == 1 ? 0 : isGrowing ? part : 1 - part;
        rect.m_position = home + way * (force * strength);
    };
    Tween::Number(object, 0, 1, seconds, shake, {.ease = Ease::InQuad});
}

// An unknown league gives an empty name rather than a null access, so callers need not check.
std::string NameOf(int tierNo) {
    const auto* tier = LeagueSystemManager::Instance().GetTier(tierNo);
    return tier ? tier->tier_name : std::string();
}

// Those that lead on from a league, if another one lies above.
void ShowTrophies(Label& count, int tierNo) {
    const LeagueSystemManager& league = LeagueSystemManager::Instance();
    const int border = league.GetBorder(league.GetTier(tierNo));
    count.SetText(Number(border, "#,##0"));
    // Hides the label's parent, not just the label, so that whatever surrounds the number
    // disappears with it.
    count.GetObject().GetParent()->SetActive(border > 0);
}

} // namespace

void UiPramotionDemotionScreen::OnEnable() {
    LeagueSystemManager& league = LeagueSystemManager::Instance();
    // All three start hidden, as the screen may be opened again with a page of the last visit
    // still active.
    for (const auto& view : {pramotedToScreen, pramotionScreenHolder, demotionScreenHolder}) view->SetActive(false);
    int to = league.m_myLeagueProgression.user_state.tier_no;
    // Copied before RememberTier is called, so the comparison below uses the value as it stood on
    // opening.
    int from = GameManager::instance->prevLeagueTierCount;
    league.RememberTier();
    if (const Application* application = Application::Current();
        application && application->GetOptions().Has("steps")) {
        // A single number is both the first and the last step, so the two leagues are equal and
        // the screen leaves at once.
        const auto steps = SplitText(application->GetOptions().Find("steps"), ',');
        from = ParseInt(steps.front()), to = ParseInt(steps.back());
        // Puts the reward of the league being left in place of the stored ones. If that league is
        // unknown, they stay as they are.
        if (league.GetTier(from))
            league.m_promotionRewards = {league.GetTier(from)->promotion_reward.attribs.reward_items};
    }
    // Has to come before the stage is set and analytics is told, as there is no change to present.
    if (from == to) return Leave();
    CenterBikeHandler::instance()->EnablePlayerBike(true, CharacterUIStates::Idle);
    if (const auto& stage = MainMenu3dController::Instance) stage->AnimateCamera(LeftOfTheNews());
    if (from < to) ShowPromotion(from, to);
    else ShowDemotion(from, to);
    AnalyticsCommonData gain;
    for (const RewardItem& each : league.m_promotionRewards) gain.SetGenericItems(each);
    // Sent in both directions, the new league first. Both are dereferenced, so both must be known.
    if (league.GetTier(to) && league.GetTier(from))
        AnalyticsHandlerHelper::League_Promotion(*league.GetTier(to), *league.GetTier(from), &gain);
}

void UiPramotionDemotionScreen::OnDisable() {
    // Not cleared earlier, because ContinueButtonPressed1 still reads them after the news.
    LeagueSystemManager::Instance().m_promotionRewards.clear();
    if (const auto& stage = MainMenu3dController::Instance) stage->MoveCameraToDefaultPosition(true);
}

// ---- Promotion.

void UiPramotionDemotionScreen::ShowPromotion(int from, int to) {
    titleText->SetTerm("You Are Promoted To");
    m_brokenImage->Show(from);
    // The emblems and names of the reward page are filled now too, so that ContinueButtonPressed1
    // only has to switch pages and show the rewards.
    tierFromImage->Show(from);
    pramotedToImage->Show(to);
    tierToImage->Show(to);
    tierFromNamePramotion->SetTerm(NameOf(from));
    tierToNamePramotion->SetTerm(NameOf(to));
    pramotedToLeagueName->SetTerm(NameOf(to));
    ShowTrophies(*pramotedToCount, to);
    ShowTrophies(*previousThreshold, from);
    ShowTrophies(*nextThreshold, to);
    // The text's key is the league's name with a suffix: a league named "X" is described by
    // "X_DESC".
    m_about->SetTerm(NameOf(to) + "_DESC");
    ShowLadder(to);
    SoundController::pInstance()->m_customBankLoader.LoadMenuBankSet(); // after a race, for the superstar's cheer
    pramotedToScreen->SetActive(true);
    StartRoutine(Forge());
}

void UiPramotionDemotionScreen::ShowLadder(int tierNo) {
    // The first rung is the pattern for the others, so the ladder must have at least one child.
    // Rungs are only added while some are lacking, and a later visit uses them again.
    const auto& tiers = LeagueSystemManager::Instance().GetCurrentLeagueItemList();
    while (m_ladder->GetChildCount() < tiers.size()) GetWorld().Copy(m_ladder->GetChild(0), m_ladder);
    for (std::size_t i = 0; i < tiers.size(); ++i) {
        Object& rung = m_ladder->GetChild(i);
        rung.Get<LeagueEmblem>()->Show(tiers[i].tier_no);
        // With leagues 1 to 5 and tierNo 3, rungs 1 to 3 are opaque, 4 and 5 are faded, and rung 3
        // alone is larger.
        rung.Get<Group>()->m_alpha = tiers[i].tier_no <= tierNo ? 1 : 0.25f;
        rung.Get<Rect>()->m_size = Vec2(tiers[i].tier_no == tierNo ? 104 : 68);
    }
}

// The old emblem shakes and bursts. The new one drops into its place, which shakes the whole screen.
Routine UiPramotionDemotionScreen::Forge() {
    // Visibility is set anew here, since an earlier run ends with these objects switched on and
    // the old emblem off.
    Object &old = m_brokenImage->GetObject(), &sign = pramotedToImage->GetObject();
    for (Object* later : {&sign, m_shards.Get(), m_flash.Get(), m_news.Get(), &titleText->GetObject()})
        later->SetActive(false);
    old.SetActive(true);
    co_await Seconds(Admire);
    Shake(old, 14, Tremble, true);
    Play(SoundController::pInstance()->m_uiAudioEvents.Promotion);
    co_await Seconds(Tremble);
    old.SetActive(false);
    m_shards->SetActive(true);
    sign.SetActive(true);
    // Set right after the emblem is switched on and before the tween starts, which shrinks it from
    // 5 to 1 and so makes it seem to fall.
    sign.Get<Rect>()->m_scale = Vec2(Height);
    Tween::Scale(sign, Vec2(1), Fall, {.ease = Ease::InQuad});
    // Waits until the emblem has landed, so that flash, texts and shake coincide with the impact,
    // 0.6 + 0.9 + 0.22 = 1.72 seconds after the start.
    co_await Seconds(Fall);
    for (Object* news : {m_flash.Get(), m_news.Get(), &titleText->GetObject()}) news->SetActive(true);
    // This tween takes no time: it sets the brightness from which the next one fades.
    Tween::Alpha(*m_flash, 0.8f, 0);
    Tween::Alpha(*m_flash, 0, Echo, {.ease = Ease::OutQuad});
    Tween::RotateZ(*m_rays, -360, 40, {.repeats = -1});
    Shake(*pramotedToScreen, 30, Echo, false);
    Celebrate();
}

void UiPramotionDemotionScreen::Celebrate() {
    Play(SoundController::pInstance()->m_uiAudioEvents.Win_Screen);
    CenterBikeHandler::instance()->SwitchPlayerState(CharacterUIStates::Upgrade);
    if (const auto& stage = MainMenu3dController::Instance) stage->Gleam();
}

// There is no reward for a league that was reached before.
void UiPramotionDemotionScreen::ContinueButtonPressed1() {
    ButtonClicked("Continue");
    std::vector<ShownReward> rewards;
    // One reward item may list several things to show, so they are gathered in one flat list.
    for (const RewardItem& each : LeagueSystemManager::Instance().m_promotionRewards)
        std::ranges::copy(ListRewards(each), std::back_inserter(rewards));
    if (rewards.empty()) return Leave();
    pramotedToScreen->SetActive(false);
    pramotionScreenHolder->SetActive(true);
    rewardsHolder->ShowOneByOne(rewards);
}

// ---- Demotion.

void UiPramotionDemotionScreen::ShowDemotion(int from, int to) {
    titleText->SetTerm("League Demotion");
    demotionFromImage->Show(from);
    demotionToImage->Show(to);
    tierFromNameDemotion->SetTerm(NameOf(from));
    tierToNameDemotion->SetTerm(NameOf(to));
    const auto* tier = LeagueSystemManager::Instance().GetTier(to);
    // With a threshold of 500 and 470 trophies, 30 are missing. For an unknown league the number
    // is 0, which the next line raises to 1, as it does whenever the threshold is already reached.
    const int missing = tier ? tier->promotion_threshold - BackendDataManager::GetScores().TROPHY : 0;
    m_wayBack->SetText(LocalizationUtility::InsertValueInString(
        LocalizationUtility::GetTermValue("KEY_LEAGUE_WAY_BACK"), std::to_string(std::max(missing, 1))));
    demotionScreenHolder->SetActive(true);
    Play(SoundController::pInstance()->m_uiAudioEvents.Loose_Screen);
}

// ---- Leaving.

void UiPramotionDemotionScreen::ContinueButtonPressed() {
    ButtonClicked("Continue");
    Leave();
}

// A result that was counted late leads here from the menus.
void UiPramotionDemotionScreen::Leave() {
    // While a race's scene manager exists, only the screen changes. Otherwise the main menu's
    // scene is requested as well.
    if (InGameSceneManager::Instance) SceneController::Instance->ShowScreen(eScreens::RaceResultScoreBoardScreen);
    else SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::PVPScreen);
}
