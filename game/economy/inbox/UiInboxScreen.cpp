#include "UiInboxScreen.h"

#include "InboxItem.h"
#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "game/content/rewards/RewardRow.h"
#include "game/shell/scenes/SceneController.h"
#include "game/shell/screens/MenuBGController.h"
#include "game/shell/screens/ScreenController.h"
#include "game/shell/settings/SupportLinks.h"

#include <algorithm>

using namespace engine;

REGISTER_COMPONENT(UiInboxScreen)

namespace {

void ShowCount(const Toggle& tab, int count) {
    Object& badge = *tab.GetObject().Find("Badge");
    badge.SetActive(count > 0);
    badge.Find("Count")->Get<Label>()->SetText(std::to_string(count));
}

bool IsWebAddress(const std::string& address) {
    return address.starts_with("https://") || address.starts_with("http://");
}

std::vector<InboxLetter> GetLetters(InboxTab tab) {
    const InboxSystem& inbox = InboxSystem::Instance();
    std::vector<InboxLetter> letters;
    if (tab == InboxTab::News && inbox.m_inboxDataForNews)
        for (const auto& news : inbox.m_inboxDataForNews->m_results)
            if (!news.m_is_deleted) letters.emplace_back(news);
    if (tab == InboxTab::Rewards && inbox.m_inboxDataForRewards)
        for (const auto& gift : inbox.m_inboxDataForRewards->results)
            if (!gift.is_deleted && !gift.is_claimed) letters.emplace_back(gift);
    std::ranges::reverse(letters); // the latest on top
    return letters;
}

bool IsKnown(InboxTab tab) {
    const InboxSystem& inbox = InboxSystem::Instance();
    return tab == InboxTab::News ? inbox.m_inboxDataForNews.has_value() : inbox.m_inboxDataForRewards.has_value();
}

} // namespace

void UiInboxScreen::OnEnable() {
    InboxSystem::OnListReceived.Hear(this, &UiInboxScreen::TakeList);
    InboxItem::OnChosen.Hear(this, &UiInboxScreen::ShowLetter);
    InboxSystem::OnListFailed.Hear(this, &UiInboxScreen::TellFailure);
    InboxSystem::Instance().FetchInboxData();
    const auto* wanted = std::any_cast<InboxTab>(&m_customData_1);
    OpenTab(wanted ? *wanted : InboxTab::News);
    m_customData_1.reset();
}

void UiInboxScreen::OnDisable() { MenuBGController::OnSetDefaultBG.Raise(); }

void UiInboxScreen::NewsTabClicked() {
    ButtonClicked("INBOXSCREEN_NEWS_TAB_TEXT");
    OpenTab(InboxTab::News);
    if (!IsKnown(m_tab)) InboxSystem::Instance().FetchInboxData();
}

void UiInboxScreen::RewardsTabClicked() {
    ButtonClicked("INBOXSCREEN_REWARDS_TAB_TEXT");
    OpenTab(InboxTab::Rewards);
    if (!IsKnown(m_tab)) InboxSystem::Instance().FetchInboxData();
}

void UiInboxScreen::OpenTab(InboxTab tab) {
    m_tab = tab;
    m_items->Get<Rect>()->m_position.y = 0; // the list begins at its top
    newsButton->SetQuietly(tab == InboxTab::News);
    rewardsButton->SetQuietly(tab == InboxTab::Rewards);
    ListLetters();
}

// The next press of a tab asks again.
void UiInboxScreen::TellFailure(InboxTab tab) {
    if (tab != m_tab || IsKnown(tab)) return;
    m_emptyText->SetTerm("SOMETHING_WENT_WRONG");
    m_emptyText->GetObject().SetActive(true);
}

void UiInboxScreen::TakeList(InboxTab tab) {
    for (const InboxLetter& letter : GetLetters(tab)) letter.Report(InboxLetter::Step::Received);
    ShowCounts();
    if (tab != m_tab) return;
    const std::string open = m_chosen ? m_chosen->GetLetter().id : "";
    ListLetters();
    if (const Object* row = open.empty() ? nullptr : m_items->Find(open)) ShowLetter(*row->Get<InboxItem>());
}

void UiInboxScreen::ShowCounts() {
    ShowCount(*newsButton, InboxSystem::Instance().CountUnreadNews());
    ShowCount(*rewardsButton, InboxSystem::Instance().CountUnclaimedRewards());
}

void UiInboxScreen::ListLetters() {
    m_chosen = {};
    m_letter->SetActive(false);
    while (m_items->GetChildCount() > 0) GetWorld().Destroy(&m_items->GetChild(0));
    for (const InboxLetter& letter : GetLetters(m_tab)) {
        Object& row = *GetWorld().Instantiate(FindTemplate("Prefabs/InboxItem"), m_items);
        row.m_name = letter.id;
        row.Get<InboxItem>()->Init(letter);
    }
    m_emptyText->SetTerm(m_tab == InboxTab::News ? "INBOXSCREEN_NO_NEW_NEWS_TEXT" : "INBOXSCREEN_NO_NEW_REWARDS_TEXT");
    m_emptyText->GetObject().SetActive(IsKnown(m_tab) && m_items->GetChildCount() == 0);
}

void UiInboxScreen::ShowLetter(InboxItem& item) {
    if (m_chosen) m_chosen->ToggleSelectedOverlay(false);
    m_chosen = &item;
    item.ToggleSelectedOverlay(true);
    ShowCounts();
    const InboxLetter& letter = item.GetLetter();
    m_letter->SetActive(true);
    m_title->SetTerm(letter.title);
    m_body->SetTerm(letter.body);
    redirectObject->SetActive(!letter.link.m_uiScreen.empty() || IsWebAddress(letter.link.m_externalLink));
    m_gift->SetActive(false);
    if (letter.isGift) {
        m_reward->Show(letter.reward);
        m_reward->GetObject().Get<Rect>()->m_position.x = 1e6f; // a long row begins at its left end
        m_gift->SetActive(true);
    }
    OnFrame();
}

void UiInboxScreen::OnFrame() {
    if (!m_chosen) return;
    m_endsIn->SetText(m_chosen->GetLetter().WriteTimeLeft());
    m_picture->m_picture = m_chosen->m_picture->m_picture; // may still be on its way
    const bool hasPicture = m_picture->m_picture != nullptr;
    m_picture->GetObject().SetActive(hasPicture);
    m_title->GetObject().SetActive(!hasPicture);
    m_body->GetObject().SetActive(!hasPicture);
}

void UiInboxScreen::GoButtonClicked() {
    if (!m_chosen) return;
    const InboxLetter& letter = m_chosen->GetLetter();
    letter.Report(InboxLetter::Step::Clicked);
    if (const auto screen = FromName<eScreens>(letter.link.m_uiScreen)) SceneController::Instance->ShowScreen(*screen);
    else if (IsWebAddress(letter.link.m_externalLink)) FollowLink(letter.link.m_externalLink);
}

void UiInboxScreen::CollectButtonClickedOnRewardsPanel() {
    if (!m_chosen) return;
    const InboxLetter letter = m_chosen->GetLetter();
    letter.Report(InboxLetter::Step::Clicked);
    ScreenController::Instance->ShowScreen(eScreens::InboxRewardEarnedScreen);
    UIScreen* screen = ScreenController::Instance->GetScreen(eScreens::InboxRewardEarnedScreen);
    if (!screen) return;
    screen->m_customData_1 = letter.reward;
    screen->m_customData_2 = letter.id;
}
