#include "PlayerProfileRacemodeSection.h"

#include "PlayerProfileDataItem.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/lobby/RaceModePicture.h"
#include "game/lobby/RaceModeSign.h"
#include "game/records/RaceMode.h"

using namespace engine;

REGISTER_COMPONENT(PlayerProfileRacemodeSection)

namespace {

using Scores = PlayerLevelDetails;

struct ModeStats {
    const char* id; // its title's text
    std::variant<int Scores::*, float Scores::*> units;

    int Read(const Scores& scores) const {
        return std::visit([&scores](auto field) { return static_cast<int>(scores.*field); }, units);
    }
};

struct Page {
    RACE_MODE mode;
    const char* title;
    std::vector<ModeStats> lines;
};

const std::vector<Page>& GetPages() {
    static const std::vector<Page> pages{
        {RACE_MODE::eRACING_BRAWL,
         "KEY_RACE_RACING_BRAWL",
         {{"First Rank", &Scores::RACING_BRAWL_FIRST_RANK},
          {"Total Match", &Scores::RACING_BRAWL_TOTAL_MATCH},
          {"Races WON", &Scores::RACING_BRAWL_TOTAL_WIN},
          {"Damage Dealt", &Scores::RACING_BRAWL_DAMAGE_DEALT},
          {"Damage Taken", &Scores::RACING_BRAWL_DAMAGE_TAKEN},
          {"Total KOs", &Scores::RACING_BRAWL_KOS}}},
        {RACE_MODE::eVAULT_RUN,
         "KEY_RACE_VAULTRUN",
         {{"First Rank", &Scores::VAULTRUN_FIRST_RANK},
          {"Total Match", &Scores::VAULTRUN_TOTAL_MATCH},
          {"Races WON", &Scores::VAULTRUN_TOTAL_WIN},
          {"Cash", &Scores::VAULTRUN_CASH},
          {"Trophies", &Scores::VAULTRUN_TROPHY}}},
        {RACE_MODE::eRAPTURE_RAMPAGE,
         "KEY_RACE_RAPTURE_RAMPAGE",
         {{"First Rank", &Scores::BLEEDINGEDGE_FIRST_RANK},
          {"Total Match", &Scores::BLEEDINGEDGE_TOTAL_MATCH},
          {"Races WON", &Scores::BLEEDINGEDGE_TOTAL_WIN},
          {"Total Survival Time", &Scores::BLEEDINGEDGE_SURVIVAL_TIME},
          {"Total KOs", &Scores::BLEEDINGEDGE_KOS},
          {"Trophies", &Scores::BLEEDINGEDGE_TROPHY}}},
        {RACE_MODE::eLAST_MAN_STANDING,
         "KEY_RACE_LASTMANSTANDING",
         {{"Total Match", &Scores::LASTMANSTANDING_TOTAL_MATCH},
          {"Races WON", &Scores::LASTMANSTANDING_TOTAL_WIN},
          {"Damage Dealt", &Scores::LASTMANSTANDING_DAMAGE_DEALT},
          {"Damage Taken", &Scores::LASTMANSTANDING_DAMAGE_TAKEN},
          {"Total Survival Time", &Scores::LASTMANSTANDING_SURVIVAL_TIME},
          {"Trophies", &Scores::LASTMANSTANDING_TROPHY}}},
    };
    return pages;
}

} // namespace

void PlayerProfileRacemodeSection::OnEnable() { SetValues(0); }

void PlayerProfileRacemodeSection::SetValues(int a_count) {
    if (a_count < 0 || a_count >= std::ssize(GetPages())) return;
    m_currentCount = a_count;
    const Page& page = GetPages()[static_cast<std::size_t>(a_count)];
    m_title->SetTerm(page.title);
    m_sign->Show(page.mode);
    m_picture->m_picture = PictureOf(page.mode);
    while (m_rows->GetChildCount() < page.lines.size()) GetWorld().Copy(m_rows->GetChild(0), m_rows);
    for (std::size_t i = 0; i < m_rows->GetChildCount(); ++i) {
        Object& row = m_rows->GetChild(i);
        row.SetActive(i < page.lines.size());
        if (i >= page.lines.size()) continue;
        row.Get<PlayerProfileDataItem>()->Set(page.lines[i].id, page.lines[i].Read(BackendDataManager::GetScores()));
    }
}

void PlayerProfileRacemodeSection::Turn(const char* button, int step) {
    AnalyticsHandlerHelper::Button_Clicked(button);
    const int count = static_cast<int>(GetPages().size());
    SetValues((m_currentCount + step + count) % count);
}

void PlayerProfileRacemodeSection::OnNextClick() { Turn("Next", 1); }
void PlayerProfileRacemodeSection::OnPreviousClick() { Turn("Previous", -1); }
