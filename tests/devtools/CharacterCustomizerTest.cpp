/*
 * Builds a small figure out of boxes, dresses it from JSON and checks which parts are shown,
 * tinted, moved or gone afterwards. The fixture lays out the object tree; Dress parses a look,
 * hands it to the customizer with two tiny textures, and runs a frame before it returns the
 * reported message. LookOf then reads a part's material, with null standing for a missing or
 * inactive part. One test renames groups of the figure between calls, so the order of its steps
 * matters.
 */
#include "game/devtools/dormant/dressing/CharacterCustomizer.h"
#include "engine/core/World.h"
#include "engine/graphics/Renderers.h"
#include "game/devtools/dormant/dressing/SkinnedMeshCombiner.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace CharacterCustomization;

namespace {

class CharacterCustomizerTest : public testing::Test {
protected:
    CharacterCustomizerTest() {
        for (const char* path :
             {"Base_J/Spine/Head", "Mesh_Group/BareBodies/Arms", "Mesh_Group/BareBodies/Legs",
              "Mesh_Group/Changables/Shirt", "Mesh_Group/Changables/Coat", "Mesh_Group/Accessories/Hat",
              "Mesh_Group/Accessories/Ring", "Mesh_Group/Accessories/Bag"})
            Add(path);
    }
    // Walks the path one name at a time, cutting the front off after each step, and reuses objects
    // that exist. "Mesh_Group/BareBodies/Legs" therefore lands beside Arms under the same two
    // parents. The last name has no slash, so the whole rest is erased and the loop ends.
    void Add(std::string path) {
        Object* at = &m_figure;
        for (std::size_t slash = 0; slash != path.npos; path.erase(0, slash == path.npos ? slash : slash + 1)) {
            slash = path.find('/');
            const std::string name = path.substr(0, slash);
            Object* next = at->Find(name);
            at = next ? next : &m_world.NewObject(name, at);
        }
        MeshBuilder mesh;
        mesh.Box({0, 0, 0}, {1, 1, 1});
        at->Add<MeshRenderer>().SetMesh(mesh.Build());
    }
    std::string Dress(const std::string& json, Object* figure) {
        // "nothing" is what comes back if the callback has not run by the time Dress returns.
        std::string fault, message = "nothing";
        const auto character = FromJson<CharcterDataModel::Character>(json, &fault);
        EXPECT_TRUE(character) << fault;
        CharacterConfig config;
        // The mask is black in its first pixel and white in its second, so a masked tint must
        // change the second pixel alone.
        config.SetMasterCharacter(figure).SetTextures({{"cloth", MakePicture(2, 1, {0xFFFFFFFF, 0xFFFFFFFF})},
                                                       {"mask", MakePicture(2, 1, {0xFF000000, 0xFFFFFFFF})}});
        m_customizer.Customize(config, *character, [&](const auto& result) { message = result.message; });
        m_world.Frame(0.02);
        m_world.EndFrame();
        return message;
    }
    const Material* LookOf(const char* path) {
        Object* part = m_figure.Find(path);
        return part && part->IsActiveSelf() ? &part->Get<MeshRenderer>()->m_material : nullptr;
    }

    // The figure and the customizer's host are created in this world, so it has to be declared
    // before them.
    World m_world;
    Object& m_figure = m_world.NewObject("Figure");
    CharacterCustomizer m_customizer{m_world.NewObject("Host").Add<SkinnedMeshCombiner>()};
};

} // namespace

TEST_F(CharacterCustomizerTest, ShowsWhatIsChosenAndTakesTheRestAway) {
    EXPECT_EQ(Dress(R"({"id": "a", "data": {
        "bareBodies": [{"name": "Arms", "color": ["80808080"]}],
        "changeables": [{"name": "Coat", "type": ["cloth", "cloth"], "type2": ["mask"], "color": ["", "#00FF00"], "color2": ["0xFF0000"]},
                        {"name": "Cape"}],
        "accessories": [{"name": "Hat", "path": "Head"}, {"name": "Ring", "path": "Finger"}, {"name": ""}]}})",
                    &m_figure),
              "Success");
    EXPECT_NEAR(LookOf("Mesh_Group/BareBodies/Arms")->colour.a, 128 / 255.0f, 1e-4);
    // Legs are not in the look but stay, while the unchosen Shirt below is taken away.
    EXPECT_TRUE(LookOf("Mesh_Group/BareBodies/Legs"));
    EXPECT_FALSE(m_figure.Find("Mesh_Group/Changables/Shirt"));
    EXPECT_EQ(LookOf("Mesh_Group/Changables/Coat")->colour.r, 1);
    // Pixels hold red in the lowest byte: the red of color2 turns the white second pixel into
    // 0xFF0000FF.
    EXPECT_EQ(LookOf("Mesh_Group/Changables/Coat")->picture->pixels,
              (std::vector<std::uint32_t>{0xFFFFFFFF, 0xFF0000FF}));
    EXPECT_TRUE(LookOf("Base_J/Spine/Head/Hat"));
    EXPECT_TRUE(LookOf("Mesh_Group/Accessories/Ring")) << "it has no bone, but it is there";
    EXPECT_FALSE(m_figure.Find("Mesh_Group/Accessories/Bag"));
}

TEST_F(CharacterCustomizerTest, SaysWhatAFigureLacksAndLeavesItAsItIs) {
    const std::string look = R"({"data": {"changeables": [{"name": "Coat"}]}})";
    EXPECT_EQ(Dress(look, nullptr), "No master character found.");
    Object& group = *m_figure.Find("Mesh_Group");
    group.m_name = "Group";
    EXPECT_EQ(Dress(look, &m_figure), "Mesh Body Parent Not Found : Parent name must be Mesh_Group");
    group.m_name = "Mesh_Group";
    group.Find("BareBodies")->m_name = "Body";
    EXPECT_EQ(Dress(look, &m_figure), "No Changable Or BareBodies Parent Found!");
    // Checked before the next successful call, which would remove the unchosen Shirt.
    EXPECT_TRUE(LookOf("Mesh_Group/Changables/Shirt"));
    group.Find("Body")->m_name = "BareBodies";
    group.Find("Accessories")->m_name = "Others";
    EXPECT_EQ(Dress(look, &m_figure), "Success");
    EXPECT_TRUE(LookOf("Mesh_Group/Others/Bag"));
}

TEST_F(CharacterCustomizerTest, ReadsColoursHoweverTheyAreWritten) {
    for (const char* text : {"FF8000", "#FF8000", "0xFF8000", "0xFF8000FF"}) {
        const Colour colour = CharacterCustomizer::HexToColor(text);
        // Two digits make a channel, so 80 is 128 of 255. Without a fourth pair alpha is 1.
        EXPECT_TRUE(colour.r == 1 && colour.g == 128 / 255.0f && colour.b == 0 && colour.a == 1) << text;
    }
}

TEST_F(CharacterCustomizerTest, AFigureBecomesOneMesh) {
    m_figure.Add<SkinnedMeshCombiner>();
    Dress(R"({"data": {"changeables": [{"name": "Coat", "color": ["#FF0000"]}]}})", &m_figure);
    m_world.Frame(0.02);
    const auto* whole = m_figure.Get<FigureRenderer>();
    ASSERT_TRUE(whole);
    // Shirt, Hat, Ring and Bag were not chosen and do not count.
    EXPECT_EQ(whole->m_bones.size(), 4u); // head, arms, legs, coat
    EXPECT_FALSE(m_figure.Find("Mesh_Group/Changables/Coat")->Get<MeshRenderer>()->IsEnabled());
}
