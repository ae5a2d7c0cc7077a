// Stands in until the interface's painter is there.
#include "engine/interface/Painter.h"

namespace engine {

__attribute__((weak)) void Painter::LoadFonts() {}
__attribute__((weak)) void Painter::Draw(int, int) {}

} // namespace engine
