/*
 * Runs HTTP requests side by side on one curl multi handle, without threads of its own. Each
 * request becomes a Transfer, which waits in the running list while curl works on it. Update
 * drives curl, moves what has ended to the finished list and then hands each reply to its
 * callback; a request refused at the start goes straight to that second list, so its callback
 * comes from Update too. Below that stand helpers for URL text, a connection probe that shares the
 * same path, and a look at the network interfaces.
 */
#include "Http.h"

#include "engine/core/Log.h"

#include <curl/curl.h>
#include <ifaddrs.h>
#include <net/if.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <stdexcept>

namespace engine {

namespace {

// Owns the curl handle, the header list and the request whose body curl reads in place. Curl also
// keeps the bare address of the Transfer itself, so one is held by unique_ptr and must not move
// once prepared. Its handle has to leave the multi handle before it is destroyed.
struct Transfer {
    ~Transfer() {
        // The handle goes first, since it still points at the header list.
        curl_easy_cleanup(handle);
        curl_slist_free_all(headers);
    }
    HttpId id = 0;
    CURL* handle = curl_easy_init();
    curl_slist* headers = nullptr;
    HttpRequest request;
    HttpReply reply;
    // Counts pieces handed to `receive` as well, so the limit and the progress work for both ways
    // of taking a body.
    std::size_t received = 0;
    std::function<void(const HttpReply&)> callback;
};

// Curl's write callback. The unnamed size is 1 by curl's contract, so `count` is the number of
// bytes. Returning less than was offered makes curl end the transfer with a write error, which
// Finish then rewords. With a limit of 10, bytes 1 to 10 pass and the piece that brings the 11th
// is not kept.
std::size_t Receive(const char* bytes, std::size_t, std::size_t count, void* target) {
    Transfer& transfer = *static_cast<Transfer*>(target);
    transfer.received += count;
    if (transfer.received > transfer.request.mostBytes) return 0; // ends it
    if (transfer.request.receive) transfer.request.receive({bytes, count});
    else transfer.reply.body.append(bytes, count);
    return count;
}

// `seconds` limits the whole request, or each silence of a reply that is taken in pieces.
void SetPatience(CURL* handle, const HttpRequest& request) {
    // Curl reads 0 as no limit of ours, so 0.0004 seconds, which would be cut to 0, becomes 1
    // millisecond.
    const long milliseconds = std::max(1L, static_cast<long>(request.seconds * 1000));
    if (!request.receive) {
        curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, milliseconds);
        return;
    }
    curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT_MS, milliseconds);
    // Less than one byte a second over the whole span counts as silence and ends as a timeout. The
    // span is in whole seconds: 2500 milliseconds become 2, and anything below a second becomes 1.
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, std::max(1L, milliseconds / 1000));
}

// A proxy from the environment must not swallow what goes to this machine.
const std::string& HostsWithoutProxy() {
    static const std::string hosts = [] {
        const char* others = std::getenv("no_proxy");
        if (!others) others = std::getenv("NO_PROXY");
        return std::string("localhost,127.0.0.1,::1") + (others ? std::string(",") + others : "");
    }();
    return hosts;
}

// A line break would let a value from outside add headers of its own.
bool HasLineBreak(const HttpRequest& request) {
    return std::ranges::any_of(request.headers, [](const auto& header) {
        return (header.first + header.second).find_first_of("\r\n") != std::string::npos;
    });
}

// To curl "Name;" means a header with an empty value, while "Name:" takes a header out. The last
// line below uses the second form on curl's own Expect. The list must live as long as the handle
// uses it, hence its place in the Transfer.
void SetHeaders(Transfer& transfer) {
    for (const auto& [name, value] : transfer.request.headers) {
        const std::string line = value.empty() ? name + ";" : name + ": " + value; // how curl sends an empty one
        transfer.headers = curl_slist_append(transfer.headers, line.c_str());
    }
    transfer.headers = curl_slist_append(transfer.headers, "Expect:"); // no extra round for large bodies
    curl_easy_setopt(transfer.handle, CURLOPT_HTTPHEADER, transfer.headers);
}

// Sets the options before the handle joins the multi handle. The request must already be in its
// final place, as curl gets pointers into it. Redirects are not followed, which is curl's default,
// so a 302 reaches Finish as a status.
void Prepare(Transfer& transfer) {
    CURL* handle = transfer.handle;
    const HttpRequest& request = transfer.request;
    curl_easy_setopt(handle, CURLOPT_URL, request.address.c_str());
    curl_easy_setopt(handle, CURLOPT_PATH_AS_IS, 1L); // else curl would resolve ".." in the path
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_NOPROXY, HostsWithoutProxy().c_str());
    // Keeps curl from using signals for its timeouts, which does not go well with several threads.
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    SetPatience(handle, request);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &Receive);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, &transfer);
    curl_easy_setopt(handle, CURLOPT_PRIVATE, &transfer);
    SetHeaders(transfer);
    if (request.verb == "GET") return;
    // With the size given, zero bytes in the body do not cut it short. Curl does not copy the
    // body. Setting it turns the request into a POST, and the custom verb then replaces that word,
    // for example with PUT.
    curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
    curl_easy_setopt(handle, CURLOPT_POSTFIELDS, request.body.c_str());
    curl_easy_setopt(handle, CURLOPT_CUSTOMREQUEST, request.verb.c_str());
}

