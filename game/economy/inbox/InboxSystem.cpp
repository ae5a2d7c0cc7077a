#include "InboxSystem.h"

#include "engine/core/PerRun.h"
#include "game/backend/OzyXManager.h"
#include "game/shell/screens/UIHUD.h"

#include <algorithm>

InboxSystem& InboxSystem::Instance() { return engine::OfThisRun<InboxSystem>(); }

void InboxSystem::FetchInboxData(bool a_clearPrevious) {
    if (a_clearPrevious) m_inboxDataForNews.reset(), m_inboxDataForRewards.reset();
    constexpr int news = 0, rewards = 1;
    const auto keep = [this](auto& held, InboxTab tab) {
        return [this, &held, tab](const auto& messages) {
            held = messages;
            ApplyRead();
            UpdateBadgeInfo();
            OnListReceived.Raise(tab);
        };
    };
    OzyXManager& server = *OzyXManager::instance;
    server.Inbox_Rewards_ListInboxMessages(keep(m_inboxDataForRewards, InboxTab::Rewards), {}, "not_deleted", rewards,
                                           "true");
    server.Inbox_News_ListInboxMessages(keep(m_inboxDataForNews, InboxTab::News), {}, "not_deleted", news, "true");
}

// A list that was asked for before a letter was opened may come after it.
void InboxSystem::ApplyRead() {
    if (m_inboxDataForNews)
        for (InboxNewsMessageData& news : m_inboxDataForNews->m_results) news.m_is_read |= m_read.contains(news.m_id);
    if (m_inboxDataForRewards)
        for (InboxMessagesResults& gift : m_inboxDataForRewards->results) gift.is_read |= m_read.contains(gift.id);
}

void InboxSystem::MarkAsRead(const std::string& id) {
    m_read.insert(id);
    ApplyRead();
    UpdateBadgeInfo();
    OzyXManager::instance->Inbox_MarkMessageAsRead({}, {}, id);
}

void InboxSystem::UpdateBadgeInfo() const {
    if (UIHUD::Instance) UIHUD::Instance->SetInboxBadge(CountUnreadNews() + CountUnclaimedRewards());
}

int InboxSystem::CountUnreadNews() const {
    if (!m_inboxDataForNews) return 0;
    return static_cast<int>(std::ranges::count_if(m_inboxDataForNews->m_results, [](const auto& message) {
        return !message.m_is_deleted && !message.m_is_read;
    }));
}

int InboxSystem::CountUnclaimedRewards() const {
    if (!m_inboxDataForRewards) return 0;
    return static_cast<int>(std::ranges::count_if(m_inboxDataForRewards->results, [](const auto& message) {
        return !message.is_deleted && !message.is_claimed;
    }));
}
