/*
 * Turns the server's class name into the enum, ignoring blanks around it; any name not in the
 * table, an empty one included, becomes eSTRIKER.
 */
#include "CharacterClass.h"

#include <map>

CHARACTER_CLASS ServerToGameplayEnumConversion::GetCharacterClass(std::string_view text) {
    static const std::map<std::string_view, CHARACTER_CLASS> classes{
        {"CHARACTER_GIANT", CHARACTER_CLASS::eGIANT},
        {"CHARACTER_TECHNICIAN", CHARACTER_CLASS::eTECHNICIAN},
        {"CHARACTER_POWERHOUSE", CHARACTER_CLASS::ePOWERHOUSE},
        {"CHARACTER_HIGH_FLYER", CHARACTER_CLASS::eHighFlyer}};
    constexpr std::string_view Blanks = " \t\r\n";
    // For nothing but blanks the search gives npos, and min then empties the text.
    text.remove_prefix(std::min(text.find_first_not_of(Blanks), text.size()));
    text.remove_suffix(text.size() - std::min(text.find_last_not_of(Blanks) + 1, text.size()));
    const auto found = classes.find(text);
    return found == classes.end() ? CHARACTER_CLASS::eSTRIKER : found->second;
}
