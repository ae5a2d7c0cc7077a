#pragma once
// The game asks again under the same "buy-id" when an answer got lost. Nothing happens twice then: it is told the same,
// with what the player has by now.
#include "Rule.h"

namespace service {

template <class Data>
struct LastAnswer {
    std::string id;
    Data data;
    OtherApiUpdates other_updates;
    FIELDS(id, data, other_updates)
};

// The last answer is kept for each `what`.
template <class Do>
Reply DoOnce(Event& event, const std::string& what, Do act) {
    const std::string id = event.Find("buy-id");
    if (id.empty()) return Reply(act(event));
    using Data = decltype(act(event));
    auto last = event.account.Load<LastAnswer<Data>>("last_buy", what);
    if (last.id != id) {
        last = {id, act(event), event.account.GetOtherUpdates()};
        event.account.Save("last_buy", last, what);
        return Reply(last.data);
    }
    if constexpr (requires { last.data.user_data; }) event.account.Refresh(*last.data.user_data);
    else if constexpr (requires { last.data.as_of; }) event.account.Refresh(last.data);
    else last.data.updated_wallet = {event.account.profile.wallet.currencies};
    event.account.Repeat(last.other_updates);
    return Reply(last.data);
}

} // namespace service
