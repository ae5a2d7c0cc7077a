#include "BundleRequest.h"

#include "engine/storage/Files.h"
#include "engine/storage/Package.h"

#include <algorithm>
#include <cctype>

using namespace engine;

namespace {

constexpr std::size_t MostBytes = 256 << 20;
constexpr std::size_t BytesAFrame = 1 << 20; // to look through them takes some milliseconds

std::string Folder() { return DataFolder() + "Bundles/"; }

// The address without its host, as a file's name.
std::string NameOf(const std::string& address) {
    const auto scheme = address.find("://");
    const auto path = address.find('/', scheme == address.npos ? 0 : scheme + 3);
    return EscapeUrl(path == address.npos ? address : address.substr(path + 1)) + ".";
}

bool IsNumber(std::string_view text) {
    return std::ranges::all_of(text, [](unsigned char letter) { return std::isdigit(letter); });
}

// None, and why, when it is no package.
std::unique_ptr<Package> Open(const std::string& file, std::string& fault) {
    try {
        return std::make_unique<Package>(file);
    } catch (const std::exception& error) {
        fault = error.what();
        return nullptr;
    }
}

void DeleteOlder(const std::string& address, const std::string& newest) {
    const std::string start = NameOf(address);
    for (const std::string& name : ListFiles(Folder()))
        if (name.starts_with(start) && IsNumber(name.substr(start.size())) && Folder() + name != newest)
            DeleteFile(Folder() + name);
}

} // namespace

std::string BundleRequest::FileOf(const std::string& address, int version) {
    return Folder() + NameOf(address) + std::to_string(static_cast<std::uint32_t>(version));
}

void BundleRequest::DeleteLeftovers() {
    for (const std::string& name : ListFiles(Folder(), ".part")) DeleteFile(Folder() + name);
}

BundleRequest::BundleRequest(std::string address, int version)
    : m_address(std::move(address)), m_file(FileOf(m_address, version)) {
    static int s_count = 0; // two may fetch the same
    m_fresh = m_file + "." + std::to_string(++s_count) + ".part";
}

BundleRequest::~BundleRequest() {
    Http::Get().Cancel(m_http);
    DeleteFile(m_fresh);
}

Routine BundleRequest::Send() {
    std::string fault;
    if (Open(m_file, fault)) {
        m_error = "";
        co_return;
    }
    MakeFolder(Folder());
    m_out.open(m_fresh, std::ios::binary);
    HttpRequest request{.address = m_address, .mostBytes = MostBytes};
    request.receive = [this](std::string_view bytes) {
        m_out.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    };
    m_http = Http::Get().Send(std::move(request), [this](const HttpReply& reply) { m_reply = reply; });
    co_await Until([this] { return m_reply.has_value(); });
    m_out.close(); // a full disk may show only here
    if (!m_reply->error.empty() || m_out.fail()) {
        m_error = m_reply->error.empty() ? m_fresh + " cannot be written" : m_reply->error;
        co_return;
    }

    const auto package = Open(m_fresh, fault);
    if (!package) {
        m_error = fault;
        co_return;
    }
    std::size_t seen = 0;
    for (const auto& [name, entry] : package->GetEntries()) {
        if (!package->Read(name)) {
            m_error = name + " is damaged";
            co_return;
        }
        if ((seen += entry.size) < BytesAFrame) continue;
        seen = 0;
        co_await NextFrame();
    }
    const bool isThere = MoveFile(m_fresh, m_file);
    if (isThere) DeleteOlder(m_address, m_file);
    m_error = isThere ? "" : m_file + " cannot be written";
}
