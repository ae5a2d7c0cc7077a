#pragma once
#include "engine/core/Component.h"

#include <string>

// Stores the player's progress in the season.
class FetchUsersSeasonProgressionManager : public engine::Component {
public:
    static inline engine::Event<const std::string&> usersSeasonProgressionFetchedEvent; // the text is always empty
    void parseJson(const std::string& json, bool hadPass); // whether the player had the pass when the game asked
};
