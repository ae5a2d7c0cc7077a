#include "PlaneTest.h"

#include "engine/core/Log.h"
#include "engine/core/TemplateFile.h"

REGISTER_COMPONENT(PlaneTest)

void PlaneTest::OnStart() { m_plane = engine::Plane({0, 0, 0}, {0, 10, 0}, {10, 0, 0}); }

void PlaneTest::OnFrame() {
    const bool isBefore = m_plane.Distance(m_target->GetWorldPose().position) > 0;
    engine::LogInfo(isBefore ? "Positive Side" : "Negetive Side");
}
