#pragma once
// Draws the interface into the window's draw lists. The stage calls it; nobody else needs to.
namespace engine {

class Painter {
public:
    static void LoadFonts();   // once, when the window's overlay is there
    static void ForgetFonts(); // before the overlay goes
    static void Prepare();     // before the overlay begins a frame: new letters if the window was resized
    static void Draw(int pixelsWide, int pixelsHigh);
};

// Works out sizes and places on all canvases; the application calls it after the late updates.
void LayOutInterface();

} // namespace engine
