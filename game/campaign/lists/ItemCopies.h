#pragma once
// The items of a choice, made anew each time its screen is shown.
#include "engine/core/World.h"

#include <vector>

template <class Item>
class ItemCopies {
public:
    // Adds a copy of `first`, which is hidden among the items.
    Item& Add(const engine::Object& first) {
        engine::Object* object = engine::World::Get().Copy(first, first.GetParent());
        object->SetActive(true);
        return *m_items.emplace_back(object->Get<Item>());
    }
    void Clear() {
        for (const auto& item : m_items)
            if (item) engine::World::Get().Destroy(&item->GetObject());
        m_items.clear();
    }
    const std::vector<engine::Ref<Item>>& GetAll() const { return m_items; }

private:
    std::vector<engine::Ref<Item>> m_items;
};
