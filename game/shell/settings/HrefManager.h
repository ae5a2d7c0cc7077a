#pragma once
// Opens the privacy policy in the browser when a link in its object's Label is tapped.
#include "engine/core/Component.h"

#include <string>

class HrefManager : public engine::Component {
public:
    void OnHrefClick(const std::string& hrefName);
    void OnEnable() override;
};
