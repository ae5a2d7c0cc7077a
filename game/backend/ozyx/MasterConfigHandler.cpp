#include "MasterConfigHandler.h"

#include "engine/platform/Device.h"
#include "game/records/PublicId.h"

#include <algorithm>
#include <charconv>

namespace OzyX {

namespace {

// Two to four numbers with dots between them; none for anything else.
std::optional<std::vector<int>> ReadVersion(std::string_view text) {
    std::vector<int> parts;
    while (true) {
        int part = 0;
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), part);
        if (error != std::errc{} || part < 0) return {};
        parts.push_back(part);
        text.remove_prefix(static_cast<std::size_t>(end - text.data()));
        if (text.empty()) break;
        if (text.front() != '.') return {};
        text.remove_prefix(1);
    }
    return parts.size() >= 2 && parts.size() <= 4 ? std::optional(parts) : std::nullopt;
}

bool IsNewer(std::string_view version, std::string_view than) {
    const auto newer = ReadVersion(version), older = ReadVersion(than);
    return newer && older && *newer > *older;
}

// By public ids: everybody can read this list, and a device's own id opens its account.
bool IsExempt(const std::vector<std::string>& devices) {
    return std::ranges::count(devices, PublicId(engine::GetDevice().id)) > 0;
}

} // namespace

void MasterConfigHandler::CheckForceUpdateAndMaintenence(const MasterConfigResponseData::Data& aData) {
    if (aData.android_config) {
        m_update = aData.android_config->fu_config.value_or(FuConfig{});
        m_maintenance = aData.android_config->sum_config.value_or(SumConfig{});
    }
    const UpdateStatus status = GetUpdateStatus();
    isForceUpdateEnabled = status != UpdateStatus::NoUpdate;
    isUpdateSkippable = status == UpdateStatus::SoftUpdate;
}

UpdateStatus MasterConfigHandler::GetUpdateStatus() const {
    const std::string& installed = engine::GetAppInfo().version;
    if (!IsNewer(m_update.current_version, installed)) return UpdateStatus::NoUpdate;
    if (IsExempt(m_update.device_ids)) return UpdateStatus::SoftUpdate;
    const bool isTooOld = IsNewer(m_update.last_fu_version, installed);
    return m_update.is_force_update || isTooOld ? UpdateStatus::ForceUpdate : UpdateStatus::SoftUpdate;
}

SystemMaintenanceStatus MasterConfigHandler::GetSystemMaintenanceStatus() const {
    const bool isClosed = m_maintenance.is_sum && !IsExempt(m_maintenance.device_ids);
    return isClosed ? SystemMaintenanceStatus::UnderMaintenance : SystemMaintenanceStatus::NotUnderMaintenance;
}

} // namespace OzyX
