#include "NetworkSetting.h"

#include "engine/storage/Settings.h"

namespace OzyX {

NetworkSetting NetworkSetting::Load() { return engine::LoadSettings<NetworkSetting>("NetworkSetting"); }

} // namespace OzyX
