#pragma once
// Tests the shop and the server's check of receipts without the rest of the game: --scene StoreIAPDemo
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Label;
}

class StoreIAPDemo : public engine::Component {
public:
    engine::Ref<engine::Label> m_internet, m_message;
    std::vector<std::string> m_products, m_elements; // ids by button: the shop's products, the store's elements
    std::string m_storeId;
    FIELDS(m_internet, m_message, m_products, m_elements, m_storeId)
    HANDLERS(Purchase)

    void Purchase(int button);
    void OnStart() override;
    void OnFrame() override;

private:
    engine::Routine Open();
};
