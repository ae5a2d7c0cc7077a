#include "SoundLibrary.h"

#include "ReadSoundFile.h"
#include "SuperstarLines.h"
#include "engine/audio/Audio.h"
#include "synthesis/Synth.h"

#include <cstring>
#include <filesystem>
#include <optional>
#include <set>

using namespace engine;

namespace {

constexpr std::string_view Line = "say: ";
const std::string Announcer = "announcer";

// Differs between builds: a changed synthesis must not play yesterday's sounds.
std::string BuildStamp() {
    std::error_code error;
    return std::to_string(std::filesystem::last_write_time("/proc/self/exe", error).time_since_epoch().count());
}

// Kept sounds take some 60 MB. On a disk that is nearly full the saved game needs the room more.
constexpr std::uintmax_t LeftToOthers = 100'000'000;

struct Header {
    std::int32_t rate, channels;
    std::int64_t values;
};

std::string Pack(const SoundSamples& samples) {
    const Header header{samples.rate, samples.channels, std::ssize(samples.samples)};
    std::string bytes(reinterpret_cast<const char*>(&header), sizeof header);
    bytes.append(reinterpret_cast<const char*>(samples.samples.data()), samples.samples.size() * sizeof(std::int16_t));
    return bytes;
}

// None for a file that is damaged: the sound is made anew.
std::optional<SoundSamples> Unpack(const std::string& bytes) {
    Header header{};
    if (bytes.size() < sizeof header) return {};
    std::memcpy(&header, bytes.data(), sizeof header);
    const std::size_t values = (bytes.size() - sizeof header) / sizeof(std::int16_t);
    if (header.values != static_cast<std::int64_t>(values) || header.rate <= 0 || header.channels < 1 ||
        header.channels > 2)
        return {};
    SoundSamples samples{header.rate, header.channels, std::vector<std::int16_t>(values), 0};
    std::memcpy(samples.samples.data(), bytes.data() + sizeof header, values * sizeof(std::int16_t));
    return samples;
}

} // namespace

SoundLibrary& SoundLibrary::Get() {
    static SoundLibrary library;
    return library;
}

SoundLibrary::SoundLibrary()
    : m_events(ReadSoundFile<Table<SoundEvent>>("events.json")), m_folder(DataFolder() + "sounds/") {
    SuperstarLines::Get().AddEvents(m_events, SoundEvent(m_events["event:/Commentary Events/RaceStart"]));
    for (const char* file : {"effects.json", "instruments.json"})
        for (auto& [name, recipe] : ReadSoundFile<Table<Recipe>>(file)) {
            if (m_recipes.Has(name)) LogError("Two recipes in assets/sounds are called " + name);
            m_recipes[name] = std::move(recipe);
        }
    for (const std::string& file : ListFiles(SoundFolder() + "music", ".json"))
        AddSong(file.substr(0, file.rfind('.')));
    for (auto& [path, event] : m_events) event.seconds = LongestOf(event);
}

// Also finds misspelt names at the start, not when a sound is missing in a race.
float SoundLibrary::LongestOf(const SoundEvent& event) const {
    std::vector<std::string> names = event.samples;
    for (const SoundLayer& layer : event.layers) names.insert(names.end(), layer.samples.begin(), layer.samples.end());
    double seconds = 0;
    for (const std::string& name : names) {
        if (m_scores.Has(name)) continue;
        try {
            seconds = std::max(seconds, SecondsOf(Find(name).recipe));
        } catch (const std::exception&) {
            LogError("Nothing in assets/sounds is called " + name);
        }
    }
    return static_cast<float>(seconds);
}

void SoundLibrary::AddSong(const std::string& name) {
    const auto keysOf = [this](const std::string& instrument) -> const std::vector<int>& {
        return m_recipes.At(instrument).notes;
    };
    try {
        for (auto& [part, score] : Arrange(ReadSoundFile<Song>("music/" + name + ".json"), keysOf))
            m_scores[name + "/" + part] = std::move(score);
    } catch (const std::exception& error) {
        LogError("The song " + name + " cannot be played: " + error.what());
    }
}

void SoundLibrary::Register() {
    static bool isRegistered = false;
    if (std::exchange(isRegistered, true)) return;
    Audio& audio = Audio::Get();
    for (const auto& [name, score] : m_scores) audio.AddScore(name, score);
    for (const auto& [path, event] : m_events) audio.AddEvent(path, event);
    audio.SetSampleSource([this](const std::string& name) { return ReadOrMake(name); });
    if (audio.IsSilent() || !ForgetOldSounds()) return;
    std::set<std::string> banks;
    for (const auto& [path, event] : m_events) banks.insert(event.bank);
    for (const auto& [shortName, spoken] : SuperstarLines::Get().names) banks.erase(SuperstarLines::BankOf(shortName));
    for (const std::string& bank : banks) audio.MakeAhead(bank);
}

bool SoundLibrary::ForgetOldSounds() const {
    if (ReadFile(m_folder + "build") == BuildStamp()) return false;
    for (const std::string& file : ListFiles(m_folder)) DeleteFile(m_folder + file);
    WriteFile(m_folder + "build", BuildStamp());
    return true;
}

SoundLibrary::Order SoundLibrary::Find(const std::string& name) const {
    if (name.starts_with(Line)) {
        Order order{m_recipes.At(Announcer)};
        order.recipe.tones.at(0).text = name.substr(Line.size());
        return order;
    }
    if (const std::size_t at = name.find('@'); at != std::string::npos)
        return {m_recipes.At(name.substr(0, at)), NoteFrequency(std::stoi(name.substr(at + 1)))};
    const Recipe* own = m_recipes.Find(name);
    return {own ? *own : m_recipes.At(name.substr(0, name.find_last_not_of("0123456789") + 1))};
}

SoundSamples SoundLibrary::Make(const std::string& name) const {
    const Order order = Find(name);
    return MakeSound(order.recipe, name, order.note);
}

SoundSamples SoundLibrary::ReadOrMake(const std::string& name) const {
    const std::string file = m_folder + std::to_string(std::hash<std::string>{}(name + ToJson(Find(name).recipe)));
    if (auto kept = Unpack(ReadFile(file))) return *std::move(kept);
    SoundSamples samples = Make(name);
    if (HasRoom(m_folder, LeftToOthers)) WriteFile(file, Pack(samples));
    return samples;
}
