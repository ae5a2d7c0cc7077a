// Numbers, words and dates as players see them and as they are stored.
#include "engine/text/Text.h"
#include "engine/core/DateTime.h"
#include "engine/text/Localisation.h"

#include <gtest/gtest.h>

#include <utility>

using namespace engine;

namespace {

TEST(Text, WritesNumbers) {
    const std::pair<std::string, std::string> cases[] = {
        {ToText(5.0f), "5"},
        {ToText(2.5f), "2.5"},
        {ToText(0.1f), "0.1"},
        {ToText(-0.0f), "0"},
        {ToText(1.0f / 3), "0.3333333"},
        {ToText(12345678.0f), "12345680"},
        {ToText(1.0 / 3), "0.333333333333333"},
        {ToText(1e-7), "0.0000001"},
        {Number(2.5, "0"), "3"},
        {Number(-2.5, "0"), "-3"},
        {Number(0.35f, "0.0"), "0.4"},
        {Number(1.005, "0.00"), "1.01"},
        {Number(9.99, "0.0"), "10.0"},
        {Number(3.0, "0.##"), "3"},
        {Number(3.14159, "0.##"), "3.14"},
        {Number(7, "00"), "07"},
        {Number(-0.01, "0.0"), "0.0"},
        {Number(0, "#,##0"), "0"},
        {Number(0, "#"), ""},
        {Number(1e21, "0"), "1000000000000000000000"},
        {Format("{0}/{1:00} {2:D2}:{0:0.0}", {3, 4.6f, 5}), "3/05 05:3.0"},
        {Format("{1} {0}", {"a", std::int64_t{5'000'000'000}}), "5000000000 a"},
        {Format("{0:D2}", {-5}), "-05"},
        {Format("{3} {x} {", {1}), "{3} {x} {"},
        {Format("100 %", {}), "100 %"},
    };
    for (const auto& [written, expected] : cases) EXPECT_EQ(written, expected);
    EXPECT_EQ(RoundToEven(2.5), 2);
    EXPECT_EQ(RoundToEven(3.5), 4);
}

TEST(Text, GroupsNumbersAsThePlayersLanguageDoes) {
    Localisation& texts = Localisation::Get();
    const Language before = texts.m_language;
    const std::pair<Language, std::string> cases[] = {{Language::English, "1,234.5"},
                                                      {Language::Spanish, "1.234,5"},
                                                      {Language::French, "1\u00A0234,5"},
                                                      {Language::German, "1.234,5"}};
    for (const auto& [language, expected] : cases) {
        texts.SetLanguage(language);
        EXPECT_EQ(Number(1234.5, "#,##0.#"), expected);
        EXPECT_EQ(Number(1234.5, "0.0"), "1234.5") << "for files";
    }
    texts.SetLanguage(before);
}

TEST(Text, ReadsNumbersOrGivesTheDefault) {
    EXPECT_EQ(ParseInt(" +12 "), 12);
    EXPECT_FLOAT_EQ(ParseFloat("-1.5e2"), -150);
    for (const char* text : {"", " ", "12a", "1.5", "99999999999", "+-3", "1 2"})
        EXPECT_EQ(ParseInt(text, -7), -7) << text;
    for (const char* text : {"", "1,5", "nan", "inf", "1e99"}) EXPECT_EQ(ParseFloat(text, -7), -7) << text;
}

TEST(Text, KnowsLettersBeyondAscii) {
    EXPECT_EQ(Upper("Größe œuvre ÿ 10 €, ñ÷ž"), "GRÖßE ŒUVRE Ÿ 10 €, Ñ÷Ž");
    EXPECT_EQ(Lower("ÉTÉ Œ Ÿ × Ž 日"), "été œ ÿ × ž 日");
    EXPECT_EQ(CountLetters("Ñandú €"), 7u);
    EXPECT_EQ(SplitText("a,,b,", ','), (std::vector<std::string>{"a", "", "b", ""}));
    EXPECT_EQ(Replace("aaa", "a", "aa"), "aaaaaa");
}

TEST(Dates, AreReadAndWritten) {
    const DateTime date(2020, 2, 29, 18, 34, 43);
    for (const char* text : {"2020-02-29T18:34:43Z", "2020-02-29 18:34:43", "2020-02-29T20:04:43+01:30",
                             "20200229183443", "02/29/2020 18:34:43"})
        EXPECT_EQ(DateTime::Parse(text), date) << text;
    EXPECT_EQ(DateTime::Parse("2020-02-29T18:34:43.1234567Z")->GetTicks() - date.GetTicks(), 1234567);
    for (const char* text : {"", "2020-02-30", "2019-02-29T00:00:00", "2020-13-01", "20200229", "2020-02-29T25:00:00",
                             "2020-02-29T18:34:43Zx", "yesterday"})
        EXPECT_FALSE(DateTime::Parse(text)) << text;
    EXPECT_EQ(date.ToText(), "2020-02-29T18:34:43Z");
    EXPECT_EQ(date.ToText("MM/dd/yyyy HH:mm:ss"), "02/29/2020 18:34:43");
    EXPECT_EQ(DateTime().ToText("yyyyMMddHHmmss"), "00010101000000");
    EXPECT_EQ(date.DayOfYear(), 60);
    EXPECT_EQ(date.ToUnixSeconds(), 1583001283);
    EXPECT_EQ(DateTime::FromUnixSeconds(1583001283), date);
    setenv("TZ", "IST-5:30", 1), tzset();
    EXPECT_EQ(date.ToLocal().ToText("yyyy-MM-dd HH:mm:ss"), "2020-03-01 00:04:43");
    unsetenv("TZ"), tzset();
}

TEST(Dates, SpansHaveSignedParts) {
    const TimeSpan span = DateTime(2020, 1, 1) - DateTime(2020, 1, 2, 3, 4, 5);
    EXPECT_EQ(span.Days(), -1);
    EXPECT_EQ(span.Hours(), -3);
    EXPECT_EQ(span.Minutes(), -4);
    EXPECT_EQ(span.Seconds(), -5);
    EXPECT_DOUBLE_EQ(span.TotalSeconds(), -(27 * 3600 + 4 * 60 + 5));
}

} // namespace
