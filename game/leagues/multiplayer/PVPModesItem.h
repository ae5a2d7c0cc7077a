#pragma once
// A race type on one of the lists of race modes. It is open from the player level that the race type names.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <memory>

namespace engine {
class Image;
class Label;
} // namespace engine

class RaceModeSign;
class RaceModeUnlockPopup;
enum class RACE_MODE : int;
struct RaceTypeData;

class PVPModesItem : public engine::Component {
public:
    engine::Ref<RaceModeSign> m_modeIcon;
    engine::Ref<engine::Image> m_modeImage;
    engine::Ref<engine::Label> m_title, m_description, m_unlockText;
    engine::Ref<engine::Object> m_unlockObject;
    FIELDS(m_modeIcon, m_modeImage, m_title, m_description, m_unlockText, m_unlockObject)
    HANDLERS(RaceModeInfoBtnClicked)

    std::shared_ptr<const RaceTypeData> mRaceData;
    std::string raceId;
    RACE_MODE raceMode{};
    bool m_canEnter = false;

    void Init(std::shared_ptr<const RaceTypeData> race);
    void SetModeUnlockPopupGo(RaceModeUnlockPopup& popup) { m_RaceModeUnlockPopup = &popup; }
    void RaceModeInfoBtnClicked();

protected:
    // Opens the choice of a superstar, or tells the required level, with the prefix before it.
    void Press(const std::string& buttonName, const std::string& prefix);

    engine::Maybe<RaceModeUnlockPopup> m_RaceModeUnlockPopup;
};

class PVPRankedModesItem : public PVPModesItem {
public:
    MORE_HANDLERS(PVPModesItem, RankedModePressed)
    void RankedModePressed() { Press("PVPRANKEDMODES_RANKED_TITLE_TEXT", ""); }
};

class PVPUnRankedModesItem : public PVPModesItem {
public:
    MORE_HANDLERS(PVPModesItem, UnRankedModePressed)
    void UnRankedModePressed() { Press("PVPUNRANKEDMODES_RANKED_TITLE_TEXT", "+"); }
};
