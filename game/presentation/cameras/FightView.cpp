#include "FightView.h"

#include <algorithm>

const std::vector<FightView>& FightViews() {
    static const std::vector<FightView> views{{"front", {1.6f, 1.7f, 4.2f}, {0.55f, 1.42f, 0}, 42},
                                              {"side", {4.2f, 1.7f, 1.6f}, {0.6f, 1.1f, 0}, 46},
                                              {"chase", {0.3f, 2.6f, -5.4f}, {0.5f, 1.1f, 1}, 52},
                                              {"low", {1.6f, 0.7f, 3.4f}, {0.72f, 1.2f, 0}, 50},
                                              {"hero", {1.5f, 0.55f, 2.9f}, {0.15f, 1.6f, 0}, 52},
                                              {"throw", {-1.5f, 2.3f, 6.6f}, {0.45f, 0.95f, 1.6f}, 38},
                                              {"flank", {4.4f, 1.1f, 1.3f}, {0.9f, 1.45f, 0}, 48},
                                              {"wide", {2.9f, 1.9f, 4.2f}, {0.5f, 1.25f, 0.1f}, 44},
                                              {"shoulder", {-1.3f, 2, -2.2f}, {0.8f, 1.3f, 0.6f}, 52},
                                              {"crane", {-2.2f, 3.6f, 3.6f}, {0.5f, 1.1f, 0}, 46}};
    return views;
}

const FightView* FindFightView(const std::string& name) {
    const auto found = std::ranges::find(FightViews(), name, &FightView::name);
    return found == FightViews().end() ? nullptr : &*found;
}
