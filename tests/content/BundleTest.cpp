// Downloads of bundles: complete or not at all, and the newest available one is used.
#include "engine/core/Json.h"
#include "engine/interface/Elements.h"
#include "game/content/ImageDownloader.h"
#include "game/content/bundles/BundleWait.h"
#include "game/content/bundles/ResourceManager.h"
#include "game/devtools/dormant/bundles/AssetBundleUtilitySimple.h"
#include "tests/KilledChild.h"
#include "tests/content/TravelTest.h"

#include <filesystem>
#include <set>

using namespace engine;

namespace {

std::string Packed(int version) { return ReadFile(TestFolder("content/bundles/coast." + std::to_string(version))); }

class BundleTest : public TravelTest {
protected:
    // Serves all of them with the same version.
    void Serve(const std::map<std::string, std::string>& bundles, int version) {
        const std::lock_guard lock(m_lock);
        BundleManifest manifest;
        m_served.clear();
        for (const auto& [name, bytes] : bundles) {
            manifest.bundles.push_back(std::make_shared<BundleInfo>(BundleInfo{.name = name, .version = version}));
            if (!bytes.empty()) m_served["/" + name] = bytes;
        }
        m_served["/AssetBundleManifest.txt"] = ToJson(manifest);
    }

    ResourceManager& Start() { // restarts the game
        m_world.reset();
        m_world.emplace();
        Object& host = m_world->NewObject("Bundles");
        host.Add<AssetBundleUtility>();
        host.Add<BundleWait>();
        auto& resources = host.Add<ResourceManager>();
        resources.mProductionURL = m_address;
        return resources;
    }
    // The width of a test picture is the version it was packed for; 0 if there is none.
    int WidthOf(ResourceManager& resources, const std::string& bundle, const std::string& name = "coast") {
        std::optional<int> width;
        resources.GetSprite(bundle, name, [&](const PictureRef& picture) { width = picture ? picture->width : 0; });
        EXPECT_TRUE(RunUntil([&] { return width.has_value(); }));
        return width.value_or(-1);
    }
    int ShownAtStart() { return WidthOf(Start(), "coast"); }
    std::set<std::string> Files() const {
        std::set<std::string> files;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(m_folder))
            if (entry.is_regular_file()) files.insert(entry.path().lexically_relative(m_folder));
        return files;
    }
};

} // namespace

TEST_F(BundleTest, TheNewestThatCanBeHadIsShown) {
    EXPECT_EQ(ShownAtStart(), 0);
    Serve({{"coast", Packed(1)}}, 1);
    EXPECT_EQ(ShownAtStart(), 1);
    EXPECT_EQ(ShownAtStart(), 1);
    EXPECT_EQ(m_asked["/coast"], 1);
    Serve({{"coast", Packed(2)}}, 2);
    EXPECT_EQ(ShownAtStart(), 2);
    EXPECT_EQ(Files(), (std::set<std::string>{"AssetBundleManifest.txt", "Bundles/coast.2"})) << "the old one goes";
    std::string damaged = Packed(1);
    damaged[damaged.find("IDAT") + 5] ^= 1;
    for (const std::string& bytes : {std::string("<html>"), Packed(1).substr(0, 400), damaged, std::string()}) {
        Serve({{"coast", bytes}}, 3);
        EXPECT_EQ(ShownAtStart(), 2) << bytes.size();
    }
    StopServer();
    EXPECT_EQ(ShownAtStart(), 2);
}

