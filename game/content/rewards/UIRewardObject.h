#pragma once
// One thing that is or may be received: its picture, its amount, and its name where there is room for it.
// "Widgets/RewardCell" in a layout. A tap tells what it is for, unless it lies on a button.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <string>

namespace engine {
class Label;
}

struct ShownReward;

class UIRewardObject : public engine::Component {
public:
    engine::Ref<engine::Object> m_iconImage;
    engine::Maybe<engine::Label> m_itemName, m_countText;
    FIELDS(m_iconImage, m_itemName, m_countText)

    void Show(const ShownReward& reward);
    void SetValue(const std::string& a_name, const std::string& count);

private:
    void Explain();

    std::string m_note;
};
