#include "LeaguePanel.h"

#include "LeagueEmblem.h"
#include "LeagueSystemManager.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/interface/Tween.h"
#include "game/backend/BackendDataManager.h"
#include "game/content/rewards/RewardList.h"
#include "game/content/rewards/UIRewardObject.h"

using namespace engine;

REGISTER_COMPONENT(LeaguePanel)

// The league's data may come later than the panel.
void LeaguePanel::OnEnable() {
    LeagueSystemManager::OnLeagueUpdated.Hear(this, &LeaguePanel::Show);
    m_isAdvancing = false;
    Show();
}

void LeaguePanel::Show() {
    const LeagueSystemManager& league = LeagueSystemManager::Instance();
    const int trophies = BackendDataManager::GetScores().TROPHY;
    const int tierNo = league.m_myLeagueProgression.user_state.tier_no;
    const auto* tier = league.GetTier(tierNo);
    m_leagueIcon->Show(tierNo);
    m_leagueName->SetTerm(tier ? tier->tier_name : "LeagueScreen_key");
    currentMilestoneCount->SetText(std::to_string(trophies));
    currentThrshold->SetText(league.WriteBorder(tier));
    if (!m_isAdvancing) ShowRoad(trophies, league.GetNextTrophy());
}

void LeaguePanel::ShowRoad(int trophies, int milestone) {
    const LeagueSystemManager& league = LeagueSystemManager::Instance();
    m_ahead->SetActive(trophies < milestone);
    nextMilestoneCount->SetText(std::to_string(trophies) + "/" + std::to_string(milestone));
    m_progressBar->m_fill = league.GetRoadFill(trophies, milestone);
    const RewardItem* reward = league.GetMilestoneReward(milestone);
    if (const auto best = reward ? FindBest(*reward) : std::nullopt) m_nextReward->Show(*best);
}

void LeaguePanel::Hold(int trophies, int milestone) {
    m_isAdvancing = true;
    ShowRoad(trophies, milestone);
}

Routine LeaguePanel::Advance(int trophies, int milestone) {
    constexpr double Gains = 4.4, Pass = 0.5, Rest = 1.42, Rise = 1; // seconds; the race's gains are told first
    const int next = LeagueSystemManager::Instance().GetNextTrophy(), now = BackendDataManager::GetScores().TROPHY;
    Hold(trophies, milestone);
    co_await Seconds(Gains);
    if (milestone < next) MoveRoad(1, Pass);
    co_await Seconds(Rest);
    const float before = milestone < next ? 0 : m_progressBar->m_fill;
    ShowRoad(now, next);
    const float fill = std::exchange(m_progressBar->m_fill, before);
    MoveRoad(fill, Rise);
    co_await Seconds(Rise);
    m_isAdvancing = false;
}

void LeaguePanel::StopAdvancing() {
    StopAllRoutines();
    Tween::Cancel(GetObject());
    m_isAdvancing = false;
    Show();
}

void LeaguePanel::MoveRoad(float fill, double seconds) {
    const auto step = [this](float value) { m_progressBar->m_fill = value; };
    Tween::Number(GetObject(), m_progressBar->m_fill, fill, seconds, step, {.ease = Ease::OutQuad});
}
