#include "GlobalTimeManager.h"

#include "engine/core/TemplateFile.h"
#include "engine/text/Text.h"

using namespace engine;

REGISTER_COMPONENT(GlobalTimeManager)

namespace {
constexpr double SampleSeconds = 10;
} // namespace

void GlobalTimeManager::OnCreate() {
    instance = this;
    Sample();
}

void GlobalTimeManager::OnStart() { Invoke(&GlobalTimeManager::Sample, SampleSeconds, SampleSeconds); }

void GlobalTimeManager::OnFocus(bool hasFocus) {
    if (hasFocus) Sample();
}

void GlobalTimeManager::Sample() { mNetworkDateTime = DateTime::LocalNow(); }

DateTime GlobalTimeManager::GetCurrentDateTime() {
    return instance ? instance->mNetworkDateTime : DateTime::LocalNow();
}

std::string GlobalTimeManager::GetFormattedString(TimeSpan span, TIME_FORMAT format) {
    const auto write = [&](std::string_view pattern) {
        return Format(pattern, {span.Hours(), span.Minutes(), span.Seconds()});
    };
    switch (format) {
    case TIME_FORMAT::HHh_MMm_SSs: return write("{0}h:{1}m:{2}s");
    case TIME_FORMAT::HH_MM: return write("{0}:{1}");
    case TIME_FORMAT::HHh_MMm: return write("{0}h:{1}m");
    case TIME_FORMAT::MM_SS: return write("{1}:{2}");
    case TIME_FORMAT::MMm_SSs: return write("{1}m:{2}s");
    default: return write("{0}:{1}:{2}");
    }
}

std::string GlobalTimeManager::GetTimeDifference(DateTime t1, DateTime t2, TIME_FORMAT format) {
    return GetFormattedString(t1 - t2, format);
}

std::string GlobalTimeManager::GetTimeDifferenceWithCurrentTime(DateTime t) {
    return GetTimeDifference(t, GetCurrentDateTime(), TIME_FORMAT::HH_MM_SS);
}

std::string GlobalTimeManager::GetRemainingTimeOfTheDay(TIME_FORMAT format) {
    const DateTime now = GetCurrentDateTime();
    return GetTimeDifference(now.Date() + TimeSpan::FromDays(1), now, format);
}
