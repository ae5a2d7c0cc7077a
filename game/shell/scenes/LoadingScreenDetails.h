#pragma once
// The loading scene's bar, the bike that rides on it, and tips that take turns.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Label;
class Rect;
class Shape;
} // namespace engine

class LoadingScene;

class LoadingScreenDetails : public engine::Component {
public:
    engine::Ref<LoadingScene> m_loadingScene;
    engine::Ref<engine::Shape> filledImage;
    engine::Maybe<engine::Rect> m_rider;
    engine::Ref<engine::Label> loadingTextDes;
    int m_tips = 0; // texts KEY_LOADING_TIP_1 and so on
    FIELDS(m_loadingScene, filledImage, m_rider, loadingTextDes, m_tips)

    void OnEnable() override;
    void OnFrame() override;

private:
    float GetProgress() const;
    void ShowTip();

    float m_fill = 0, elapsedTime = 0;
};
