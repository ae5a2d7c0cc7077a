#include "UIRewardObject.h"

#include "RewardList.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/content/AssetDataManager.h"
#include "game/shell/popups/InfoBubble.h"

using namespace engine;

REGISTER_COMPONENT(UIRewardObject)

void UIRewardObject::Show(const ShownReward& reward) {
    SetValue(GetItemName(reward.id), Number(reward.units, "#,##0"));
    AssetDataManager::SetSprite(*m_iconImage, reward.id, reward.kind, true);
    m_note = GetItemNote(reward);
    if (!GetObject().GetInParents<Button>()) GetObject().Add<Button>().m_onClick.Add(this, &UIRewardObject::Explain);
}

void UIRewardObject::Explain() { InfoBubble::ShowBeside(GetObject(), m_note); }

void UIRewardObject::SetValue(const std::string& a_name, const std::string& count) {
    if (m_itemName) m_itemName->SetText(a_name);
    if (m_countText) m_countText->SetText(count);
}
