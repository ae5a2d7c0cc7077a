/*
 * Keeps the jump lengths of this run and redraws the count, rows and curve from them. CountJump
 * appends a length and updates the stored best, then ShowJumps rebuilds the whole display; OnStart
 * calls it too, so the panel begins with an empty list and the saved best.
 */
#include "WorkshopPanel.h"

#include "engine/core/Object.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Tween.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Localisation.h"
#include "engine/text/Text.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(WorkshopPanel)

void WorkshopPanel::OnCreate() { Instance = this; }

void WorkshopPanel::OnStart() {
    // Reads m_lengths when called, so the index must be below its size; index 0 is shown as jump
    // 1.
    m_rows->m_fill = [this](Object& row, int index) {
        const std::string text = Localisation::Get().Translate("workshop.row");
        row.Find("Text")->Get<Label>()->SetText(Format(text, {index + 1, Number(m_lengths[index], "0.0")}));
    };
    ShowJumps();
    Tween::Scale(m_title->GetObject(), {1.06f, 1.06f}, 0.9,
                 {.ease = Ease::InOutQuad, .repeats = -1, .isBackAndForth = true});
}

void WorkshopPanel::SetName(const std::string& name) { Preferences::Get().SetText("workshop.name", name); }

void WorkshopPanel::CountJump(float length) {
    m_lengths.push_back(length);
    Preferences& preferences = Preferences::Get();
    // Must precede ShowJumps, which reads the best back from the preferences.
    if (length > preferences.GetFloat("workshop.best")) preferences.SetFloat("workshop.best", length);
    m_confetti->Burst(60);
    ShowJumps();
}

void WorkshopPanel::ShowJumps() {
    const std::string best = Number(Preferences::Get().GetFloat("workshop.best"), "0.0");
    m_jumps->SetText(
        Format(Localisation::Get().Translate("workshop.jumps"), {static_cast<int>(m_lengths.size()), best}));
    m_rows->SetRowCount(static_cast<int>(m_lengths.size()));
    if (!m_lengths.empty()) m_rows->ShowRow(static_cast<int>(m_lengths.size()) - 1);
    std::vector<Vec2> points{{0.03f, 0.1f}};
    // The maximum of an empty range is undefined, hence the 1.
    const float longest = m_lengths.empty() ? 1 : std::ranges::max(m_lengths);
    // Lengths 5 and 10 give (0.5, 0.5) and (0.97, 0.9) after the fixed start.
    for (std::size_t i = 0; i < m_lengths.size(); ++i)
        points.emplace_back(0.03f + 0.94f * static_cast<float>(i + 1) / static_cast<float>(m_lengths.size()),
                            0.1f + 0.8f * m_lengths[i] / longest);
    m_reach->m_points = points;
}
