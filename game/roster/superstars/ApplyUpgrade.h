#pragma once
class MySuperStar;
namespace ApiResponse {
struct DataUpdatedResponse;
}

// Applies what an upgrade has changed. The superstar's earlier values are kept in CharacterManager's
// LastTrainingLevelComponet and LastQualityLevelComponet, for the screen that shows the difference.
void ApplyUpgrade(const MySuperStar& star, const ApiResponse::DataUpdatedResponse& changed);
