#pragma once
// Opens the privacy policy in the browser when a link of the Label beside it is tapped.
#include "engine/core/Component.h"

#include <string>

class HrefManager : public engine::Component {
public:
    void OnHrefClick(const std::string& hrefName);
    void OnEnable() override;
};
