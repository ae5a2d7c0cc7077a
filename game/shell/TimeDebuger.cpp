#include "TimeDebuger.h"

#include "Utilities.h"
#include "engine/core/Log.h"
#include "engine/core/PerRun.h"
#include "engine/core/World.h"
#include "engine/text/Text.h"

using namespace engine;

namespace {
struct LastLog {
    float time = static_cast<float>(World::Get().m_realTime);
};
} // namespace

void TimeDebuger::Log(const std::string& aDebugMessage, DebugTags) {
    float& lastTimeStampLog = OfThisRun<LastLog>().time;
    const auto now = static_cast<float>(World::Get().m_realTime);
    if (Utilities::m_canDisplayLogs)
        LogInfo("<color=yellow> TimeStamp :: " + aDebugMessage + " : " + ToText(now) +
                " Log Delta : " + ToText(now - lastTimeStampLog) + "</color>");
    lastTimeStampLog = now;
}
