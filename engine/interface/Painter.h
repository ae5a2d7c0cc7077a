#pragma once
// Draws the interface into the window's draw lists. The stage calls it; nobody else needs to.
namespace engine {

class Painter {
public:
    static void LoadFonts();   // once, when the window's overlay is there
    static void ForgetFonts(); // before it goes
    static void Prepare();     // before the overlay begins a frame: letters for a window that has been resized
    static void Draw(int pixelsWide, int pixelsHigh);
};

// Sizes and places of everything whose layout changed; the application calls it after the late updates.
void LayOutInterface();

} // namespace engine
