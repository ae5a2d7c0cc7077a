#pragma once
#include "engine/storage/Files.h"
#include "engine/text/Text.h"

#include <algorithm>
#include <string>
#include <string_view>

// Insults, and what would pass for somebody who runs the game: no player's name may hold them.
inline bool HasRefusedWord(std::string_view name) {
    const std::string lower = engine::Lower(name);
    const auto words =
        engine::SplitText(engine::ReadFile(engine::GameFolder() + "assets/WordsData/WordsData.txt"), '\n');
    return std::ranges::any_of(words, [&lower](const std::string& line) {
        const std::string word = engine::Trim(line);
        return !word.empty() && lower.find(word) != lower.npos;
    });
}
