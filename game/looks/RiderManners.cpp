#include "RiderManners.h"

#include "LookFile.h"
#include "RiderMesh.h"
#include "engine/text/Text.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <cmath>
#include <map>
#include <sstream>

using namespace engine;

namespace {

const Vec3 X(1, 0, 0), Y(0, 1, 0), Z(0, 0, 1);
constexpr float Home = 0.4f; // seconds back to rest

// How a pose differs from standing still. Right, up and forward; metres and degrees of a rider of plain size.
struct StandRecord {
    std::string like, left, right; // hands: see TakeHand
    std::optional<Vec3> hip, leftFoot, rightFoot, leftElbow, rightElbow;
    std::optional<Vec3> spine, head; // bends to the right, forward, turned to the right; looks right, up, tips right
    std::optional<RiderFace> face;
    std::string fingers; // "Fist Point": left and right
    FIELDS(like, left, right, hip, leftFoot, rightFoot, leftElbow, rightElbow, spine, head, face, fingers)
};
struct MannersFile {
    Table<StandRecord> poses;
    Table<Table<std::string>> riders; // by manner: "kissArm .4, kissArm .8"
    FIELDS(poses, riders)
};

struct Stand {
    enum class At { Arm, Body, Lean };
    struct Hand {
        At at = At::Arm;
        Vec3 place{0.16f, -0.96f, 0.10f}, elbow{1, -0.2f, -0.6f};
        RiderHand fingers = RiderHand::Fist;
    };
    std::array<Hand, 2> hands{};
    std::array<Vec3, 2> feet{Vec3(0), Vec3(0)};
    Vec3 hip{0}, spine{0}, head{0};
    RiderFace face = RiderFace::Calm;
};
struct Key {
    float time;
    const Stand* stand;
};
struct Manner {
    std::vector<Key> keys;
    float seconds = 0;
};

// "lean"; "arm x y z" in lengths of the arm from its shoulder; "on x y z" in metres from the hips, where x counts from
// the body's side and z from its front, so that it touches thin and thick ones alike. x is outward.
void TakeHand(const std::string& text, Stand::Hand& hand) {
    if (text.empty()) return;
    std::istringstream words(text);
    std::string at;
    words >> at;
    if (at != "lean" && at != "arm" && at != "on") throw std::runtime_error("assets/looks/manners: no hand is " + text);
    hand.at = at == "lean" ? Stand::At::Lean : at == "arm" ? Stand::At::Arm : Stand::At::Body;
    words >> hand.place.x >> hand.place.y >> hand.place.z;
}

class Manners {
public:
    Manners() {
        const auto file = ReadGameFile<MannersFile>("assets/looks/manners.json");
        for (const auto& [name, record] : file.poses) m_stands[name] = Read(record);
        for (const auto& [name, lines] : file.riders)
            for (const auto& [manner, keys] : lines) {
                const auto known = FromName<RiderManner>(manner);
                if (!known) throw std::runtime_error("assets/looks/manners: nobody does " + manner);
                m_manners[name][*known] = ReadKeys(keys);
            }
    }
    const Manner& Find(const std::string& superstar, RiderManner manner) const {
        for (const std::string& name : {superstar, std::string("DEFAULT")})
            if (const auto rider = m_manners.find(name); rider != m_manners.end())
                if (const auto found = rider->second.find(manner); found != rider->second.end()) return found->second;
        throw std::runtime_error("assets/looks/manners: DEFAULT has no " + std::string(ToName(manner)));
    }

private:
    const Stand& FindStand(const std::string& name) const {
        const auto found = m_stands.find(name);
        if (found == m_stands.end()) throw std::runtime_error("assets/looks/manners: no pose " + name);
        return found->second;
    }
    Stand Read(const StandRecord& record) const {
        Stand stand = record.like.empty() ? Stand{} : FindStand(record.like);
        Take(record.hip, stand.hip);
        Take(record.spine, stand.spine);
        Take(record.head, stand.head);
        const std::string* hands[] = {&record.left, &record.right};
        const std::optional<Vec3>*elbows[] = {&record.leftElbow, &record.rightElbow},
              *feet[] = {&record.leftFoot, &record.rightFoot};
        std::istringstream fingers(record.fingers);
        for (std::size_t i = 0; i < 2; ++i) {
            TakeHand(*hands[i], stand.hands[i]);
            Take(*elbows[i], stand.hands[i].elbow);
            Take(*feet[i], stand.feet[i]);
            if (std::string shape; fingers >> shape)
                stand.hands[i].fingers = FromName<RiderHand>(shape).value_or(RiderHand::Fist);
        }
        Take(record.face, stand.face);
        return stand;
    }
    Manner ReadKeys(const std::string& text) const {
        Manner manner;
        for (const std::string& part : SplitText(text, ',')) {
            std::istringstream words(part);
            std::string pose;
            float seconds = 0;
            words >> pose >> seconds;
            manner.seconds += seconds;
            manner.keys.push_back({manner.seconds, &FindStand(pose)});
        }
        return manner;
    }

