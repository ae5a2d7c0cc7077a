#include "PerformanceToolHandler.h"

#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/interface/Rect.h"
#include "engine/platform/Application.h"
#include "engine/platform/Device.h"
#include "game/presentation/hud/UiGameplay.h"

#include <glm/geometric.hpp>

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(PerformanceToolHandler)

void PerformanceToolHandler::OnCreate() { ClaimInstance(instance); }

void PerformanceToolHandler::OnStart() { StartRoutine(Start()); }

// Creates all tools and opens the one that --bench names.
Routine PerformanceToolHandler::Start() {
    for (std::size_t i = 0; i < m_Toggles.size(); ++i) {
        Object* tool = GetWorld().Instantiate(m_ToolPrefab.at(i), &GetObject());
        tool->SetSiblingIndex(0);
        tool->SetActive(false);
        m_InstansiatedObject.emplace_back(tool);
    }
    co_await NextFrame();
    const std::string wanted = Application::Current() ? Application::Current()->GetOptions().Find("bench") : "";
    if (wanted.empty()) co_return;
    const auto isWanted = [&wanted](const auto& toggle) { return toggle->GetObject().m_name == wanted; };
    const auto found = std::ranges::find_if(m_Toggles, isWanted);
    if (found != m_Toggles.end()) (*found)->Set(true);
    else LogWarning("The bench has no tool " + wanted + ". --help names them all.");
}

void PerformanceToolHandler::OnFrame() {
    if (!isEnabledToolUI && isGestureDone()) EnablePerformanceTool();
    UiGameplay* race = UiGameplay::instance;
    if (!race || race->m_devButton->IsActiveSelf()) return;
    race->m_devButton->SetActive(true); // its screen hides it each time it is shown
    race->m_devCanvas->SetActive(true);
}

void PerformanceToolHandler::EnablePerformanceTool() {
    isEnabledToolUI = true;
    m_PerformanceToolObj->SetActive(true);
}

void PerformanceToolHandler::DisablePerformanceTool() {
    isEnabledToolUI = false;
    m_PerformanceToolObj->SetActive(false);
}

void PerformanceToolHandler::OnVlaueChange(int index) {
    if (index < 0 || index >= static_cast<int>(m_InstansiatedObject.size())) return;
    const auto slot = static_cast<std::size_t>(index);
    m_InstansiatedObject[slot]->SetActive(m_Toggles.at(slot)->m_isOn);
}

void PerformanceToolHandler::DisableOject(int index) { m_Toggles.at(static_cast<std::size_t>(index))->Set(false); }

// ---- The circle.

void PerformanceToolHandler::AddPoint(Vec2 canvasPoint) {
    constexpr float Apart = 10; // pixels
    const Vec2 point = canvasPoint * Canvas::PixelsPerUnit();
    if (gestureDetector.empty() || glm::distance(point, gestureDetector.back()) > Apart)
        gestureDetector.push_back(point);
}

void PerformanceToolHandler::Sample() {
    const Input& input = Input::Get();
    const std::string& family = GetDevice().systemFamily;
    if (family != "Android" && family != "iOS") { // a finger on a PC's screen counts as its mouse
        if (input.IsButtonReleased()) gestureDetector.clear(), gestureCount = 0;
        else if (input.IsButtonHeld()) AddPoint(input.GetPointer());
        return;
    }
    if (input.GetTouches().size() != 1) {
        gestureDetector.clear();
        gestureCount = 0;
        return;
    }
    const Touch& finger = input.GetTouches().front();
    if (finger.phase == Touch::Phase::Ended || finger.phase == Touch::Phase::Cancelled) gestureDetector.clear();
    else if (finger.phase == Touch::Phase::Moved) AddPoint(finger.position);
}

// A circle is a long stroke that ends near its start and never turns back.
bool PerformanceToolHandler::isGestureDone() {
    constexpr std::size_t LeastPoints = 10;
    Sample();
    if (gestureDetector.size() < LeastPoints) return false;
    gestureSum = Vec2(0);
    gestureLength = 0;
    Vec2 before(0);
    for (std::size_t i = 0; i + 2 < gestureDetector.size(); ++i) {
        const Vec2 way = gestureDetector[i + 1] - gestureDetector[i];
        gestureSum += way;
        gestureLength += glm::length(way);
        if (glm::dot(way, before) < 0) {
            gestureDetector.clear();
            gestureCount = 0;
            return false;
        }
        before = way;
    }
    const int sides = static_cast<int>((Canvas::Width() + Canvas::Height()) * Canvas::PixelsPerUnit() + 0.5f);
    if (gestureLength <= static_cast<float>(sides / 4) || glm::length(gestureSum) >= static_cast<float>(sides / 8))
        return false;
    gestureDetector.clear();
    return ++gestureCount >= numOfCircleToShow;
}
