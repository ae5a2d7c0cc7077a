#include "SupportLinks.h"

#include "engine/input/Input.h"
#include "engine/network/Http.h"
#include "engine/platform/Device.h"
#include "engine/storage/Settings.h"
#include "engine/text/Text.h"
#include "game/backend/BackendDataManager.h"
#include "game/records/PublicId.h"
#include "game/shell/LocalizationUtility.h"
#include "game/shell/popups/ToastMessage.h"

using namespace engine;

const SupportLinks& ReadSupportLinks() {
    static const auto links = LoadSettings<SupportLinks>("Support");
    return links;
}

// Never the id itself: whoever knows it can log in with it.
std::string WriteFeedbackAddress() {
    const Device& device = GetDevice();
    const auto& data = BackendDataManager::instance;
    const PlayerProfileAPIData player = data ? data->playerProfileData.data : PlayerProfileAPIData();
    const std::string body = "Please Write your message here"
                             "<br><br>\n\n *********DO NOT DELETE*********"
                             "<br>\n User Id: " +
                             player.username + "<br>\n UID: " + PublicId(player.id) + "<br>\n Login: Guest" +
                             "<br>\n Version: " + GetAppInfo().version + "<br>\n Platform: " + device.type +
                             "<br>\n Device: " + device.name + "<br>\n Ram: " + std::to_string(device.memoryMegabytes) +
                             "<br>\n OS: " + Lower(device.system) + "<br>\n *********DO NOT DELETE*********";
    return "mailto:" + ReadSupportLinks().mail + "?subject=" + EscapeUrl("Game Feedback") + "&body=" + EscapeUrl(body);
}

// The system does not tell whether a program came up.
void FollowLink(const std::string& address) {
    constexpr float Seconds = 4, Step = 0.01f;
    if (Input::Get().IsDoublePress()) return; // it would open two pages
    OpenAddress(address);
    const auto start = address.find_first_not_of('/', address.find(':') + 1);
    const std::string readable = address.substr(start, address.find('?') - start);
    ToastMessage::ShowMessage(
        LocalizationUtility::InsertValueInString(LocalizationUtility::GetTermValue("LINK_UNOPENED"), readable), {},
        Seconds, Step);
}
