#pragma once
// An act of the chosen campaign: its poster and the button to enter it. "Prefabs/ActItem" in a layout.
#include "engine/core/Component.h"
#include "game/campaign/CampaignManager.h"

namespace engine {
class Image;
class Label;
} // namespace engine

class ActItem : public engine::Component {
public:
    engine::Ref<engine::Label> m_label, m_powerRating, m_buttonText;
    engine::Ref<engine::Image> m_itemImage;
    engine::Ref<engine::Object> m_buttonObject, m_LockedObject, m_comingSoonObject, m_badgeObject;
    FIELDS(m_label, m_powerRating, m_buttonText, m_itemImage, m_buttonObject, m_LockedObject, m_comingSoonObject,
           m_badgeObject)
    HANDLERS(SomeButtonClicked)

    void SetItem(CampaignManager::ActRef act);
    void SomeButtonClicked();

private:
    enum class Way { None, Enter, Continue, Replay };
    Way FindWay() const;
    void ActSelectDone(const CampaignManager::ActRef& act);

    CampaignManager::ActRef m_actData;
};
