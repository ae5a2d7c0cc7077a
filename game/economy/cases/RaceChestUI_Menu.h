#pragma once
// One kind of race chest in the menus, always as it stands now: its keys, its timer, or that it can be opened.
// "Prefabs/RaceChest" in a layout.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Label;
class Rect;
class Shape;
} // namespace engine

class Chest;

class RaceChestUI_Menu : public engine::Component {
public:
    engine::Ref<engine::Rect> mainIcon;
    engine::Ref<engine::Object> collectingFooterGO, timerFooterGO, footerBG; // one of them is shown
    engine::Ref<engine::Object> keyImage, mAdImageGO, m_badge;
    engine::Ref<engine::Shape> rollerImg;
    engine::Ref<engine::Label> keysInfoTxt, timeRemainTxt, gemsRequiredTxt, availableTxt, m_count;
    engine::Maybe<engine::Label> m_name;
    FIELDS(mainIcon, collectingFooterGO, timerFooterGO, footerBG, keyImage, mAdImageGO, m_badge, rollerImg, keysInfoTxt,
           timeRemainTxt, gemsRequiredTxt, availableTxt, m_count, m_name)
    HANDLERS(OnChestBtnClick, ShowRaceCasePopup)

    void Init(const Chest& aChest);
    void OnChestBtnClick(); // opens it if it can be opened, else shows its popup
    void ShowRaceCasePopup();
    void OnFrame() override;

private:
    Chest* FindChest() const;
    std::string m_chest; // id
};
