/*
 * Draws a superstar's quality against the next one and runs the paid upgrade to it. Show stores
 * the superstar, and SetQualityProgression redraws the panel from it, both then and on a change of
 * currency, and leaves behind the cost and the permission that a click relies on. A click leads to
 * Enhance, which blocks further upgrades through m_isWaiting, sends the request and ends in one of
 * two replies. A successful reply updates the superstar first and touches the panel afterwards, if
 * it still exists.
 */
#include "QualityPanel.h"

#include "AbilityInfoPopupItem.h"
#include "ApplyUpgrade.h"
#include "FindRequest.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/analytics/AnalyticsCommonData.h"
#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/BackendDataManager.h"
#include "game/backend/OzyXManager.h"
#include "game/content/AssetDataManager.h"
#include "game/progression/CharacterManager.h"
#include "game/records/DataUpdatedResponse.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/scenes/SceneController.h"

using namespace engine;

REGISTER_COMPONENT(QualityPanel)

void QualityPanel::OnEnable() {
    m_isWaiting = false;
    VirtualCurrencyData::OnCurrencyUpdated.Hear(this, &QualityPanel::SetQualityProgression);
}

void QualityPanel::Show(std::shared_ptr<MySuperStar> star) {
    mySuperStar = std::move(star);
    SetQualityProgression();
}

void QualityPanel::SetQualityProgression() {
    // The currency can change before Show has supplied a superstar.
    if (!mySuperStar) return;
    const QualityManager& ladder = CharacterManager::Instance().m_qualityManager;
    const QualityConfig* now = ladder.GetQualityForLevel(mySuperStar->m_quality_level);
    const QualityConfig* next = ladder.GetNextQualityConfig(*mySuperStar);
    // No next quality and a level at the superstar's own limit count alike, so next is not null
    // below the early return.
    const bool isBest = !next || mySuperStar->m_quality_level >= mySuperStar->m_max_quality;
    const std::string name = now ? now->m_code : std::string();
    m_qualityActiveSet->SetActive(!isBest);
    m_qualityMaxSet->SetActive(isBest);
    AssetDataManager::GetQualityIcon(mySuperStar->m_quality_level)
        .ShowIn(isBest ? *m_maxQualityIcon : *currentQualityIcon);
    (isBest ? m_maxQualityLevel : m_currentQualityName)->SetTerm(name);
    if (isBest) return;

    AssetDataManager::GetQualityIcon(next->m_level).ShowIn(*nextQualityIcon);
    m_NextQualityName->SetTerm(next->m_code);
    const bool isTrained = ladder.CanUpgrade(*mySuperStar);
    m_trainingFirst->GetObject().SetActive(!isTrained);
    m_trainingFirst->SetText(LocalizationUtility::InsertValueInString(
        LocalizationUtility::GetTermValue("QUALITY_TRAINING_FIRST"), std::to_string(next->m_required_training_level)));
    const auto* lastLevel = CharacterManager::Instance().m_trainingManager.GetMaxTrainingLevel(*mySuperStar);
    // ShowEnhancers stands first because it also fills the rows; behind isTrained it would be
    // skipped for an untrained superstar. A training level already at the last one rules the
    // upgrade out.
    const bool isAllowed =
        ShowEnhancers(*next) && isTrained && lastLevel && mySuperStar->m_training_level < lastLevel->m_level;

    // Three stars and a base cost of 200 make 600 coins.
    m_enhanceCost = mySuperStar->m_starLevel * next->m_base_coin_cost;
    const bool hasCoins = BackendDataManager::GetCurrency("COIN") >= m_enhanceCost;
    // This is false while a reply is pending, so with enough coins the button is disabled then.
    canEnhanceQuality = isAllowed && hasCoins && !m_isWaiting;
    qualityEnhanceCost_Text->SetText(Number(m_enhanceCost, "#,##0"));
    qualityEnhanceCost_Text->m_colour = hasCoins ? defaultCoinTextColor : lowCoinTextColor;
    enhanceButton->SetInteractable(canEnhanceQuality || !hasCoins); // without enough coins it leads to the store
}