// Turns curl's result into the reply. On failure the whole reply is replaced, so a half-received
// body does not reach the callback and the status is 0. An HTTP error such as 404 keeps its body
// and gets an error text besides.
void Finish(Transfer& transfer, CURLcode result) {
    HttpReply& reply = transfer.reply;
    if (result != CURLE_OK) {
        reply = {.error = curl_easy_strerror(result)};
        if (result == CURLE_OPERATION_TIMEDOUT) reply.error = "Request timeout";
        if (transfer.received > transfer.request.mostBytes) reply.error = "The reply is too long";
        return;
    }
    curl_easy_getinfo(transfer.handle, CURLINFO_RESPONSE_CODE, &reply.status);
    const bool isProbe = reply.status == 0; // a mere connection has no reply
    if (!isProbe && (reply.status < 200 || reply.status > 299))
        reply.error = "HTTP status " + std::to_string(reply.status);
}

// An exception from a callback ends here, so the other replies of the same Update are still
// delivered. The log gets the address up to its question mark, or all of it if there is none.
void Answer(const Transfer& transfer) {
    try {
        if (transfer.callback) transfer.callback(transfer.reply);
    } catch (const std::exception& error) {
        const std::string& address = transfer.request.address;
        LogError("the reply of " + address.substr(0, address.find('?')) + " was not handled: " + error.what());
    }
}

} // namespace

// A transfer is in `running` just as long as its handle is in the multi handle; Collect relies on
// this to find it.
struct Http::Inner {
    using Transfers = std::vector<std::unique_ptr<Transfer>>;

    CURLM* multi = curl_multi_init();
    Transfers running, finished; // the finished still wait for their callback
    HttpId lastId = 0;

    // Even a transfer that ends within this first perform stays in `running` until Collect reads
    // its message, so no callback runs inside Send.
    HttpId Start(std::unique_ptr<Transfer> transfer) {
        transfer->id = ++lastId;
        curl_multi_add_handle(multi, transfer->handle);
        running.push_back(std::move(transfer));
        int count = 0;
        curl_multi_perform(multi, &count); // connects at once, not a frame later
        return lastId;
    }

    HttpId Refuse(std::unique_ptr<Transfer> transfer, const char* reason) {
        transfer->id = ++lastId;
        transfer->reply.error = reason;
        finished.push_back(std::move(transfer));
        return lastId;
    }

    // Removing a handle invalidates curl's message, so the result is copied out first. Finish
    // comes before the move, while the iterator still leads to a Transfer; the erase then drops
    // only the emptied pointer.
    void Collect() {
        int count = 0;
        curl_multi_perform(multi, &count);
        while (const CURLMsg* message = curl_multi_info_read(multi, &count)) {
            const CURLcode result = message->data.result;
            const auto done = std::ranges::find(running, message->easy_handle, &Transfer::handle);
            curl_multi_remove_handle(multi, (*done)->handle);
            Finish(**done, result);
            finished.push_back(std::move(*done));
            running.erase(done);
        }
    }
};

Http::Http() : m_inner(std::make_unique<Inner>()) {
    curl_multi_setopt(m_inner->multi, CURLMOPT_MAX_HOST_CONNECTIONS, 6L); // the rest waits its turn
}

// The handles leave before the multi handle is cleaned up; the transfers themselves go with
// m_inner afterwards. Callbacks still outstanding are dropped.
Http::~Http() {
    for (const auto& transfer : m_inner->running) curl_multi_remove_handle(m_inner->multi, transfer->handle);
    curl_multi_cleanup(m_inner->multi);
}

// The library is started once, before the constructor makes the multi handle. A failure is
// remembered, so each later call throws again.
Http& Http::Get() {
    static const CURLcode isReady = curl_global_init(CURL_GLOBAL_DEFAULT);
    if (isReady != CURLE_OK) throw std::runtime_error("the HTTP library could not be started");
    static Http http;
    return http;
}

HttpId Http::Send(HttpRequest request, std::function<void(const HttpReply&)> callback) {
    auto transfer = std::make_unique<Transfer>();
    transfer->request = std::move(request);
    transfer->callback = std::move(callback);
    if (HasLineBreak(transfer->request)) return m_inner->Refuse(std::move(transfer), "a header holds a line break");
    Prepare(*transfer);
    return m_inner->Start(std::move(transfer));
}

// Looks in both lists, since a finished request may still wait for its callback. An unknown id
// does nothing, and so does a callback cancelling its own request, which has left the list by
// then.
void Http::Cancel(HttpId request) {
    const auto isIt = [request](const auto& transfer) { return transfer->id == request; };
    const auto running = std::ranges::find_if(m_inner->running, isIt);
    if (running != m_inner->running.end()) {
        curl_multi_remove_handle(m_inner->multi, (*running)->handle);
        m_inner->running.erase(running);
    }
    std::erase_if(m_inner->finished, isIt);
}

