#include "OzyAnalyticsSetting.h"

#include "engine/storage/Settings.h"

namespace OzyX {

namespace {

const std::string& Choose(std::string OzyAnalyticsSetting::* production, std::string OzyAnalyticsSetting::* staging) {
    const OzyAnalyticsSetting& setting = OzyAnalyticsSetting::Instance();
    return setting.*(setting.environment == OzyAnalyticsSetting::Environment::Production ? production : staging);
}

std::string OnHost(const std::string& address) {
    return address.starts_with('/') ? OzyXSetting::Host() + address : address;
}

} // namespace

OzyAnalyticsSetting& OzyAnalyticsSetting::Instance() {
    static auto setting = engine::LoadSettings<OzyAnalyticsSetting>("OzyAnalyticsSetting");
    return setting;
}

std::string OzyAnalyticsSetting::SessionURL() {
    return OnHost(Choose(&OzyAnalyticsSetting::productionSessionURL, &OzyAnalyticsSetting::stagingSessionURL));
}
std::string OzyAnalyticsSetting::EventURL() {
    return OnHost(Choose(&OzyAnalyticsSetting::productionEventURL, &OzyAnalyticsSetting::stagingEventURL));
}
const std::string& OzyAnalyticsSetting::Key() {
    return Choose(&OzyAnalyticsSetting::productionKey, &OzyAnalyticsSetting::stagingKey);
}

} // namespace OzyX
