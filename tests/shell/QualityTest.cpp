// The picture's quality: the first level of a device, and when it changes.
#include "game/shell/settings/QualityIdentifier.h"
#include "game/shell/settings/QualityPace.h"

#include <gtest/gtest.h>

using QualityControl::QualityIdentifier;

namespace {

using Advice = QualityPace::Advice;

// The first advice to change within some seconds of equal frames.
Advice Watch(QualityPace& pace, double seconds, QualityPace::Frame frame) {
    // Time is the sum of the frames given, so no clock is involved. The pace keeps its state
    // between calls, and nothing more is fed to it after the first advice.
    for (double time = 0; time < seconds; time += frame.seconds)
        if (const Advice advice = pace.Judge(frame); advice != Advice::Stay) return advice;
    return Advice::Stay;
}

constexpr QualityPace::Frame Smooth{.seconds = 1 / 60.0}, Late{.seconds = 1 / 25.0};

TEST(Quality, OneBusySecondDecidesNothing) {
    QualityPace pace;
    // Ten late seconds in all, but about one in a row; the smooth spells between must keep them
    // from adding up.
    for (int i = 0; i < 10; ++i) {
        EXPECT_EQ(Watch(pace, 1, Late), Advice::Stay);
        EXPECT_EQ(Watch(pace, 2.1, Smooth), Advice::Stay);
    }
    for (int i = 0; i < 10; ++i) EXPECT_EQ(pace.Judge({.seconds = 5}), Advice::Stay) << "it loads";
    EXPECT_EQ(Watch(pace, 6, Late), Advice::Plainer);
}

TEST(Quality, AFirstStartDecidesNothing) {
    QualityPace pace;
    QualityPace::Frame frame{.seconds = 1 / 15.0, .processor = 0.3, .isSoftware = true, .isStarting = true};
    EXPECT_EQ(Watch(pace, 30, frame), Advice::Stay) << "sounds are being made";
    frame.isStarting = false;
    // The start is over, yet the first second after it still does not count.
    EXPECT_EQ(Watch(pace, 1, frame), Advice::Stay) << "home is being built";
    frame.processor = 0.03;
    frame.seconds = 1 / 60.0;
    // The processor's bound lies between 0.03, which changes nothing here, and 0.08, which brings
    // the plainer level.
    EXPECT_EQ(Watch(pace, 60, frame), Advice::Stay);
    frame.processor = 0.08;
    EXPECT_EQ(Watch(pace, 6, frame), Advice::Plainer) << "it really is too much";
}

TEST(Quality, WhatWasTriedInVainIsTriedMoreRarely) {
    QualityPace pace;
    EXPECT_EQ(Watch(pace, 20, Smooth), Advice::Stay);
    // The first rise comes between 20 and 32 smooth seconds, the second, after the fall, between
    // 50 and 62.
    EXPECT_EQ(Watch(pace, 12, Smooth), Advice::Richer);
    EXPECT_EQ(Watch(pace, 6, Late), Advice::Plainer);
    EXPECT_EQ(Watch(pace, 50, Smooth), Advice::Stay);
    EXPECT_EQ(Watch(pace, 12, Smooth), Advice::Richer);
}

TEST(Quality, AProcessorThatDrawsIsSpared) {
    QualityPace pace;
    QualityPace::Frame busy{.seconds = 1 / 60.0, .processor = 0.08};
    EXPECT_EQ(Watch(pace, 10, busy), Advice::Stay);
    // The same load did not matter before this flag was set; now it brings the plainer level,
    // though the frames are as smooth as before.
    busy.isSoftware = true;
    EXPECT_EQ(Watch(pace, 6, busy), Advice::Plainer);
    busy.processor = 0.03;
    EXPECT_EQ(Watch(pace, 100, busy), Advice::Stay) << "the next level would be too much";
}

TEST(Quality, ChipsOfPhonesAreKnownByName) {
    struct Case {
        const char* name;
        int memory, level;
    };
    // Within one family the number in the name decides: 506 gives 3, 640 gives 5, none at all
    // gives 0. One name goes from 1 to 5 as memory goes from 3000 to 3001, and digits beyond the
    // range of an int must still give a level.
    const Case cases[] = {
        {"Adreno (TM) 506", 4000, 3},
        {"Adreno (TM) 640", 4000, 5},
        {"FD without a number, adreno", 4000, 0},
        {"Mali-G76", 4000, 5},
        {"Mali-T720", 4000, 0},
        {"PowerVR SGX 544MP", 4000, 0},
        {"NVIDIA Tegra 4", 3000, 1},
        {"NVIDIA Tegra 4", 3001, 5},
        {"Mesa Intel(R) UHD Graphics 620", 8000, 3},
        {"Mali-99999999999", 4000, 5},
        {"AMD Radeon RX 6600", 16000, QualityIdentifier::Unknown},
    };
    for (const Case& each : cases)
        EXPECT_EQ(QualityIdentifier::GetChipLevel(each.name, each.memory), each.level) << each.name;
}

} // namespace
