#pragma once
// Covers a scene during waits: it blocks touches at once; in longer waits it also darkens and shows a spinning wheel.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <set>

namespace engine {
class Group;
class Rect;
} // namespace engine

class LoadingCanvas : public engine::Component {
public:
    static inline engine::Ref<LoadingCanvas> Instance;
    enum class Wait { ForScreen, ForServer, ForDownload };
    // The cover goes when no kind of wait is left. Without an instance nothing happens.
    static void ShowLoadingScreen(bool aShow, Wait wait = Wait::ForScreen);

    engine::Ref<engine::Group> mLoadingScreen;                    // blocks touches while it is active
    engine::Ref<engine::Rect> mLoadingRT;                         // the wheel
    float m_minAlpha = 0, m_maxAlpha = 0.6f, m_stepAlpha = 0.06f; // the step is per frame
    FIELDS(mLoadingScreen, mLoadingRT, m_minAlpha, m_maxAlpha, m_stepAlpha)

    void OnCreate() override;
    void OnFrame() override;

private:
    std::set<Wait> m_waits;
    double m_darkensAt = 0;
};
