#pragma once
// The real service behind a test, which may be off for a while.
#include "game/backend/ozyx/OzyXSetting.h"
#include "service/LocalService.h"

class TestService {
protected:
    void StartService() {
        OzyX::OzyXSetting::Instance().productionHost.clear();
        m_service = ConnectBackend("");
    }
    void StopService() { m_service.reset(); }

    std::unique_ptr<service::Service> m_service;
};
