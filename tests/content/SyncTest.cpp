// Newer files on the server are downloaded, completely or not at all, and only into their own folder.
#include "engine/interface/Elements.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Preferences.h"
#include "engine/text/Localisation.h"
#include "game/backend/ozyx/JsonHelper.h"
#include "game/backend/ozyx/OzyXSetting.h"
#include "game/backend/ozyx/sync/DownloadManager.h"
#include "game/backend/ozyx/sync/FileManager.h"
#include "game/backend/ozyx/sync/InventoryItemList.h"
#include "game/content/ImageDownloader.h"
#include "game/content/sync/DownloadManager.h"
#include "game/content/sync/FileManager.h"
#include "game/content/sync/ImportCSVFile.h"
#include "tests/KilledChild.h"
#include "tests/content/TravelTest.h"
#include "tests/shell/GameTest.h"

#include <filesystem>

using namespace engine;
using OzyX::FileDownloadCheckPoint;

namespace {

constexpr auto Launch = FileDownloadCheckPoint::eGameLaunchCheckPoint;
const std::string Texts = "Txt_CommonKey.csv";

std::map<std::string, std::string> ReadAll(const std::string& folder) {
    std::map<std::string, std::string> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        files[entry.path().lexically_relative(folder)] = entry.is_directory() ? "(folder)" : ReadFile(entry.path());
    return files;
}

std::string MakePng(int width) { return EncodePng(*MakePicture(width, 1, std::vector<std::uint32_t>(width, ~0u))); }

class SyncTest : public TravelTest {
protected:
    SyncTest() {
        OzyX::OzyXSetting::Instance().contentPath = m_address + "/";
        Preferences::Get().Open(m_folder + "preferences.json");
    }
    ~SyncTest() override {
        m_world.reset();
        OzyX::OzyXSetting::Instance().contentPath = "/content/";
        OzyX::InventoryItemList::Instance() = m_lists;
        Preferences::Get().Open("");
    }

    struct Served {
        std::string name, bytes;
        float version = 2;
        std::string type = "text";
        std::string url{}; // empty: the default path
    };
    void Serve(const std::string& place, const std::vector<Served>& files, float needed = 1) {
        std::vector<OzyX::FileData> index{{.name = "K_VERSION", .ver = needed}};
        const std::lock_guard lock(m_lock);
        for (const Served& file : files) {
            const std::string path = place + (file.type == "Texture" ? "/Assets/" : "/BalancingFiles/") + file.name;
            m_served[path] = file.bytes;
            index.push_back({.name = file.name,
                             .ver = file.version,
                             .url = file.url.empty() ? m_address + path : file.url,
                             .type = file.type});
        }
        m_served[place + "/Index.txt"] = OzyX::JsonHelper::ToJson(index);
    }
    void ServeTexts(const std::string& text, float version, const std::string& type = "text") {
        Serve(GamePlace, {{.name = Texts, .bytes = text, .version = version, .type = type}});
    }

    // Restarts the game and waits until its files are in sync.
    template <class Files, class Downloads>
    Files& Start() {
        m_world.reset();
        m_world.emplace();
        Object& host = m_world->NewObject("Content");
        host.Add<Downloads>();
        auto& files = host.Add<Files>();
        files._Offline = false;
        return files;
    }
    FileManager& StartGame() { return Start<FileManager, CMSUtility::DownloadManager>(); }
    OzyX::FileManager& StartLibrary() { return Start<OzyX::FileManager, OzyX::DownloadManager>(); }
    bool Sync(const OzyX::ContentFiles& files) {
        return RunUntil([&] { return files.GetDownloadStatus(Launch); });
    }
    static std::string Read(const OzyX::ContentFiles& files, const std::string& name = Texts) {
        std::string text;
        files.GetFileData("", name, false, [&](const std::string& read, bool) { text = read; });
        return text;
    }

    const std::string GamePlace = "/tesselbox/staging/Pendlewick/android/ver1.0.1";
    const std::string LibraryPlace = "/tesselbox/production/marrowfen/android/ver1.0.11";
    const OzyX::InventoryItemList m_lists = OzyX::InventoryItemList::Instance();
};

} // namespace

