/*
 * Asks whether the player pays for one product, and passes a single answer to the callback given
 * to Ask. Pay hides the question and starts a timer for Finish; from then on GoBack no longer
 * cancels.
 */
#include "ShopSheet.h"

#include "engine/core/TemplateFile.h"
#include "engine/core/World.h"
#include "engine/interface/Elements.h"
#include "game/shell/screens/BackKeyHandler.h"

using namespace engine;

REGISTER_COMPONENT(ShopSheet)

namespace {
constexpr double QuickSeconds = 0.6; // that any card takes
constexpr const char* CardNames[] = {"SHOP_CARD_GOOD", "SHOP_CARD_SLOW", "SHOP_CARD_EMPTY"};
} // namespace

void ShopSheet::OnEnable() {
    BackKeyHandler::IS_BACK_KEY_AVAILABLE = false; // it would reach what lies below
    BackKeyHandler::OnBackAbove.Hear(this, &ShopSheet::GoBack);
}

void ShopSheet::OnDisable() { BackKeyHandler::IS_BACK_KEY_AVAILABLE = true; }

void ShopSheet::Ask(const std::string& product, const std::string& price, std::function<void(Answer)> onAnswer) {
    m_product->SetText(product);
    m_price->SetText(price);
    m_onAnswer = std::move(onAnswer);
}

void ShopSheet::TakeNextCard() {
    // Wraps round: after index 2 comes (2 + 1) % 3 = 0. CardNames has to keep the order of Card,
    // as the value is its index.
    m_with = static_cast<Card>((static_cast<int>(m_with) + 1) % static_cast<int>(std::size(CardNames)));
    m_card->SetTerm(CardNames[static_cast<int>(m_with)]);
}

void ShopSheet::Pay() {
    m_question->SetActive(false);
    m_waiting->SetActive(true);
    Invoke(&ShopSheet::Finish, m_with == Card::Slow ? m_slowSeconds : QuickSeconds);
}

// Once the player has paid there is no way back.
void ShopSheet::GoBack(bool& isTaken) {
    isTaken = m_question->IsActive();
    if (isTaken) Cancel();
}

void ShopSheet::Close(Answer answer) {
    // Moved out before Destroy, which may end this object and its members.
    const auto tell = std::move(m_onAnswer);
    GetWorld().Destroy(&GetObject());
    if (tell) tell(answer);
}
