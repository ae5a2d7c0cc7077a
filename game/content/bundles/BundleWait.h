#pragma once
// What a player sees while something must come before the menu goes on: at once a veil, then how far it is. Never over
// the home screen, in a race, or while the game starts: there it comes quietly.
#include "engine/core/Component.h"

class DownloadAssets;

class BundleWait : public engine::Component {
public:
    // Somebody waits for as long as it lives.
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
