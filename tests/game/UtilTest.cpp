/*
 * Pins down the game's helpers: number and text formatting, Korean particles, times, prices,
 * chances, hidden values, sound and help pages, and then the stored options. Most tests walk a
 * table of inputs and expected results, switching the language between calls where the wording
 * depends on it. Clock, random numbers, settings and sound come from the test host, so results can
 * be scripted and inspected. The option tests save through one Option and read through a new one,
 * which shows what was really stored.
 */
#include "bridge/DesktopPhone.h"
#include "cipher/Base64.h"
#include "cipher/Signature.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "engine/node/Label.h"
#include "engine/system/NativeViews.h"
#include "engine/system/Random.h"
#include "engine/system/Settings.h"
#include "engine/system/Sound.h"
#include "tests/Zone.h"
#include "tests/game/GameFixture.h"

namespace {

using Texts = std::vector<std::string>;

class UtilTest : public GameTest {
 protected:
  // Bound once the base class has built the game, and valid as long as the game keeps this object.
  const QtUtil& util = *game->qtUtil;
};

TEST_F(UtilTest, Numbers) {
  // Large values are written out in full, without an exponent.
  EXPECT_EQ(dtoa(1'800'000'000), "1800000000");
  EXPECT_EQ(ftoa(0.5F), "0.5");
  EXPECT_EQ(dtoa(0.5), "0.5");
  // The first element is spelled out as a pair so that the compiler can deduce the type of the
  // list; the others may then be plain braces.
  for (const auto& [value, text] : {std::pair(0.0, "0"),
                                    {999, "999"},
                                    {1000, "1,000"},
                                    {12345678, "12,345,678"},
                                    {-100, "-100"},
                                    {-1000, "-1,000"},
                                    {1234.5, "1,234.5"}}) {
    EXPECT_EQ(QtUtil::getDecimalFormat(value), text);
  }
}

TEST_F(UtilTest, Texts) {
  // An empty part in the middle is kept, one after the last comma is dropped.
  EXPECT_EQ(split("a,,b,", ','), (Texts{"a", "", "b"}));
  EXPECT_EQ(split("", ','), Texts{});
  EXPECT_EQ(QtUtil::trim("\n  abc \n"), "abc");
  // Spaces and newlines are trimmed, a tab is not.
  EXPECT_EQ(QtUtil::trim("\tabc "), "\tabc");
  EXPECT_EQ(QtUtil::trim(" \n"), "");
  // Letters are counted, not bytes: the two Korean syllables take three bytes each, so 7 bytes
  // give 3. A lone continuation byte counts for nothing.
  EXPECT_EQ(QtUtil::utf8_strlen("가나a"), 3);
  EXPECT_EQ(QtUtil::utf8_strlen("\x80"), 0);
  // The emoji lies above U+FFFF and becomes a surrogate pair, so three characters give four units.
  EXPECT_EQ(utf8_to_utf16("a가😀"), u"a가😀");
  // A wrong continuation, a text cut short, and half of a surrogate pair.
  for (const char* broken : {"a\xEA\x20\x80", "a\xEA\xB0", "\xED\xA0\x80"})
    EXPECT_EQ(utf8_to_utf16(broken), u"");
}

TEST_F(UtilTest, SentencesFollowWhatIsFilledIn) {
  // Numbers pick the value by position, and the ending in braces follows the count: nothing for 1,
  // "es" for 2.
  EXPECT_EQ(fillIn("{1} more {0} piece{s}", {"White", 1}), "1 more White piece");
  EXPECT_EQ(fillIn("{} box{es}", {2}), "2 boxes");
  // The particle depends on the sound before it: 수박 ends in a consonant and takes 과, and 16 is
  // read 육, which ends in one too, hence 으로.
  EXPECT_EQ(fillIn("{}{와} {}{으로}", {"수박", "16x16"}), "수박과 16x16으로");
}

TEST_F(UtilTest, ParticlesFollowTheLastSyllable) {
  // Object, topic, subject and direction particles for a word that ends in a vowel, a consonant,
  // ㄹ, a Latin letter, a digit or a symbol. ㄹ is the odd one: 미별 takes 을, 은 and 이 like other
  // consonants but 로 like a vowel, and Paul, ending in l, follows it. An empty word gets no
  // particle, and an emoji is treated as ending in a vowel.
  struct {
    const char *word, *object, *topic, *subject, *direction;
  } const cases[] = {{"사과", "를", "는", "가", "로"},
                     {"수박", "을", "은", "이", "으로"},
                     {"", "", "", "", ""},
                     {"미별", "을", "은", "이", "로"},
                     {"Anna", "를", "는", "가", "로"},
                     {"Paul", "을", "은", "이", "로"},
                     {"99999", "를", "는", "가", "로"},
                     {"16x16", "을", "은", "이", "으로"},
                     {"김치 (2)", "를", "는", "가", "로"},
                     {"\xF0\x9F\x90\xB1", "를", "는", "가", "로"}};
  for (const auto& one : cases) {
    EXPECT_EQ(QtUtil::getPostPosition(one.word), one.object);
    EXPECT_EQ(QtUtil::getPostPosition2(one.word), one.topic);
    EXPECT_EQ(QtUtil::getPostPosition3(one.word), one.subject);
    EXPECT_EQ(QtUtil::getPostPosition4(one.word), one.direction);
  }
  EXPECT_EQ(QtUtil::getArticle("Umbrella"), "an");
  EXPECT_EQ(QtUtil::getArticle("pear"), "a");
}

TEST_F(UtilTest, RemainingTimes) {
  // The last row is 86400 + 2 * 3600 + 3 * 60 + 4 seconds. The forms differ in how many units they
  // show, whether zeros are kept (3600 is "1h" or "1h 0m 0s"), and whether days are split off:
  // getRemainTime4 says 26 hours, and gives an empty text below a minute.
  struct {
    int seconds;
    const char *two, *all, *hours, *three, *korean, *koreanHours;
  } const cases[] = {
      // getRemainTime, 2, 4, 6; then 5 and 4 in Korean
      {-5, "0s", "0s", "", "0s", "0초", ""},
      {59, "59s", "59s", "", "59s", "59초", ""},
      {60, "1m", "1m 0s", "1 minute", "1m 0s", "1분", "1분"},
      {3600, "1h", "1h 0m 0s", "1 hour", "1h 0m", "1시간", "1시간"},
      {7320, "2h 2m", "2h 2m 0s", "2 hours 2 minutes", "2h 2m", "2시간 2분", "2시간 2분"},
      {86400, "1d", "1d 0h 0m 0s", "24 hours", "1d 0h 0m", "1일", "24시간"},
      {93784, "1d 2h", "1d 2h 3m 4s", "26 hours 3 minutes", "1d 2h 3m", "1일 2시간", "26시간 3분"},
  };
  for (const auto& one : cases) {
    speakEnglish();
    EXPECT_EQ(util.getRemainTime(one.seconds), one.two);
    EXPECT_EQ(util.getRemainTime2(one.seconds), one.all);
    EXPECT_EQ(util.getRemainTime4(one.seconds), one.hours);
    EXPECT_EQ(util.getRemainTime6(one.seconds), one.three);
    speakKorean();
    EXPECT_EQ(util.getRemainTime5(one.seconds), one.korean);
    EXPECT_EQ(util.getRemainTime4(one.seconds), one.koreanHours);
  }
}

TEST_F(UtilTest, RemainingHoursAndMinutes) {
  // Neither form splits off days, so the last row stays at 26 hours. At 3600 seconds
  // getRemainTime3 has turned to hours while getMinute still says 60m.
  struct {
    int seconds;
    const char *english, *korean, *minutes;
  } const cases[] = {{59, "", "", "0m"},
                     {60, "1m", "1분", "0m"},
                     {61, "1m", "1분", "1m"},
                     {3600, "1h", "1시간", "60m"},
                     {7200, "2h", "2시간", "2h"},
                     {7320, "2h 2m", "2시간 2분", "2h 2m"},
                     {93784, "26h 3m", "26시간 3분", "26h 3m"}};
  for (const auto& one : cases) {
    speakEnglish();
    EXPECT_EQ(util.getRemainTime3(one.seconds), one.english);
    EXPECT_EQ(util.getMinute(one.seconds), one.minutes);
    speakKorean();
    EXPECT_EQ(util.getRemainTime3(one.seconds), one.korean);
  }
}

TEST_F(UtilTest, TheCalendar) {
  constexpr int evening = 1'701'374'400;  // on 30 November 2023, 20:00 in London
  host.clock().set(evening);
  // Milliseconds; the long long factor matters, as the product doesn't fit an int.
  EXPECT_EQ(util.getCurrentTime(), 1000LL * evening);
  const struct {
    const char* zone;
    int month, dayOfYear;
    const char* time;
  } cases[] = {{"GMT0", 11, 333, "20:5:3"}, {"KST-9", 12, 334, "5:5:3"}, {"AKST9", 11, 333, "11:5:3"}};
  for (const auto& one : cases) {
    const Zone zone(one.zone);
    EXPECT_EQ(util.getMonth(), one.month) << one.zone;
    EXPECT_EQ(util.getDayOfYear(), one.dayOfYear) << one.zone;
    // 303 seconds are 5 minutes and 3 seconds, and the parts are not padded with zeros.
    EXPECT_EQ(util.getDate(evening + 303), one.time);
  }
}

TEST_F(UtilTest, KeysHaveEightLettersAtMost) {
  EXPECT_EQ(util.getKey(""), "Kelpmoor");
  EXPECT_EQ(util.getKey("short"), "short");
  // A longer key loses its tail, while a shorter one is left unpadded.
  EXPECT_EQ(util.getKey("123456789"), "12345678");
}

// A wrong key gives some text, too: now and then a number.
TEST_F(UtilTest, WhatWasHiddenWithAnotherKeyIsNotRead) {
  EXPECT_EQ(QtUtil::reveal(QtUtil::hide("1234567890")), "1234567890");
  EXPECT_EQ(QtUtil::reveal(cipher::encrypt("Kelpmoor", "42")), "42") << "an older version's";
  // Builds a block that decrypts without complaint though it isn't a hidden value. The plain text
  // is 8 bytes, "5others" and a byte of 7; cutting the result to its first 8 bytes drops the real
  // padding. Decrypting then takes the 7 for a padding length and leaves 8 - 7 = 1 letter, "5".
  // reveal has to notice this and give nothing.
  const std::string looksRight =
      cipher::base64_encode(cipher::base64_decode(cipher::encrypt("Kelpmoor", "5others\7")).substr(0, 8));
  EXPECT_EQ(cipher::decrypt("Kelpmoor", cipher::base64_decode(looksRight)), "5");
  EXPECT_EQ(QtUtil::reveal(looksRight), "");
}

TEST_F(UtilTest, APhonesGameServiceKnowsThePlayerByAnIdOfItsOwn) {
  util.setUserId(42, "G:1234");
  EXPECT_EQ(util.getSavedUserId(), 42);
  EXPECT_EQ(host.settings().getText("playerId"), "G:1234");
}

TEST_F(UtilTest, TimesAgo) {
  // Full units count, rounded down: 119 minutes are still 1 hour, and 2879, one short of two days,
  // still 1 day.
  struct {
    int minutes;
    const char *english, *brief, *korean;
  } const cases[] = {{0, "a moment ago", "now", "방금"},
                     {1, "1 minute ago", "1 m ago", "1분 전"},
                     {59, "59 minutes ago", "59 m ago", "59분 전"},
                     {119, "1 hour ago", "1 h ago", "1시간 전"},
                     {1439, "23 hours ago", "23 h ago", "23시간 전"},
                     {2879, "1 day ago", "1 d ago", "1일 전"},
                     {2880, "2 days ago", "2 d ago", "2일 전"}};
  for (const auto& one : cases) {
    speakEnglish();
    EXPECT_EQ(util.getMinutesAgo(one.minutes), one.english);
    EXPECT_EQ(util.getMinutesAgo2(one.minutes), one.brief);
    speakKorean();
    EXPECT_EQ(util.getMinutesAgo(one.minutes), one.korean);
  }
}

TEST_F(UtilTest, Prices) {
  constexpr long day = 86400;
  // Even no time left costs 1. Past a week the price goes on at the rate between the first and the
  // seventh day: 740 for six days, so 33 more days add 4070 to 1000.
  for (const auto& [seconds, cash] : {std::pair(0L, 1),
                                      {60L, 1},
                                      {61L, 1},
                                      {3600L, 20},
                                      {3601L, 20},
                                      {day, 260},
                                      {7 * day, 1000},
                                      {40 * day, 5070}}) {
    EXPECT_EQ(QtUtil::getInstantCash(seconds), cash) << seconds;
  }
  // Up to three hours the values fit one diamond plus one for each full ten minutes: 179 minutes
  // give 17 + 1, 180 give 18 + 1. After that each further three hours cost less: 12, 9, then 6. No
  // time costs nothing.
  for (const auto& [minutes, diamonds] :
       {std::pair(0L, 0), {1L, 1}, {10L, 2}, {179L, 18}, {180L, 19}, {360L, 31}, {540L, 40}, {720L, 46}}) {
    EXPECT_EQ(QtUtil::getBoostDiamond(minutes * 60), diamonds) << minutes;
  }
  for (const auto& [dishes, exp] : {std::pair(1, 1), {100, 25}, {101, 26}, {141, 28}})
    EXPECT_EQ(QtUtil::getCookingExp(dishes), exp) << dishes;
  EXPECT_EQ(QtUtil::getFoodCnt(0, 0, 100), 198);
  EXPECT_EQ(QtUtil::getFoodCnt(5, 7, 100), 92);
}

TEST_F(UtilTest, GuestsFollowTheReputation) {
  // The results fit the square root of a tenth of the points, rounded down and held between 0 and
  // 40: 5000 gives the root of 500, about 22.4, so 22. getSpecialPoint goes the other way: 10 * 40
  // * 40 is 16000.
  for (const auto& [points, guests] :
       {std::pair(-50, 0), {9, 0}, {10, 1}, {15999, 39}, {16000, 40}, {100000, 40}}) {
    EXPECT_EQ(QtUtil::getOrgGuestCnt(points), guests) << points;
  }
  EXPECT_EQ(QtUtil::getSpecialPoint(40), 16000);
  game->userManager->userInfo->specialPoint = 5000;
  EXPECT_EQ(util.getGuestCnt(5000), 22);
  EXPECT_EQ(util.getOfflineGuestCnt(), 11) << "half of them come while the game is closed";
}

TEST_F(UtilTest, ChanceKeepsItsBounds) {
  // Both bounds can be drawn: 0 to 500 are 501 values, so a draw of 501 wraps round to 0 and 500
  // stays 500.
  host.random().script({501, 500, 7});
  EXPECT_EQ(QtUtil::MakeRand(0, 500), 0);
  EXPECT_EQ(QtUtil::MakeRand(0, 500), 500);
  EXPECT_EQ(QtUtil::MakeRand(5, 5), 5);
  EXPECT_EQ(QtUtil::MakeRand(7, 3), 7);
  EXPECT_EQ(host.random().next(), 7);  // those two drew nothing

  // The draws fit weights that fall by two from 24: with ten rewards they add up to 150, so 23 is
  // the last draw for 1 and 24 the first for 2. With two rewards the sum is 24 + 22 = 46, and a
  // draw of 46 wraps round to 0, which gives 1.
  struct {
    int rewards, draw, cash;
  } const cases[] = {{0, 99, 1},   {1, 23, 1},    {10, 23, 1}, {10, 24, 2},
                     {10, 143, 9}, {10, 149, 10}, {2, 46, 1}};
  for (const auto& one : cases) {
    host.random().script({one.draw});
    EXPECT_EQ(QtUtil::getRandomCash(one.rewards), one.cash) << one.rewards << " " << one.draw;
  }
  game->userManager->userInfo->level = 9;
  for (int i = 0; i < 50; ++i) EXPECT_EQ(util.getRandomCash(), 1);
}

TEST_F(UtilTest, PlatesTurnClockwise) {
  EXPECT_EQ(QtUtil::getRotatedVertex(90, 20, 10, 10, 10), (engine::Vec2{9, 0}));
}

TEST_F(UtilTest, SoundsFollowTheSwitches) {
  game->option->soundEffect = game->option->music = 0;
  util.playEffect("coin");
  util.playBackground("main_day", true);
  game->option->soundEffect = 1;
  // This effect stays silent even with the switch on; the list is still empty until the coin
  // below.
  util.playEffect("pop_out");
  EXPECT_TRUE(host.sound().played().empty());
  util.playEffect("coin");
  EXPECT_EQ(host.sound().played().size(), 1U);
}

TEST_F(UtilTest, MusicThatIsSwitchedOnAgainIsWhatWasChosenLast) {
  util.playBackground("title", true);
  util.pauseSound();  // as the settings do
  game->option->music = 0;
  util.playBackground("main_day", true);
  util.playBackground("main_night", true);
  // With the switch off nothing starts, but the latest choice is remembered, so the later resume
  // plays main_night and not the title.
  util.resumeSound();
  EXPECT_EQ(host.sound().music(), "");
  game->option->music = 1;
  util.resumeSound();
  EXPECT_EQ(host.sound().music(), "mp3/main_night.mp3");
  util.stopSound();
  EXPECT_EQ(host.sound().music(), "");
}

TEST_F(UtilTest, HelpIsReadInThePlayersLanguage) {
  defineDesktopPhone();
  openShop();
  util.openFoodBankHelp();
  EXPECT_TRUE(host.nativeViews().find("web")->address.ends_with("/Kelpmoor2/help/foodbank_en.html"));
  EXPECT_EQ(find<engine::Label>("labelTitle")->text(), "Food Bank");
  speakKorean();
  util.openFranchiseHelp();
  EXPECT_TRUE(host.nativeViews().find("web")->address.ends_with("/Kelpmoor2/help/franchise_2.html"));
}

// --- The player's options ---

class OptionTest : public GameTest {
 protected:
  // Static because it also supplies the constructor's default argument, which is needed before the
  // object exists.
  static engine::HostOptions phone(const char* language) {
    engine::HostOptions options;
    options.device["lang"] = language;
    return options;
  }
  explicit OptionTest(engine::HostOptions options = phone("ko")) : GameTest(std::move(options)) {
    defineDesktopPhone();
  }

  // Each call builds a new Option from the stored settings, so a test sees what was saved and not
  // what an earlier object still holds.
  static engine::Ref<Option> load() { return engine::make<Option>(); }
};

TEST_F(OptionTest, AFirstRunStoresWhatItBeginsWith) {
  host.settings().setInt("lang", -1);
  EXPECT_EQ(load()->lang, 0);
  // The fallback 7 tells a stored 0 from a missing entry.
  EXPECT_EQ(host.settings().getInt("noticeId", 7), 0);
}

TEST_F(OptionTest, ASeasonNamesTheTitleThatWasNeverChosen) {
  // Stores the beginning values first; only then can the title be taken away again, as if it had
  // never been chosen.
  load();
  host.settings().setInt("season", 3);
  host.settings().remove("title");
  EXPECT_EQ(load()->title, 3);
}

TEST_F(OptionTest, ALogoutForgetsWhatBelongedToThePlayer) {
  auto options = load();
  options->lang = 1;
  options->togoCnt[8] = 12;
  options->music = 0;
  options->saveOption();
  EXPECT_EQ(load()->lang, 1);
  EXPECT_EQ(load()->togoCnt[8], 12);
  // The language goes back to the phone's and the counts to 0, but the music switch stays off: it
  // belongs to the device, not to the player.
  load()->deleteOption();
  EXPECT_EQ(load()->lang, 0);
  EXPECT_EQ(load()->togoCnt[8], 0);
  EXPECT_EQ(load()->music, 0);
}

// Started with --lang ko.
class AskedLanguageTest : public OptionTest {
 protected:
  static engine::HostOptions asked() {
    engine::HostOptions options = phone("ko");
    options.device["langAsked"] = "yes";
    return options;
  }
  AskedLanguageTest() : OptionTest(asked()) {}
};

// The language asked for at the start wins over the saved one on loading, and a later choice
// doesn't change it either.
TEST_F(AskedLanguageTest, GoesBeforeWhatWasChosenHereOrInTheAccount) {
  auto options = load();
  options->lang = 1;
  options->saveOption();
  EXPECT_EQ(load()->lang, 0);
  options->chooseLanguage(1);
  EXPECT_EQ(options->lang, 0);
}

}  // namespace
