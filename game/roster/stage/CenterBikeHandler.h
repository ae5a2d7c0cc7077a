#pragma once
// Shows the selected superstar with the bike wherever a menu wants to see it. Screens show, pose and hide it; the
// scenes of chests and unlocks borrow its models.
#include "game/content/MenuModel.h"

#include <functional>

class CenterBikeHandler : public engine::Component {
public:
    static engine::Ref<CenterBikeHandler> instance(); // made at its first use

    std::function<void()> AnimationEnds; // of a screen that waits for the end of a pose

    void EnablePlayerBike(bool val, CharacterUIStates aState);
    void SwitchPlayerState(CharacterUIStates aState);
    // What the superstar does when next shown: right after a race, say, or after being chosen.
    static void Greet(RiderManner manner);
    void Touch(); // the superstar answers in a way of his or her own
    // The game manager's selected one; callers set that before.
    void SetCurrentPlayer(const std::string& charID);
    void SelectOwned(); // the player may have looked at one that is still to be won
    // A model to borrow. A forced one leaves the selection as it is.
    engine::Object* GetCharacter(const std::string& aID, bool aForceInstantiate);
    void ReturnCharacter(bool aForceInstantiate);

    void OnCreate() override;
    void OnDisable() override;

private:
    struct Binding {
        std::string superstar;
        engine::Ref<MenuModel> model;
    };
    engine::Routine Appear();
    void Load(Binding& binding, const std::string& superstar);
    void ChooseSuperstar();
    void HideModel();

    static inline engine::Ref<CenterBikeHandler> m_instance;
    Binding m_current, m_forced;
    std::string m_star; // short name of the one to show
    CharacterUIStates m_state = CharacterUIStates::Idle;
    engine::RoutineRef m_appearing;
};
