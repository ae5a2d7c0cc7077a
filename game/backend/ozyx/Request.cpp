#include "Request.h"

#include "NetworkVerifier.h"
#include "OzyLog.h"
#include "OzyXManager.h"
#include "OzyXSetting.h"
#include "ResopnseCode.h"
#include "engine/core/Json.h"
#include "engine/network/Http.h"

#include <algorithm>
#include <array>

namespace OzyX {

namespace {

Response Fail(int code, const std::string& message, const std::string& codeText = {}) {
    return {.HasError = true, .Error = message, .status = {.message = message, .code = code, .code_str = codeText}};
}

Response WithoutInternet() {
    const bool isSlow = NetworkVerifier::GetCurrentStat() == NetworkVerifier::InternetStatStat::SLOW;
    return isSlow ? Fail(ResopnseCode::NO_INTERNET, "Very Poor Internete Connection Detected", "1")
                  : Fail(ResopnseCode::NO_INTERNET, "No Internet Available", "0");
}

// A refusal with an envelope is no transport failure, whatever its HTTP status.
Response Interpret(const engine::HttpReply& reply) {
    if (reply.status == 0 && reply.error == "Request timeout") return Fail(ResopnseCode::TIME_OUT, "Request TimeOut");
    if (reply.status == 0) return Fail(0, reply.error);
    Response response{.JsonData = reply.body};
    const auto envelope = engine::FromJson<BaseResponseData>(reply.body);
    if (envelope && envelope->status) response.status = *envelope->status;
    else if (envelope && reply.status / 100 == 2) response.HasStatus = false; // a file has none
    else response.status = {.message = reply.error, .code = static_cast<int>(reply.status)};
    return response;
}

void Answer(const Callback& callback, const Response& response) {
    if (response.HasStatus) NetworkVerifier::NotifyOnResponse(response.status);
    if (callback) callback(response);
}

// Not logged: these give access to the account.
bool IsSecret(const std::string& header) {
    return std::ranges::count(std::array<std::string, 3>{APIConstants::SecretKeyKey, APIConstants::AutherizationKey,
                                                         APIConstants::UserKey},
                              header) > 0;
}

// Registration and login carry such secrets, too.
bool IsLogin(const std::string& url) { return url.find("/profile/") != url.npos; }

void LogRequest(const char* verb, const std::string& url, const Headers& headers, const std::string& body) {
    if (!OzyLog::IsDubuggingOn) return;
    const bool isReceipt = body.find("\"signature\"") != body.npos; // worth money
    std::string text = std::string(verb) + " " + url + " " + (IsLogin(url) || isReceipt ? "" : body);
    for (const auto& [name, value] : headers) text += "\n" + name + (IsSecret(name) ? "" : ": " + value);
    OzyLog::Log(text);
}

void LogReply(const std::string& url, const Response& response) {
    if (!OzyLog::IsDubuggingOn) return;
    OzyLog::Log(url + " " + std::to_string(response.status.code) + " " + (IsLogin(url) ? "" : response.JsonData));
}

} // namespace

bool Request::IsInternetAvailable() {
    return !OzyXSetting::Instance().dummyDisableInternetStat && NetworkVerifier::IsInternetAvailable();
}

void Request::Execute(const char* verb, const std::string& url, const Headers& headers, const std::string& body,
                      Callback callback) {
    if (!IsInternetAvailable()) return Answer(callback, WithoutInternet());
    LogRequest(verb, url, headers, body);
    auto onReply = [url, callback = std::move(callback)](const engine::HttpReply& reply) {
        const Response response = Interpret(reply);
        LogReply(url, response);
        Answer(callback, response);
    };
    engine::Http::Get().Send({.verb = verb,
                              .address = url,
                              .headers = headers,
                              .body = body,
                              .seconds = static_cast<double>(OzyXSetting::Instance().TimeOut)},
                             engine::IfAlive(&OzyXManager::Instance(), std::move(onReply)));
}

void Request::ExecuteGetRequest(const std::string& url, const Headers& headers, Callback callback) {
    Execute("GET", url, headers, {}, std::move(callback));
}
void Request::ExecutePutRequest(const std::string& url, const Headers& headers, const std::string& body,
                                Callback callback) {
    Execute("PUT", url, headers, body, std::move(callback));
}
void Request::ExecutePostRequest(const std::string& url, const Headers& headers, const std::string& body,
                                 Callback callback) {
    Execute("POST", url, headers, body, std::move(callback));
}

} // namespace OzyX
