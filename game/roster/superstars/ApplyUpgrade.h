#pragma once
#include "engine/core/Event.h"

class MySuperStar;
namespace ApiResponse {
struct DataUpdatedResponse;
}

enum class Upgrade { Training, Ability };
inline engine::Event<Upgrade> OnUpgraded;

// Takes over what an upgrade has changed. What the superstar was before stays in CharacterManager's
// LastTrainingLevelComponet and LastQualityLevelComponet, for the screen that shows the difference.
void ApplyUpgrade(const MySuperStar& star, const ApiResponse::DataUpdatedResponse& changed);
