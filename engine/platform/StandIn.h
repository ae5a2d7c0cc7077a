#pragma once
// Shared by the stand-ins for outside services: each answers as its settings say, and never at once.
#include "engine/core/Names.h"

#include <functional>

namespace engine {

NAMED_ENUM(ServiceAnswer, Accept, Refuse, Fail) // Refuse: the player said no

void AnswerLater(double seconds, std::function<void()> answer); // on a later frame at the earliest

} // namespace engine
