#pragma once
// What news and gifts have in common, so that one list shows both.
#include "game/records/InboxData.h"

struct InboxLetter {
    InboxLetter() = default;
    explicit InboxLetter(const InboxNewsMessageData& news);
    explicit InboxLetter(const InboxMessagesResults& gift);

    std::string id, title, body; // the texts as they are, or their keys
    std::string picture;         // its address
    std::string expires;         // empty: never
    bool isRead = false, isGift = false;
    RedirectObject link;
    RewardItem reward;

    std::string WriteTimeLeft() const; // empty for one that stays
    enum class Step { Received, Read, Clicked };
    void Report(Step step) const; // to analytics
};
