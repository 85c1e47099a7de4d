/*
 * Plays through whole starts of the game against one profile folder and checks which account
 * numbers SavedAccounts would try, and in which order. Each start() builds a new host and game,
 * reads the numbers and only then lets the test act, so what a test does shows in the visit after
 * it. Between starts, only the settings in the folder, the server's key and the list of its
 * players carry anything over. The cases cover signing in, logging out, forgetting, deleting,
 * changed keys and settings in older forms.
 */
#include "user/SavedAccounts.h"

#include <algorithm>
#include <fstream>
#include <iterator>

#include "Kelpmoor.h"
#include "cipher/Signature.h"
#include "common/Option.h"
#include "common/QtUtil.h"
#include "engine/system/Settings.h"
#include "tests/engine/Fixture.h"

namespace {

// Drawn numbers are large and are tried at several servers. Small ones such as 1, 2 or 5 stand for
// old numbers, which count only where they were given.
constexpr int DRAWN = 1'234'567'890;
constexpr int DRAWN_TOO = 1'000'001;
// No address but a mark: start() looks for it and puts in a local address and the entries of an
// own server.
constexpr const char* OWN = "own server";

class SavedAccountsTest : public testing::Test {
 protected:
  // A start of the game at that server: answers whom it would sign in as. Then the player plays as `account`.
  std::vector<int> visit(const std::string& server, int account = 0) {
    // The answer is what was known before `account` is kept, so a first visit gives an empty list
    // even when it signs somebody in. With 0 nobody signs in.
    return start(server, [account] {
      if (account != 0) SavedAccounts().keep(account);
    });
  }
  // One run of the game from start to end. The game is declared after the host and so is gone
  // before it, and nothing in memory reaches the next run.
  template <class Play>
  std::vector<int> start(const std::string& server, Play play) {
    engine::HostOptions options;
    options.assets = {BINARY_DIR + "/assets", SOURCE_DIR + "/assets"};
    options.profile = folder.path;
    options.device = {{"defaultKey", key}, {"profileKey", "Kelpmoor"}, {"server", "http://" + server}};
    // The mark would make no usable address, so it is replaced here. `players` is handed over only
    // for this server; other servers never see it.
    if (server == OWN) {
      options.device["server"] = "http://127.0.0.1:4711";
      options.device["ownServer"] = "yes";
      options.device["onlyPlayer"] = players;
    }
    engine::Host host(options);
    const engine::Ref<Kelpmoor> game = engine::make<Kelpmoor>();
    // Has to be read ahead of play(), which may add or remove accounts.
    std::vector<int> numbers = SavedAccounts().numbers();
    play();
    return numbers;
  }
  // As older games left it, with a key that the server had of its own.
  void writeOld() const {
    // Opening the file this way empties it, so whatever earlier starts saved is gone. The stream
    // is a temporary and closes at the end of the statement, before the next start reads the file.
    std::ofstream(folder.path + "settings")
        << "accounts=own server\naccountsOf=own server\nlang=1\nreports="
        << cipher::encrypt("FamilyKy", "1800000000<wabri>\n")
        << "\nuserId=" << cipher::encrypt("FamilyKy", std::to_string(DRAWN)) << "\n";
  }
  using Numbers = std::vector<int>;

