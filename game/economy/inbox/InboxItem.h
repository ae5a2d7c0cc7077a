#pragma once
// A row of the inbox: one letter. It fetches the letter's picture, which the screen shows large.
#include "InboxLetter.h"
#include "engine/core/Component.h"

namespace engine {
class Image;
class Label;
} // namespace engine

class InboxItem : public engine::Component {
public:
    static inline engine::Event<InboxItem&> OnChosen;

    engine::Ref<engine::Label> titleText, descriptionText, endsInText;
    engine::Ref<engine::Image> m_picture;
    engine::Ref<engine::Object> m_symbol, m_giftSymbol, m_unread, selectedOverlay;
    FIELDS(titleText, descriptionText, endsInText, m_picture, m_symbol, m_giftSymbol, m_unread, selectedOverlay)
    HANDLERS(Choose)

    void Init(const InboxLetter& letter);
    const InboxLetter& GetLetter() const { return m_letter; }
    void ToggleSelectedOverlay(bool isOn);
    void Choose();
    void OnFrame() override;

private:
    InboxLetter m_letter;
};
