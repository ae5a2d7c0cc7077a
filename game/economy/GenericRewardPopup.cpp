#include "GenericRewardPopup.h"

#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/content/rewards/RewardList.h"
#include "game/content/rewards/RewardRow.h"
#include "game/progression/CharacterManager.h"
#include "game/progression/GameItemCategory.h"
#include "game/progression/StaminaDataManager.h"
#include "game/records/Liquidate_Item.h"
#include "game/shell/GameManager.h"
#include "game/shell/scenes/SceneController.h"

REGISTER_COMPONENT(GenericRewardPopup)

// Currencies, or else superstars and stamina packs: a purchase brings one or the other.
void GenericRewardPopup::ParseAndShowRewardItem(const RewardItem& slot_output,
                                                const std::string& superstarUnlockSource) {
    superstarUnlockSourceForEvents = superstarUnlockSource;
    m_rewardSuperStar.clear();
    m_newSuperstar = GameManager::instance->m_newCharacterId;
    std::vector<ShownReward> shown;
    for (const GameItem& item : Items(slot_output.currency))
        shown.push_back({item.id, item.units, TextureTypes::Currency});
    for (const GameItem& item : Items(slot_output.inventory)) {
        const std::string type = GameItemCategory::Instance().GetItemCategoryType(item.id);
        const bool isStar = type == GameItemCategory::CHARACTER && CharacterManager::Instance().GetMySuperStar(item.id);
        const bool isPack =
            type == GameItemCategory::STAMINA_PACK && StaminaDataManager::Instance().GetStaminaData_ById(item.id);
        if (isStar) m_rewardSuperStar = item.id;
        if (Items(slot_output.currency).empty() && (isStar || isPack))
            shown.push_back({item.id, isStar ? 1 : item.units, TextureTypes::Inventory});
    }
    rewardParent->Show(shown);
}

void GenericRewardPopup::OnCliclck_Continue(int) {
    ButtonPressInvoke(0);
    AnalyticsHandlerHelper::Popup_Action("GenericRewardPopup", engine::ToName(SceneController::GetCurrentScreen()),
                                         "Click_Close");
    AnalyticsHandlerHelper::Button_Clicked("Continue");
    const CharacterManager& roster = CharacterManager::Instance();
    const auto added = roster.GetMySuperStar(m_newSuperstar);
    const bool isLiquidated = !added && GameManager::instance->IsItemsToLiquidate();
    AnalyticsCommonData gain;
    if (isLiquidated) gain.SetGenericItems(GameManager::instance->PeekLiquidateItem()->liquidated_to);
    if (added || isLiquidated)
        AnalyticsHandlerHelper::Superstar_Unlock(superstarUnlockSourceForEvents,
                                                 (added ? added : roster.GetMySuperStar(m_rewardSuperStar)).get(),
                                                 isLiquidated, isLiquidated ? &gain : nullptr);
    ShowNewSuperstar();
}
