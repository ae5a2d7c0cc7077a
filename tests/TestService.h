#pragma once
// The real service for a test, which can stop and restart it.
#include "engine/network/Http.h"
#include "engine/storage/Files.h"
#include "game/backend/ozyx/OzyXSetting.h"
#include "game/backend/ozyx/UserData.h"
#include "service/Account.h"
#include "service/LocalService.h"

#include <chrono>
#include <future>

class TestService {
protected:
    void StartService() {
        OzyX::OzyXSetting::Instance().TimeOut = 60; // a busy machine answers late
        OzyX::OzyXSetting::Instance().productionHost.clear();
        m_service = ConnectBackend("");
    }
    // The game goes on meanwhile: the service would wait 20 seconds for a connection that has yet to say something.
    void StopService() {
        const auto end = std::async(std::launch::async, [this] { m_service.reset(); });
        while (end.wait_for(std::chrono::milliseconds(1)) != std::future_status::ready) engine::Http::Get().Update();
    }
    // In the database, as if something had happened to the player meanwhile.
    template <class Do>
    static void ChangeAccount(Do change) {
        engine::Http::Get().WaitForAll(60); // a late answer would bring the old one back
        service::Database database(engine::DataFolder() + "service.db");
        service::Database::Transaction transaction(database);
        service::Account account(database, OzyX::UserData::UserId());
        change(account);
        account.Save();
        transaction.Commit();
    }

    std::unique_ptr<service::Service> m_service;
};
