#pragma once
#include "game/backend/ozyx/NetworkVerifier.h"
#include "game/shell/popups/UiPopup.h"

// Closes by itself when the connection is back.
class NoInternetPopup : public UiPopup {
public:
    MORE_FIELDS(UiPopup)
    MORE_HANDLERS(UiPopup)
    void OnEnable() override;

private:
    void OnStatChange(OzyX::NetworkVerifier::InternetStatStat stat);
};
