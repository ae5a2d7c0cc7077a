#pragma once
// The key that presses the button around it, for players who have keys.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/interface/Elements.h"

class KeyHint : public engine::Component {
public:
    engine::Ref<engine::Label> m_key;
    engine::Ref<engine::Group> m_face;
    FIELDS(m_key, m_face)
    void OnEnable() override { OnFrame(); }
    void OnFrame() override;

private:
    void ShowKey();
    bool m_hasKey = false;
};
