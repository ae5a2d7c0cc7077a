// Every layout file can be instantiated: no misspelt fields or unknown names.
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/storage/Files.h"

#include <gtest/gtest.h>

#include <filesystem>

using namespace engine;

TEST(Templates, CanAllBeMade) {
    const std::filesystem::path folder = GameFolder() + "assets/templates";
    SetTemplateFolder(folder);
    World world;
    int count = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.path().extension() != ".xml") continue;
        const std::string path = file.path().lexically_relative(folder).replace_extension();
        EXPECT_NO_THROW(Build(FindTemplate(path))) << path;
        ++count;
    }
    EXPECT_GT(count, 0);
}
