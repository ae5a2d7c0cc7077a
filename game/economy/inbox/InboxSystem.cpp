#include "InboxSystem.h"

#include "engine/core/PerRun.h"
#include "game/backend/OzyXManager.h"
#include "game/shell/GameManager.h"
#include "game/shell/screens/UIHUD.h"

#include <algorithm>

InboxSystem& InboxSystem::Instance() { return engine::OfThisRun<InboxSystem>(); }

InboxSystem::InboxSystem() {
    UIHUD::OnAskedForInbox.Add(this, [](int& waiting) { waiting = Instance().CountWaiting(); });
}

void InboxSystem::FetchInboxData() {
    constexpr int news = 0, rewards = 1;
    const auto keep = [this](auto& held, InboxTab tab) {
        return [this, &held, tab](const auto& messages) {
            held = messages;
            ApplyRead();
            UpdateBadgeInfo();
            OnListReceived.Raise(tab);
        };
    };
    const auto fail = [](InboxTab tab) { return [tab](int) { OnListFailed.Raise(tab); }; };
    OzyXManager& server = *OzyXManager::instance;
    server.Inbox_Rewards_ListInboxMessages(keep(m_inboxDataForRewards, InboxTab::Rewards), fail(InboxTab::Rewards),
                                           "not_deleted", rewards, "true");
    server.Inbox_News_ListInboxMessages(keep(m_inboxDataForNews, InboxTab::News), fail(InboxTab::News), "not_deleted",
                                        news, "true");
}

// A list that was asked for before a letter was opened may still call it unread.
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

void InboxSystem::Claim(const std::string& id, std::function<void()> onClaimed) {
    m_asked.insert(id);
    const auto take = [this, id, onClaimed = std::move(onClaimed)](const InboxClaimResponce& reply) {
        if (!m_asked.erase(id)) return; // only the first answer counts
        RemoveGift(id);
        GameManager::instance->UpdateLocalData(reply.m_data, reply.m_other_updates);
        onClaimed();
    };
    OzyXManager::instance->Inbox_ClaimRewardInMessage(take, {}, id, true);
}

void InboxSystem::RemoveGift(const std::string& id) {
    if (m_inboxDataForRewards)
        std::erase_if(m_inboxDataForRewards->results, [&](const auto& gift) { return gift.id == id; });
    UpdateBadgeInfo();
    OzyXManager::instance->Inbox_DeleteMessage({}, {}, id, "soft");
}

void InboxSystem::UpdateBadgeInfo() const {
    if (UIHUD::Instance) UIHUD::Instance->SetInboxBadge(CountWaiting());
}

int InboxSystem::CountWaiting() const { return CountUnreadNews() + CountUnclaimedRewards(); }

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
