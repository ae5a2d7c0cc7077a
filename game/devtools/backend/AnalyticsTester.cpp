/*
 * Sends one install, one launch and one click event, then 46 purchases, all from a single OnStart
 * without waiting for results.
 */
#include "AnalyticsTester.h"

#include "AnalyticsTemplate.h"
#include "engine/core/TemplateFile.h"

#include <algorithm>

using OzyX::AnalyticsTester;
REGISTER_COMPONENT(AnalyticsTester)

void AnalyticsTester::OnStart() {
    constexpr int Purchases = 46, Kinds = 5;
    using Type = AnalyticsTemplate::EventType;
    AnalyticsTemplate::LogEvent(Type::GAME_INSTALL_EVE);
    AnalyticsTemplate::LogEvent(Type::GAME_LAUNCH_EVE);
    AnalyticsTemplate::LogEvent(Type::POP_UP_CLICK_EVE, {"yes"});
    // The first four purchases are Success1 to Success4; from the fifth on, min keeps the number
    // at 5, so Success5 is sent 42 times.
    for (int i = 1; i <= Purchases; ++i)
        AnalyticsTemplate::LogEvent(Type::IAP_PURCHASE_EVE,
                                    {"Success" + std::to_string(std::min(i, Kinds)), "com.coinpack"});
}