    std::map<std::string, Stand> m_stands;
    std::map<std::string, std::map<RiderManner, Manner>> m_manners;
};

const Manners& Get() {
    static const Manners manners;
    return manners;
}

// Swings hands about their shoulders, not through the chest.
RiderPose Swing(const std::string& superstar, const RiderPose& from, const RiderPose& to, float part) {
    RiderPose pose = Blend(from, to, part);
    const RiderTrunk first = TrunkOf(superstar, from), last = TrunkOf(superstar, to), now = TrunkOf(superstar, pose);
    for (std::size_t i = 0; i < 2; ++i)
        pose.hand[i] =
            now.shoulder[i] + Slerp(from.hand[i] - first.shoulder[i], to.hand[i] - last.shoulder[i], Clamp01(part));
    return pose;
}

RiderPose Shape(const RiderActor& actor, const Stand& stand, double time) {
    const RiderBuild build = BuildOf(FindRiderLook(actor.superstar));
    const auto wave = [time](double pace) { return static_cast<float>(std::sin(time * pace)); };
    const float size = build.size, breath = wave(1.9), sway = wave(0.7);
    RiderPose pose = RiderPoses::Standing(actor.superstar);
    pose.hip += (stand.hip + Vec3(0.030f + 0.010f * sway, 0.004f * breath, 0)) * size;
    pose.spine =
        AngleAxis(-stand.spine.x + 1.5f + 0.7f * sway, Z) * AngleAxis(stand.spine.y - 1.5f - 0.9f * breath, X) * Y;
    pose.twist = -glm::radians(stand.spine.z);
    pose.turn = pose.twist * 0.4f;
    const Quat nod = AngleAxis(stand.head.x + 4 * wave(0.37), Y) * AngleAxis(-stand.head.y + breath, X);
    pose.look = nod * Z;
    pose.crown = nod * AngleAxis(-stand.head.z, Z) * Y - Y;
    for (std::size_t i = 0; i < 2; ++i) pose.foot[i] += stand.feet[i] * size;
    const RiderTrunk trunk = TrunkOf(actor.superstar, pose);
    for (std::size_t i = 0; i < 2; ++i) {
        const Stand::Hand& hand = stand.hands[i];
        const Vec3 mirror(i ? 1 : -1, 1, 1);
        pose.elbow[i] = trunk.chest.rotation * (hand.elbow * mirror);
        if (hand.at == Stand::At::Arm) {
            pose.hand[i] = trunk.shoulder[i] + trunk.chest.rotation * (hand.place * mirror) * trunk.arm;
        } else if (hand.at == Stand::At::Lean && actor.hold) {
            pose.hand[i] = *actor.hold + Vec3(0, 0.05f, 0);
            pose.elbow[i] = {mirror.x * 0.3f, -1, -0.3f};
        } else {
            const Vec3 place = hand.at == Stand::At::Lean ? Vec3(0.04f, 0.05f, -0.10f) : hand.place;
            const Vec3 skin(0.13f * build.waist + 0.02f, 0, 0.11f * std::max(build.waist, build.chest * 0.9f));
            pose.hand[i] = trunk.chest.ToWorld((place + skin) * mirror * size);
            if (hand.at == Stand::At::Lean) pose.elbow[i] = trunk.chest.rotation * (Vec3(1, 0, -0.4f) * mirror);
        }
    }
    return pose;
}

} // namespace

float RiderActor::GetSeconds(RiderManner manner) const {
    return manner <= RiderManner::Idle ? 0 : Get().Find(superstar, manner).seconds + Home;
}

RiderActing RiderActor::Act(RiderManner manner, float since, double time) const {
    const Stand& rest = *Get().Find(superstar, manner <= RiderManner::Idle ? manner : resting).keys.front().stand;
    RiderGesture gesture{rest.face, {rest.hands[0].fingers, rest.hands[1].fingers}};
    if (const RiderFace blink = RiderPoses::Idle(time).face; blink != RiderFace::Calm) gesture.face = blink;
    if (manner <= RiderManner::Idle) return {Shape(*this, rest, time), gesture};

    const Manner& wanted = Get().Find(superstar, manner);
    const auto next = std::ranges::upper_bound(wanted.keys, since, {}, &Key::time);
    const bool isFirst = next == wanted.keys.begin(), isLast = next == wanted.keys.end();
    const Stand &from = isFirst ? rest : *std::prev(next)->stand, &to = isLast ? rest : *next->stand;
    const float start = isFirst ? 0 : std::prev(next)->time, end = isLast ? wanted.seconds + Home : next->time;
    const float part = Clamp01(MapRange(since, start, end, 0, 1)), soft = part * part * (3 - 2 * part);
    const Stand& shown = part < 0.4f ? from : to; // faces are ahead of hands
    if (&shown != &rest) gesture = {shown.face, {shown.hands[0].fingers, shown.hands[1].fingers}};
    return {Swing(superstar, Shape(*this, from, time), Shape(*this, to, time), soft), gesture};
}