TEST_F(BundleTest, GivesWhatLiesInThem) {
    Serve({{"neon/coast", Packed(1)}}, 1);
    ResourceManager& resources = Start();
    EXPECT_EQ(WidthOf(resources, "Neon/Coast", "coast"), 1);
    EXPECT_EQ(WidthOf(resources, "neon/coast", "set/two"), 4); // at once from now on
    EXPECT_EQ(WidthOf(resources, "neon/coast", "nothing"), 0);
    EXPECT_EQ(WidthOf(resources, "nothing"), 0);
    resources.GetAtlas("neon/coast", "set", [](const std::optional<SpriteAtlas>& atlas) {
        ASSERT_TRUE(atlas && atlas->size() == 2);
        EXPECT_EQ(atlas->at("one")->width, 3);
    });
    Image& image = m_world->NewObject("Card").Add<Image>();
    ImageDownloader images;
    images.ShowIn(image, "neon/coast/coast");
    EXPECT_EQ(image.m_picture->width, 1);
    images.ShowIn(image, "neon/coast/card");
    images.ShowIn(image, "neon/coast/card");
    EXPECT_EQ(image.GetObject().GetChildCount(), 1u);
    EXPECT_NO_THROW(images.ShowIn(image, "neon/coast/broken"));
    EXPECT_EQ(image.m_picture->width, 1);
    resources.UnloadAssetBundle("neon/coast");
    EXPECT_EQ(image.m_picture->width, 1) << "what is shown stays";
}

TEST_F(BundleTest, WhatIsNewerIsFetched) {
    const auto read = [](const char* text) {
        std::string fault;
        return *BundleManifest::Read(text, fault);
    };
    const BundleList online = read(R"({"bundles": [{"name": "same", "version": 5}, {"name": "newer", "version": 6},
        {"name": "older", "version": 4}, {"name": "unknown"}]})");
    EXPECT_EQ(online[3]->version, -1);
    const auto namesOf = [&](const BundleList& local) {
        std::string names;
        for (const BundleInfoRef& each : BundleManifest::FindNewer(online, local)) names += each->name + " ";
        return names;
    };
    EXPECT_EQ(namesOf({}), "same newer older unknown ");
    EXPECT_EQ(namesOf(read(R"({"bundles": [{"name": "same", "version": 5}, {"name": "newer", "version": 5},
        {"name": "older", "version": 5}, {"name": "newer", "version": 9}]})")),
              "newer unknown ");
}

TEST_F(BundleTest, SomeComeOneAfterTheOtherAndTheRestAfterAFailureLater) {
    Serve({{"a", Packed(1)}, {"b", ""}, {"c", Packed(1)}}, 1);
    Start();
    auto& utility = *m_world->FindFirst<AssetBundleUtility>();
    std::optional<std::string> fault;
    utility.Init(m_address, "AssetBundleManifest.txt", [&](bool, const std::string& message) { fault = message; });
    EXPECT_EQ(utility.DownloadPercent(), 0) << "the manifest comes first";
    ASSERT_TRUE(RunUntil([&] { return fault.has_value(); }));
    EXPECT_EQ(*fault, "");

    std::vector<std::string> results;
    const auto keep = [&results](const BundleResult& result) {
        results.push_back((result.bundleInfo ? result.bundleInfo->name : "none") + ": " + result.message);
    };
    using Names = std::vector<std::string>;
    utility.DownloadAssetBundle(m_address, Names{}, true, keep);
    utility.DownloadAssetBundle(m_address, Names{"x", "y"}, true, keep);
    utility.DownloadAssetBundle(m_address, "x", true, keep);
    utility.DownloadAssetBundle(m_address, Names{"a", "b", "c"}, true, keep);
    utility.DownloadAssetBundle(m_address, Names{"a"}, true, keep); // waits its turn
    ASSERT_TRUE(RunUntil([&] { return results.size() == 6; }));
    EXPECT_EQ(results,
              (Names{": BundleNames list is empty.", "x,y: Asset bundles not found in the list.",
                     "none: Asset bundle not found in the list.", "a: Success",
                     std::string("b: Bundle download failed.") +
                         "Some bundles were downloaded successfully. You can check with GetLoadedAssetBundles().",
                     "a: Success"}));
    EXPECT_EQ(m_asked["/c"], 0);
    EXPECT_EQ(BundleManifest::ReadLocal("AssetBundleManifest.txt").size(), 1u);
    utility.OnFocus(true);
    ASSERT_TRUE(RunUntil([&] { return results.size() == 7; }));
    EXPECT_EQ(results.back(), "c: Success");
    EXPECT_EQ(utility.DownloadPercent(), 1);
    utility.LoadBundlesFromStreamingAssets("nothing",
                                           [](const BundleResult& result) { EXPECT_FALSE(result.isSuccess); });
}

