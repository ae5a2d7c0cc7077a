#include "DailyLoginRewardScreenHandler.h"

#include "DailyLoginRewardItem.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/DailyRewardApiManager.h"
#include "game/backend/OzyXManager.h"
#include "game/backend/ozyx/GameData.h"
#include "game/backend/ozyx/ResopnseCode.h"
#include "game/content/AssetDataManager.h"
#include "game/content/rewards/RewardList.h"
#include "game/economy/RewardPopup.h"
#include "game/partners/ads/AdsManager.h"
#include "game/progression/ChallengeId.h"
#include "game/records/ApiResponses.h"
#include "game/shell/popups/PopupManager.h"
#include "game/shell/screens/ScreenController.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(DailyLoginRewardScreenHandler)

namespace {

constexpr AdPlacements Placement = AdPlacements::Daily_Login_7Days;
constexpr double Pause = 4; // seconds after an answer that got lost

DailyLoginDataData& Calendars() { return OzyXManager::instance->dram->dailyLoginData.data; }

} // namespace

void DailyLoginRewardScreenHandler::OnEnable() {
    m_isMonth = m_isAskingAgain = false;
    ClosePanel();
    AnalyticsHandlerHelper::Ad_Screen_Details(ToName(Placement), ToName(m_screenName));
    Refresh();
}

void DailyLoginRewardScreenHandler::OnDisable() { CancelInvoke(); }

bool DailyLoginRewardScreenHandler::OnBackKey() {
    if (!m_collectButtonParentGo->IsActive()) return ScreenController::Instance->OnBackKey();
    ClosePanel();
    return true;
}

void DailyLoginRewardScreenHandler::Refresh() {
    CancelInvoke();
    const auto take = [this](const ApiResponse::GetCurrentTime& reply) {
        OzyX::GameData::Instance().SetServerTime(reply.data->time_str);
        if (reply.data->time_str < Calendars().next_item_unlock_time) Draw();
        else Fetch();
    };
    OzyXManager::instance->GetCurrentTime(IfAlive(this, take), IfAlive(this, [this](int) { AskAgain(); }),
                                          std::exchange(m_isAskingAgain, false));
}

void DailyLoginRewardScreenHandler::AskAgain() {
    m_isAskingAgain = GetObject().IsActive();
    if (m_isAskingAgain) Invoke(&DailyLoginRewardScreenHandler::Refresh, Pause);
}

void DailyLoginRewardScreenHandler::Fetch() {
    OzyXManager::instance->GetDailyRewardsFromServer(IfAlive(this, [this](bool isGood, const std::string&) {
        if (!isGood) return AskAgain();
        m_unanswered.reset();
        ClosePanel(); // it shows the day before's
        Draw();
    }));
}

void DailyLoginRewardScreenHandler::OpenTab(bool isMonth) {
    ButtonClicked(isMonth ? "DAILY_REWARDS_CALENDER_REWARDS_BUTTON_TEXT" : "DAILY_REWARDS_WEEKLY_REWARDS_BUTTON_TEXT");
    m_isMonth = isMonth;
    Draw();
}

void DailyLoginRewardScreenHandler::Draw() {
    if (!GetObject().IsActive()) return;
    SevendayRewardBtn->SetQuietly(!m_isMonth);
    CalenderRewardBtn->SetQuietly(m_isMonth);
    SevenDayReward->SetActive(!m_isMonth);
    CalenderReward->SetActive(m_isMonth);
    RewardsTaglineText->SetTerm(m_isMonth ? "DAILY_REWARDS_CALENDER_REWARDS_TAGLINE_TEXT"
                                          : "DAILY_REWARDS_WEEKLY_REWARDS_TAGLINE_TEXT");

    Object& parent = m_isMonth ? *CalenderRewardParent : *SevenDayRewardParent;
    while (parent.GetChildCount() > 0) GetWorld().Destroy(&parent.GetChild(0));
    m_cards.clear();
    const auto& days = m_isMonth ? Calendars().monthly : Calendars().weekly;
    const WeeklyMonthlyData* today = FindToday();
    m_seventhDayReward->GetObject().SetActive(!days.empty());
    for (const WeeklyMonthlyData& day : days) {
        const bool isLarge = !m_isMonth && &day == &days.back();
        const char* kind = m_isMonth ? "Prefabs/CalendarDay" : "Prefabs/DailyReward";
        DailyLoginRewardItem& card =
            isLarge ? *m_seventhDayReward
                    : *GetWorld().Instantiate(FindTemplate(kind), &parent)->Get<DailyLoginRewardItem>();
        if (!isLarge) card.GetObject().m_name = "Day" + std::to_string(day.day);
        card.SetItem(day, today ? today->day : 0, today && today->claimed && day.day == today->day + 1);
        card.CollectButton->SetInteractable(!m_isClaiming);
        card.CollectButton->m_onClick.Set(this, [this] { ClaimButtonClicked(); });
        m_cards.emplace_back(&card);
    }
    CancelInvoke();
    Invoke(&DailyLoginRewardScreenHandler::Tick, 0, 1);
}

