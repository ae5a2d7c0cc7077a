#pragma once
#include "Request.h"

namespace OzyX {

// Makes the address and the headers of one call. Paths are relative to the service.
class RequestHandler {
public:
    void SetCustomURL(const std::string& url) { customURL = url; }
    void SetCustomHeader(const Headers& headers) { customHeaders = headers; }
    std::string GetUrl(const std::string& path) const;

    void ExecuteGet(const std::string& path, Callback callback);
    void ExecutePut(const std::string& path, const std::string& bodyJSON, Callback callback);
    // Custom headers are never sent on a POST.
    void ExecutePost(const std::string& path, const std::string& bodyJSON, Callback callback, bool isUnAutherized);
    void ExecuteByUserId(const std::string& path, Callback callback);
    void ExecutePublicRequest(const std::string& url, Callback callback);

private:
    Headers AuthorizedHeaders() const;
    Request request;
    std::string customURL;
    Headers customHeaders;
};

} // namespace OzyX
