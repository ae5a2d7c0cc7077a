#include "FirstSteps.h"

#include "AnalyticsHandlerHelper.h"
#include "engine/storage/Preferences.h"

void ReportFirstStep(const std::string& step, const std::string& preference) {
    engine::Preferences& preferences = engine::Preferences::Get();
    if (preferences.GetInt(preference) != 0) return;
    AnalyticsHandlerHelper::Campaign_FTUE(step);
    preferences.SetInt(preference, 1);
}
