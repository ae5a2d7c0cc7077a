// Measures the mixed sound.
#include "engine/audio/Audio.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "tests/TestFolder.h"

#include <SDL2/SDL_version.h>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <cmath>
#include <csignal>
#include <cstdlib>
#include <numbers>
#include <thread>

using namespace engine;

namespace {

// Plays sine waves through the engine's mixer, renders the result into memory and measures it. The
// fixture registers a long and a short tone, and Listen both lets sound time pass and returns
// levels, which Part compares with a single undamped loop. Update stands for a game frame: it
// takes over places and lets finished sounds go. The mixer is shared by all tests, so each one has
// to stop its sounds and give back its banks and sample source. The last two tests open it
// differently, as a silent run and on a real SDL driver.
SoundSamples Tone(float frequency, double seconds, float level = 0.25f) {
    SoundSamples tone;
    // At the usual level of 0.25 the wave peaks near 8191 of 32767, which leaves room to add
    // several tones.
    for (int i = 0; i < static_cast<int>(seconds * SoundRate); ++i)
        tone.samples.push_back(
            static_cast<std::int16_t>(32767 * level * std::sin(2 * std::numbers::pi * frequency * i / SoundRate)));
    return tone;
}

// The measurements of one rendered stretch. The peak covers both channels, the jump only the left.
struct Heard {
    float left = 0, right = 0, peak = 0, jump = 0; // levels (RMS); the largest step between two samples
};

class AudioTest : public testing::Test {
protected:
    // The output is opened before anything is added, and the reference level is measured once the
    // loop exists. The log is caught last, so messages from this setup do not count in a test.
    AudioTest() {
        m_audio.SetSampleSource({});
        m_audio.OpenInMemory();
        // 480 Hz fits whole waves into both 1 and 0.1 seconds, so a looping tone joins its own
        // start without a step.
        m_audio.AddSamples("tone", Tone(480, 1));
        m_audio.AddSamples("blip", Tone(480, 0.1));
        SoundEvent loop;
        loop.samples = {"tone"};
        loop.isLooping = true;
        Add("loop", loop);
        SoundEvent blip;
        blip.samples = {"blip"};
        Add("blip", blip);
        m_full = Listen("loop");
        SetLogOutput([this](LogLevel, const std::string& text) { m_log.push_back(text); });
    }
    // Some of these sounds have ended or were released already, which Stop and Release put up
    // with. The log output is reset because its function holds this fixture.
    ~AudioTest() override {
        for (const SoundInstance sound : m_playing) m_audio.Stop(sound, false), m_audio.Release(sound);
        m_audio.Close();
        SetLogOutput({});
    }

    void Add(const std::string& path, const SoundEvent& event) { m_audio.AddEvent(path, event); }
    // Keeps the instance in m_playing, so that the destructor ends it even when an expectation
    // fails. The short render means that a test's measurement begins 0.01 seconds into the sound.
    SoundInstance Play(const std::string& path) {
        m_playing.push_back(m_audio.Create(path));
        m_audio.Start(m_playing.back());
        Listen(0.01); // the rest of the block before
        return m_playing.back();
    }
    Heard Listen(double seconds = 0.1) {
        const std::vector<float> stereo = m_audio.Render(seconds);
        Heard heard;
        for (std::size_t i = 0; i < stereo.size(); i += 2) {
            heard.left += stereo[i] * stereo[i];
            heard.right += stereo[i + 1] * stereo[i + 1];
            heard.peak = std::max({heard.peak, std::abs(stereo[i]), std::abs(stereo[i + 1])});
            // The samples alternate between left and right, so the one before in the same channel
            // is two places back.
            if (i > 0) heard.jump = std::max(heard.jump, std::abs(stereo[i] - stereo[i - 2]));
        }
        // Each channel has half of the values, so its mean square is twice the sum divided by the
        // size.
        heard.left = std::sqrt(2 * heard.left / static_cast<float>(stereo.size()));
        heard.right = std::sqrt(2 * heard.right / static_cast<float>(stereo.size()));
        return heard;
    }
    // The level of a single event after its start.
    Heard Listen(const std::string& path) {
        const SoundInstance sound = Play(path);
        // Skips the start, so that only the steady level is measured; the render after the stop
        // clears away what is left for the next measurement.
        Listen(0.05);
        const Heard heard = Listen();
        m_audio.Stop(sound, false);
        Listen(0.05);
        return heard;
    }
    // 1 is the level of one plain loop. It looks at the left channel alone, so tests of direction
    // compare left and right themselves.
    float Part(const Heard& heard) const { return heard.left / m_full.left; }

