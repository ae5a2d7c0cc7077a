#pragma once
// Small functions that every subsystem calls, and the developers' switches.
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Maths.h"
#include "game/shell/scenes/eScenes.h"

#include <string>
#include <vector>

enum class RACE_MODE : int;
enum class GAMEPLAY_DIFICULTY : int;
enum class PLAYER_BIKE_TYPE : int;
enum class LEVELS_TYPES : int;

NAMED_ENUM(CurrencyBasicType, NONE, Coin, Gems, Enhancers, Training, Upgrade_Metals, Race_Keys, RaceCase, MAX)

class Utilities {
public:
    // Names of modes, tracks and bikes as the server and the files write them.
    static RACE_MODE GetRaceMode(std::string_view text);
    static std::string GetRaceModeFolderResName(RACE_MODE mode);
    static std::string GetDiffficultyString(GAMEPLAY_DIFICULTY difficulty);
    static std::string GetVehicleNameInResource(PLAYER_BIKE_TYPE bike);
    static eScenes GetSceneForTrackNames(std::string_view trackName); // weak devices get plainer scenes
    static CurrencyBasicType GetCurrencyBasicTypes(std::string_view itemId);
    static inline engine::Event<std::string_view, bool&> OnAskedForCase; // a listener sets it if the id is a race case
    static int GetIndexForLevel(LEVELS_TYPES level);

    // Results are not clamped.
    static float MapTwoValues(float v, float sMin, float sMax, float dMin, float dMax);
    static float GetUnitValue(float v, float sMin, float sMax);
    static float GetPercentageValue(float percent, float min, float max);
    static float GetAngle(float a, float b); // radians
    // In a strip along the track, seen from above: even vertices are on one side, odd ones on the other.
    static bool IsPointInsidePoly(engine::Vec3 point, const std::vector<engine::Vec3>& vertices);

    static int ParseInt(std::string_view text, int otherwise);
    template <class T>
    static T ParseEnum(std::string_view text, T otherwise) {
        return engine::FromName<T>(text).value_or(otherwise);
    }
    template <class T>
    static bool IsListNullOrEmpty(const T& list) {
        return list.empty();
    }
    static bool ValidateDirectory(const std::string& path, bool createIfNeeded);
    static void SaveTextData(const std::string& folder, const std::string& fileName, std::string_view text);
    static std::string ReadTextData(const std::string& folder, const std::string& fileName);
    static bool CheckForBadwordsAndCreateDisplayName(std::string_view name); // true when it may not be used

    static std::string timeDisplayWithoutDHM(engine::TimeSpan span);        // 26:03:04
    static std::string timeDisplayWithDHM(engine::TimeSpan span);           // 01D : 02H : 03M
    static std::string GetTimeString(float totalSec);                       // 02m:05s
    static std::string GetTimeStringWithMiliSeconds(engine::TimeSpan span); // 01:05:007

    // Developers' switches: off at every start, changed by the panels, stored nowhere.
    static inline bool m_canDisplayLogs = false;
    static inline bool m_isFrameSkip = false;
    static inline int m_frameSkipValue = 0;
    static inline bool m_loadLowEndScene = false;
    static inline bool m_disableSideWall = false;
    static inline bool m_disableEnvironment = false;
    static inline bool m_disableInGameUI = false;
    static inline bool m_changeAICount = false;
    static inline bool m_disbaleIK = false;
    static inline bool m_disablePPS = false;
    static inline bool m_disableCombat = false;
    static inline bool m_disableCharVisual = false;
    static inline bool m_disableVehVisual = false;
    static inline bool m_disableObsPickups = false;
    static inline int m_totalAICount = 6;
    static inline bool m_changeCamFarClip = false;
    static inline bool m_changeCamNearClip = false;
    static inline int m_camFarClipValue = 0;
    static inline float m_camNearClipValue = 0;
    static inline bool m_stopSensor = false;
    static inline bool m_stopMovement = false;
    static inline bool m_stopSideWall = false;
    static inline bool m_stopVehToVeh = false;
    static inline bool m_stopObstacle = false;
    static inline bool m_stopBoost = false;
    static inline bool m_stopLocking = false;
    static inline bool m_isDevLogsActive = false;

    // The loading scene's texts, for the race's own loading panel.
    static inline std::string m_localizedLoading, m_localizedLoadingDetails;
};
