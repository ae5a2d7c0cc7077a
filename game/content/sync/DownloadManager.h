#pragma once
#include "ForceUpdateCheck.h"
#include "game/backend/ozyx/ComponentSingleton.h"
#include "game/backend/ozyx/sync/ContentDownloads.h"

namespace CMSUtility {

// Fetches what the game's own file manager keeps.
class DownloadManager : public OzyX::ComponentSingleton<DownloadManager, OzyX::ContentDownloads> {
public:
    engine::Maybe<ForceUpdateCheck> _ForceUpdate; // without it every version will do
    MORE_FIELDS(ContentDownloads, _ForceUpdate)

private:
    void FillFileNameHolderList() override;
    bool CheckVersion() override;
};

} // namespace CMSUtility
