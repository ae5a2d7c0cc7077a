#pragma once
// Reads and writes lists as {"Items": [...]}, and cuts objects out of JSON text by name.
#include "engine/core/Json.h"

namespace OzyX {

template <class T>
struct Wrapper {
    std::optional<std::vector<T>> Items;
    FIELDS(Items)
};

struct JsonHelper {
    template <class T>
    static std::string ToJson(const std::vector<T>& list) {
        return engine::ToJson(Wrapper<T>{list});
    }

    // None where the text has no "Items".
    template <class T>
    static std::optional<std::vector<T>> FromJson(std::string_view json, std::string* error = nullptr) {
        return engine::FromJson<Wrapper<T>>(json, error).value_or(Wrapper<T>{}).Items;
    }

    // The object, every object, or the list of objects that the text holds under a name, wherever it stands.
    static std::optional<std::string> GetJsonObject(const std::string& json, const std::string& handle);
    static std::optional<std::vector<std::string>> GetJsonObjects(const std::string& json, const std::string& handle);
    static std::optional<std::vector<std::string>> GetJsonObjectArray(const std::string& json,
                                                                      const std::string& handle);
};

} // namespace OzyX
