#pragma once
// The base of the three screens that follow an upgrade: the superstar celebrates on the stage, then a panel counts up
// what has changed. A tap skips the celebration.
#include "LevelUpComponent.h"
#include "game/roster/SuperstarPlate.h"
#include "game/shell/screens/UIScreen.h"

#include <memory>

class MySuperStar;

class SuperstarLevelUp : public UIScreen {
public:
    engine::Ref<engine::Object> m_headline, mainPanel, m_rows;
    engine::Ref<SuperstarPlate> m_plate;
    engine::Ref<LevelUpComponent> powerLevel;
    MORE_FIELDS(UIScreen, m_headline, mainPanel, m_rows, m_plate, powerLevel)
    MORE_HANDLERS(UIScreen, EnablePanel, onClickContinueButton)

    void EnablePanel();
    virtual void onClickContinueButton() = 0;
    void OnEnable() override;
    void OnDisable() override;

protected:
    virtual std::vector<LevelUpRow> ListChanges(MySuperStar& star) = 0;
    virtual int GetPowerBefore() const;

private:
    void ShowChanges(MySuperStar& star);
};
