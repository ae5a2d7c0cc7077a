#pragma once
// Shows all advertisements of the game. A rewarded video calls back only when it was watched to its end; the others
// come by themselves after some races, and only so often.
#include "engine/core/Component.h"
#include "engine/core/DateTime.h"
#include "engine/core/Names.h"

#include <functional>
#include <map>

NAMED_ENUM(AdPlacements, RaceCase_Wooden, Store_Free_Stamina, Daily_Login_7Days, Result_Screen, Race_End, Free_Cash,
           Free_Coins, Bike_Repair, Free_Energy)

class AdsManager : public engine::Component {
public:
    static inline engine::Ref<AdsManager> instance;
    static inline engine::Event<bool&> OnAsked; // for one between races: whoever wants none now sets it to false
    static inline engine::Event<> OnAdAboutToStart;
    static inline engine::Event<> OnAdDone; // twice for a video that was watched: for the reward, and for its end

    // `purpose` is the id of what the video is watched for.
    static bool IsAdAvailable(AdPlacements aAdPlacementName, const std::string& purpose = {});
    static engine::TimeSpan GetWait(AdPlacements placement); // until the placement has videos again
    static void ShowRewardedAd(AdPlacements aAdPlacementName, std::function<void()> aShowAdResult,
                               const std::string& purpose = {});
    // Call it when the request that follows a video has failed. Unless the server has refused it, the player can try
    // the same again within an hour without another video.
    static void KeepVideo(const std::string& purpose, int code);

    // At the end of a race: count it first, then ask.
    void DecrementRaceEndScreenCounter();
    bool CheckAdControlLogic() const;
    bool ShowRaceEndAd(); // when it is time for one, and one is there

    void OnCreate() override;
    void OnStart() override;

private:
    static bool HasKept(const std::string& purpose);
    engine::Routine SetLaunchDelay();
    void PutOff(int seconds);

    engine::DateTime appInstalledDateTime; // midnight of the first day
    engine::DateTime adTargetTime;         // no videos before this
    int raceEndScreenCounter = 0;          // races still to pass

    std::map<std::string, engine::DateTime> m_keptUntil; // by purpose
};
