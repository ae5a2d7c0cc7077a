#include "Settings.h"

#include "Files.h"
#include "engine/core/Log.h"
#include "engine/text/Text.h"

#include <cstdlib>

namespace engine {

namespace {

std::string& File() {
    static std::string file = GameFolder() + "assets/settings.json";
    return file;
}

void ApplyEnvironment(const std::string& section, Table<JsonText>& values) {
    for (auto& [name, value] : values)
        if (const char* text = std::getenv(("GRINDLAP_" + Upper(section) + "_" + Upper(name)).c_str()))
            value.text = ToJson(std::string(text));
}

} // namespace

void SetSettingsFile(const std::string& file) { File() = file; }

std::string ReadSettings(const std::string& section) {
    std::string error;
    const auto sections = FromJson<Table<Table<JsonText>>>(ReadFile(File()), &error);
    if (!sections) LogOnce("The settings cannot be read (" + File() + "): " + error);
    Table<JsonText> values;
    if (const auto* found = sections ? sections->Find(section) : nullptr) values = *found;
    ApplyEnvironment(section, values);
    return ToJson(values);
}

} // namespace engine
