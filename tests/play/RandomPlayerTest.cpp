/*
 * Lets random players of several kinds loose on the game, each from a seed, and checks how game
 * and server stand afterwards. A test prepares the player's record with what that kind of player
 * needs, may name requests for the server to refuse, and then hands over to its fixture, mostly
 * through haveAnEvening. Some tests go step by step instead: they start, play, leave, change the
 * record and open the game again before the random part. Flags and the clock of a fixture are set
 * before the evening, since everything is played inside that call.
 */
#include "cipher/Base64.h"
#include "tests/play/random/RandomCollector.h"
#include "tests/play/random/RandomDecorator.h"
#include "tests/play/random/RandomDeliverer.h"
#include "tests/play/random/RandomFumbler.h"
#include "tests/play/random/RandomMember.h"
#include "tests/play/random/RandomNewcomer.h"
#include "tests/play/random/RandomPoser.h"
#include "tests/play/random/RandomStayer.h"
#include "tests/play/random/RandomVendor.h"
#include "tests/play/random/RandomVisitor.h"
#include "tests/server/ClubRecord.h"
#include "tests/server/LargeFloor.h"

namespace {

// With pets, a cleaner and a takeout stand.
constexpr const char* LARGE_RESTAURANT =
    "<di h='13' v='13'><fc i='0' h='7' v='6' d='0'/><fc i='1' h='1' v='0' d='1'/><cl i='1' h='2' v='4' "
    "d='3'/>"
    "<tg i='0' h='4' v='4' d='3'/><ta i='0' h='2' v='2' d='1'/><ta i='0' h='5' v='5' d='1'/>"
    "<ti i='0' h='0' v='4' d='2'/><ch i='0' h='1' v='2' d='2'/><ch i='0' h='3' v='2' d='0'/>"
    "<ch i='0' h='4' v='5' d='2'/><ch i='0' h='6' v='5' d='0'/><ov i='0' h='3' v='6' d='3'/>"
    "<ov i='1' h='1' v='6' d='3'/><so i='0' h='5' v='7' d='3'/><ca i='0' h='7' v='1' d='3'/>"
    "<ft i='0' h='7' v='3' d='0' f='1'/><ft i='0' h='7' v='4' d='0' f='2'/><ph i='0' h='9' v='9' d='3'/>"
    "<ph i='1' h='10' v='6' d='3'/><ph i='2' h='9' v='11' d='3'/></di>";

// Stored together with sizeIndex 24, while the 13 by 13 layout above goes with 26. Whoever changes
// the size of one of these layouts has to look at the index in its test too.
constexpr const char* EMPTY_FLOOR =
    "<di h='12' v='12'><fc i='0' h='11' v='10'/><fc i='1' h='1'/><ti i='0' v='4' d='2'/>"
    "<ov i='0' h='1' v='9' d='3'/><ca i='0' h='11' v='1' d='3'/><ft i='0' h='11' v='6' f='1'/></di>";

using RandomPlayerTest = RandomPlayer;
using RandomFurnisherTest = RandomFurnisher;
using RandomDecoratorTest = RandomDecorator;
using RandomDelivererTest = RandomDeliverer;
using RandomFumblerTest = RandomFumbler;
using RandomVendorTest = RandomVendor;
using RandomPoserTest = RandomPoser;
using RandomNewcomerTest = RandomNewcomer;
using RandomCollectorTest = RandomCollector;
using RandomStayerTest = RandomStayer;
using RandomVisitorTest = RandomVisitor;
using RandomMemberTest = RandomMember;

// With pets, whales, a takeout stand and a cleaner.
TEST_P(RandomPlayerTest, HasAnEveningWithoutARefusal) {
  // The server's own starter layout is extended here instead of being copied, so this restaurant
  // follows when the starter changes.
  std::string layout = app::readNamedFile(serverFiles() + "/starter/decoInfo.xml");
  layout.insert(layout.find("</di>"),
                "<ph i='0' h='2' v='4' d='3'/><ph i='1' h='-1' v='6' d='3'/><ph i='2' h='2' v='8' d='3'/>"
                "<cl i='0' h='6' v='1' d='3'/><tg i='0' h='1' v='1' d='3'/>");
  const std::string whales =
      "<whaleInfo><whale><whaleId>0</whaleId><chefId>0</chefId><foodId>0</foodId><foodCnt>15</foodCnt></"
      "whale>"
      "<whale><whaleId>1</whaleId><maxTouchCnt>30</maxTouchCnt></whale></whaleInfo>";
  haveAnEvening({{"level", "12"},
                 {"giftCard", "30"},
                 {"treasureCnt", "3"},
                 {"decoInfo", cipher::base64_encode(layout)},
                 {"whaleInfo", cipher::base64_encode(whales)}});
}

TEST_P(RandomPlayerTest, HasAnEveningInALargeRestaurant) {
  const std::string dishes =
      "<fi><o c='0' i='0' q='900'/><o c='1' i='0' q='900'/><o c='0' i='1' q='900'/></fi>";
  haveAnEvening({{"giftCard", "60"},
                 {"gold", "60000000"},
                 {"level", "100"},
                 {"bestScore", "3500"},
                 {"sizeIndex", "26"},
                 {"foodStorageInfo", cipher::base64_encode(dishes)},
                 {"decoInfo", cipher::base64_encode(LARGE_RESTAURANT)}});
}

// While one request in ten is refused.
TEST_P(RandomPlayerTest, HasAnEveningInTheCafe) {
  // Has to be set before the evening begins, and in step with the upgrade of category 20 that the
  // record gets below.
  m_hasCafe = true;
  haveAnEvening(
      {{"level", "100"},
       {"gold", "9000000"},
       {"giftCard", "90"},
       {"upgradeInfo", cipher::base64_encode("<upgradeInfo><upgrade><category>20</category><itemId>0"
                                             "</itemId><upgradeLevel>1</upgradeLevel></upgrade>"
                                             "</upgradeInfo>")}},
      {"refuse any 7105 /10"});
}

// Each TEST_P of the suite runs once per seed, so the three evenings above make six runs.
INSTANTIATE_TEST_SUITE_P(Seeds, RandomPlayerTest, testing::Values(1, 2));

// On both floors, one after the other.
TEST_P(RandomNewcomerTest, GetsOnWheneverTheyFollowTheHand) {
  startGame();
  playFile("new_player.play");
  learn();
  leave();
  // The first learn() runs with the record of a new player, the second with level 100 and the same
  // upgrade that the cafe evening uses. The record is changed between the two, after the player
  // has left, so that the next opening reads the new values.
  changeRecord(playersFile(), 1,
               {{"level", "100"},
                {"upgradeInfo", cipher::base64_encode("<upgradeInfo><upgrade><category>20</category><itemId>0"
                                                      "</itemId><upgradeLevel>1</upgradeLevel></upgrade>"
                                                      "</upgradeInfo>")}});
  openAfter(0);
  learn();
  closeAll();
  expectKept();
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomNewcomerTest, testing::Values(1, 2, 3, 4));

TEST_P(RandomFurnisherTest, AgreesWithTheServerOnEveryPieceAndCoin) {
  startGame();
  playFile("new_player.play");
  play("wait btnGold 20");
  leave();
  changeRecord(playersFile(), 1,
               {{"decoInfo", largeFloor()},
                {"sizeIndex", "24"},
                {"gold", "3000000"},
                {"cash", "5000"},
                {"diamond", "500"},
                {"level", "20"}});
  startGame();
  playFile("second_layout.play");
  spendAnHour([this] { furnish(); });
  endFurnishing();
  // A failed ASSERT inside furnish or one of its helpers only returns from that function, so the
  // test has to look for it here before it goes on. m_played goes into the message to show what
  // led to it.
  ASSERT_FALSE(HasFatalFailure()) << m_played;
  // The script and the random hour may leave another layout on show, so the primary one is brought
  // back before the comparison.
  showPrimaryLayout();
  expectKept();
}

// With room for all that there is.
TEST_P(RandomFurnisherTest, AgreesWithTheServerOnAnEmptyFloor) {
  begin({{"decoInfo", cipher::base64_encode(EMPTY_FLOOR)},
         {"sizeIndex", "24"},
         {"gold", "3000000"},
         {"level", "60"}});
  startGame();
  goOn();
  spendAnHour([this] { furnish(); });
  endFurnishing();
  ASSERT_FALSE(HasFatalFailure()) << m_played;
  expectKept();
}

TEST_P(RandomFurnisherTest, FindsEachSingleChangeAtTheNextStart) {
  begin({{"decoInfo", largeFloor()}, {"sizeIndex", "24"}, {"gold", "3000000"}, {"level", "20"}});
  startGame();
  goOn();
  // Compares after each change instead of after a whole hour, so a failure belongs to the change
  // just made. The loop ends at the first failure, because later rounds would start from a state
  // that is already wrong.
  for (int change = 0; change < 20 && !HasFailure(); ++change) {
    changeOneThing();
    expectKept();
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomFurnisherTest, testing::Values(1));

TEST_P(RandomDecoratorTest, AgreesWithTheServerOnEverySideDishAndCoin) {
  startGame();
  playFile("new_player.play");
  play("wait btnGold 20");
  leave();
  // Eight categories with three lists each give 24 entries, and the count depends on the list
  // alone: 3, 7 and 11. The entry for category 2 and list 1, for example, has a 2, b 1 and c 7.
  std::string stored = "<si>";
  for (int category = 0; category < 8; ++category)
    for (int list = 0; list < 3; ++list)
      stored += app::fill("<o a='{}' b='{}' i='0' c='{}'/>", category, list, 3 + 4 * list);
  changeRecord(playersFile(), 1,
               {{"foodstuffStorageInfo", cipher::base64_encode(stored + "</si>")},
                {"foodBaseInfo", cipher::base64_encode("<foodInfo><food><chefId>0</chefId><foodId>0</foodId>"
                                                       "<cookingCnt>300</cookingCnt></food></foodInfo>")},
                {"gold", "300000"},
                {"cash", "3000"}});
  startGame();
  play("wait btnMain 20");
  spendAnHour([this] { decorate(); });
  goToPlate();
  closeAll();
  ASSERT_FALSE(HasFatalFailure()) << m_played;
  expectKept();
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomDecoratorTest, testing::Values(1));

TEST_P(RandomDelivererTest, AgreesWithTheServerOnEveryTripAndCoin) {
  // A start of the game asks for ten things: to refuse every tenth would hit the same one again and again.
  std::vector<std::string> faults;
  // Each of these opcodes gets a rule of its own that refuses one request in three, so even the
  // rarely used ones are refused now and then during an evening.
  for (const int opcode : {1036, 1039, 1040, 1056, 1061, 1064, 1066, 1085,  1086,  1294,  3900,
                           3901, 3902, 3903, 4016, 4021, 4042, 4043, 14009, 14017, 14019, 14020})
    faults.push_back(app::fill("refuse {} 7105 /3", opcode));
  // Thirteen shares no factor with the ten requests of a start. If starts followed each other
  // directly, the 13th, 26th and 39th request would be the third, sixth and ninth of their start,
  // so the refusals wander instead of hitting the same one.
  faults.emplace_back("refuse any 7105 /13");
  haveAnEvening(richesForDeliveries(), faults);
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomDelivererTest, testing::Values(1, 2));

TEST_P(RandomFumblerTest, BreaksNothing) {
  haveAnEvening({{"socialLevel", "5"}, {"level", "30"}, {"giftCard", "60"}, {"scroll", "9"}});
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomFumblerTest, testing::Values(1));

TEST_P(RandomVendorTest, AgreesWithTheServerOnEveryPortionAndCoin) {
  std::vector<std::string> faults;
  for (const int opcode : {3025, 6034, 6037, 6038, 6039, 6040, 6051, 6052, 6053, 6054, 6055, 6056, 6057, 6058,
                           6060, 14017, 14020})
    faults.push_back(app::fill("refuse {} 7105 /4", opcode));
  faults.emplace_back("refuse any 7105 /13");
  haveAnEvening({{"bestScore", "100"},
                 {"gold", "3000000"},
                 {"potion", "5"},
                 {"book", "5"},
                 {"truckItem1", "4"},
                 {"foodInfo", cipher::base64_encode("<fi></fi>")},
                 {"upgradeInfo", cipher::base64_encode("<upgradeInfo><upgrade><category>7</category><itemId>0"
                                                       "</itemId><upgradeLevel>1</upgradeLevel></upgrade>"
                                                       "</upgradeInfo>")}},
                faults);
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomVendorTest, testing::Values(1));

TEST_P(RandomPoserTest, IsFoundAsTheyWantedToBe) {
  haveAnEvening({{"level", "30"}, {"cash", "9000"}}, {"refuse any 7105 /10"});
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomPoserTest, testing::Values(1));

TEST_P(RandomCollectorTest, GetsEachPresentOnce) {
  // This is 20,841.5 days after the epoch, so it is noon in UTC. The epoch was a Thursday, and
  // 20,841 leaves 2 when divided by 7, which gives the Saturday. It is set before haveAnEvening so
  // that the evening takes place then.
  now = 1'800'705'600;  // the Saturday of a coupon
  std::string repaired;
  for (const char* category : {"5", "7", "9", "20"})
    repaired += std::string("<upgrade><category>") + category +
                "</category><itemId>0</itemId><upgradeLevel>1</upgradeLevel></upgrade>";
  haveAnEvening({{"level", "12"},
                 {"giftCard", "30"},
                 {"scroll", "9"},
                 {"upgradeInfo", cipher::base64_encode("<upgradeInfo>" + repaired + "</upgradeInfo>")}},
                {"refuse any 7105 /10"});
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomCollectorTest, testing::Values(1));

TEST_P(RandomStayerTest, MissesNothingInTenDays) {
  haveAnEvening({{"level", "12"}, {"socialLevel", "5"}, {"giftCard", "30"}});
  // If the player hardly got past a midnight, missing nothing would prove little, so at least half
  // as many midnights as days are required. For ten days that is five; an odd number of days is
  // rounded down.
  EXPECT_GE(m_midnights, DAYS / 2);
}

// The window is minimised for a moment or for a night, and one answer in ten is refused or lost.
TEST_P(RandomStayerTest, GetsThroughTenDaysWithPauses) {
  // Below, one rule refuses one request in twenty and another cuts one in twenty, which together
  // makes the one in ten.
  m_pauses = true;
  haveAnEvening({{"level", "12"}, {"socialLevel", "5"}, {"giftCard", "30"}},
                {"refuse any 7105 /20", "cut any /20"});
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomStayerTest, testing::Values(1, 2));

// A month of neighbours has asked for friendship.
TEST_P(RandomVisitorTest, AgreesWithTheServerOnEveryTipAndHeart) {
  // A start asks for ten things, so one refusal in ten would end the evening again and again.
  std::vector<std::string> faults;
  for (const int opcode : {2003, 2004, 2007, 2008, 2016, 2017, 2029, 3002, 3003, 3010, 3020, 3028, 1012})
    faults.push_back(app::fill("refuse {} 7105 /10", opcode));
  faults.emplace_back("refuse any 7105 /31");
  // Thirty days are 2,592,000 seconds. The cast leaves whole seconds, because to_string would
  // write a double with six decimals.
  const std::string monthAgo = std::to_string(static_cast<std::int64_t>(now) - 30 * 86'400);
  haveAnEvening(
      {{"socialLevel", "5"}, {"giftCard", "30"}, {"neighboursSince", monthAgo}, {"neighboursAt", monthAgo}},
      faults);
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomVisitorTest, testing::Values(1, 2));

TEST_P(RandomMemberTest, AgreesWithTheServerOnEveryClubAndReward) {
  std::vector<std::string> faults;
  for (const int opcode :
       {7002, 7003, 7012, 7021, 7022, 7023, 7024, 7029, 7030, 7031, 7033, 7037, 7046, 7047, 7049, 13013})
    faults.push_back(app::fill("refuse {} 7105 /6", opcode));
  faults.emplace_back("refuse any 7105 /31");
  std::map<std::string, std::string> riches = readyForClubs(30);
  // insert leaves a key alone that is already there, so gold or giftCard from readyForClubs would
  // win over the values here.
  riches.insert({{"gold", "9000000"}, {"giftCard", "90"}});
  haveAnEvening(std::move(riches), faults);
}

INSTANTIATE_TEST_SUITE_P(Seeds, RandomMemberTest, testing::Values(1, 2));

}  // namespace
