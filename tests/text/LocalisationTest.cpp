#include "engine/text/Localisation.h"
#include "engine/core/Log.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

TEST(Localisation, ReadsWhatSpreadsheetsWrite) {
    Localisation& texts = Localisation::Get();
    const Language before = texts.m_language;
    texts.Merge("\xEF\xBB\xBFterm,English,Spanish,French,German\r\n"
                "test.greeting,\"Hello, you\",\"Hola\n\"\"tú\"\"\",Salut,Hallo\r\n"
                "\n"
                "test.short,Only\n"
                "test.twice,first,,,\ntest.twice,second,,,");
    texts.SetLanguage(Language::Spanish);
    EXPECT_EQ(texts.Translate("test.greeting"), "Hola\n\"tú\"");
    EXPECT_EQ(texts.Translate("test.short"), "");
    texts.SetLanguage(Language::English);
    EXPECT_EQ(texts.Translate("test.greeting"), "Hello, you");
    EXPECT_EQ(texts.Translate("test.twice"), "second");
    SetLogOutput([](LogLevel, const std::string&) {});
    EXPECT_EQ(texts.Translate("test.unknown"), "test.unknown");
    SetLogOutput({});
    for (const int other : {7, -1}) {
        texts.SetLanguage(static_cast<Language>(other));
        EXPECT_EQ(texts.Translate("test.greeting"), "Hello, you") << other;
    }
    texts.SetLanguage(before);
}

} // namespace
