#pragma once
// A table by text keys that keeps the order in which its entries came: chapters and levels are shown and
// walked in the file's order.
#include <algorithm>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

template <class T>
class Table {
public:
    using value_type = std::pair<std::string, T>;

    T* Find(std::string_view key) {
        const auto it = std::ranges::find(m_entries, key, &value_type::first);
        return it == m_entries.end() ? nullptr : &it->second;
    }
    const T* Find(std::string_view key) const { return const_cast<Table*>(this)->Find(key); }
    bool Has(std::string_view key) const { return Find(key) != nullptr; }
    const T& At(std::string_view key) const {
        if (const T* found = Find(key)) return *found;
        throw std::out_of_range("no entry called " + std::string(key));
    }
    T& operator[](std::string_view key) {
        T* found = Find(key);
        return found ? *found : m_entries.emplace_back(std::string(key), T{}).second;
    }
    void Erase(std::string_view key) {
        std::erase_if(m_entries, [key](const value_type& entry) { return entry.first == key; });
    }

    void Clear() { m_entries.clear(); }
    std::size_t Size() const { return m_entries.size(); }
    bool IsEmpty() const { return m_entries.empty(); }
    auto begin() { return m_entries.begin(); }
    auto end() { return m_entries.end(); }
    auto begin() const { return m_entries.begin(); }
    auto end() const { return m_entries.end(); }

private:
    std::vector<value_type> m_entries;
};

} // namespace engine
