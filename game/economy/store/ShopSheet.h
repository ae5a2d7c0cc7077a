#pragma once
// Asks whether to buy, and with which of three test cards: a good one, a slow one and an empty one.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

#include <functional>

namespace engine {
class Label;
}

class ShopSheet : public engine::Component {
public:
    enum class Answer { Paid, Declined, Cancelled };

    engine::Ref<engine::Label> m_product, m_price, m_card;
    engine::Ref<engine::Object> m_question, m_waiting; // one of them is shown
    float m_slowSeconds = 4;
    FIELDS(m_product, m_price, m_card, m_question, m_waiting, m_slowSeconds)
    HANDLERS(Pay, Cancel, TakeNextCard)

    void Ask(const std::string& product, const std::string& price, std::function<void(Answer)> onAnswer);
    void Pay();
    void Cancel() { Close(Answer::Cancelled); }
    void TakeNextCard();

    void OnEnable() override;
    void OnDisable() override;

private:
    enum class Card { Good, Slow, Empty };
    void Finish() { Close(m_with == Card::Empty ? Answer::Declined : Answer::Paid); }
    void Close(Answer answer);
    void GoBack(bool& isTaken);

    Card m_with = Card::Good;
    std::function<void(Answer)> m_onAnswer;
};
