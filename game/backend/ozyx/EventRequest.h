#pragma once
#include "MappedEventData.h"
#include "Request.h"

namespace OzyX {

// One pair of a query string. Flags are written "True" and "False".
struct QueryParam {
    QueryParam(std::string key, std::string value) : Key(std::move(key)), Value(std::move(value)) {}
    QueryParam(std::string key, const char* value) : Key(std::move(key)), Value(value) {}
    QueryParam(std::string key, bool value) : Key(std::move(key)), Value(value ? "True" : "False") {}
    QueryParam(std::string key, int value) : Key(std::move(key)), Value(std::to_string(value)) {}
    std::string Key, Value;
};

// One server event:  EventRequest().SetEventKey("StartRace").SetEventAttributes({raceId}).Execute(callback, 3);
// The callback comes once, perhaps before Execute returns (refused, no connection), else on a later frame.
class EventRequest {
public:
    EventRequest& SetEventKey(const std::string& key) { return eventKey = key, *this; }
    EventRequest& SetEventAttributes(std::vector<std::string> attributes) {
        return eventsAttributes = std::move(attributes), *this;
    }
    EventRequest& SetEventBodyJSON(const std::string& body) { return eventBody = body, *this; }
    EventRequest& SetEventQueryParams(std::vector<QueryParam> params); // throws when a key repeats
    EventRequest& SetFakeResponse(const std::string& json) { return fakeResponse = json, *this; }
    EventRequest& SetCustomHeader(const Headers& headers) { return customHeaders = headers, *this; }

    void Execute(Callback callback, int retryCount);
    // Logs in anew and sends the request again; when that fails, the callback gets the given response.
    void Relogin(const Response& response);

private:
    void Prepare(); // the path with its attributes and query, or what is wrong with the request
    void FillAttributes();
    void AppendQuery();
    std::string FindFault() const;
    Callback OnceLoggedIn(Callback deliver) const;
    void Send(Callback onReply) const;

    std::string eventKey, eventPath, eventBody = "{}", fakeResponse;
    EventType eventType = EventType::GET;
    std::vector<std::string> eventsAttributes;
    std::vector<QueryParam> queryParams;
    Headers customHeaders;
    Callback onResponse;
    std::string eventException; // never cleared: a request that was refused stays refused
};

} // namespace OzyX