TEST_F(BundleTest, TheSimpleLoaderKeepsItsManifestWhenTheGameIsLeft) {
    Serve({{"a", Packed(2)}, {"b", ""}}, 3);
    m_world.emplace();
    auto& loader = m_world->NewObject("Loader").Add<ABUtility::AssetBundleUtilitySimple>();
    ASSERT_EQ(ABUtility::AssetBundleUtilitySimple::instance(), &loader);
    std::string messages;
    const auto note = [&messages](const BundleResult& result) {
        messages += result.message + (result.assetBundle ? "+" : "") + ";";
    };
    loader.DownloadAssetBundle(m_address, "a", true, note);
    loader.Init(m_address, "AssetBundleManifest.txt", [&](bool, const std::string&) { messages += "read;"; });
    ASSERT_TRUE(RunUntil([&] { return messages.ends_with("read;"); }));
    EXPECT_EQ(loader.GetToBeDownloadedBundleInfos().size(), 2u);
    loader.ApplicationFocusChanged(false);
    EXPECT_TRUE(Files().empty());
    loader.DownloadAssetBundle(m_address, "b", true, note);
    ASSERT_TRUE(RunUntil([&] { return messages.ends_with("failed.;"); }));
    loader.DownloadAssetBundle(m_address, "a", true, note);
    ASSERT_TRUE(RunUntil([&] { return messages.ends_with("+;"); }));
    EXPECT_EQ(messages, "Asset bundle not found in the list.;read;Bundle download failed.;Success+;");
    loader.ApplicationFocusChanged(false);
    EXPECT_EQ(BundleManifest::ReadLocal("AssetBundleManifest.txt").at(0)->version, 3);
}

TEST_F(BundleTest, AHostileManifestReachesNothing) {
    Serve({{"coast", Packed(1)}}, 1);
    EXPECT_EQ(ShownAtStart(), 1);
    const auto before = Files();
    const std::string deep(500'000, '[');
    for (const std::string& manifest :
         {std::string(R"({"bundles": [{"name": "../../coast", "version": 9}, null, {"name": "/etc/passwd"}, {}]})"),
          std::string(R"({"bundles": [{"name": "coast", "version": 99999999999999}]})"), R"({"bundles": )" + deep,
          std::string(2 << 20, ' ') + R"({"bundles": []})", std::string("<html>"), std::string()}) {
        m_served["/AssetBundleManifest.txt"] = manifest;
        m_asked.clear();
        ResourceManager& resources = Start();
        EXPECT_EQ(WidthOf(resources, "coast"), 1);
        EXPECT_EQ(WidthOf(resources, "../../coast"), 0);
        EXPECT_EQ(m_asked.size(), 1u) << "the manifest alone";
        EXPECT_EQ(Files(), before);
    }
}

TEST_F(BundleTest, KilledAtAnyMomentItShowsTheOldOrTheNew) {
    int olds = 0, news = 0;
    for (int changes = 0;; ++changes) {
        std::filesystem::remove_all(m_folder);
        Serve({{"coast", Packed(1)}}, 1);
        ASSERT_EQ(ShownAtStart(), 1);
        Serve({{"coast", Packed(2)}}, 2);
        Start();
        const bool isKilled = IsKilledBeforeChange(changes, [this] { WidthOf(*ResourceManager::instance, "coast"); });

        {
            const std::lock_guard lock(m_lock); // the killed game's last request may still be answered
            m_served.clear();
        }
        const int shown = ShownAtStart();
        ASSERT_TRUE(shown == 1 || shown == 2) << changes;
        ++(shown == 1 ? olds : news);
        Serve({{"coast", Packed(2)}}, 2);
        ASSERT_EQ(ShownAtStart(), 2) << changes;
        ASSERT_EQ(Files().size(), 2u) << changes;
        if (!isKilled) break;
    }
    EXPECT_GT(olds, 3);
    EXPECT_GT(news, 1);
}
