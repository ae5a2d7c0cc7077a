#pragma once
// How far the player is in the season: the tier and the points towards its end. It fills itself.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class Label;
class Shape;
} // namespace engine

class SeasonTier : public engine::Component {
public:
    engine::Ref<engine::Label> tierTxt;
    engine::Maybe<engine::Label> progressTxt;
    engine::Ref<engine::Shape> progressBar;
    FIELDS(tierTxt, progressTxt, progressBar)

    void OnEnable() override;

private:
    void Refresh(const std::string& = {});
};
