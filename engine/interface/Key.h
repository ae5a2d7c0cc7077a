/*
 * Mixes values one by one into a 64-bit number, in which their order counts; the overloads decide
 * what of each type goes in.
 */
#pragma once
// A hash over all that a drawing depends on. It visits FIELDS, so that none is forgotten.
#include "engine/core/Event.h"

#include <cstdint>
#include <cstring>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

namespace engine {

class Key {
public:
    std::uint64_t m_value = 0;

    template <class T>
    void operator()(const char*, const T& field) {
        Add(field);
    }
    template <class T>
    void Add(const T& value) {
        static_assert(std::is_trivially_copyable_v<T>);
        // Rounded up to whole words, the rest zero: 12 bytes fill two.
        std::uint64_t words[(sizeof value + 7) / 8] = {};
        std::memcpy(words, &value, sizeof value);
        for (const std::uint64_t word : words) {
            m_value = (m_value ^ word) * 0x9E3779B97F4A7C15u;
            m_value ^= m_value >> 32;
        }
    }
    // Standard hashes may differ between runs, so a key must not be saved.
    void Add(const std::string& text) { Add(std::hash<std::string>{}(text)); }
    template <class T>
    void Add(const std::vector<T>& values) {
        // The length keeps neighbouring lists apart.
        Add(values.size());
        for (const T& value : values) Add(value);
    }
    template <class T>
    void Add(const std::shared_ptr<T>& target) {
        // Only the address: changes inside the target go unnoticed.
        Add(target.get());
    }
    template <class... Args>
    void Add(const Event<Args...>&) {} // isn't seen
};

} // namespace engine
