#include "OzyXManager.h"

#include "HostComponent.h"
#include "NetworkSetting.h"
#include "NetworkVerifier.h"
#include "ResopnseCode.h"
#include "UserAuthenticationRequest.h"

namespace OzyX {

OzyXManager& OzyXManager::Instance() { return FindOrMake(instance, "OzyXManager"); }
void OzyXManager::Init() { NetworkVerifier::Instance(); }

namespace {
std::exception_ptr Try(const Callback& callback, const Response& response) {
    try {
        callback(response);
        return {};
    } catch (...) {
        return std::current_exception();
    }
}
} // namespace

void OzyXManager::Deliver(Callback callback, Response response, int retryCount) {
    if (!callback) return;
    if (response.status.code == ResopnseCode::SUCCESS) return callback(response);
    const std::exception_ptr error = Try(callback, response);
    if (!error) return;
    if (retryCount > 0) {
        StartRoutine(Retry(std::move(callback), std::move(response), retryCount, error));
        return;
    }
    callback(response);
    std::rethrow_exception(error);
}

engine::Routine OzyXManager::Retry(Callback callback, Response response, int retryCount, std::exception_ptr error) {
    for (; retryCount > 0; --retryCount) {
        co_await engine::Seconds(NetworkSetting::Load().retryCountAPI);
        error = Try(callback, response);
        if (!error) co_return;
    }
    callback(response);
    std::rethrow_exception(error);
}

void OzyXManager::LogInAgain(std::function<void()> then) {
    m_afterLogin.push_back(std::move(then));
    if (m_afterLogin.size() > 1) return;
    UserAuthenticationRequest().Execute([this](const UserAuthenticationRequest::UserAuthResponse&) {
        for (const auto& next : std::exchange(m_afterLogin, {})) next();
    });
}

} // namespace OzyX
