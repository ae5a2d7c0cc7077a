#include "EventRequest.h"

#include "DeviceAuthenticationRequest.h"
#include "OzyXManager.h"
#include "RequestHandler.h"
#include "ResopnseCode.h"
#include "UserAuthenticationRequest.h"
#include "UserData.h"
#include "engine/network/Http.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace OzyX {

EventRequest& EventRequest::SetEventQueryParams(std::vector<QueryParam> params) {
    for (auto it = params.begin(); it != params.end(); ++it)
        if (std::find_if(params.begin(), it, [it](const QueryParam& other) { return other.Key == it->Key; }) != it)
            throw std::invalid_argument("the query names " + it->Key + " twice");
    queryParams = std::move(params);
    return *this;
}

void EventRequest::Execute(Callback callback, int retryCount) {
    if (retryCount < 0) throw std::out_of_range("retryCount");
    onResponse = std::move(callback);
    const auto deliver = [callback = onResponse, retryCount](const Response& response) {
        Response reply = response;
        if (!reply.HasStatus) {
            reply.HasError = true;
            reply.Error = reply.status.message = "The reply has no status.";
            reply.status.code = ResopnseCode::UN_EXPLAINED_LOCAL_ERROR;
        }
        OzyXManager::Instance().Deliver(callback, std::move(reply), retryCount);
    };
    if (!fakeResponse.empty())
        return deliver({.HasError = true,
                        .Error = "Fake Success",
                        .JsonData = fakeResponse,
                        .status = {.message = "Fake Success", .code = ResopnseCode::SUCCESS}});
    Prepare();
    const std::string fault = FindFault();
    if (fault.empty()) Send(OnceLoggedIn(deliver));
    else if (onResponse) onResponse(Refuse(fault));
}

// A request that is refused because of its login is sent once more after a new one.
Callback EventRequest::OnceLoggedIn(Callback deliver) const {
    return [request = *this, deliver = std::move(deliver), key = UserData::AuthKey()](const Response& response) {
        if (!IsLoggedOut(response.status.code)) return deliver(response);
        const auto again = [request, deliver] { request.Send(deliver); };
        if (key == UserData::AuthKey()) OzyXManager::Instance().LogInAgain(again);
        else again();
    };
}

void EventRequest::Prepare() {
    const ServerEvent* event = MappedEventData::Instance().GetMappedEvent(eventKey);
    if (!event) event = CustomEventData::Instance().GetCustomEvent(eventKey);
    if (!event) {
        eventException += "No events defined. Please check eventkey value.";
        return;
    }
    eventPath = event->eventPath;
    eventType = event->eventType;
    FillAttributes();
    if (eventException.empty()) AppendQuery();
}

// Whatever an attribute holds, it stays one piece of the path.
void EventRequest::FillAttributes() {
    if (eventsAttributes.empty()) {
        if (eventPath.find('{') != eventPath.npos) eventException += "Not valid attributes";
        return;
    }
    std::string filled;
    for (std::size_t i = 0; i < eventPath.size(); ++i) {
        if (eventPath[i] != '{') {
            filled += eventPath[i];
            continue;
        }
        std::size_t index = eventsAttributes.size();
        const char* const end = std::from_chars(&eventPath[i + 1], eventPath.data() + eventPath.size(), index).ptr;
        if (index >= eventsAttributes.size() || *end != '}') {
            eventException += "Please check attributes: the path is " + eventPath;
            return;
        }
        filled += engine::EscapeUrl(eventsAttributes[index]);
        i = static_cast<std::size_t>(end - eventPath.data());
    }
    eventPath = filled;
}

void EventRequest::AppendQuery() {
    char separator = '?';
    for (const QueryParam& param : queryParams) {
        eventPath += separator + engine::EscapeUrl(param.Key) + "=" + engine::EscapeUrl(param.Value);
        separator = '&';
    }
}

std::string EventRequest::FindFault() const {
    if (!eventException.empty()) return eventException;
    if (!UserData::IsAutherized()) return "Not Autherized User";
    if (eventPath.empty()) return "Not Valid API. Please check EventKey.";
    return {};
}

void EventRequest::Send(Callback onReply) const {
    RequestHandler handler;
    handler.SetCustomHeader(customHeaders);
    switch (eventType) {
    case EventType::GET: return handler.ExecuteGet(eventPath, std::move(onReply));
    case EventType::POST: return handler.ExecutePost(eventPath, eventBody, std::move(onReply), false);
    case EventType::PUT: return handler.ExecutePut(eventPath, eventBody, std::move(onReply));
    }
}

void EventRequest::Relogin(const Response& response) {
    DeviceAuthenticationRequest().Execute(
        [request = *this, response](const AuthenticationResponse& answer) mutable {
            if (!answer.HasError) request.Execute(request.onResponse, 0);
            else if (request.onResponse) request.onResponse(response);
        },
        0);
}

} // namespace OzyX