// The next day may begin while the screen is shown.
void DailyLoginRewardScreenHandler::Tick() {
    const TimeSpan left = Calendars().next_item_unlock_time - OzyX::GameData::ServerNow();
    for (const auto& card : m_cards) card->ShowTime(left);
    if (left <= TimeSpan()) Refresh();
}

WeeklyMonthlyData* DailyLoginRewardScreenHandler::FindToday() const {
    DailyLoginDataData& data = Calendars();
    auto& days = m_isMonth ? data.monthly : data.weekly;
    const auto today = std::ranges::find(days, m_isMonth ? data.current_monthly_login : data.current_weekly_login,
                                         &WeeklyMonthlyData::day);
    return today == days.end() ? nullptr : &*today;
}

// ---- Claiming

void DailyLoginRewardScreenHandler::ClaimButtonClicked() {
    const WeeklyMonthlyData* today = FindToday();
    if (!today) return;
    if (!m_isMonth && m_unanswered) Claim(*m_unanswered);
    else if (!m_isMonth && today->ad_multiplier > 1 && AdsManager::IsAdAvailable(Placement)) ShowPanel(*today);
    else Claim(false);
}

void DailyLoginRewardScreenHandler::ShowPanel(const WeeklyMonthlyData& today) {
    const auto reward = FindBest(today.attribs);
    if (!reward) return Claim(false);
    for (const auto& picture : imageOfCollectable) AssetDataManager::SetSprite(*picture, reward->id, reward->kind);
    for (const auto& text : m_collectableText) text->SetText(Number(reward->units, "#,##0"));
    m_collectableText.back()->SetText("+" + Number(reward->units * (today.ad_multiplier - 1), "#,##0"));
    adButton->SetActive(true);
    m_collectButtonParentGo->SetActive(true);
}

void DailyLoginRewardScreenHandler::ClosePanel() { m_collectButtonParentGo->SetActive(false); }

void DailyLoginRewardScreenHandler::Collect() {
    ClosePanel();
    Claim(false);
}

void DailyLoginRewardScreenHandler::WatchAd() {
    if (AdsManager::IsAdAvailable(Placement)) {
        ClosePanel();
        return AdsManager::ShowRewardedAd(Placement, IfAlive(this, [this] { Claim(true); }));
    }
    adButton->SetActive(false);
    PopupManager::Instance->GenericErrorPopup("AD_UNAVAILABLE_BODY", 0, "AD_UNAVAILABLE");
}

// Until the answer comes no other press may offer a video, which would bring nothing.
void DailyLoginRewardScreenHandler::SetClaiming(bool isOn) {
    m_isClaiming = isOn;
    for (const auto& card : m_cards) card->CollectButton->SetInteractable(!isOn);
}

void DailyLoginRewardScreenHandler::Claim(bool hasWatchedAd) {
    const WeeklyMonthlyData* today = FindToday();
    if (!today || today->claimed || m_isClaiming) return;
    SetClaiming(true);
    const std::string type = m_isMonth ? "monthly" : "weekly";
    const auto onClaimed = [this, type, day = *today](const ClaimDailyLoginRewardsData*, bool isAd) {
        OnClaimed(type, day, isAd);
    };
    const auto onFail = [this, type, hasWatchedAd](int code) {
        SetClaiming(false);
        if (OzyX::ResopnseCode::IsRefusal(code)) Fetch();
        else if (type == "weekly") m_unanswered = hasWatchedAd; // the next press gets the lost answer
    };
    OzyXManager::instance->ClaimDailyRewards(IfAlive(this, onClaimed), IfAlive(this, onFail), type,
                                             std::to_string(today->day), hasWatchedAd);
}

void DailyLoginRewardScreenHandler::OnClaimed(const std::string& type, const WeeklyMonthlyData& day,
                                              bool hasWatchedAd) {
    SetClaiming(false);
    if (type == "weekly") m_unanswered.reset();
    auto& days = type == "weekly" ? Calendars().weekly : Calendars().monthly;
    const auto claimed = std::ranges::find(days, day.day, &WeeklyMonthlyData::day);
    if (claimed != days.end()) claimed->claimed = true; // the server's new calendars are still on their way
    if (type == "monthly") OnMenuDeed.Raise(CHALLENGE_ID::CLAIM_ANY_REWARD_X_TIMES_FROM_Y);
    m_isMonth = true; // where the other reward waits
    Draw();
    const int multiplier = hasWatchedAd ? day.ad_multiplier : 1;
    RewardItem reward = day.attribs;
    if (reward.lootbox)
        for (GameItem& chest : *reward.lootbox) chest.units *= multiplier; // the popup multiplies all else
    AnalyticsCommonData gain;
    for (const ShownReward& each : ListRewards(reward, multiplier)) gain.SetGenericItems(GameItem{each.id, each.units});
    if (hasWatchedAd) AnalyticsHandlerHelper::Ad_Watched(ToName(Placement), true, &gain);
    AnalyticsHandlerHelper::Daily_Reward(OzyXManager::instance->dram->dailyLoginData, day.attribs, type, &gain);
    RewardPopup::Show(reward, multiplier, true);
}
