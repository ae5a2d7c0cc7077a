#pragma once
// What the stand-ins for services of others share: each answers as its settings say, and never at once.
#include "engine/core/Names.h"

#include <functional>

namespace engine {

NAMED_ENUM(ServiceAnswer, Accept, Refuse, Fail) // Refuse: it was the player who said no

void AnswerLater(double seconds, std::function<void()> answer); // on a later frame at the earliest

} // namespace engine
