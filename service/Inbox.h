#pragma once
#include "Account.h"

namespace service {

// `letter` is an id in letters.json. A gift can be sent once for each number; news replaces an earlier one of its
// letter.
void SendGift(Account& account, const std::string& letter, int number, const RewardItem& reward);
void SendNews(Account& account, const std::string& letter);
// Sends the greeting of a new superstar if letters.json has one, unless the player owns another edition of it.
void SendGreeting(Account& account, const std::string& superstar);

} // namespace service
