#pragma once
#include "Account.h"

namespace service {

// The letters are those of letters.json. Each gift is kept under its letter and a number, news once: the newest.
void SendGift(Account& account, const std::string& letter, int number, const RewardItem& reward);
void SendNews(Account& account, const std::string& letter);
// A few words from a superstar who joins the team, unless another edition is there already or it never writes.
void SendGreeting(Account& account, const std::string& superstar);

} // namespace service
