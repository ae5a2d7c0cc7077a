#pragma once
// A veil for waits inside a scene: it takes all touches at once, and darkens with a spinning wheel when they grow long.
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
    // It goes when nobody waits any more. Nothing happens without an instance.
    static void ShowLoadingScreen(bool aShow, Wait wait = Wait::ForScreen);

    engine::Ref<engine::Group> mLoadingScreen;                    // takes all touches while it is on
    engine::Ref<engine::Rect> mLoadingRT;                         // the wheel
    float m_minAlpha = 0, m_maxAlpha = 0.6f, m_stepAlpha = 0.06f; // the step is that of a frame
    FIELDS(mLoadingScreen, mLoadingRT, m_minAlpha, m_maxAlpha, m_stepAlpha)

    void OnCreate() override;
    void OnFrame() override;

private:
    std::set<Wait> m_waits;
    double m_darkensAt = 0;
};
