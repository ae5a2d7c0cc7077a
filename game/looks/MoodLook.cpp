#include "MoodLook.h"

#include "LookFile.h"
#include "engine/core/TemplateFile.h"

using namespace engine;

namespace {

// As the file has it: colours as texts, lights with their strength.
struct MoodRecord {
    Vec3 toSun{0, 1, 0};
    std::string sun, skyTop, skyHorizon, skyGlow, fromSky, fromGround, rim;
    float sunStrength = 1, fromSkyStrength = 1, fromGroundStrength = 1, rimStrength = 1;
    float fogDensity = 0.002f, grain = 0.3f, stars = 0, clouds = 1, shadowSpan = 70;
    FIELDS(toSun, sun, skyTop, skyHorizon, skyGlow, fromSky, fromGround, rim, sunStrength, fromSkyStrength,
           fromGroundStrength, rimStrength, fogDensity, grain, stars, clouds, shadowSpan)
};

Mood ToMood(const MoodRecord& record) {
    const auto read = [](const std::string& text, float strength = 1) { return ReadColour(text).WithAlpha(strength); };
    Mood mood;
    mood.toSun = record.toSun;
    mood.sun = read(record.sun);
    mood.sunStrength = record.sunStrength;
    mood.skyTop = read(record.skyTop);
    mood.skyHorizon = read(record.skyHorizon);
    mood.skyGlow = read(record.skyGlow);
    mood.fromSky = read(record.fromSky, record.fromSkyStrength);
    mood.fromGround = read(record.fromGround, record.fromGroundStrength);
    mood.rim = read(record.rim, record.rimStrength);
    mood.fogDensity = record.fogDensity;
    mood.grain = record.grain;
    mood.stars = record.stars;
    mood.clouds = record.clouds;
    mood.shadowSpan = record.shadowSpan;
    return mood;
}

} // namespace

Mood FindMood(const std::string& name) {
    static const auto records = ReadLooks<MoodRecord>("moods");
    const MoodRecord* record = records.Find(name);
    return ToMood(record ? *record : records.At("goldenHour"));
}

void MoodSetter::OnEnable() { SetMood(FindMood(m_mood)); }

REGISTER_COMPONENT(MoodSetter)
