#include "InboxItem.h"

#include "InboxSystem.h"
#include "engine/core/TemplateFile.h"
#include "engine/interface/Elements.h"
#include "engine/text/Text.h"
#include "game/shell/GameManager.h"
#include "game/shell/LocalizationUtility.h"

#include <algorithm>
#include <utility>

using namespace engine;

REGISTER_COMPONENT(InboxItem)

namespace {

// Two lines of the list; the page shows the rest.
std::string Beginning(const std::string& text) {
    constexpr std::size_t Letters = 74;
    const std::string line = Replace(text, "\n", " ");
    if (CountLetters(line) <= Letters) return line;
    std::string start = FirstLetters(line, Letters);
    start.resize(std::min(start.rfind(' '), start.size()));
    return start.substr(0, start.find_last_not_of(".,:;") + 1) + " ...";
}

} // namespace

void InboxItem::Init(const InboxLetter& letter) {
    m_letter = letter;
    titleText->SetTerm(letter.title);
    descriptionText->SetText(Beginning(LocalizationUtility::GetTermValue(letter.body)));
    m_unread->SetActive(!letter.isRead);
    GameManager::instance->m_imageDownloader.ShowIn(*m_picture, letter.picture);
    OnFrame();
}

void InboxItem::OnFrame() {
    const bool hasPicture = m_picture->m_picture != nullptr;
    m_symbol->SetActive(!hasPicture && !m_letter.isGift);
    m_giftSymbol->SetActive(!hasPicture && m_letter.isGift);
    endsInText->SetText(m_letter.isRead ? "" : m_letter.WriteTimeLeft());
}

void InboxItem::ToggleSelectedOverlay(bool isOn) { selectedOverlay->SetActive(isOn); }

void InboxItem::Choose() {
    m_unread->SetActive(false);
    if (!std::exchange(m_letter.isRead, true)) InboxSystem::Instance().MarkAsRead(m_letter.id);
    OnChosen.Raise(*this);
    m_letter.Report(InboxLetter::Step::Read);
}
