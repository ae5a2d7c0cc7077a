// Pictures by address, from a server on this machine.
#include "game/content/ImageDownloader.h"
#include "engine/interface/Elements.h"
#include "game/backend/ozyx/NetworkVerifier.h"
#include "tests/backend/BackendTest.h"

#include <httplib.h>

#include <atomic>

using namespace engine;

namespace {

class Images : public BackendTest { // it asks whether there is a network
protected:
    Images() {
        m_server.set_keep_alive_max_count(1);
        m_server.Get("/red", [this](const httplib::Request&, httplib::Response& reply) {
            ++m_requests;
            reply.set_content(EncodePng(*MakePicture(2, 1, {0xFF0000FF, 0xFF0000FF})), "image/png");
        });
        m_address = "http://127.0.0.1:" + std::to_string(m_server.bind_to_any_port("127.0.0.1"));
        m_thread = std::thread([this] { m_server.listen_after_bind(); });
        while (!m_server.is_running()) std::this_thread::yield();
        EXPECT_TRUE(RunUntil([] { return OzyX::NetworkVerifier::IsInternetAvailable(); }));
    }
    ~Images() override {
        m_server.stop();
        m_thread.join();
    }
    // Asks several times at once; the number of pictures received.
    int Ask(ImageDownloader& images, const std::string& id, const std::string& path, int times = 1) {
        int answers = 0;
        for (int i = 0; i < times; ++i)
            images.GetImage(id, m_address + path, [&](const PictureRef& picture) { answers += picture->width == 2; });
        Http::Get().WaitForAll(60);
        return answers;
    }

    const std::string m_cache = m_folder + "ImageCache/";
    httplib::Server m_server;
    std::string m_address;
    std::thread m_thread;
    std::atomic<int> m_requests = 0;
};

} // namespace

TEST_F(Images, AreFetchedOnceAndKept) {
    {
        ImageDownloader images;
        images.Init();
        EXPECT_EQ(Ask(images, "track", "/red", 3), 3); // by one request
        EXPECT_EQ(Ask(images, "track", "/red"), 1);
        EXPECT_EQ(Ask(images, "other", "/missing"), 0);
        EXPECT_EQ(m_requests, 1);
        images.SaveUsageData();
    }
    ImageDownloader later;
    later.Init();
    later.DeleteCachedImages(1);
    EXPECT_EQ(Ask(later, "track", "/red"), 1);
    EXPECT_EQ(m_requests, 1);
    later.DeleteCachedImages(-1);
    EXPECT_FALSE(FileExists(m_cache + "track.png"));
}

TEST_F(Images, ALatePictureDoesNotPushOutTheNextOne) {
    ImageDownloader images;
    auto& card = m_world.NewObject("card").Add<Image>();
    const auto show = [&](const std::string& first, const std::string& next) {
        images.ShowIn(card, m_address + first);
        images.ShowIn(card, next.empty() ? "" : m_address + next);
        Http::Get().WaitForAll(60);
        return card.m_picture != nullptr;
    };
    EXPECT_FALSE(show("/red?1", ""));
    EXPECT_FALSE(show("/red?2", "/missing"));
    EXPECT_TRUE(show("/missing", "/red?3"));
}

TEST_F(Images, AnIdFromOutsideIsNoPath) {
    ImageDownloader images;
    EXPECT_EQ(Ask(images, "../track", "/red"), 1);
    EXPECT_EQ(Ask(images, "../track", "/red"), 1); // from memory
    EXPECT_EQ(m_requests, 1);
    EXPECT_FALSE(FileExists(DataFolder() + "track.png"));
}

TEST_F(Images, OldFormsOfDatesAreReadAndBadOnesSkipped) {
    WriteFile(m_cache + "old.png", "x");
    WriteFile(m_cache + "odd.png", "x");
    WriteFile(m_cache + "UsageData.txt", R"({"m_list": [{"m_imageId": "old", "m_usedDate": "2020-02-01T00:00:00Z"},
        {"m_imageId": "odd", "m_usedDate": "1. Februar"}]})");
    ImageDownloader images;
    images.Init();
    images.DeleteCachedImages(120);
    EXPECT_FALSE(FileExists(m_cache + "old.png"));
    EXPECT_TRUE(FileExists(m_cache + "odd.png"));
}
