#pragma once
// What a player sees while another scene loads. It stays until that scene's first screen is ready and calls
//     LoadingScene::OnRemoveLoadingScreen.Raise(eScenes::None);
#include "eScenes.h"
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
struct SceneLoad;
}

class LoadingScene : public engine::Component {
public:
    // The scene to activate; None is the one that was loaded.
    static inline engine::Event<eScenes> OnRemoveLoadingScreen;

    engine::Maybe<engine::Object> m_parent; // holds all that is shown
    FIELDS(m_parent)

    std::shared_ptr<engine::SceneLoad> m_loadingAsyncOperation;

    void OnEnable() override;
    void OnStart() override;

private:
    engine::Routine Load();
    void RemoveLoadingScreen(eScenes a_activeScene);
    engine::Routine Leave(eScenes activeScene);
};
