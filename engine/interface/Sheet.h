#pragma once
// One texture for letters and resting graphics: a panel of a hundred soft triangles becomes a single picture, which is
// what makes a full screen cheap without graphics hardware.
#include "engine/core/Maths.h"

#include <cstdint>
#include <map>
#include <utility>
#include <vector>

namespace engine {

struct FlatMesh;

// Where a picture is drawn, in pixels, x right, y down, and where it lies on the sheet, in parts of its sides.
struct SheetPicture {
    Vec2 low{0}, high{0}, uvLow{0}, uvHigh{0};
};

// A picture in one colour that has yet to find its place.
struct Stamp {
    SheetPicture& picture;
    int wide, high;
    std::vector<std::uint8_t> opacity; // row by row
};

class Sheet {
public:
    static constexpr const char* TextureName = "Sheet";
    static Sheet& Get();

    void Load(std::vector<Stamp> letters);                 // in place of all that is on it
    void Forget();                                         // when the window closes
    std::uint64_t GetTexture() const { return m_texture; } // as draw lists want it
    Vec2 GetWhite() const { return m_white; }              // a spot for plain colours

    void BeginFrame();
    // Puts a drawing on the sheet and leaves a mesh of one picture, unless that would save nothing.
    void Keep(FlatMesh& mesh);
    // The picture of a drawing with the same key and scale, if there is one.
    bool Find(FlatMesh& mesh) const;
    // Whether what was kept is still there: a full sheet starts afresh.
    bool Has(const FlatMesh& mesh) const;

private:
    void StartAfresh();
    bool FindRoom(int wide, int high, int& x, int& y);
    void Show(const SheetPicture& picture, FlatMesh& mesh) const;

    std::vector<std::uint8_t> m_letters; // their pixels, for texts in pictures
    std::uint64_t m_texture = 0;
    Vec2 m_size{0}, m_white{0};
    int m_top = 0;                       // of the room for drawings
    int m_x = 0, m_y = 0, m_rowHigh = 0; // the next free place in it
    int m_pixelsLeft = 0;
    // Counts fresh starts, and the frames since.
    int m_round = 1, m_roundFrames = 0;
    bool m_isFull = false;                                              // the next frame starts afresh
    std::map<std::pair<std::uint64_t, float>, SheetPicture> m_pictures; // by key and scale
};

} // namespace engine
