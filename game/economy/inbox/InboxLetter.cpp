#include "InboxLetter.h"

#include "game/analytics/AnalyticsHandlerHelper.h"
#include "game/backend/ozyx/GameData.h"
#include "game/shell/WaitTexts.h"

using namespace engine;

InboxLetter::InboxLetter(const InboxNewsMessageData& news)
    : id(news.m_id), title(news.m_content.m_title), body(news.m_content.m_body),
      picture(news.m_content.m_attrib.m_img_name), expires(news.m_expiration_time), isRead(news.m_is_read),
      link(news.m_content.m_attrib.m_redirect.value_or(RedirectObject{})) {}

InboxLetter::InboxLetter(const InboxMessagesResults& gift)
    : id(gift.id), title(gift.content.title), body(gift.content.body), expires(gift.expiration_time),
      isRead(gift.is_read), isGift(true), reward(gift.content.reference_id.attribs.reward_items) {}

std::string InboxLetter::WriteTimeLeft() const {
    const auto end = DateTime::Parse(expires);
    return end ? ::WriteTimeLeft(*end - OzyX::GameData::ServerNow()) : "";
}

void InboxLetter::Report(Step step) const {
    AnalyticsHandlerHelper::Inbox_Msg(step == Step::Received, step == Step::Read, step == Step::Clicked, expires,
                                      isGift ? "Rewards" : "News", id);
}