TEST_F(SyncTest, NewTextsShowAtOnceAndFromTheNextStartOn) {
    const std::string before = Localisation::Get().Translate("HOME_PLAY");
    ServeTexts("HOME_PLAY,Go now,,,\n", 2);
    StartGame().GetObject().Add<ImportCSVFile>().WebServiceURL = {Texts};
    ASSERT_TRUE(RunUntil([] { return Localisation::Get().Translate("HOME_PLAY") == "Go now"; }));

    Localisation::Get().Merge("HOME_PLAY," + before + ",,,\n"); // as a new start finds it
    StopServer();
    StartGame().GetObject().Add<ImportCSVFile>().WebServiceURL = {Texts};
    m_world->Frame(0.02);
    EXPECT_EQ(Localisation::Get().Translate("HOME_PLAY"), "Go now");

    Localisation::Get().LoadFolder(GameFolder() + "assets/texts");
    EXPECT_EQ(Localisation::Get().Translate("HOME_PLAY"), before);
}

TEST_F(SyncTest, FetchesOnlyWhatIsNewerAndKeepsItByItsType) {
    const std::string carried = Read(StartGame());
    ServeTexts("one", 2);
    ASSERT_TRUE(Sync(StartGame()));
    EXPECT_EQ(Read(*FileManager::Instance), "one");
    ServeTexts("older", 1.5f);
    ASSERT_TRUE(Sync(StartGame()));
    EXPECT_EQ(Read(*FileManager::Instance), "one");
    ServeTexts("two", 2.5f, "merge");
    ASSERT_TRUE(Sync(StartGame()));
    ASSERT_TRUE(Sync(StartGame())); // and nothing twice
    EXPECT_EQ(Read(*FileManager::Instance), "one\ntwo");
    FileManager::Instance->_Offline = true;
    EXPECT_EQ(Read(*FileManager::Instance), carried);
}

TEST_F(SyncTest, SecretTextsOpenWithTheKeyOfTheSettings) {
    setenv("GRINDLAP_FILEMANAGER__SECRETKEY", "key", 1);
    ServeTexts(Encrypt("secret", "key"), 2);
    ASSERT_TRUE(Sync(StartGame()));
    unsetenv("GRINDLAP_FILEMANAGER__SECRETKEY");
    std::string text;
    FileManager::Instance->GetFileData("", Texts, true, [&](const std::string& read, bool) { text = read; });
    EXPECT_EQ(text, "secret");
    ASSERT_TRUE(Sync(StartGame()));
    FileManager::Instance->GetFileData("", Texts, true, [&](const std::string& read, bool) { text = read; });
    EXPECT_EQ(text, "");
}

TEST_F(SyncTest, KeepsObjectsUnderPlainNames) {
    EXPECT_TRUE(FileManager::SaveData("numbers", std::vector<int>{1, 2}));
    EXPECT_EQ(FileManager::LoadData<std::vector<int>>("numbers"), (std::vector<int>{1, 2}));
    EXPECT_EQ(OzyX::DownloadManager::Md5Sum(m_folder + "numbers.dat"), "f79408e5ca998cd53faf44af31e6eb45");
    EXPECT_FALSE(FileManager::SaveData("../numbers", 1));
    EXPECT_FALSE(FileManager::LoadData<int>("none"));

    ServeTexts("[3]", 2);
    ASSERT_TRUE(Sync(StartGame()));
    std::optional<std::vector<int>> read;
    FileManager::Instance->GetFileDataBinary<std::vector<int>>("", Texts, [&](const auto& object) { read = object; });
    EXPECT_EQ(read, std::vector{3});
}

TEST_F(SyncTest, NewerGamesAndMissingServersLeaveWhatIsThereAndAreReported) {
    ServeTexts("held", 2);
    ASSERT_TRUE(Sync(StartGame()));

    Serve(GamePlace, {{.name = Texts, .bytes = "for a newer game", .version = 3}}, 6);
    auto& gate = StartGame().GetObject().Add<ForceUpdateCheck>();
    CMSUtility::DownloadManager::Instance()->_ForceUpdate = &gate;
    ASSERT_TRUE(Sync(*FileManager::Instance));
    EXPECT_EQ(Preferences::Get().GetFloat("REQ_VERSION"), 6);
    EXPECT_EQ(Read(*FileManager::Instance), "held");

    for (const char* index : {"<html>Log in to the hotel's network</html>", "endless", ""}) {
        m_served[GamePlace + "/Index.txt"] = index;
        ASSERT_TRUE(Sync(StartGame())) << index;
        EXPECT_EQ(Read(*FileManager::Instance), "held") << index;
    }
    StopServer();
    ASSERT_TRUE(Sync(StartGame()));
    EXPECT_EQ(Read(*FileManager::Instance), "held");
}

