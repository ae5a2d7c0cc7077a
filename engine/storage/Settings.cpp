#include "Settings.h"

#include "Files.h"
#include "engine/core/Log.h"
#include "engine/text/Text.h"

#include <cstdlib>

namespace engine {

namespace {

void ApplyEnvironment(const std::string& section, Table<JsonText>& values) {
    for (auto& [name, value] : values)
        if (const char* text = std::getenv(("GRINDLAP_" + Upper(section) + "_" + Upper(name)).c_str()))
            value.text = ToJson(std::string(text));
}

} // namespace

std::string ReadSettings(const std::string& section) {
    const std::string file = GameFolder() + "assets/settings.json";
    std::string error;
    const auto sections = FromJson<Table<Table<JsonText>>>(ReadFile(file), &error);
    if (!sections) LogOnce("The settings cannot be read (" + file + "): " + error);
    Table<JsonText> values;
    if (const auto* found = sections ? sections->Find(section) : nullptr) values = *found;
    ApplyEnvironment(section, values);
    return ToJson(values);
}

} // namespace engine
