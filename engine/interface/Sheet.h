#pragma once
// One texture for letters and resting graphics: a panel of a hundred soft triangles becomes a single picture, which is
// what makes a full screen cheap without graphics hardware.
#include "engine/core/Maths.h"

#include <cstdint>
#include <map>
#include <utility>
#include <vector>

struct ImFontAtlas;

namespace engine {

struct FlatMesh;

class Sheet {
public:
    static Sheet& Get();
    void Reserve(ImFontAtlas& atlas); // before its letters are packed
    void Upload(ImFontAtlas& atlas);  // into the overlay's texture, in place of its own letters
    void BeginFrame();

    // Puts a drawing on the sheet and leaves a mesh of one picture, unless that would save nothing.
    void Keep(FlatMesh& mesh);
    // The picture of a drawing with the same key and scale, if there is one.
    bool Find(FlatMesh& mesh) const;
    // Whether what was kept is still there: a full sheet starts afresh.
    bool Has(const FlatMesh& mesh) const;

private:
    bool FindRoom(int wide, int high, int& x, int& y);

    std::vector<std::uint8_t> m_letters; // their pixels, for texts in pictures
    int m_wide = 0, m_high = 0;          // of the texture
    int m_rectangle = -1;
    int m_left = 0, m_top = 0;
    int m_x = 0, m_y = 0, m_rowHigh = 0; // the next free place, from the left and from the top
    int m_pixelsLeft = 0;
    // Counts fresh starts, and the frames since.
    int m_round = 1, m_roundFrames = 0;
    bool m_isFull = false; // the next frame starts afresh

    struct Picture {
        Vec2 low, high, uvLow, uvHigh;
    };
    void Show(const Picture& picture, FlatMesh& mesh) const;
    std::map<std::pair<std::uint64_t, float>, Picture> m_pictures; // by key and scale
};

} // namespace engine
