#pragma once
// A stamina pack for a superstar: use one, or get some.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <functional>
#include <memory>
#include <string>

namespace engine {
class Button;
class Label;
} // namespace engine

class MySuperStar;
namespace JsonMarketData {
struct TabItem;
}
struct StaminaData;

class Popup_StarPowerItem : public engine::Component {
public:
    engine::Ref<engine::Label> headerText, ownedText, quantityText;
    engine::Ref<engine::Object> itemIcon;
    engine::Ref<engine::Button> m_butButton, m_useButton, m_watchAdButton;
    FIELDS(headerText, ownedText, quantityText, itemIcon, m_butButton, m_useButton, m_watchAdButton)
    HANDLERS(UseButtonPressed, BuyButtonPressed, WatchAdButton)

    void Init(std::shared_ptr<MySuperStar> a_mySuperStar, const StaminaData& a_staminaData,
              std::function<void(int)> a_closeAction);
    void UseButtonPressed();
    void BuyButtonPressed();
    void WatchAdButton(); // the pack that it brings is used at once

    void OnFrame() override;

private:
    const JsonMarketData::TabItem* FindFreeSlot() const; // that gives the pack for an advertisement now
    void UpdatedStaminaValues(MySuperStar& a_superStar);

    std::shared_ptr<MySuperStar> m_mySuperStar;
    std::string m_pack; // id
    std::function<void(int)> m_closeParentAction;
    bool m_isWaiting = false;
};
