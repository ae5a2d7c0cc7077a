#pragma once
// What a player sees while another scene loads. It stays until the first screen of that scene is there and says so:
//     LoadingScene::OnRemoveLoadingScreen.Raise(eScenes::None);
#include "eScenes.h"
#include "engine/core/Component.h"

class LoadingScene : public engine::Component {
public:
    // The scene to make the active one; None is the one that was loaded.
    static inline engine::Event<eScenes> OnRemoveLoadingScreen;
};
