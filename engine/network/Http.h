#pragma once
// HTTP requests. They run side by side; each callback comes once, on the main thread, on a later frame.
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

struct HttpRequest {
    std::string verb = "GET"; // GET, PUT, POST
    std::string address{};
    std::vector<std::pair<std::string, std::string>> headers{}; // sent in this order, empty ones too
    std::string body{};                                         // byte for byte
    double seconds = 30;                                        // until "Request timeout"
    std::size_t mostBytes = 16 << 20;                           // a longer reply ends with an error
    // Takes the body piece by piece instead of the reply, for large files. `seconds` then limits each silence only.
    std::function<void(std::string_view)> receive{};
};

struct HttpReply {
    long status = 0; // 0: no reply at all
    std::string body{};
    std::string error{}; // "Request timeout", the transport's own text, or one for any status but 2xx
};

using HttpId = std::uint64_t;

class Http {
public:
    static Http& Get();
    ~Http();
    HttpId Send(HttpRequest request, std::function<void(const HttpReply&)> callback);
    void Cancel(HttpId request);             // its callback never comes
    float GetProgress(HttpId request) const; // 0..1; 1 also once it is over
    void Update(); // calls the callbacks of finished requests; called by the engine at the head of a frame
    void WaitForAll(double seconds); // when quitting

private:
    friend void ProbeHost(const std::string&, double, std::function<void(bool)>);
    Http();
    struct Inner;
    std::unique_ptr<Inner> m_inner;
};

// A URL-encoded body of fields.
std::string MakeForm(const std::vector<std::pair<std::string, std::string>>& fields);
std::string EscapeUrl(std::string_view text); // spaces become %20
std::string UnescapeUrl(std::string_view text);

// Whether a host answers at all: tries a connection, without blocking.
void ProbeHost(const std::string& address, double seconds, std::function<void(bool)> callback);

enum class NetworkKind { None, Carrier, Lan };
// How this machine could reach the address. One on this machine itself counts as LAN.
NetworkKind GetNetworkKind(const std::string& address);

} // namespace engine
