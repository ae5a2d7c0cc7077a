/*
 * Answers for a social network from local data. The person is the machine's user unless the
 * settings name another, profile and friends are given as JSON, and pictures are drawn from a hash
 * of the id. LogIn, Ask and Share answer through AnswerLater, and the outcome is read from the
 * settings only when the answer falls due. A successful login stores the person's id in the
 * preferences; being logged in means that this id is there, and GetToken signs it.
 */
#include "SocialNetwork.h"

#include "Device.h"
#include "OutsideServices.h"
#include "SocialToken.h"
#include "StandIn.h"
#include "engine/core/Json.h"
#include "engine/core/PerRun.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Settings.h"
#include "engine/text/Text.h"

#include <algorithm>
#include <cmath>
#include <pwd.h>
#include <unistd.h>

namespace engine {

namespace {

constexpr const char* Session = "SocialNetworkSession"; // who is logged in
constexpr const char* Service = "social";

struct Person {
    std::string id, name;
    FIELDS(id, name)
};

struct SocialNetworkSettings {
    ServiceAnswer answer = ServiceAnswer::Accept;
    float seconds = 0;
    std::string key;
    std::string id, name; // empty: whoever uses this machine
    std::vector<Person> friends;
    FIELDS(answer, seconds, key, id, name, friends)
};

SocialNetworkSettings Read() { return LoadSettings<SocialNetworkSettings>("SocialNetwork"); }

// The machine's user, with the same id for all his installations.
Person FindUser() {
    const passwd* user = getpwuid(getuid());
    // getpwuid gives null for a user number without an account, hence the fixed name.
    const std::string login = user ? user->pw_name : "rider";
    // The gecos field holds several entries parted by commas, the full name first. Where that is
    // empty, the login serves as the name.
    const std::string name = user ? SplitText(user->pw_gecos, ',').front() : "";
    return {Fingerprint(GetDevice().name + "/" + login).substr(0, 16), name.empty() ? login : name};
}

Person GetPerson() {
    const SocialNetworkSettings settings = Read();
    Person person = FindUser();
    // Id and name are replaced separately, so the settings may give just one of them.
    if (!settings.id.empty()) person.id = settings.id;
    if (!settings.name.empty()) person.name = settings.name;
    return person;
}

std::string DescribeProfile() {
    const Person person = GetPerson();
    const auto space = person.name.find(' ');
    Table<std::string> profile;
    profile["id"] = person.id;
    profile["name"] = person.name;
    // Without a space, the whole name is the first name and last_name is left out. "Red Fast
    // Rider" gives "Red" and "Fast Rider".
    profile["first_name"] = person.name.substr(0, space);
    if (space != person.name.npos) profile["last_name"] = person.name.substr(space + 1);
    return ToJson(profile);
}

// Wraps the friends so that the JSON is an object with a data list, not a bare list.
struct FriendList {
    std::vector<Person> data;
    FIELDS(data)
};

// Head and shoulders; the id decides the colours.
PictureRef DrawPerson(const std::string& id, int size) {
    const auto shade = std::stoul(Fingerprint(id).substr(0, 6), nullptr, 16);
    // The mask keeps each channel at 127 or less, darker than the figure: the hash digits ff8040
    // become 7f0040.
    const std::uint32_t ground = 0xFF000000u | (static_cast<std::uint32_t>(shade) & 0x7F7F7Fu), figure = 0xFFE8E8E8u;
    std::vector<std::uint32_t> pixels;
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            const double right = (x + 0.5) / size - 0.5, down = (y + 0.5) / size;
            // Both are circles, measured in parts of the picture's size. The head ends at 0.57;
            // the body's centre lies below the lower edge, so only its top, from 0.64 down, shows
            // as shoulders.
            const bool isHead = std::hypot(right, down - 0.38) < 0.19, isBody = std::hypot(right, down - 1.02) < 0.38;
            pixels.push_back(isHead || isBody ? figure : ground);
        }
    return MakePicture(size, size, std::move(pixels));
}

int ReadWidth(const std::string& query) {
    constexpr int Usual = 50, Most = 1024;
    const std::string name = "width=";
    const auto found = query.find(name);
    // The clamp bounds the pixels that DrawPerson has to make: 5000 gives 1024, and 0 gives 1.
    return found == query.npos ? Usual : std::clamp(ParseInt(query.substr(found + name.size()), Usual), 1, Most);
}

SocialNetwork::Reply Find(const std::string& query) {
    const std::string path = query.substr(0, query.find('?')), picture = "/picture";
    if (path == "/me") return {.text = DescribeProfile()};
    if (path == "/me/friends") return {.text = ToJson(FriendList{Read().friends})};
    if (!path.ends_with(picture)) return {.error = "There is nothing at " + path + "."};
    // "/me/picture" has 11 characters; less 8 for the ending and 1 for the slash, 2 are left:
    // "me". The id need not belong to a friend to get a picture.
    const std::string id = path.substr(1, path.size() - picture.size() - 1);
    return {.picture = DrawPerson(id == "me" ? GetPerson().id : id, ReadWidth(query))};
}

SocialNetwork::Outcome GiveOutcome() {
    const ServiceAnswer answer = Read().answer;
    // Refuse sets only isCancelled, so Ask, which looks at the error alone, still answers then.
    return {answer == ServiceAnswer::Refuse, answer == ServiceAnswer::Fail ? "The network cannot be reached." : ""};
}

} // namespace

