#include "Localisation.h"

#include "engine/core/Log.h"
#include "engine/storage/Files.h"

#include <cstdlib>

namespace engine {

namespace {

constexpr std::size_t Languages = 4;

Language SystemLanguage() {
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(name);
        if (!value || !*value) continue;
        const std::string_view code = std::string_view(value).substr(0, 2);
        return code == "es"   ? Language::Spanish
               : code == "fr" ? Language::French
               : code == "de" ? Language::German
                              : Language::English;
    }
    return Language::English;
}

// One line of fields; a field in quotes may hold commas, line breaks and doubled quotes.
std::vector<std::string> TakeLine(std::string_view& csv) {
    std::vector<std::string> fields(1);
    bool isQuoted = false;
    std::size_t i = 0;
    for (; i < csv.size(); ++i) {
        const char letter = csv[i];
        if (letter == '"') {
            if (isQuoted && i + 1 < csv.size() && csv[i + 1] == '"') fields.back() += csv[++i];
            else isQuoted = !isQuoted;
        } else if (letter == ',' && !isQuoted) {
            fields.emplace_back();
        } else if (letter == '\n' && !isQuoted) {
            break;
        } else if (letter != '\r') {
            fields.back() += letter;
        }
    }
    csv.remove_prefix(std::min(i + 1, csv.size()));
    return fields;
}

} // namespace

Localisation& Localisation::Get() {
    static Localisation localisation;
    return localisation;
}

Localisation::Localisation() : m_language(SystemLanguage()) { LoadFolder(GameFolder() + "assets/texts"); }

void Localisation::Merge(std::string_view csv) {
    if (csv.starts_with("\xEF\xBB\xBF")) csv.remove_prefix(3); // as spreadsheets save it
    while (!csv.empty()) {
        std::vector<std::string> fields = TakeLine(csv);
        const std::string term = std::move(fields.front());
        if (term.empty() || term == "term") continue;
        fields.erase(fields.begin());
        fields.resize(Languages);
        m_texts[term] = std::move(fields);
    }
}

void Localisation::LoadFolder(const std::string& folder) {
    for (const std::string& name : ListFiles(folder, ".csv")) Merge(ReadFile(folder + "/" + name));
}

void Localisation::SetLanguage(Language language) {
    if (static_cast<std::size_t>(language) >= Languages) return; // a number from a damaged file
    m_language = language;
    m_onChanged.Raise();
}

const std::vector<std::string>* Localisation::Find(std::string_view term) const {
    const auto it = m_texts.find(term);
    return it == m_texts.end() ? nullptr : &it->second;
}

std::string Localisation::Translate(std::string_view term) const {
    if (const auto* texts = Find(term)) return (*texts)[static_cast<std::size_t>(m_language)];
    if (!term.empty()) LogOnce("No text has the key " + std::string(term));
    return std::string(term);
}

} // namespace engine
