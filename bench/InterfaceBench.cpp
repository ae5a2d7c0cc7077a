// What a full screen of controls costs to lay out and to draw. Needs a display; that of xvfb-run will do.
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/graphics/Stage.h"
#include "engine/interface/Layouts.h"
#include "engine/interface/Painter.h"
#include "engine/platform/Application.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <chrono>
#include <cstdio>

using namespace engine;

namespace {

void Fill(Object& top) {
    auto& layout = top.Add<Layout>();
    layout.m_axis = Axis::Grid;
    layout.m_cell = {300, 150};
    for (int i = 0; i < 36; ++i) {
        constexpr const char* Kinds[] = {"TouchButton",     "GoButton",    "IconTile",
                                         "CurrencyCounter", "ProgressBar", "Tab"};
        World::Get().Instantiate(FindTemplate(std::string("Widgets/") + Kinds[i % 6]), &top);
    }
}

double MiddleFrame(Application& application) {
    std::vector<double> frames;
    for (int i = 0; i < 300; ++i) {
        application.Step(0.02);
        if (i >= 100) frames.push_back(Stage::Current()->GetCounts().milliseconds);
    }
    std::ranges::nth_element(frames, frames.begin() + 100);
    return frames[100];
}

} // namespace

int main() {
    SetTemplateFolder(GameFolder() + "assets/templates");
    Application application(Options{});
    const double empty = MiddleFrame(application);
    Object& top = World::Get().NewObject("Controls");
    top.Add<CanvasLayer>();
    top.Add<Rect>().SetPlace(Place::Fill);
    Fill(top);
    std::printf("36 controls drawn: %.2f ms a frame\n", MiddleFrame(application) - empty);
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < 1000; ++i) LayOutInterface();
    const std::chrono::duration<double, std::micro> passed = std::chrono::steady_clock::now() - start;
    std::printf("laid out: %.1f microseconds\n", passed.count() / 1000);
}