  // Shared by all starts within a test and new for the next test.
  engine::TestFolder folder;
  std::string key = "Kelpmoor";  // the server's
  std::string players;           // the only one in the own server's file, and who else has ever been there
};

TEST_F(SavedAccountsTest, ADrawnNumberIsTriedAtEveryServerOfThisMachineAndNowhereElse) {
  EXPECT_EQ(visit("127.0.0.1:4000", DRAWN), Numbers());
  EXPECT_EQ(visit("localhost:5000"), Numbers{DRAWN});
  EXPECT_EQ(visit("play.example", DRAWN_TOO), Numbers());
  EXPECT_EQ(visit("other.example"), Numbers());
  EXPECT_EQ(visit(OWN), Numbers{DRAWN});
  // Capitals and the port make no difference to which server it is.
  EXPECT_EQ(visit("Play.Example:80"), Numbers{DRAWN_TOO});
}

TEST_F(SavedAccountsTest, AnOldNumberIsTriedOnlyWhereItWasGiven) {
  visit("127.0.0.1:4000", 1);
  EXPECT_EQ(visit(OWN, 2), Numbers());
  EXPECT_EQ(visit("localhost:4000"), Numbers());
  EXPECT_EQ(visit("127.0.0.1:5000"), Numbers{1});
  EXPECT_EQ(visit(OWN), Numbers{2});
}

TEST_F(SavedAccountsTest, WhoBeginsAnewHasBothTheLastOneFirst) {
  visit(OWN, DRAWN);
  visit(OWN, 1);
  visit(OWN, DRAWN_TOO);
  // The latest comes first. Keeping DRAWN once more during this visit moves it from the end to the
  // front without a second entry, as the next line shows.
  EXPECT_EQ(visit(OWN, DRAWN), (Numbers{DRAWN_TOO, 1, DRAWN}));
  // Logging out removes the account at the front, DRAWN, and the other two keep their order.
  EXPECT_EQ(start(OWN, [] { SavedAccounts().logOut(); }), (Numbers{DRAWN, DRAWN_TOO, 1}));
  EXPECT_EQ(visit(OWN), (Numbers{DRAWN_TOO, 1}));
}

TEST_F(SavedAccountsTest, WhatBelongsToARestaurantGoesWithIt) {
  // Signs in, puts a number of dishes into the order of that restaurant and answers what stood
  // there before. It begins at -1, so a start that never got that far can't be taken for an empty
  // order.
  const auto order = [this](const std::string& server, int account, int dishes) {
    int before = -1;
    start(server, [&] {
      // Comes before the options are read, since keeping an account is what brings in its own
      // orders.
      SavedAccounts().keep(account);
      Option& option = *m_kelpmoor->option;
      before = option.togoCnt[8];
      option.togoCnt[8] = dishes;
      option.music = 0;
      option.saveOption();
    });
    return before;
  };
  EXPECT_EQ(order(OWN, DRAWN, 7), 0);
  EXPECT_EQ(order(OWN, DRAWN_TOO, 8), 0);
  EXPECT_EQ(order("play.example", 1, 9), 0);
  EXPECT_EQ(order(OWN, DRAWN, 0), 7);
  // Saved at the own server and found at localhost: a drawn account's orders follow it to where
  // its number is tried.
  EXPECT_EQ(order("localhost", DRAWN_TOO, 0), 8);
  EXPECT_EQ(order("play.example", 1, 0), 9);
  start("new.example", [] { EXPECT_EQ(m_kelpmoor->option->music, 0) << "the player's ears are the same"; });
}

// Somebody brought the players' file along, and nothing else.
TEST_F(SavedAccountsTest, TheOnlyPlayerOfAFileThatIsNewHereIsTriedLast) {
  visit("play.example", DRAWN_TOO);
  // The number from play.example is not tried here, and with no players listed there is nobody
  // else to offer.
  EXPECT_EQ(visit(OWN), Numbers());
  players = "1 5";
  EXPECT_EQ(visit(OWN), Numbers{1});
  visit(OWN, DRAWN);
  // The only player comes behind the account that was kept.
  EXPECT_EQ(visit(OWN), (Numbers{DRAWN, 1}));
  // The 1 disappears along with the file that named it, because no visit above signed in as it.
  players = std::to_string(DRAWN_TOO) + " 5";
  EXPECT_EQ(visit(OWN), (Numbers{DRAWN, DRAWN_TOO})) << "the other server's file, with this very player";
}

TEST_F(SavedAccountsTest, WhoHasLeftAnAccountDoesNotComeIntoTheOneBesideIt) {
  // The first number is the file's only player; DRAWN is merely known to have been there.
  const std::string beside = "1777777777 " + std::to_string(DRAWN);
  // Signs in during one start and leaves in a second, by whichever way out is handed over.
  const auto leave = [this](void (SavedAccounts::*how)()) {
    visit(OWN, DRAWN);
    start(OWN, [how] { (SavedAccounts().*how)(); });
  };
  leave(&SavedAccounts::forget);
  EXPECT_EQ(visit(OWN), Numbers{DRAWN}) << "yesterday's file knows it";
  // The file still knows DRAWN, so its only player is somebody else and is not offered. Below, a
  // file that has never seen DRAWN offers both.
  players = beside;
  EXPECT_EQ(visit(OWN), Numbers{DRAWN});
  players = "1777777777";
  EXPECT_EQ(visit(OWN), (Numbers{DRAWN, 1'777'777'777}));

  // Unlike a forgotten number, one that was logged out is not tried again, not even where it is
  // the file's only player. A file without any trace of it still offers its own.
  leave(&SavedAccounts::logOut);
  EXPECT_EQ(visit(OWN), Numbers{1'777'777'777});
  for (const std::string& file : {beside, std::to_string(DRAWN)}) {
    players = file;
    EXPECT_EQ(visit(OWN), Numbers()) << file;
  }
  // Still empty, since the numbers are read before DRAWN is kept. The next visit has it.
  EXPECT_EQ(visit(OWN, DRAWN), Numbers());
  EXPECT_EQ(visit(OWN), Numbers{DRAWN}) << "signed in again";
}

TEST_F(SavedAccountsTest, ADeletedAccountLeavesNoMoreThanItsNumberAndThatItIsGone) {
  const auto lines = [this] {
    // In the first round there may be no file yet; it then reads as empty and gives 0 lines.
    std::ifstream file(folder.path + "settings");
    return std::ranges::count(std::string(std::istreambuf_iterator<char>(file), {}), '\n');
  };
  std::ptrdiff_t before = 0;
  // The first rounds leave the lines that are written just once. Only the growth in the last round
  // is compared, and it has to be two lines for one more deleted account.
  for (const int account : {DRAWN_TOO, DRAWN, DRAWN + 1}) {
    before = lines();
    start(OWN, [account] {
      SavedAccounts().keep(account);
      SavedAccounts().forget();
      m_kelpmoor->option->deleteOption();
    });
  }
  EXPECT_EQ(lines() - before, 2);
}

// Other files have a player of that number, too.
TEST_F(SavedAccountsTest, ADeletedOldNumberIsTriedOnlyWhereNobodyElsePlays) {
  visit(OWN, 1);
  start(OWN, [] { SavedAccounts().forget(); });
  // The deleted 1 is tried only as the file's only player. In "35 1" that is 35, who is not
  // offered either, because 1 has been there.
  for (const auto& [file, numbers] : {std::pair("", Numbers()), {"35 1", Numbers()}, {"1 35", Numbers{1}}}) {
    players = file;
    EXPECT_EQ(visit(OWN), numbers) << file;
  }
}

TEST_F(SavedAccountsTest, WhereAnOlderGameForgotANumberNobodyElseIsTried) {
  // Names the server but holds no number, which is different from a profile that has never been
  // there: the file's only player stays out, even after DRAWN has signed in.
  std::ofstream(folder.path + "settings") << "accounts=own server\naccountsOf=own server\nlang=1\n";
  players = "1777777777";
  EXPECT_EQ(visit(OWN), Numbers());
  visit(OWN, DRAWN);
  EXPECT_EQ(visit(OWN), Numbers{DRAWN});
}

TEST_F(SavedAccountsTest, AServersNewKeyCutsNobodyOff) {
  writeOld();
  // The first round runs with the key the file was written with. What it read there must stay
  // readable under the two keys that follow, the report as well as the number.
  for (const char* next : {"FamilyKy", "Kelpmoor", "OtherKey"}) {
    key = next;
    start(OWN, [] {
      EXPECT_EQ(QtUtil::reveal(engine::host().settings().getText("reports")), "1800000000<wabri>\n");
    });
    EXPECT_EQ(visit(OWN), Numbers{DRAWN}) << next;
  }

  // The key is gone. Whoever was alone in the file is still known by that.
  writeOld();
  // With a second player in the file it is not certain who this was, so nobody is offered. Alone
  // in the file, DRAWN is.
  players = std::to_string(DRAWN) + " 5";
  EXPECT_EQ(visit(OWN), Numbers());
  players = std::to_string(DRAWN);
  EXPECT_EQ(visit(OWN), Numbers{DRAWN});
  // The number that could not be read was left in the settings, so it is found again with its old
  // key and without help from the file.
  key = "FamilyKy";
  players = "";
  EXPECT_EQ(visit(OWN), Numbers{DRAWN}) << "nothing was lost";
}

// The player was known by the file meanwhile, so the number stands in two places.
TEST_F(SavedAccountsTest, WhoLogsOutStaysOutAlsoWhenAnOldKeyHasComeBack) {
  writeOld();
  players = std::to_string(DRAWN);
  // Found through the players' file and then kept, while the unreadable entry from writeOld()
  // remains beside it.
  EXPECT_EQ(visit(OWN, DRAWN), Numbers{DRAWN});
  key = "FamilyKy";
  // Both entries can be read now, yet the number is listed once.
  EXPECT_EQ(visit(OWN), Numbers{DRAWN});
  // Both have to go. The file still names DRAWN as its only player, and that must not bring it
  // back either.
  start(OWN, [] { SavedAccounts().logOut(); });
  EXPECT_EQ(visit(OWN), Numbers());
  visit(OWN, DRAWN);
  EXPECT_EQ(visit(OWN), Numbers{DRAWN}) << "signed in again";
}

// As the game left it that knew one account for each server.
TEST_F(SavedAccountsTest, OlderSettingsGoOn) {
  // Entries without a server's name belong to the one in accountsOf, here the own server; the
  // others carry theirs after "on". Dishes count from 1 in the file, so togo1Cnt is togoCnt[0].
  std::ofstream(folder.path + "settings")
      << "accountsOf=own server\n"
         "kakaoId=\n"
         "kakaoId on play.example=\n"
         "lang=1\n"
         "reports=waiting\n"
         "reports on play.example=there\n"
         "togo1Cnt=12\n"
         "userId="
      << cipher::encrypt("Kelpmoor", "1") << "\nuserId on play.example=" << cipher::encrypt("Kelpmoor", "5")
      << "\n";
  // The other server goes first on purpose of order: what belongs to the own server must survive
  // this start to be found in the later one.
  start("play.example", [] {
    SavedAccounts().use(5);
    EXPECT_EQ(engine::host().settings().getText("reports"), "there");
  });
  EXPECT_EQ(visit("play.example"), Numbers{5});
  start(OWN, [] {
    SavedAccounts().use(1);
    EXPECT_EQ(engine::host().settings().getText("reports"), "waiting");
    EXPECT_EQ(m_kelpmoor->option->togoCnt[0], 12);
  });
  EXPECT_EQ(visit(OWN), Numbers{1});
}

// Scheme, port and path fall away and capitals become small. The colons within [::1] are part of
// the host and not the start of a port, and an address without a scheme is understood as well.
TEST(SavedAccounts, AServerIsKnownByItsHost) {
  for (const auto& [address, host] :
       {std::pair("http://127.0.0.1:8080", "127.0.0.1"), std::pair("http://127.0.0.1:9090/", "127.0.0.1"),
        std::pair("https://Play.Example", "play.example"), std::pair("http://[::1]:80/x", "[::1]"),
        std::pair("http://[::1]", "[::1]"), std::pair("play.example:80", "play.example")})
    EXPECT_EQ(SavedAccounts::hostOf(address), host) << address;
}

}  // namespace