    World m_world;
    Audio& m_audio = Audio::Get();
    Heard m_full;
    std::vector<SoundInstance> m_playing;
    std::vector<std::string> m_log;
};

TEST_F(AudioTest, BusesMultiplyDownThePath) {
    SoundEvent line;
    line.samples = {"tone"};
    line.isLooping = true;
    line.bus = "bus:/SFX_Master/Commentary_Master";
    Add("line", line);
    m_audio.SetBusVolume("bus:/SFX_Master", 0.5f);
    m_audio.SetBusVolume("bus:/SFX_Master/Commentary_Master", 0.5f);
    // The loop names no bus and still follows SFX_Master. The line lies one bus deeper and gets
    // 0.5 * 0.5 = 0.25.
    EXPECT_NEAR(Part(Listen("loop")), 0.5f, 0.01f);
    EXPECT_NEAR(Part(Listen("line")), 0.25f, 0.01f);
    m_audio.SetBusVolume("bus:/SFX_Master", 3); // kept as given, limited in the mix
    EXPECT_EQ(m_audio.GetBusVolume("bus:/SFX_Master"), 3);
    EXPECT_NEAR(Part(Listen("loop")), 1, 0.01f);
}

TEST_F(AudioTest, SnapshotLowersItsBusesWhileItRuns) {
    // The snapshot has no samples of its own; while it runs it only multiplies the level of the
    // bus it names.
    SoundEvent pause;
    pause.isLooping = true;
    pause.ducks["bus:/SFX_Master"] = 0.25f;
    pause.fadeOut = 0.1f;
    Add("snapshot:/Pause", pause);
    Play("loop");
    const SoundInstance snapshot = Play("snapshot:/Pause");
    Listen(0.5);
    EXPECT_NEAR(Part(Listen()), 0.25f, 0.01f);
    // Stopping fades for 0.1 seconds, during which the bus comes back; after that the snapshot no
    // longer counts as playing.
    m_audio.Stop(snapshot);
    Listen(0.5);
    EXPECT_NEAR(Part(Listen()), 1, 0.01f);
    EXPECT_FALSE(m_audio.IsPlaying(snapshot));
}

TEST_F(AudioTest, ParametersMoveVolumeAndPitch) {
    SoundEvent engine;
    engine.isLooping = true;
    engine.layers.resize(2);
    // Both layers play the same tone in step, so their levels add up: 1 + 0 at RPM 0 and 0 + 0.5
    // at RPM 1.
    engine.layers[0].samples = engine.layers[1].samples = {"tone"};
    engine.layers[0].volumeBy["RPM"] = {{{0, 1}, {1, 0}}};
    engine.layers[1].volumeBy["RPM"] = {{{0, 0}, {1, 0.5f}}};
    // Starts at 0 and moves by at most 2 a second, so the way to 1 takes half a second.
    engine.parameters["RPM"] = {0, 2};
    Add("engine", engine);
    const SoundInstance sound = Play("engine");
    EXPECT_NEAR(Part(Listen()), 1, 0.02f);
    m_audio.SetParameter(sound, "RPM", 1);
    // A parameter that the event does not have is ignored.
    m_audio.SetParameter(sound, "Nonsense", 1);
    // After 0.1 seconds RPM is at 0.2, where the layers give 0.8 + 0.1 = 0.9.
    EXPECT_GT(Part(Listen()), 0.7f); // on its way: half a second for the whole
    Listen(0.45);
    EXPECT_NEAR(Part(Listen()), 0.5f, 0.02f);
    // With true the value jumps; gliding back would take far longer than the 0.02 seconds given
    // here.
    m_audio.SetParameter(sound, "RPM", 0, true);
    Listen(0.02);
    EXPECT_NEAR(Part(Listen()), 1, 0.02f);
    EXPECT_EQ(m_audio.GetParameter(sound, "RPM"), 0);
}

TEST_F(AudioTest, PlacedSoundsComeFromTheirSide) {
    SoundEvent event;
    event.samples = {"tone"};
    event.isLooping = event.is3D = true;
    event.nearDistance = 5;
    event.farDistance = 100;
    Add("placed", event);
    Object& object = m_world.NewObject("bike");
    const SoundInstance sound = Play("placed");
    EXPECT_NEAR(Part(Listen()), 1, 0.02f); // without a place all around
    m_audio.Attach(sound, &object);
    // Moves the sound and turns the listener, then needs Update to pass both on to the mixer. The
    // first render lets the levels settle before the second is measured.
    const auto at = [&](Vec3 place, float turn) {
        object.m_local.position = place;
        m_audio.SetListener({{0, 0, 0}, FromEuler({0, turn, 0})}, Vec3(0));
        m_audio.Update(0.02f);
        Listen(0.02);
        return Listen();
    };
    EXPECT_GT(at({5, 0, 0}, 0).right, 4 * at({5, 0, 0}, 0).left);
    EXPECT_GT(at({5, 0, 0}, 180).left, 4 * at({5, 0, 0}, 180).right); // the listener has turned round
    const Heard ahead = at({0, 0, 20}, 0);
    EXPECT_NEAR(ahead.left, ahead.right, 0.001f);
    EXPECT_LT(ahead.left, 0.3f * m_full.left);
    // 200 lies beyond farDistance, where nothing is left to hear.
    EXPECT_LT(at({0, 0, 200}, 0).left, 1e-4f);
    Object& camera = m_world.NewObject("camera");
    camera.m_local.rotation = FromEuler({0, 180, 0});
    // The camera gives the direction and the object the distance. It replaces the listener that
    // the helper still sets: the turned camera hears x = 20 on its left although the helper passes
    // no turn.
    m_audio.ListenAt(&camera, &object); // far away, and as loud as if it were near
    const Heard near = at({20, 0, 0}, 0);
    EXPECT_GT(near.left, 4 * near.right);
    EXPECT_GT(near.left, m_full.left);
    m_audio.ListenAt(nullptr);
    // 5 is just nearDistance, so the sound must keep its full level after its object is gone.
    at({0, 0, 5}, 0);
    m_world.Destroy(&object); // the sound stays where the object was
    m_audio.Update(0.02f);
    EXPECT_NEAR(Part(Listen()), 1, 0.02f);
}

TEST_F(AudioTest, WhatPassesShiftsItsPitch) {
    SoundEvent event;
    event.samples = {"tone"};
    event.isLooping = event.is3D = true;
    // So wide that distance does not change the level while the object moves.
    event.nearDistance = 1000;
    event.farDistance = 2000;
    Add("siren", event);
    Object& object = m_world.NewObject("bike");
    // Plays two seconds and counts waves in the second one, so the count is the frequency in Hz.
    // The first second lets the pitch settle.
    const auto crossings = [&](float speed, bool hasDoppler) {
        object.m_local.position = {0, 0, 200};
        const SoundInstance sound = Play("siren");
        m_audio.Attach(sound, &object, hasDoppler);
        int count = 0;
        float last = 0;
        for (int frame = 0; frame < 100; ++frame) {
            object.m_local.position.z += speed * 0.02f;
            m_audio.Update(0.02f);
            const std::vector<float> stereo = m_audio.Render(0.02);
            for (std::size_t i = 0; i < stereo.size(); i += 2) {
                // A step from below zero to zero or above happens once in each wave.
                count += frame >= 50 && last < 0 && stereo[i] >= 0;
                last = stereo[i];
            }
        }
        m_audio.Stop(sound, false);
        return count;
    };
    EXPECT_NEAR(crossings(-34, false), 480, 2);
    // An approach at 34 against the speed of sound of 343 raises 480 to about 533; going away
    // lowers it to about 437.
    EXPECT_NEAR(crossings(-34, true), 480 * 343 / (343 - 34), 5);
    EXPECT_NEAR(crossings(34, true), 480 * 343 / (343 + 34), 5);
}

TEST_F(AudioTest, FadesAndCutsDoNotClick) {
    SoundEvent event;
    event.samples = {"tone"};
    event.isLooping = true;
    event.fadeOut = 0.2f;
    Add("fading", event);
    // The steepest step of the steady tone, with half as much again allowed. A click would be a
    // larger step.
    const float smooth = Listen("fading").jump * 1.5f;
    const SoundInstance sound = Play("fading");
    // Not a whole number of waves, so the stop falls inside one, where a plain cut would leave a
    // step.
    Listen(0.0431);
    m_audio.Stop(sound);
    // A sound that fades still counts as playing.
    EXPECT_TRUE(m_audio.IsPlaying(sound));
    const Heard fading = Listen();
    // A level falling evenly from 1 to 0.5 over the first half of the fade has an RMS of about
    // 0.76.
    EXPECT_LT(Part(fading), 0.9f);
    EXPECT_GT(Part(fading), 0.5f);
    Listen(0.15);
    EXPECT_FALSE(m_audio.IsPlaying(sound));
    EXPECT_EQ(Listen().peak, 0);
    m_audio.Start(sound);
    Listen(1.0371); // over the loop's end
    m_audio.Stop(sound, false);
    // A stop without a fade ends the instance for the caller at once, though the output still has
    // to run out smoothly.
    EXPECT_FALSE(m_audio.IsPlaying(sound));
    EXPECT_LT(fading.jump, smooth);
    EXPECT_LT(Listen().jump, smooth);
    m_audio.Start(sound);
    m_audio.SetPaused(sound, true);
    // Lets the start and the pause run out; after that there must be true silence.
    Listen();
    EXPECT_EQ(Listen().peak, 0);
    m_audio.SetPaused(sound, false);
    Listen();
    EXPECT_NEAR(Part(Listen()), 1, 0.01f);
}

TEST_F(AudioTest, ShortSoundsOfAMinimisedWindowAreNeverHeard) {
    m_audio.PauseAll(true);
    for (int i = 0; i < 10; ++i) {
        m_audio.Update(0.02f);
        // One-shots started while everything is paused must be dropped and not saved up; otherwise
        // ten of them would sound together on return. The loop below is kept and starts then.
        m_playing.push_back(m_audio.PlayOneShot("blip"));
        EXPECT_EQ(Listen(0.02).peak, 0);
    }
    const SoundInstance music = Play("loop");
    EXPECT_EQ(Listen().peak, 0);
    m_audio.PauseAll(false);
    Listen(0.05);
    // 0.05 and 0.04 seconds stay within the 0.1 of a blip, so one that had been held back would
    // still show here.
    EXPECT_NEAR(Part(Listen(0.04)), 1, 0.01f) << "nothing but the music";
    m_audio.Stop(music, false);
}

TEST_F(AudioTest, InstancesOutliveTheirRelease) {
    const SoundInstance loop = Play("loop");
    // Release gives up ownership, but a playing sound goes on and still takes a volume. Its handle
    // becomes invalid once it stops.
    m_audio.Release(loop);
    m_audio.SetVolume(loop, 0.5f);
    Listen(0.02);
    EXPECT_NEAR(Part(Listen()), 0.5f, 0.01f);
    m_audio.Stop(loop, false);
    EXPECT_FALSE(m_audio.IsValid(loop));

    const SoundInstance blip = m_audio.PlayOneShot("blip");
    EXPECT_TRUE(m_audio.IsPlaying(blip));
    // Longer than the blip; the Update after it lets the finished one-shot go.
    Listen(0.2);
    m_audio.Update(0.02f);
    // An ended sound, the null handle and a number that was never given out: each call on them
    // must do nothing and log nothing.
    for (const SoundInstance stale : {blip, SoundInstance(0), SoundInstance(1) << 60}) {
        m_audio.Start(stale), m_audio.Stop(stale), m_audio.Release(stale), m_audio.SetPaused(stale, true);
        m_audio.SetParameter(stale, "RPM", 1), m_audio.SetVolume(stale, 1), m_audio.SetPosition(stale, {});
        m_audio.Attach(stale, &m_world.NewObject("object")), m_audio.Detach(stale);
        EXPECT_FALSE(m_audio.IsValid(stale) || m_audio.IsPlaying(stale));
    }
    EXPECT_EQ(Listen().peak, 0);
    EXPECT_TRUE(m_log.empty());
    // An empty path means no sound and is no error, so it gives 0 without a message.
    EXPECT_EQ(m_audio.Create(""), 0u);
    EXPECT_TRUE(m_log.empty());
    const std::string nowhere = "event:/Nowhere" + FreshFolder(); // what is missing is told once
    // Both calls give 0, but only the first one logs.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(m_audio.Create(nowhere), 0u);
    EXPECT_EQ(m_log.size(), 1u);
}

TEST_F(AudioTest, ManyLoudSoundsStayBelowFullScale) {
    // Forty tones in step with a peak of 0.25 would add up to 10. The mix has to hold them below
    // 0.9 and still be loud.
    for (int i = 0; i < 40; ++i) m_playing.push_back(m_audio.PlayOneShot("loop"));
    const Heard heard = Listen(1);
    EXPECT_LE(heard.peak, 0.9f);
    EXPECT_GT(heard.left, 0.5f);
}

TEST_F(AudioTest, AShortSoundStartedSeveralTimesInAFrameIsAsLoudAsOne) {
    // Starts a new frame. Until the next Update, further starts of the same short sound are not
    // heard again.
    m_audio.Update(0);
    Play("blip");
    const float one = Part(Listen(0.05));
    Play("blip");
    EXPECT_TRUE(m_audio.IsPlaying(m_playing.back()));
    // The second instance counts as playing but is silent. The first has 0.03 seconds left for the
    // 0.05 measured here.
    EXPECT_LT(Part(Listen(0.05)), one); // only the rest of the first
    m_audio.Start(m_playing.front());   // the first again
    EXPECT_NEAR(Part(Listen(0.05)), one, 0.1f);
    // Stopping takes back the frame's count, so the next start is heard without an Update between.
    for (const SoundInstance sound : m_playing) m_audio.Stop(sound, false);
    Play("blip"); // the others were stopped
    EXPECT_NEAR(Part(Listen(0.05)), one, 0.1f);
    m_audio.Update(0);
    Play("blip"); // the next frame
    // The blip before still has 0.03 seconds to go and overlaps the new one, which is now heard in
    // full.
    EXPECT_GT(Part(Listen(0.05)), one);
}

TEST_F(AudioTest, OnlyPlacesLetAShortSoundBeHeardTwiceAtOnce) {
    SoundEvent event;
    event.samples = {"blip"};
    event.is3D = true;
    Add("hit", event);
    const auto listenToTwo = [this](bool isPlaced) {
        m_audio.Update(0);
        for (int i = 0; i < 2; ++i) {
            m_playing.push_back(m_audio.Create("hit"));
            // The place is set before Start, where it is decided whether the second one is heard.
            if (isPlaced) m_audio.SetPosition(m_playing.back(), {0, 0, 1});
            m_audio.Start(m_playing.back());
        }
        // Just short of the blip's 0.1 seconds, so no silence lowers the level.
        const float part = Part(Listen(0.09));
        Listen(0.1); // to its end
        return part;
    };
    const float one = listenToTwo(false);
    EXPECT_NEAR(listenToTwo(true), 2 * one, 0.2f * one);
}

TEST_F(AudioTest, BanksAreCounted) {
    int made = 0;
    // Counts requests for this one name, since the source may be asked for others too.
    m_audio.SetSampleSource([&](const std::string& name) { return made += name == "made", Tone(480, 1); });
    SoundEvent event;
    event.samples = {"made"};
    event.isLooping = true;
    event.bank = "Tones";
    Add("menu", event);
    // An event whose bank is not loaded gives no instance.
    EXPECT_EQ(m_audio.Create("menu"), 0u);
    EXPECT_FALSE(m_audio.LoadBank("Nowhere"));
    // The second load raises the count to 2 but makes no samples again. One UnloadBank therefore
    // leaves the event usable.
    EXPECT_TRUE(m_audio.LoadBank("Tones") && m_audio.LoadBank("Tones"));
    m_audio.WaitForBanks();
    EXPECT_EQ(made, 1);
    m_audio.UnloadBank("Tones");
    EXPECT_NEAR(Part(Listen("menu")), 1, 0.01f);
    const SoundInstance sound = Play("menu");
    m_audio.UnloadBank("Tones");
    m_audio.UnloadBank("Tones");
    // At 0 new instances are refused, while the one that plays keeps its samples.
    EXPECT_EQ(m_audio.GetBankCount("Tones"), 0);
    EXPECT_NEAR(Part(Listen()), 1, 0.01f); // what plays goes on
    m_audio.Stop(sound, false);
    EXPECT_EQ(m_audio.Create("menu"), 0u);
    EXPECT_TRUE(m_audio.LoadBank("Tones", false)); // its samples come with the first sound
    Play("menu");
    m_audio.WaitForBanks();
    // The samples were dropped with the bank and had to be made a second time.
    EXPECT_EQ(made, 2);
    m_audio.Update(0.02f);
    Listen(0.01);
    EXPECT_NEAR(Part(Listen()), 1, 0.01f);
    m_audio.UnloadBank("Tones");
    // The source refers to a local counter and must be gone before the test returns.
    m_audio.SetSampleSource({});
}

TEST_F(AudioTest, TheEndWaitsOnlyForWhatIsBeingMade) {
    std::atomic<bool> hasBegun = false, isEnding = false;
    std::atomic<int> begunLate = 0;
    m_audio.SetSampleSource([&](const std::string&) {
        // Counted for each worker thread: its first sample is allowed, and a second shows that it
        // took more work after the end was asked for.
        thread_local int begun = 0;
        if (++begun > 1) ++begunLate; // the first lasts until the end is asked for
        hasBegun = true;
        hasBegun.notify_one();
        isEnding.wait(false);
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
        return Tone(480, 1);
    });
    SoundEvent event;
    event.bank = "Many";
    // Far more samples than workers, so that many are still waiting when the end comes.
    for (int i = 0; i < 100; ++i) event.samples.push_back("one of many " + std::to_string(i));
    Add("many", event);
    m_audio.LoadBank("Many");
    // Without this wait the source could be taken away before anything has begun.
    hasBegun.wait(false);
    isEnding = true;
    isEnding.notify_all();
    // Must return only when the samples in work are done, as the source uses locals of this test,
    // but must drop the rest. The 200 milliseconds above give this call time to arrive first.
    m_audio.SetSampleSource({});
    EXPECT_EQ(begunLate, 0);
    m_audio.UnloadBank("Many");
}

TEST_F(AudioTest, AShortSoundMayWaitForItsSamples) {
    m_audio.SetSampleSource([](const std::string&) { return Tone(480, 1); });
    SoundEvent event;
    event.bank = "Late";
    event.samples = {"late"};
    Add("click", event);
    event.samples = {"later"};
    // Lets the line wait up to a second for its samples and then sound. The click has no such
    // patience and stays silent, though it runs on as playing.
    event.patience = 1;
    Add("line", event);
    // With false the samples are not made yet, so both sounds start without them.
    m_audio.LoadBank("Late", false);
    const SoundInstance click = m_audio.PlayOneShot("click"), line = m_audio.PlayOneShot("line");
    m_audio.WaitForBanks();
    m_audio.Update(0.02f);
    Listen(0.01);
    EXPECT_NEAR(Part(Listen()), 1, 0.02f); // the line alone
    EXPECT_TRUE(m_audio.IsPlaying(click) && m_audio.IsPlaying(line));
    m_audio.Stop(line, false);
    m_audio.UnloadBank("Late");
    m_audio.SetSampleSource({});
}

TEST_F(AudioTest, ALoopThatWaitsForItsSamplesCanEnd) {
    SoundEvent event;
    // There is no sample source here, so these samples never come.
    event.samples = {"never made"};
    event.bank = "Unmade";
    event.isLooping = true;
    event.parameters["Logic"] = {0, 0};
    // The loop ends when Logic reaches 1. That must work even while it waits and makes no sound.
    event.endsAt["Logic"] = 1;
    Add("waiting", event);
    m_audio.LoadBank("Unmade");
    const SoundInstance sound = Play("waiting");
    Listen(1);
    EXPECT_TRUE(m_audio.IsPlaying(sound));
    m_audio.SetParameter(sound, "Logic", 1);
    Listen();
    EXPECT_FALSE(m_audio.IsPlaying(sound));
    m_audio.UnloadBank("Unmade");
}

TEST_F(AudioTest, ScoresKeepTimeAndLoop) {
    Score score;
    score.samples = {"blip"};
    score.notes = {{0, 0.1, 0, 1, 1, 1}, {0.3, 0.1, 0, 1, 1, 1}};
    score.seconds = 0.4;
    // From 0.4 the song jumps back to 0.2, so the note at 0.3 returns every 0.2 seconds: at 0.3,
    // 0.5, 0.7 and so on.
    score.loopStart = 0.2;
    m_audio.AddScore("song", score);
    SoundEvent event;
    event.samples = {"song"};
    event.isLooping = true;
    Add("music", event);
    Play("music");
    std::string beats;
    // Each slot is 0.1 seconds and begins 0.01 late because of Play. The part of a note that falls
    // into the next slot has a level of about 0.32 and stays below the half.
    for (int i = 0; i < 12; ++i) beats += Listen(0.1).left > 0.5f * m_full.left ? 'x' : '.';
    EXPECT_EQ(beats, "x..x.x.x.x.x");
}

TEST_F(AudioTest, SilentRunsLetTimePass) {
    m_audio.Open(true);
    const SoundInstance loop = Play("loop"), blip = m_audio.PlayOneShot("blip");
    // Here Update alone moves time: 45 steps are 0.9 seconds, the ten below make it 1.1. The
    // one-shot counts as playing for longer than its 0.1 seconds of tone, but has to end.
    for (int i = 0; i < 45; ++i) m_audio.Update(0.02f);
    EXPECT_TRUE(m_audio.IsPlaying(loop) && m_audio.IsPlaying(blip));
    for (int i = 0; i < 10; ++i) m_audio.Update(0.02f);
    EXPECT_TRUE(m_audio.IsPlaying(loop));
    EXPECT_FALSE(m_audio.IsPlaying(blip));
}

TEST_F(AudioTest, WhatPlaysIsHeardAgainWhenALostDeviceComesBack) {
    SDL_version version;
    SDL_GetVersion(&version);
    if (version.patch >= 50) GTEST_SKIP() << "SDL 3 looks for devices by itself";
    const std::string file = FreshFolder() + "heard";
    // Calls Update in real time until the condition holds, for 20 seconds at most, since losing
    // and reopening a device takes real time.
    const auto run = [this](auto isDone) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!isDone() && std::chrono::steady_clock::now() < end) {
            m_audio.Update(0.02f);
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
        }
        return isDone();
    };
    const char* driver = std::getenv("SDL_AUDIODRIVER");
    // Copied because setenv may make the pointer from getenv invalid; afterwards the pointer only
    // tells whether there was a value.
    const std::string before = driver ? driver : "";
    // SDL's disk driver writes the sound to a file, so a pipe can play the part of a device.
    setenv("SDL_AUDIODRIVER", "disk", 1);
    const std::string pipe = file + ".pipe";
    ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
    // The reader comes first, because opening a pipe for writing waits until there is one.
    // O_NONBLOCK keeps this open from waiting for a writer in turn.
    const int listener = open(pipe.c_str(), O_RDONLY | O_NONBLOCK);
    // Writing to a pipe without a reader raises SIGPIPE, which would end the process. Ignored, it
    // becomes a failed write that SDL can report as a lost device.
    const auto usual = std::signal(SIGPIPE, SIG_IGN);
    setenv("SDL_DISKAUDIOFILE", pipe.c_str(), 1);
    m_audio.Open(false);
    m_playing.push_back(m_audio.Create("loop"));
    m_audio.Start(m_playing.back());
    close(listener); // the device goes away
    EXPECT_TRUE(run([this] { return !m_log.empty(); }));
    // The folder in this path does not exist, so attempts to open the device fail for the next 1.5
    // seconds.
    setenv("SDL_DISKAUDIOFILE", (file + "/none").c_str(), 1); // no device yet
    EXPECT_TRUE(run([end = std::chrono::steady_clock::now() + std::chrono::milliseconds(1500)] {
        return std::chrono::steady_clock::now() > end;
    }));
    setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
    // Silence is written as zeros, so any other byte proves that the loop itself is heard again
    // without a new Start.
    EXPECT_TRUE(run([&] { return ReadFile(file).find_first_not_of('\0') != std::string::npos; }));
    // Closed before the signal and the variables are put back, while the driver might still write.
    m_audio.Close();
    std::signal(SIGPIPE, usual);
    unsetenv("SDL_DISKAUDIOFILE");
    if (driver) setenv("SDL_AUDIODRIVER", before.c_str(), 1);
    else unsetenv("SDL_AUDIODRIVER");
}

} // namespace
