#include "RequestHandler.h"

#include "OzyXSetting.h"
#include "UserData.h"

#include <algorithm>
#include <stdexcept>

namespace OzyX {

using namespace APIConstants;

std::string RequestHandler::GetUrl(const std::string& path) const {
    if (!customURL.empty()) return customURL;
    const std::string base = OzyXSetting::ServiceUrl();
    if (path.starts_with('/')) return path; // an absolute path replaces the base
    return base + (base.ends_with('/') ? "" : "/") + path;
}

Headers RequestHandler::AuthorizedHeaders() const {
    Headers headers = {{SecretKeyKey, OzyXSetting::SecretKey()},
                       {AutherizationKey, UserData::AuthKey()},
                       {ContentTypeKey, ContentTypeJson}};
    for (const auto& [name, value] : customHeaders) {
        if (std::ranges::find(headers, name, &Headers::value_type::first) != headers.end())
            throw std::invalid_argument("the header " + name + " is set already");
        headers.emplace_back(name, value);
    }
    return headers;
}

void RequestHandler::ExecuteGet(const std::string& path, Callback callback) {
    request.ExecuteGetRequest(GetUrl(path), AuthorizedHeaders(), std::move(callback));
}

void RequestHandler::ExecutePut(const std::string& path, const std::string& bodyJSON, Callback callback) {
    request.ExecutePutRequest(GetUrl(path), AuthorizedHeaders(), bodyJSON, std::move(callback));
}

void RequestHandler::ExecutePost(const std::string& path, const std::string& bodyJSON, Callback callback,
                                 bool isUnAutherized) {
    Headers headers = {
        {SecretKeyKey, OzyXSetting::SecretKey()}, {ContentTypeKey, ContentTypeJson}, {"VALIDATE", "GOOGLE"}};
    if (!isUnAutherized) headers.emplace_back(AutherizationKey, UserData::AuthKey());
    request.ExecutePostRequest(GetUrl(path), headers, bodyJSON, std::move(callback));
}

void RequestHandler::ExecuteByUserId(const std::string& path, Callback callback) {
    const Headers headers = {
        {UserKey, UserData::UserId()}, {SecretKeyKey, OzyXSetting::SecretKey()}, {ContentTypeKey, ContentTypeJson}};
    request.ExecuteGetRequest(GetUrl(path), headers, std::move(callback));
}

void RequestHandler::ExecutePublicRequest(const std::string& url, Callback callback) {
    request.ExecuteGetRequest(url, {}, std::move(callback));
}

} // namespace OzyX
