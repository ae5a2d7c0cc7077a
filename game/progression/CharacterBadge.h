#pragma once
// Which superstars are new to the player.
#include <map>
#include <string>
#include <vector>

class CharacterBadge {
public:
    CharacterBadge() { Load(); }
    void Load();
    void Save() const; // before the preferences are uploaded

    void AddBadge(const std::string& a_carId, bool a_isNew) { m_badgeDict[a_carId] = a_isNew; }
    void RemoveBadge(const std::string& a_carId);
    bool ValidateBadge(std::string_view a_charId) const;
    std::vector<std::string> GetActiveBadges() const;

private:
    std::map<std::string, bool, std::less<>> m_badgeDict;
};
