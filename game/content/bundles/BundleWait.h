#pragma once
// What a player sees while a menu waits for a bundle: at once a veil, then a popup with the progress. Nothing is shown
// over the home screen, in a race, or while the game starts.
#include "engine/core/Component.h"

class DownloadAssets;

class BundleWait : public engine::Component {
public:
    // The code that holds one waits for a bundle.
    class Turn {
    public:
        explicit Turn(engine::Ref<BundleWait> wait) : m_wait(wait) {
            if (m_wait) ++m_wait->m_count;
        }
        ~Turn() {
            if (m_wait) --m_wait->m_count;
        }
        Turn(const Turn&) = delete;

    private:
        engine::Ref<BundleWait> m_wait;
    };

    void OnFrame() override;

private:
    void ShowPopup();
    void Close();

    int m_count = 0;
    bool m_hasVeil = false, m_isDismissed = false; // the player goes on without
    double m_since = 0;
    engine::Ref<DownloadAssets> m_popup;
};
