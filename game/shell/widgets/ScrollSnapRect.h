#pragma once
// Makes a ScrollView's content a row of which the nearest element comes to rest in the middle; those beside it are
// smaller. Belongs on the view's object.
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {
class ScrollView;
}

class ScrollSnapRect : public engine::Component {
public:
    float DistanceBetweenElements = 500;
    float scaleFactor = 0.4f;
    FIELDS(DistanceBetweenElements, scaleFactor)

    void SetValue(); // after the elements have changed
    void CenterSpecificElement(int index);
    void LastElementInCenter();
    int GetCentre() const; // the index of the nearest

    void OnEnable() override;
    void OnLateFrame() override;

private:
    int GetCount() const;
    void Scale() const;

    engine::Ref<engine::ScrollView> m_view;
    int m_wanted = -1; // the element to scroll to; -1: none, or a finger took over
};
