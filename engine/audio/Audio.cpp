#include "Audio.h"

#include "Mixer.h"
#include "SampleStore.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <random>

namespace engine {

namespace {

constexpr float FastestMove = 150; // metres a second; anything faster was teleported
constexpr float VelocityBlend = 0.25f;
constexpr float SilentSeconds = 0.1f; // between looks at sounds that nobody hears
using Clock = std::chrono::steady_clock;
constexpr std::chrono::seconds ShortestWait{1}, LongestWait{60}; // for a device that went away

struct Follower {
    Ref<const Object> object;
    bool hasDoppler = false, isNew = true;
};

} // namespace

struct Audio::Inner {
    mutable std::mutex mutex; // guards the mixer, which the device's thread runs
    Mixer mixer;
    SDL_AudioDeviceID device = 0;
    std::string driver;
    bool isLost = false;     // the device went away; one that nobody hears stands in
    Clock::time_point askAt; // for the lost one
    std::chrono::seconds wait = ShortestWait;
    bool isSilent = true;
    float unheard = 0; // seconds since the last of these looks
    Block block{};     // of which `taken` values were handed out
    std::size_t taken = std::tuple_size_v<Block>;

    SampleStore store;
    std::map<std::string, std::shared_ptr<const Score>> scores;
    std::map<std::string, std::shared_ptr<const SoundEvent>> events;
    struct Bank {
        int count = 0, sampleCount = 0; // how often it was loaded, and how often with samples
    };
    std::map<std::string, Bank> banks;
    std::map<SoundInstance, Follower> followers;
    Ref<const Object> ear, nearness;
    SoundInstance last = 0;
    std::minstd_rand chance; // its own: whether there is sound must not change a race
    std::map<const SoundLayer*, std::size_t> lastChoices;
    std::map<const SoundEvent*, SoundInstance> begun; // in this frame

    template <class Visit>
    void ForSamples(const SoundEvent& event, Visit visit) const {
        for (const SoundLayer& layer : event.layers)
            for (const std::string& name : layer.samples) {
                const auto score = scores.find(name);
                if (score == scores.end()) visit(name);
                else std::ranges::for_each(score->second->samples, visit);
            }
    }
    void NeedSamples(const SoundEvent& event) {
        ForSamples(event, [this](const std::string& name) { store.Need(name); });
    }
    bool IsThere(const SoundEvent& event) {
        if (event.bank.empty()) return true;
        const Bank& bank = banks[event.bank];
        if (bank.count > 0 && bank.sampleCount == 0) NeedBank(event.bank);
        return bank.count > 0;
    }
    void NeedBank(const std::string& name) {
        ++banks[name].sampleCount;
        for (const auto& [path, event] : events)
            if (event->bank == name) NeedSamples(*event);
    }

    Sound* Find(SoundInstance id) {
        const auto found = mixer.m_sounds.find(id);
        return found == mixer.m_sounds.end() || found->second.IsOver() ? nullptr : &found->second;
    }
    void Mix(std::span<float> stereo) {
        for (float& value : stereo) {
            if (taken == block.size()) mixer.Mix(block), taken = 0;
            value = block[taken++];
        }
    }

    bool OpenDevice();
    void KeepDevice();
    const std::string& Choose(const SoundLayer& layer);
    std::unique_ptr<Voice> MakeVoice(const std::string& name, bool isLooping) const;
    bool IsCopy(SoundInstance id, const Sound& sound);
    void Begin(Sound& sound);
    void Follow(float seconds);
    static void Feed(void* inner, std::uint8_t* bytes, int count);
};

Audio::Audio() : m_inner(std::make_unique<Inner>()) {}
Audio::~Audio() { Close(); }

Audio& Audio::Get() {
    static Audio audio;
    return audio;
}

void Audio::Inner::Feed(void* inner, std::uint8_t* bytes, int count) {
    Inner& self = *static_cast<Inner*>(inner);
    const std::lock_guard lock(self.mutex);
    self.Mix({reinterpret_cast<float*>(bytes), static_cast<std::size_t>(count) / sizeof(float)});
}

bool Audio::Inner::OpenDevice() {
    SDL_AudioSpec wanted{};
    wanted.freq = SoundRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.callback = &Inner::Feed;
    wanted.userdata = this;
    device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (device) SDL_PauseAudioDevice(device, 0);
    return device != 0;
}

// Sound servers are started anew, and cards are pulled out. The driver has to begin again, too, to see the next one.
void Audio::Inner::KeepDevice() {
    if (!device) return;
    if (!isLost && SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_STOPPED) {
        LogInfo("The sound device is gone; the game looks for it again and again.");
        isLost = true;
        wait = ShortestWait;
        askAt = Clock::now() + wait;
    }
    if (!isLost || Clock::now() < askAt) return;
    isLost = SDL_AudioInit(driver.c_str()) != 0 || !OpenDevice();
    if (isLost && SDL_AudioInit("dummy") == 0) OpenDevice();
    wait = std::min(2 * wait, LongestWait); // each look takes a moment
    askAt = Clock::now() + wait;
}

void Audio::Open(bool isSilent) {
    Close();
    if (isSilent) return;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0 || !m_inner->OpenDevice())
        return LogInfo("The game goes on without sound: " + std::string(SDL_GetError()));
    m_inner->driver = SDL_GetCurrentAudioDriver();
    m_inner->isLost = false;
    m_inner->isSilent = false;
    m_inner->store.Start();
}