bool QualityPanel::ShowEnhancers(const QualityConfig& next) {
    const auto& ids =
        CharacterManager::Instance().GetSuperStarGroup(mySuperStar->m_characterShortName)->m_allowedEnhancers;
    const auto find = [](const std::string& id) { ShowFindPopup({.item = id, .storeTab = eStoreTabs::Tab_SuperStar}); };
    bool hasAll = true;
    // A row that is not needed is hidden and leaves the result alone. The &= evaluates Init even
    // after a shortage, so later rows are filled too.
    const auto show = [&](AbilityInfoPopupItem& row, std::size_t place, int needed) {
        row.GetObject().SetActive(needed > 0);
        if (needed > 0) hasAll &= row.Init(ids.at(place), needed, find);
    };
    show(*superstarEnhancer, EnhancerPlace::Superstar, next.m_superstar_enhancers);
    show(*classEnhancer, EnhancerPlace::Class, next.m_class_enhancers);
    show(*commonEnhancer, EnhancerPlace::Common, next.m_common_enhancers);
    return hasAll;
}

void QualityPanel::OnClickQualityEnhanceButton() {
    // Coins come first because the button stays clickable without them, while canEnhanceQuality is
    // false then.
    if (BackendDataManager::GetCurrency("COIN") < m_enhanceCost)
        return GameManager::instance->ShowInsufficientCoin(m_enhanceCost);
    if (!canEnhanceQuality) return;
    AnalyticsHandlerHelper::Button_Clicked(LocalizationUtility::GetTermValue(LocalizeKey::Key_QUALITY));
    Enhance();
}

// May be called only while a next quality exists, as its entry is read here.
AnalyticsCommonData QualityPanel::GetCost() const {
    const CharacterManager& roster = CharacterManager::Instance();
    const QualityConfig* next = roster.m_qualityManager.GetNextQualityConfig(*mySuperStar);
    const auto& ids = roster.GetSuperStarGroup(mySuperStar->m_characterShortName)->m_allowedEnhancers;
    AnalyticsCommonData cost;
    cost.SetCoins(m_enhanceCost);
    cost.m_enhancerKits = {{ids.at(EnhancerPlace::Common), next->m_common_enhancers},
                           {ids.at(EnhancerPlace::Class), next->m_class_enhancers},
                           {ids.at(EnhancerPlace::Superstar), next->m_superstar_enhancers}};
    return cost;
}

void QualityPanel::Enhance() {
    // Set before the redraw, which then disables the button until the reply.
    m_isWaiting = true;
    SetQualityProgression();
    const auto celebrate = [this, star = mySuperStar] {
        m_isWaiting = false;
        if (star != mySuperStar) SetQualityProgression(); // another superstar is shown by now
        else if (GetObject().IsActive())
            SceneController::Instance->ShowScreen(eScenes::MainMenu, eScreens::SuperstarPhysiqueLevelUpScreen);
    };
    // The enhancers are spent even if the screen has been left meanwhile.
    const auto done = [star = mySuperStar, spent = GetCost(),
                       show = IfAlive(this, celebrate)](const ApiResponse::DataUpdatedResponse& changed) mutable {
        // GetCost ran when this callback was built, before the level rises here; afterwards it
        // would price the following quality. The next screen reads the upgraded superstar, so show
        // comes last.
        ApplyUpgrade(*star, changed);
        AnalyticsHandlerHelper::Quality_Upgarde(*star, CharacterManager::Instance().LastQualityLevelComponet, &spent);
        AnalyticsHandlerHelper::Spent_Inventory_Item("Quality Upgarde", &spent);
        show();
    };
    // The flag is cleared before the redraw, or the button would stay disabled.
    const auto refused = [this](int) {
        m_isWaiting = false;
        SetQualityProgression();
    };
    OzyXManager::instance->UpgradeSuperstarQuality(done, IfAlive(this, refused), mySuperStar->m_characterId);
}