// 512 of 2048 bytes give 0.25. Without a known length the answer stays 0 until the request is
// over.
float Http::GetProgress(HttpId request) const {
    const auto found =
        std::ranges::find_if(m_inner->running, [request](const auto& each) { return each->id == request; });
    if (found == m_inner->running.end()) return 1;
    curl_off_t size = 0;
    curl_easy_getinfo((*found)->handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &size);
    return size > 0 ? static_cast<float>((*found)->received) / static_cast<float>(size) : 0;
}

void Http::Update() {
    m_inner->Collect();
    // One at a time: a callback may cancel the others.
    for (auto left = m_inner->finished.size(); left > 0 && !m_inner->finished.empty(); --left) {
        // Taken out of the list before the call, so the reply stays alive whatever the callback
        // does to the list. The number of rounds was fixed beforehand: a request refused during a
        // callback waits for the next Update.
        const auto transfer = std::move(m_inner->finished.front());
        m_inner->finished.erase(m_inner->finished.begin());
        Answer(*transfer);
    }
}

// Runs callbacks as well, and waits for requests that those start. Each poll sleeps at most 20
// milliseconds, so the end is noticed soon; what still runs then is left as it is.
void Http::WaitForAll(double seconds) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    for (Update(); !m_inner->running.empty() && std::chrono::steady_clock::now() < end; Update())
        curl_multi_poll(m_inner->multi, nullptr, 0, 20, nullptr);
}

namespace {
using Text = std::unique_ptr<char, decltype(&curl_free)>;
} // namespace

// The library takes a size of 0 for "up to the end".
std::string EscapeUrl(std::string_view text) {
    if (text.empty()) return {};
    // The curl string lives until the end of this statement, after the copy has been made.
    return Text(curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size())), &curl_free).get();
}

// The size comes back separately, so a decoded %00 does not end the text. A plus sign stays a plus
// sign.
std::string UnescapeUrl(std::string_view text) {
    if (text.empty()) return {};
    int size = 0;
    const Text plain(curl_easy_unescape(nullptr, text.data(), static_cast<int>(text.size()), &size), &curl_free);
    return {plain.get(), static_cast<std::size_t>(size)};
}

// Keeps order and duplicates: a = "b c" and d = "&" give "a=b%20c&d=%26".
std::string MakeForm(const std::vector<std::pair<std::string, std::string>>& fields) {
    std::string form;
    for (const auto& [name, value] : fields) {
        if (!form.empty()) form += '&';
        form += EscapeUrl(name) + '=' + EscapeUrl(value);
    }
    return form;
}

// Goes around Send because one more option must be set between Prepare and Start. The transfer
// ends once connected, with status 0, which Finish lets pass without an error; the callback gets
// true for just that.
void ProbeHost(const std::string& address, double seconds, std::function<void(bool)> callback) {
    auto transfer = std::make_unique<Transfer>();
    transfer->request = {.address = address, .seconds = seconds};
    transfer->callback = [callback = std::move(callback)](const HttpReply& reply) { callback(reply.error.empty()); };
    Prepare(*transfer);
    curl_easy_setopt(transfer->handle, CURLOPT_CONNECT_ONLY, 1L);
    Http::Get().m_inner->Start(std::move(transfer));
}

namespace {
bool IsThisMachine(const std::string& address) {
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), &curl_url_cleanup);
    char* text = nullptr;
    curl_url_set(parts.get(), CURLUPART_URL, address.c_str(), CURLU_DEFAULT_SCHEME);
    if (curl_url_get(parts.get(), CURLUPART_HOST, &text, 0) != CURLUE_OK) return false;
    const std::string host = text;
    curl_free(text);
    return host == "localhost" || host == "[::1]" || host.starts_with("127.");
}
} // namespace

// Beyond this machine itself, the address plays no part: the interfaces decide. One that is no
// carrier link wins and ends the search, so with wwan0 and eth0 both running the answer is Lan in
// either order. Entries without an IP address are passed over, and the address pointer may be
// null.
NetworkKind GetNetworkKind(const std::string& address) {
    if (IsThisMachine(address)) return NetworkKind::Lan;
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return NetworkKind::None;
    NetworkKind kind = NetworkKind::None;
    for (const ifaddrs* each = all; each && kind != NetworkKind::Lan; each = each->ifa_next) {
        const bool isUp = (each->ifa_flags & IFF_RUNNING) && !(each->ifa_flags & IFF_LOOPBACK) && each->ifa_addr &&
                          (each->ifa_addr->sa_family == AF_INET || each->ifa_addr->sa_family == AF_INET6);
        if (!isUp) continue;
        const std::string_view name = each->ifa_name;
        kind = name.starts_with("ww") || name.starts_with("ppp") ? NetworkKind::Carrier : NetworkKind::Lan;
    }
    freeifaddrs(all);
    return kind;
}

} // namespace engine
