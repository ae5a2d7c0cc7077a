#include "JsonHelper.h"

#include <algorithm>

namespace OzyX {

namespace {

std::size_t SkipSpace(const std::string& text, std::size_t at) {
    return std::min(text.find_first_not_of(" \t\r\n", at), text.size());
}

// Finds the name, followed by a colon and these opening brackets. Gives the place of the last bracket, or npos.
std::size_t FindValue(const std::string& json, const std::string& handle, const std::string& brackets,
                      std::size_t from) {
    const std::string name = '"' + handle + '"';
    for (std::size_t found = json.find(name, from); found != json.npos; found = json.find(name, found + 1)) {
        std::size_t open = json.npos, next = SkipSpace(json, found + name.size());
        for (const char wanted : ":" + brackets) {
            open = next < json.size() && json[next] == wanted ? next : json.npos;
            if (open == json.npos) break;
            next = SkipSpace(json, open + 1);
        }
        if (open != json.npos) return open;
    }
    return json.npos;
}

// The text from an opening brace to its partner, or to the end. Braces in texts count like any others.
std::string CutObject(const std::string& json, std::size_t open) {
    int depth = 0;
    std::size_t at = open;
    do {
        depth += json[at] == '{';
        depth -= json[at] == '}';
        ++at;
    } while (depth > 0 && at < json.size());
    return json.substr(open, at - open);
}

std::optional<std::vector<std::string>> OrNone(std::vector<std::string> found) {
    if (found.empty()) return {};
    return found;
}

} // namespace

std::optional<std::string> JsonHelper::GetJsonObject(const std::string& json, const std::string& handle) {
    const std::size_t open = FindValue(json, handle, "{", 0);
    if (open == json.npos) return {};
    return CutObject(json, open);
}

std::optional<std::vector<std::string>> JsonHelper::GetJsonObjects(const std::string& json, const std::string& handle) {
    std::vector<std::string> found;
    for (std::size_t at = FindValue(json, handle, "{", 0); at != json.npos; at = FindValue(json, handle, "{", at + 1))
        found.push_back(CutObject(json, at));
    return OrNone(std::move(found));
}

std::optional<std::vector<std::string>> JsonHelper::GetJsonObjectArray(const std::string& json,
                                                                       const std::string& handle) {
    std::vector<std::string> found;
    std::size_t open = FindValue(json, handle, "[{", 0);
    while (open != json.npos && json[open] == '{') {
        found.push_back(CutObject(json, open));
        open = json.find_first_of("{]", open + found.back().size());
    }
    return OrNone(std::move(found));
}

} // namespace OzyX
