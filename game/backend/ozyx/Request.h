#pragma once
#include "Response.h"

#include <string>
#include <utility>
#include <vector>

namespace OzyX {

using Headers = std::vector<std::pair<std::string, std::string>>;

namespace APIConstants {
inline constexpr const char* ContentTypeKey = "Content-Type";
inline constexpr const char* SecretKeyKey = "secret-key";
inline constexpr const char* AutherizationKey = "Authorization";
inline constexpr const char* UserKey = "User";
inline constexpr const char* ContentTypeJson = "application/json";
} // namespace APIConstants

// One exchange with a server, and what came of it. Without a connection the callback runs at once.
class Request {
public:
    void ExecuteGetRequest(const std::string& url, const Headers& headers, Callback callback);
    void ExecutePutRequest(const std::string& url, const Headers& headers, const std::string& body, Callback callback);
    void ExecutePostRequest(const std::string& url, const Headers& headers, const std::string& body, Callback callback);
    static bool IsInternetAvailable();

private:
    void Execute(const char* verb, const std::string& url, const Headers& headers, const std::string& body,
                 Callback callback);
};

} // namespace OzyX
