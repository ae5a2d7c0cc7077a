#pragma once
class MySuperStar;
namespace ApiResponse {
struct DataUpdatedResponse;
}

// Takes over what an upgrade has changed. What the superstar was before stays in CharacterManager's
// LastTrainingLevelComponet and LastQualityLevelComponet, for the screen that shows the difference.
void ApplyUpgrade(const MySuperStar& star, const ApiResponse::DataUpdatedResponse& changed);
