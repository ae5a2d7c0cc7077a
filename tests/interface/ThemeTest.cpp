// The theme's file, and the errors for faulty ones.
#include "engine/interface/Theme.h"
#include "InterfaceTest.h"
#include "tests/TestFolder.h"

using namespace engine;

namespace {

// Checks the theme from two sides: the icons it holds must be convex pieces of limited size, and
// faulty files given to Load must fail with an error that names the entry at fault. Both tests
// work on the one instance behind Theme::Get().
TEST(Theme, IconsAreConvexPieces) {
    for (const auto& [name, icon] : Theme::Get().GetIcons())
        for (const IconPiece& piece : icon) {
            const std::size_t count = piece.points.size();
            int turns[2] = {0, 0};
            for (std::size_t i = 0; i < count; ++i) {
                const Vec2 a = piece.points[i], b = piece.points[(i + 1) % count], c = piece.points[(i + 2) % count];
                // The cross product of two edges in a row, whose sign tells which way the outline
                // turns. From (0,0) over (1,0) to (1,1) it is 1. Turns close to zero count for
                // neither side, so points on a straight line do no harm.
                const float turn = (b.x - a.x) * (c.y - b.y) - (b.y - a.y) * (c.x - b.x);
                if (turn > 1e-4f) ++turns[0];
                if (turn < -1e-4f) ++turns[1];
                EXPECT_LE(std::max(std::abs(a.x), std::abs(a.y)), 1.45f) << name;
            }
            EXPECT_TRUE(turns[0] == 0 || turns[1] == 0) << name;
        }
}

TEST(Theme, ErrorsNameTheirEntry) {
    // The second text need only be part of the message.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"looks": {"a": {"top": "blu"}}})", "look a: no colour is called blu"},
        {R"({"looks": {"a": {"like": "b"}, "b": {}}})", "look a: no look above it is called b"},
        {R"({"icons": {"a": ["poly 1 2"]}})", "icon a: \"poly 1 2\" has a wrong count of numbers"},
        {R"({"icons": {"a": ["circle 1 2 3"]}})", "icon a: \"circle 1 2 3\" is no known piece"},
        {R"({"icons": {"a": ["round 1 x 3"]}})", "holds something that is no number"},
        {"{", "theme.json: "},
    };
    for (const auto& [text, expected] : cases) {
        // The name matters: the last case expects it in the error.
        const std::string file = FreshFolder() + "theme.json";
        WriteFile(file, text);
        try {
            Theme::Get().Load(file);
            ADD_FAILURE() << "no error for " << text;
        } catch (const std::exception& error) {
            EXPECT_NE(std::string(error.what()).find(expected), std::string::npos) << error.what();
        }
    }
}

} // namespace
