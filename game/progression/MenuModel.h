#pragma once
// A superstar beside the bike, as the menus show them.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/core/Names.h"
#include "engine/core/Template.h"

NAMED_ENUM(CharacterUIStates, Idle, Upgrade, Unlock, Lootbox)

class MenuModel : public engine::Component {
public:
    std::string m_superstar; // short name
    engine::Ref<engine::Object> m_rider;
    engine::Event<> m_onAnimationEnd; // once after each pose but the idle one

    void SetState(CharacterUIStates state);
    float GetSize() const; // of the rider; 1 is the plain build
    void OnLateFrame() override;

private:
    CharacterUIStates m_state = CharacterUIStates::Idle;
    float m_time = 0, m_stateTime = 0;
    bool m_hasEnded = true;
};

// "UI_Character_Animations/<short name>/<short name>"; none for an unknown superstar.
engine::Template FindMenuModel(const std::string& superstar);
