#pragma once
// The game's clock for timers: the device's local time, read every ten seconds and when the focus returns.
#include "engine/core/Component.h"
#include "engine/core/DateTime.h"
#include "engine/core/Names.h"

NAMED_ENUM(TIME_FORMAT, HH_MM_SS, HHh_MMm_SSs, HH_MM, HHh_MMm, MM_SS, MMm_SSs)

class GlobalTimeManager : public engine::Component {
public:
    static inline engine::Ref<GlobalTimeManager> instance; // the newest

    // Without an instance the device's clock itself.
    static engine::DateTime GetCurrentDateTime();
    void SetGlobalTime(engine::DateTime time) { mNetworkDateTime = time; }

    static std::string GetFormattedString(engine::TimeSpan span, TIME_FORMAT format);
    static std::string GetTimeDifference(engine::DateTime t1, engine::DateTime t2, TIME_FORMAT format);
    static std::string GetTimeDifferenceWithCurrentTime(engine::DateTime t);
    static std::string GetRemainingTimeOfTheDay(TIME_FORMAT format);

    engine::DateTime mNetworkDateTime;

    void OnCreate() override;
    void OnStart() override;
    void OnFocus(bool hasFocus) override;

private:
    void Sample();
};
