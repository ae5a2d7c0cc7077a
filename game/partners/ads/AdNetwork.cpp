#include "AdNetwork.h"

#include "RewardedVideo.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Settings.h"
#include "game/backend/ozyx/GameData.h"

#include <algorithm>

using namespace engine;

namespace {

struct Advertisements {
    bool fails = false;
    int perHour = 0; // videos for one placement; 0 = as many as there are
    FIELDS(fails, perHour)
};

const Advertisements& Read() {
    static const auto settings = LoadSettings<Advertisements>("Advertisements");
    return settings;
}

} // namespace

std::string AdNetwork::GetAdvertiserId() {
    constexpr const char* Key = "AdvertiserId";
    Preferences& preferences = Preferences::Get();
    if (!preferences.Has(Key)) preferences.SetText(Key, RandomKey(16));
    return preferences.GetText(Key);
}

double AdNetwork::GetWait(const std::string& placement) const {
    const TimeSpan hour = TimeSpan::FromSeconds(3600);
    const auto shown = m_shown.find(placement);
    const int most = Read().perHour;
    if (most <= 0 || shown == m_shown.end() || std::ssize(shown->second) < most) return 0;
    return std::max(0.0, (*(shown->second.end() - most) + hour - OzyX::GameData::ServerNow()).TotalSeconds());
}

void AdNetwork::Show(const std::string& placement, bool isRewarded, const Report& report) {
    Object* video = Read().fails ? nullptr : World::Get().Instantiate(FindTemplate("Prefabs/RewardedVideo"));
    if (!video) return report.onFailed();
    World::Get().KeepAcrossScenes(*video); // the game may go on below it
    // Without a reward the button must not offer to claim one.
    if (!isRewarded) video->Find("Take/Label")->Get<Label>()->SetTerm("REWARD_BUTTON_1");
    report.onShown();
    video->Get<RewardedVideo>()->m_onClosed = [this, placement, isRewarded, report](bool isWatched) {
        // Closed early it doesn't count, so that its reward can still be earned.
        if (isWatched || !isRewarded) m_shown[placement].push_back(OzyX::GameData::ServerNow());
        if (isRewarded && isWatched) report.onRewarded({placement, "Reward", 1});
        report.onClosed();
    };
}
