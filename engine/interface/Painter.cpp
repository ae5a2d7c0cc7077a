#include "Painter.h"

#include "Rect.h"
#include "Typesetting.h"

namespace engine {

void Painter::LoadFonts() { Fonts::LoadForWindow(Canvas::PixelsPerUnit()); }

void Painter::Draw(int, int) {}

} // namespace engine