SocialNetwork& SocialNetwork::Get() { return OfThisRun<SocialNetwork>(); }

const std::string& SocialNetwork::GetKey() {
    // Chosen once per process: a second random key would not match the tokens signed with the
    // first.
    static const std::string key = [] {
        const std::string set = Read().key;
        return set.empty() ? RandomKey() : set;
    }();
    return key;
}

void SocialNetwork::Start() { m_isStarted = true; }
void SocialNetwork::TellActivation() const { OutsideServices::Get().Tell(Service, "activate"); }

void SocialNetwork::LogIn(const std::vector<std::string>& permissions, std::function<void(const Outcome&)> onAnswer) {
    OutsideServices::Get().Tell(Service, "login", {{"permissions", ToJson(permissions)}});
    AnswerLater(Read().seconds, [onAnswer = std::move(onAnswer)] {
        const Outcome outcome = GiveOutcome();
        if (!outcome.isCancelled && outcome.error.empty()) Preferences::Get().SetText(Session, GetPerson().id);
        onAnswer(outcome);
    });
}

void SocialNetwork::LogOut() { Preferences::Get().Delete(Session); }
bool SocialNetwork::IsLoggedIn() const { return !GetUserId().empty(); }
std::string SocialNetwork::GetUserId() const { return Preferences::Get().GetText(Session); }

std::string SocialNetwork::GetToken() const {
    constexpr int Days = 60;
    if (!IsLoggedIn()) return {};
    return SignSocialToken({GetUserId(), DateTime::UtcNow() + TimeSpan::FromDays(Days)}, GetKey());
}

void SocialNetwork::Ask(const std::string& query, std::function<void(const Reply&)> onAnswer) const {
    AnswerLater(Read().seconds, [query, onAnswer = std::move(onAnswer)] {
        const Outcome outcome = GiveOutcome();
        onAnswer(outcome.error.empty() ? Find(query) : Reply{.error = outcome.error});
    });
}

void SocialNetwork::Share(const Post& post, std::function<void(const Outcome&)> onAnswer) const {
    OutsideServices::Get().Tell(Service, "share", {{"to", post.to}, {"link", post.link}, {"title", post.title}});
    AnswerLater(Read().seconds, [onAnswer = std::move(onAnswer)] { onAnswer(GiveOutcome()); });
}

} // namespace engine
