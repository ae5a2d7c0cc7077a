#include "TrackSigns.h"

#include "TrackLook.h"
#include "engine/graphics/Lettering.h"
#include "engine/graphics/Stage.h"

using namespace engine;

namespace {

constexpr int Size = 1024, Width = Size / 2, Height = 128;

struct Paints {
    std::uint32_t paper, ink;
};
constexpr Paints Dark{0x241B3F, 0xFFC629}, Warning{0xF2413B, 0xFFF4E0};
constexpr Paints ByDay[] = {{0xFFC629, 0x241B3F}, Warning,
                            {0x17B8AE, 0x14203A}, {0xFFF4E0, 0xD8322F},
                            {0x6C3BD1, 0xFFE9A8}, {0x14203A, 0x35E0E8}};
constexpr std::uint32_t Neon[] = {0xFF4FA8, 0x35E0E8, 0xFFC629, 0xFF6A3C, 0x8AF05A, 0xB88CFF};

void PaintBoard(Picture& sheet, const Lettering& letters, int field, const std::string& words, const Paints& paints) {
    constexpr int Rim = 8, Margin = 20;
    const int left = field % 2 * Width, top = field / 2 * Height;
    PaintBox(sheet, left, top, Width, Height, Hex(paints.ink));
    PaintBox(sheet, left + Rim, top + Rim, Width - 2 * Rim, Height - 2 * Rim, Hex(paints.paper));
    letters.Write(sheet, words, left + Margin, top + 12, Width - 2 * Margin, 104, Hex(paints.ink));
}

void PaintTitle(Picture& sheet, const Lettering& letters, const std::string& words) { // between chequered ends
    constexpr int Square = 32, Squares = 3, Margin = Square * Squares + 19;
    PaintBox(sheet, 0, 0, Size, Height, Hex(Dark.paper));
    for (int row = 0; row < Height / Square; ++row)
        for (int column = 0; column < 2 * Squares; ++column) {
            const int left = column < Squares ? column * Square : Size - (column - Squares + 1) * Square;
            if ((left / Square + row) % 2) PaintBox(sheet, left, row * Square, Square, Square, Hex(0xFFF4E0));
        }
    letters.Write(sheet, words, Margin, 12, Size - 2 * Margin, 104, Hex(Dark.ink));
}

} // namespace

PictureRef TrackSigns::Make(const TrackLook& look, const std::string& title) {
    if (!Stage::Current()) return nullptr;
    const auto sheet = MakeTarget(Size, Size);
    sheet->pixels.assign(static_cast<std::size_t>(Size) * Size, 0xFF000000);
    const Lettering letters(engine::Face::Heavy);
    PaintTitle(*sheet, letters, title);
    for (std::size_t i = 0; i < BoardCount && !look.boards.empty(); ++i)
        PaintBoard(*sheet, letters, FirstBoard + static_cast<int>(i), look.boards[i % look.boards.size()],
                   look.isLit ? Paints{0x120E2C, Neon[i]} : ByDay[i]);
    PaintBoard(*sheet, letters, Right, ">>>>>>", Warning);
    PaintBoard(*sheet, letters, Left, "<<<<<<", Warning);
    PaintBoard(*sheet, letters, Finish, "FINISH", {0xFFF4E0, 0x241B3F});
    return sheet;
}