void Audio::OpenInMemory() {
    Close();
    m_inner->isSilent = false;
    m_inner->store.Start();
}

void Audio::Close() {
    if (m_inner->device) {
        SDL_CloseAudioDevice(m_inner->device);
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    m_inner->device = 0;
    m_inner->isSilent = true;
    m_inner->store.Stop();
    m_inner->followers.clear();
    m_inner->mixer.Clear(); // else all would go on when it is opened again
    m_inner->taken = m_inner->block.size();
}

bool Audio::IsSilent() const { return m_inner->isSilent; }

void Audio::Inner::Follow(float seconds) {
    for (auto& [id, follower] : followers) {
        Sound* sound = Find(id);
        if (!sound || !follower.object) continue;
        const Vec3 position = follower.object->GetDrawnPose().position;
        const Vec3 velocity = seconds > 0 ? (position - sound->position) / seconds : Vec3(0);
        const bool isMoving =
            !std::exchange(follower.isNew, false) && glm::dot(velocity, velocity) < FastestMove * FastestMove;
        if (follower.hasDoppler && isMoving) sound->velocity = Lerp(sound->velocity, velocity, VelocityBlend);
        sound->position = position;
    }
    std::erase_if(followers, [this](const auto& entry) {
        Sound* sound = Find(entry.first);
        if (sound && entry.second.object) return false;
        if (sound) sound->velocity = Vec3(0);
        return true;
    });
}

void Audio::Update(float seconds) {
    m_inner->KeepDevice();
    m_inner->store.Collect();
    m_inner->begun.clear();
    const std::lock_guard lock(m_inner->mutex);
    if (!m_inner->isSilent) m_inner->Follow(seconds);
    else if ((m_inner->unheard += seconds) < SilentSeconds) return;
    else seconds = std::exchange(m_inner->unheard, 0.0f);
    auto& sounds = m_inner->mixer.m_sounds;
    for (auto next = sounds.begin(); next != sounds.end();) {
        Sound& sound = next->second;
        if (m_inner->isSilent) m_inner->mixer.Skip(sound, seconds);
        if (sound.state == Sound::State::Waiting) m_inner->Begin(sound);
        next = sound.IsOver() ? sounds.erase(next) : std::next(next);
    }
}

void Audio::SetSampleSource(std::function<SoundSamples(const std::string&)> source) {
    m_inner->store.Stop();
    m_inner->store.SetSource(std::move(source));
    if (!m_inner->isSilent) m_inner->store.Start();
}

void Audio::MakeAhead(const std::string& bank) {
    for (const auto& [path, event] : m_inner->events)
        if (event->bank == bank)
            m_inner->ForSamples(*event, [this](const std::string& name) { m_inner->store.MakeAhead(name); });
}

void Audio::AddSamples(const std::string& name, SoundSamples samples) { m_inner->store.Add(name, std::move(samples)); }
void Audio::AddScore(const std::string& name, Score score) {
    m_inner->scores[name] = std::make_shared<const Score>(std::move(score));
}

void Audio::AddEvent(const std::string& path, SoundEvent event) {
    if (!event.samples.empty()) {
        SoundLayer& layer = event.layers.emplace_back();
        layer.samples = std::move(event.samples);
    }
    if (event.bank.empty()) m_inner->NeedSamples(event);
    m_inner->events[path] = std::make_shared<const SoundEvent>(std::move(event));
}

bool Audio::HasEvent(const std::string& path) const { return m_inner->events.contains(path); }

SoundInstance Audio::Create(const std::string& path) {
    if (path.empty()) return 0;
    const auto found = m_inner->events.find(path);
    if (found == m_inner->events.end() || !m_inner->IsThere(*found->second)) {
        LogOnce("No loaded sound is called " + path);
        return 0;
    }
    Sound sound;
    sound.event = found->second;
    for (const auto& [name, parameter] : sound.event->parameters)
        sound.parameters.push_back({parameter.value, parameter.value});
    const std::lock_guard lock(m_inner->mutex);
    sound.bus = &m_inner->mixer.GetBus(sound.event->bus);
    m_inner->mixer.m_sounds.emplace(++m_inner->last, std::move(sound));
    return m_inner->last;
}

// At random, but never the same twice in a row.
const std::string& Audio::Inner::Choose(const SoundLayer& layer) {
    std::size_t& last = lastChoices.try_emplace(&layer, layer.samples.size()).first->second;
    std::size_t choice = chance() % layer.samples.size();
    if (choice == last) choice = (choice + 1) % layer.samples.size();
    return layer.samples[last = choice];
}

std::unique_ptr<Voice> Audio::Inner::MakeVoice(const std::string& name, bool isLooping) const {
    const auto score = scores.find(name);
    if (score == scores.end()) {
        auto samples = store.Find(name);
        return samples ? std::make_unique<SampleVoice>(std::move(samples), isLooping) : nullptr;
    }
    ScoreVoice::Instruments instruments;
    for (const std::string& instrument : score->second->samples)
        if (!instruments.emplace_back(store.Find(instrument))) return nullptr;
    return std::make_unique<ScoreVoice>(score->second, std::move(instruments), isLooping);
}

// Waits until all layers are there, so that they begin together. A short sound that would come too late is
// left out.
void Audio::Inner::Begin(Sound& sound) {
    const SoundEvent& event = *sound.event;
    for (const SoundLayer& layer : event.layers) {
        if (layer.samples.empty() || isSilent) continue;
        if (auto voice = MakeVoice(Choose(layer), event.isLooping)) sound.layers.push_back({std::move(voice), &layer});
        else if (event.isLooping || sound.secondsLeft > 0) return sound.layers.clear();
    }
    sound.secondsLeft = sound.layers.empty() ? event.seconds : 0;
    sound.state = Sound::State::Playing;
}

// Six cards that appear together would only be six times as loud as one.
bool Audio::Inner::IsCopy(SoundInstance id, const Sound& sound) {
    const SoundEvent& event = *sound.event;
    if (event.isLooping || (event.is3D && sound.hasPlace)) return false;
    SoundInstance& first = begun.try_emplace(&event, id).first->second;
    const Sound* other = first == id ? nullptr : Find(first);
    if (other && other->state != Sound::State::Stopped) return true;
    first = id;
    return false;
}

void Audio::Start(SoundInstance id) {
    const std::lock_guard lock(m_inner->mutex);
    Sound* sound = m_inner->Find(id);
    if (!sound) return;
    m_inner->mixer.Cut(*sound);
    if (m_inner->mixer.m_isPaused) {
        sound->hold = 1;
        sound->state = Sound::State::Stopped;
        if (!sound->event->isLooping) return; // or all that were missed would be heard at once
    }
    sound->fade = sound->event->fadeIn > 0 ? 0 : 1;
    const float spread = sound->event->pitchSpread;
    sound->pitch = 1 + spread * (static_cast<float>(m_inner->chance() % 2001) / 1000 - 1);
    const bool isCopy = m_inner->IsCopy(id, *sound); // it only counts as playing
    sound->state = isCopy ? Sound::State::Playing : Sound::State::Waiting;
    sound->secondsLeft = isCopy ? sound->event->seconds : sound->event->patience;
    if (!isCopy) m_inner->Begin(*sound);
}

void Audio::Stop(SoundInstance id, bool fadesOut) {
    const std::lock_guard lock(m_inner->mutex);
    Sound* sound = m_inner->Find(id);
    if (!sound || sound->state == Sound::State::Stopped) return;
    if (fadesOut && sound->state != Sound::State::Waiting) {
        sound->state = Sound::State::FadingOut;
    } else {
        m_inner->mixer.Cut(*sound);
        sound->state = Sound::State::Stopped;
    }
}

void Audio::Release(SoundInstance id) {
    const std::lock_guard lock(m_inner->mutex);
    if (Sound* sound = m_inner->Find(id)) sound->isReleased = true;
}

void Audio::SetPaused(SoundInstance id, bool isPaused) {
    const std::lock_guard lock(m_inner->mutex);
    if (Sound* sound = m_inner->Find(id)) sound->isPaused = isPaused;
}

namespace {
Sound::Parameter* FindParameter(Sound* sound, const std::string& name) {
    if (!sound) return nullptr;
    const auto& known = sound->event->parameters;
    const auto found = std::ranges::find(known, name, [](const auto& entry) { return entry.first; });
    return found == known.end() ? nullptr : &sound->parameters[static_cast<std::size_t>(found - known.begin())];
}
} // namespace

void Audio::SetParameter(SoundInstance id, const std::string& name, float value, bool isAtOnce) {
    const std::lock_guard lock(m_inner->mutex);
    Sound::Parameter* parameter = FindParameter(m_inner->Find(id), name);
    if (!parameter) return;
    parameter->target = value;
    if (isAtOnce) parameter->value = value;
}

float Audio::GetParameter(SoundInstance id, const std::string& name) const {
    const std::lock_guard lock(m_inner->mutex);
    const Sound::Parameter* parameter = FindParameter(m_inner->Find(id), name);
    return parameter ? parameter->target : 0;
}

void Audio::SetVolume(SoundInstance id, float volume) {
    const std::lock_guard lock(m_inner->mutex);
    if (Sound* sound = m_inner->Find(id)) sound->volume = std::max(0.0f, volume);
}

void Audio::SetPosition(SoundInstance id, Vec3 position) {
    const std::lock_guard lock(m_inner->mutex);
    Sound* sound = m_inner->Find(id);
    if (!sound) return;
    sound->position = position;
    sound->hasPlace = true;
}

void Audio::Attach(SoundInstance id, const Object* object, bool hasDoppler) {
    if (!object) return;
    SetPosition(id, object->GetDrawnPose().position);
    if (!m_inner->isSilent && IsValid(id)) m_inner->followers[id] = {object, hasDoppler};
}

void Audio::Detach(SoundInstance id) {
    m_inner->followers.erase(id);
    const std::lock_guard lock(m_inner->mutex);
    if (Sound* sound = m_inner->Find(id)) sound->velocity = Vec3(0);
}

bool Audio::IsPlaying(SoundInstance id) const {
    const std::lock_guard lock(m_inner->mutex);
    const Sound* sound = m_inner->Find(id);
    return sound && sound->state != Sound::State::Stopped;
}

bool Audio::IsValid(SoundInstance id) const {
    const std::lock_guard lock(m_inner->mutex);
    return m_inner->Find(id) != nullptr;
}

bool Audio::IsLooping(SoundInstance id) const {
    const std::lock_guard lock(m_inner->mutex);
    const Sound* sound = m_inner->Find(id);
    return sound && sound->event->isLooping;
}

SoundInstance Audio::PlayOneShot(const std::string& path, const Object* at, bool hasDoppler) {
    const SoundInstance sound = Create(path);
    Attach(sound, at, hasDoppler);
    Start(sound);
    Release(sound);
    return sound;
}

void Audio::SetBusVolume(const std::string& bus, float volume) {
    const std::lock_guard lock(m_inner->mutex);
    m_inner->mixer.GetBus(bus).volume = volume;
}

float Audio::GetBusVolume(const std::string& bus) const {
    const std::lock_guard lock(m_inner->mutex);
    return m_inner->mixer.GetBus(bus).volume;
}

void Audio::PauseAll(bool isPaused) {
    const std::lock_guard lock(m_inner->mutex);
    m_inner->mixer.m_isPaused = isPaused;
}

void Audio::MuteAll(bool isMuted) {
    const std::lock_guard lock(m_inner->mutex);
    m_inner->mixer.m_isMuted = isMuted;
}

bool Audio::LoadBank(const std::string& bank, bool withSamples) {
    if (std::ranges::none_of(m_inner->events, [&](const auto& entry) { return entry.second->bank == bank; }))
        return false;
    ++m_inner->banks[bank].count;
    if (withSamples) m_inner->NeedBank(bank);
    return true;
}

void Audio::UnloadBank(const std::string& name) {
    Inner::Bank& bank = m_inner->banks[name];
    if (bank.count == 0 || --bank.count > 0) return;
    for (; bank.sampleCount > 0; --bank.sampleCount)
        for (const auto& [path, event] : m_inner->events)
            if (event->bank == name)
                m_inner->ForSamples(*event, [this](const std::string& sample) { m_inner->store.Leave(sample); });
}

int Audio::GetBankCount(const std::string& bank) const { return m_inner->banks[bank].count; }

bool Audio::IsLoading() const { return m_inner->store.IsLoading(); }
bool Audio::IsMaking() const { return m_inner->store.IsMaking(); }
void Audio::WaitForBanks(double mostSeconds) { m_inner->store.Wait(mostSeconds); }

void Audio::SetListener(const Pose& pose, Vec3 velocity) {
    const Object *ear = m_inner->ear, *nearness = m_inner->nearness;
    const std::lock_guard lock(m_inner->mutex);
    Mixer& mixer = m_inner->mixer;
    mixer.m_ear = ear ? ear->GetDrawnPose() : pose;
    mixer.m_earVelocity = ear ? Vec3(0) : velocity;
    mixer.m_nearness = nearness ? nearness->GetDrawnPose().position : mixer.m_ear.position;
}

void Audio::ListenAt(const Object* ear, const Object* nearness) {
    m_inner->ear = ear;
    m_inner->nearness = nearness;
}

std::vector<float> Audio::Render(double seconds) {
    std::vector<float> stereo(static_cast<std::size_t>(seconds * SoundRate) * 2);
    const std::lock_guard lock(m_inner->mutex);
    m_inner->Mix(stereo);
    return stereo;
}

} // namespace engine
