/*
 * Gives each test its own service with an empty database and one registered guest, whose token
 * goes along with later requests. Post looks up an event's verb and path, Send passes the request
 * to the backend, and Ask and Code read the reply: Ask insists on success and returns the data,
 * Code returns the status whatever it is. Change goes past the service and edits the account in
 * the same database file.
 */
#pragma once
// A player on the real service, called directly, with a clock that the test sets: a season passes in a second.
#include "engine/core/Json.h"
#include "game/backend/ozyx/MappedEventData.h"
#include "game/records/GenericApiResponse.h"
#include "game/records/PlayerProfile.h"
#include "service/Account.h"
#include "service/Backend.h"
#include "service/Clock.h"
#include "service/Content.h"
#include "tests/TestFolder.h"

#include <gtest/gtest.h>

class ServiceTest : public testing::Test {
protected:
    static constexpr const char* StoreKey = "the store's";

    ServiceTest() {
        service::ReadMachineClock = [] { return s_now; };
        // The time is static and still stands where the last test left it, so it is set before the
        // backend starts.
        s_now = engine::DateTime(2026, 1, 29, 8); // a season's first morning
        Restart();
        m_token = Read<Identity>(Send("POST", "profile/register", R"({"mode":"guest","device":"test"})")).token;
    }

    void Restart() {
        // The old backend must be gone before the new one opens the same database; the assignment
        // alone would build the new one first.
        m_backend.reset();
        m_backend = std::make_unique<service::Backend>(
            service::Options{.appId = "grindlap", .storeKey = StoreKey, .database = m_folder + "players.db"});
    }
    static void Pass(double hours) { s_now = s_now + engine::TimeSpan::FromSeconds(3600 * hours); }

    using Query = std::map<std::string, std::string>;
    std::string Post(const std::string& event, const std::vector<std::string>& attributes = {},
                     const std::string& body = "{}", const Query& query = {}) {
        const OzyX::ServerEvent* row = OzyX::MappedEventData::Instance().GetMappedEvent(event);
        std::string path = row->eventPath;
        for (std::size_t i = 0; i < attributes.size(); ++i) {
            // Attribute 0 replaces "{0}", attribute 1 "{1}" and so on. One attribute too many
            // finds no place, and replace throws std::out_of_range.
            const std::string place = "{" + std::to_string(i) + "}";
            path.replace(path.find(place), place.size(), attributes[i]);
        }
        return Send(engine::ToName(row->eventType), path, body, query);
    }
    // The reply's data, which must be there.
    template <class T>
    T Ask(const std::string& event, const std::vector<std::string>& attributes = {}, const std::string& body = "{}",
          const Query& query = {}) {
        return Read<T>(Post(event, attributes, body, query));
    }
    int Code(const std::string& event, const std::vector<std::string>& attributes = {}, const std::string& body = "{}",
             const Query& query = {}) {
        // The data stays unparsed text, so this fits every event and also refusals.
        return engine::FromJson<GenericApiResponseClass<engine::JsonText>>(Post(event, attributes, body, query))
            ->m_status.code;
    }
    PlayerProfileAPIData Profile() { return Ask<PlayerProfileAPIData>("PlayerProfile"); }
    static int Units(const std::vector<GameItem>& items, const std::string& id) {
        // Something the player does not hold counts as 0.
        const GameItem* found = service::FindBy(items, &GameItem::id, id);
        return found ? found->units : 0;
    }
    // In the database, as rules do.
    template <class Do>
    void Change(Do change) {
        service::Database database(m_folder + "players.db");
        service::Account account(database, Profile().id);
        change(account);
        account.Save();
    }
    int Units(const std::string& currency) { return Units(Profile().wallet.currencies, currency); }

private:
    struct Identity {
        std::string token;
        FIELDS(token)
    };
    template <class T>
    static T Read(const std::string& reply) {
        auto envelope = engine::FromJson<GenericApiResponseClass<T>>(reply);
        // The exception carries the whole reply, so a failed test shows what the service said.
        if (!envelope || envelope->m_status.code != 200 || !envelope->m_data) throw std::runtime_error(reply);
        return *std::move(envelope->m_data);
    }
    std::string Send(const std::string& verb, const std::string& path, const std::string& body,
                     const Query& query = {}) {
        return m_backend->Answer({.verb = verb,
                                  .path = "/v2/play/grindlap/" + path,
                                  .body = body,
                                  .query = query,
                                  .headers = {{"Authorization", m_token}}});
    }

    static inline engine::DateTime s_now;
    // Stays the same across Restart, which is how the player survives it. Declared before the
    // backend, it also outlives it.
    const std::string m_folder = FreshFolder();
    std::unique_ptr<service::Backend> m_backend;
    std::string m_token;
};
