#pragma once
// Every text that a player sees, by its key, in four languages.
#include "engine/core/Event.h"
#include "engine/core/Life.h"
#include "engine/core/Names.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

NAMED_ENUM(Language, English, Spanish, French, German)

class Localisation {
public:
    static Localisation& Get(); // with the texts of assets/texts
    // Lines of term,English,Spanish,French,German; quoted fields may hold commas and line breaks. The later wins.
    void Merge(std::string_view csv);
    void LoadFolder(const std::string& folder); // every .csv in it, by name

    Language m_language = Language::English; // the system's when it is one of the four
    void SetLanguage(Language language);     // and refreshes every label that carries a term
    Event<> m_onChanged;

    const std::vector<std::string>* Find(std::string_view term) const;
    // An unknown term shows its key; an empty translation stays empty.
    std::string Translate(std::string_view term) const;

private:
    Localisation();
    std::map<std::string, std::vector<std::string>, std::less<>> m_texts; // in the order of Language
};

} // namespace engine
