#pragma once
// The real service for a test, which can stop and restart it.
#include "game/backend/ozyx/OzyXSetting.h"
#include "service/LocalService.h"

class TestService {
protected:
    void StartService() {
        OzyX::OzyXSetting::Instance().TimeOut = 60; // a busy machine answers late
        OzyX::OzyXSetting::Instance().productionHost.clear();
        m_service = ConnectBackend("");
    }
    void StopService() { m_service.reset(); }

    std::unique_ptr<service::Service> m_service;
};
