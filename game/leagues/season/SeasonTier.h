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
    void Fill(float part);

    float m_part = -1; // that shows, or that it moves to; below 0 = none yet
};
