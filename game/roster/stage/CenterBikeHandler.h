#pragma once
// Shows the selected superstar with the bike in the menus. Screens show, pose and hide it; the scenes of cases and
// unlocks borrow its models.
#include "game/content/MenuModel.h"

#include <functional>

class CenterBikeHandler : public engine::Component {
public:
    static engine::Ref<CenterBikeHandler> instance(); // made at its first use

    std::function<void()> AnimationEnds; // called at the end of a pose's animation

    void EnablePlayerBike(bool val, CharacterUIStates aState);
    void SwitchPlayerState(CharacterUIStates aState);
    // The gesture that the superstar makes when next shown, such as after a race or a selection.
    static void Greet(RiderManner manner);
    void Touch(); // the superstar reacts with a gesture
    // Shows GameManager's currentSelectedCharId, which callers set before.
    void SetCurrentPlayer(const std::string& charID);
    // Where none is selected, or one that the player does not own: the last of the player's own.
    void SelectOwned();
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
