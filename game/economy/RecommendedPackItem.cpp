#include "RecommendedPackItem.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/OzyXManager.h"
#include "game/content/AssetDataManager.h"
#include "game/content/rewards/RewardList.h"
#include "game/economy/store/IAPManager.h"
#include "game/shell/GameManager.h"

using namespace engine;

REGISTER_COMPONENT(RecommendedPackItem)

void RecommendedPackItem::Init(const RecommendedPackDataDetails& aData, const std::string& item) {
    m_pack = aData;
    AssetDataManager::SetSprite(*m_packImage, item, TextureTypes::Currency);
    m_headerText->SetText(GetItemName(item));
    m_descriptionText->SetText("x" + std::to_string(aData.item_units));
    const bool isForMoney = aData.cost_type == "MONEY";
    costText->SetText(isForMoney ? IAPManager::Instance->GetPrice(aData.package_ids.android) : aData.item_cost);
    m_gemImageGo->SetActive(!isForMoney);
    m_buyButton->SetInteractable(!m_buying.contains(m_pack.id));
}

void RecommendedPackItem::BuyButtonPressed() {
    if (m_pack.cost_type == "MONEY") return IAPManager::Instance->Purchase(m_pack.package_ids.android);
    const int cost = ParseInt(m_pack.item_cost);
    if (BackendDataManager::GetCurrency("GEMS") < cost) return GameManager::instance->ShowInsufficientCash(cost);
    m_buying.insert(m_pack.id);
    m_buyButton->SetInteractable(false);
    auto free = IfAlive(this, [this, pack = m_pack.id] { // the card may show another one by now
        m_buying.erase(pack);
        m_buyButton->SetInteractable(!m_buying.contains(m_pack.id));
    });
    const auto bought = [free, name = m_headerText->m_text,
                         amount = m_descriptionText->m_text](const JsonMarketData::VaskMarketItemBuy& reply) mutable {
        free();
        IAPManager::ShowRewardPopup(reply, name, amount);
    };
    OzyXManager::instance->BuyRecommendedPack(
        bought, [free](int) mutable { free(); }, m_pack.id, GameManager::instance->currentSelectedCharId);
}
