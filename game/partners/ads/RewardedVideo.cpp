/*
 * Counts a board down and tells its opener whether it was watched to the end. OnFrame lowers the
 * time left until m_take replaces m_leave; Close, which the back key calls too, stops the count,
 * and Finish then reports the result.
 */
#include "RewardedVideo.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "game/shell/screens/BackKeyHandler.h"

#include <algorithm>
#include <cmath>

using namespace engine;

REGISTER_COMPONENT(RewardedVideo)

void RewardedVideo::OnEnable() {
    m_left = m_seconds;
    m_take->SetActive(false);
    BackKeyHandler::IS_BACK_KEY_AVAILABLE = false; // it would act on the screen below
    BackKeyHandler::OnBackAbove.Hear(this, &RewardedVideo::GoBack);
}

void RewardedVideo::OnDisable() { BackKeyHandler::IS_BACK_KEY_AVAILABLE = true; }

void RewardedVideo::OnFrame() {
    // Closing must stop the count: who leaves with 0.2 seconds left would otherwise have watched
    // it all when Finish runs 0.3 seconds later.
    if (m_left <= 0 || m_isClosing || m_isPaused) return;
    m_left = std::max(0.0f, m_left - GetWorld().m_frameSeconds);
    m_ring->m_fill = m_left / m_seconds;
    // Rounded up, so 4.2 seconds left are shown as 5, and 1 stays until the time is over.
    m_countdown->SetText(m_left > 0 ? std::to_string(static_cast<int>(std::ceil(m_left))) : "");
    m_take->SetActive(m_left <= 0);
    m_leave->SetActive(m_left > 0);
}

// The board stays for a moment, without buttons: the second of two quick presses would buy what lies below.
void RewardedVideo::Close() {
    m_isClosing = true;
    m_take->SetActive(false);
    m_leave->SetActive(false);
    Invoke(&RewardedVideo::Finish, 0.3);
}

void RewardedVideo::GoBack(bool& isTaken) {
    isTaken = true;
    Close();
}

void RewardedVideo::Finish() {
    // The callback and the result are taken out first, as they belong to the component that is
    // destroyed next.
    const auto tell = std::move(m_onClosed);
    const bool isWatched = m_left <= 0;
    GetWorld().Destroy(&GetObject());
    if (tell) tell(isWatched);
}