TEST_F(SyncTest, AHostileIndexReachesNothing) {
    ServeTexts("held", 2);
    ASSERT_TRUE(Sync(StartGame()));
    const auto before = ReadAll(m_folder);
    m_asked.clear();
    const std::string place = m_address + GamePlace;
    const std::vector<Served> lies = {
        {.name = "../../../../preferences.json", .bytes = "x", .version = 9},
        {.name = "Txt_Other.csv", .bytes = "x", .version = 9},
        {.name = Texts, .bytes = "endless", .version = 9},
        {.name = Texts, .bytes = "x", .version = 9, .url = place + "/BalancingFiles/../../../" + Texts},
        {.name = Texts, .bytes = "x", .version = 9, .url = place + "/" + Texts},
        {.name = Texts, .bytes = "x", .version = 9, .url = place + "/BalancingFiles/" + Texts + "/" + Texts},
        {.name = Texts, .bytes = "x", .version = 9, .url = place + "/BalancingFiles/Index.txt"},
        {.name = Texts, .bytes = "x", .version = 9, .url = m_address + "/elsewhere/" + Texts},
        {.name = Texts, .bytes = "x", .version = 9, .url = "http://other.example/" + Texts},
        {.name = Texts, .bytes = "no picture", .version = 9, .type = "Texture"},
    };
    for (const Served& lie : lies) {
        Serve(GamePlace, {lie});
        ASSERT_TRUE(Sync(StartGame()));
        EXPECT_EQ(ReadAll(m_folder), before) << lie.name << " " << lie.url;
    }
    EXPECT_EQ(m_asked.size(), 3u) << "index, texts, and the texts as a picture";

    std::vector<Served> many(50'000, lies[1]);
    many.resize(70'000, lies[3]);
    for (Served& each : many) each.url = "x";
    Serve(GamePlace, many);
    ASSERT_TRUE(Sync(StartGame()));
    EXPECT_EQ(ReadAll(m_folder), before);
}

TEST_F(SyncTest, EachCheckpointIsReportedOnceItsFilesAreThere) {
    OzyX::InventoryItemList::Instance().CheckPointsList = {{"eBeforeLaunchCheckPoint", {"first.txt"}},
                                                           {"eGameLaunchCheckPoint", {"first.txt", "a.txt", "b.txt"}},
                                                           {"ePvpModeCheckpoint", {"later.txt"}}};
    Serve(LibraryPlace, {{"a.txt", "A"}, {"b.txt", "B"}, {"first.txt", "F"}, {"later.txt", "L"}, {"unnamed.txt", "U"}});
    std::string order;
    auto& files = StartLibrary();
    files.HandleFileDownloadSuccess.Add(&files, [&](FileDownloadCheckPoint checkPoint) {
        order +=
            ToName(checkPoint) + ":" + Read(files, "first.txt") + Read(files, "a.txt") + Read(files, "b.txt") + " ";
    });
    ASSERT_TRUE(Sync(files));
    EXPECT_EQ(order, "eBeforeLaunchCheckPoint:F eGameLaunchCheckPoint:FAB ");
    EXPECT_EQ(Read(files, "later.txt"), "");
    OzyX::DownloadManager::Instance()->StartRequireFilesDownload(FileDownloadCheckPoint::ePvpModeCheckpoint);
    ASSERT_TRUE(RunUntil([&] { return files.GetDownloadStatus(FileDownloadCheckPoint::ePvpModeCheckpoint); }));
    EXPECT_EQ(Read(files, "later.txt"), "L");
    EXPECT_EQ(m_asked.count(LibraryPlace + "/BalancingFiles/unnamed.txt"), 0u);
}

TEST_F(SyncTest, PicturesComeWhenTheyAreWantedAndStayUpToDate) {
    const auto widthOf = [this](OzyX::ContentFiles& files, const std::string& name) {
        int width = 0;
        files.DownloadImageAsset(name, true, [&](const PictureRef& picture) { width = picture->width; });
        files.DownloadImageAsset(name, true, [](const PictureRef&) {}); // no second request
        EXPECT_TRUE(RunUntil([&] { return width > 0; }));
        return width;
    };
    const auto test = [&](const std::string& place, auto start) {
        const std::string path = place + "/Assets/a b.png";
        EXPECT_EQ(widthOf(start(), "a b.png"), 512) << "the placeholder";
        EXPECT_EQ(widthOf(start(), "../a.png"), 512);
        m_served[path] = MakePng(3);
        m_asked.clear();
        EXPECT_EQ(widthOf(start(), "a b.png"), 3) << "a failure is not kept";
        EXPECT_EQ(m_asked[path], 1);

        Serve(place, {{"a b.png", MakePng(5), 1, "Texture"}});
        OzyX::ContentFiles& files = start();
        EXPECT_EQ(widthOf(files, "a b.png"), 3);
        ASSERT_TRUE(Sync(files));
        m_served.erase(path);
        EXPECT_EQ(widthOf(files, "a b.png"), 5) << "seen before the new one came";
        EXPECT_EQ(widthOf(start(), "a b.png"), 5);
    };
    test(GamePlace, [this]() -> OzyX::ContentFiles& { return StartGame(); });
    test(LibraryPlace, [this]() -> OzyX::ContentFiles& { return StartLibrary(); });
}

TEST_F(SyncTest, APictureThatDoesNotComeLeavesWhatIsShown) {
    StartLibrary();
    Image& card = m_world->NewObject("Card").Add<Image>();
    const PictureRef own = card.m_picture = MakePicture(1, 1, {~0u});
    ImageDownloader images;
    images.ShowIn(card, "crowd.png");
    Http::Get().WaitForAll(60);
    EXPECT_EQ(card.m_picture, own);
    m_served[LibraryPlace + "/Assets/crowd.png"] = MakePng(3);
    images.ShowIn(card, "crowd.png");
    Http::Get().WaitForAll(60);
    EXPECT_EQ(card.m_picture->width, 3);
}

TEST_F(SyncTest, KilledAtAnyMomentAllFilesAreOldOrAllAreNew) {
    const std::vector<OzyX::PlacedFile> first = {{{.name = "a", .ver = 1}, "Assets/a"}, {{.name = "b", .ver = 1}, "b"}};
    std::vector<OzyX::PlacedFile> second = first;
    for (auto& [file, place] : second) file.ver = 2;
    const auto change = [](const std::string& folder, const std::vector<OzyX::PlacedFile>& files, const char* bytes) {
        OzyX::ContentFolder content;
        content.Open(folder, "");
        for (const auto& [file, place] : files) content.SetAside(place, bytes);
        content.PutInPlace(files);
    };
    int olds = 0, news = 0;
    for (int changes = 0;; ++changes) {
        const std::string folder = m_folder + std::to_string(changes) + "/";
        change(folder, first, "old");
        const bool isKilled = IsKilledBeforeChange(changes, [&] { change(folder, second, "new"); });
        OzyX::ContentFolder content;
        content.Open(folder, "");
        const std::string a = ReadFile(folder + "Assets/a"), b = ReadFile(folder + "b");
        ASSERT_EQ(a, b) << changes;
        ASSERT_EQ(content.Find("a")->ver, a == "new" ? 2 : 1) << changes;
        ASSERT_EQ(content.Find("b")->ver, a == "new" ? 2 : 1) << changes;
        ++(a == "new" ? news : olds);
        std::filesystem::remove_all(folder);
        if (!isKilled) break;
    }
    EXPECT_GT(olds, 5);
    EXPECT_GT(news, 5);
}

using ContentFirstTest = GameTest;

TEST_F(ContentFirstTest, GoesOnToTheGame) {
    m_world.LoadScene("ContentFirst");
    EXPECT_TRUE(RunUntil([this] { return IsHome(); }));
}
