/*
 * Runs one download as a routine: it looks for a package in place, else receives into m_fresh,
 * checks that and moves it. Setting m_error is what makes IsDone true, so each way out of Send
 * sets it, with an empty text for success; GetError may be called only after that.
 */
#include "BundleRequest.h"

#include "BundleFolder.h"
#include "engine/storage/Files.h"
#include "engine/storage/Package.h"

using namespace engine;

namespace {

constexpr std::size_t MostBytes = 256 << 20;
constexpr std::size_t BytesAFrame = 1 << 20; // checking so many takes some milliseconds

// None, and why, when it is no package.
std::unique_ptr<Package> Open(const std::string& file, std::string& fault) {
    try {
        return std::make_unique<Package>(file);
    } catch (const std::exception& error) {
        fault = error.what();
        return nullptr;
    }
}

} // namespace

BundleRequest::BundleRequest(std::string address, int version)
    : m_address(std::move(address)), m_file(BundleFolder::FileOf(m_address, version)),
      m_fresh(BundleFolder::FreshFile(m_file)) {}

BundleRequest::~BundleRequest() {
    // Cancelled first, so that no more bytes are appended to a file that is already deleted.
    Http::Get().Cancel(m_http);
    DeleteFile(m_fresh);
}

Routine BundleRequest::Send() {
    std::string fault;
    if (Open(m_file, fault)) {
        m_error = "";
        co_return;
    }
    DeleteFile(m_fresh); // of a game that was ended
    HttpRequest request{.address = m_address, .mostBytes = MostBytes};
    // After one failed write nothing more is appended, so the file gets no gap in its middle.
    request.receive = [this](std::string_view bytes) { m_isWritten = m_isWritten && AppendFile(m_fresh, bytes); };
    m_http = Http::Get().Send(std::move(request), [this](const HttpReply& reply) { m_reply = reply; });
    co_await Until([this] { return m_reply.has_value(); });
    if (!m_reply->error.empty() || !m_isWritten) {
        m_error = m_isWritten ? m_reply->error : m_fresh + " cannot be written";
        co_return;
    }
    const auto package = Open(m_fresh, fault);
    if (!package) {
        m_error = fault;
        co_return;
    }
    std::size_t seen = 0;
    for (const auto& [name, entry] : package->GetEntries()) {
        // Read only to see whether it can be; the content is not kept.
        if (!package->Read(name)) {
            m_error = name + " is damaged";
            co_return;
        }
        // With entries of 600 KiB the first lets the loop go on; the second makes 1200 KiB, and
        // the rest waits for the next frame.
        if ((seen += entry.size) < BytesAFrame) continue;
        seen = 0;
        co_await NextFrame();
    }
    m_error = MoveFile(m_fresh, m_file) ? "" : m_file + " cannot be written";
}
