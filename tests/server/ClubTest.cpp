/*
 * Lets several players use clubs on a running server and checks what they are told, paid or
 * refused. Requests go out through `ask`, unsigned, or through `play`, and `list` turns an
 * answer's XML into a vector that can be compared at once. What requests can't easily bring about,
 * such as a crowd of members, is written into `players.db` with a `Store`. Time passes by moving
 * `now`, and clubs catch up with it when the server is asked, so some tests send a request before
 * they read the file.
 */
#include <algorithm>
#include <set>
#include <sstream>

#include "Classes/rules/Clubs.h"
#include "Classes/rules/Week.h"
#include "ClubRecord.h"
#include "Fixture.h"

// Clubs, as their members' games see them.

namespace {

using Names = std::vector<std::string>;

// Starts with Mina and Juno, two players who may found or join a club but are in none yet. Both
// exist before the body of a test runs, since they are made as fields of the fixture.
class ClubTest : public ServerTest {
 protected:
  using Values = Client::Values;

  static std::string id(const Client& client) { return std::to_string(client.user()); }

  Client member(const std::string& name, int level = 20) {
    Client client = player(name);
    change(client, readyForClubs(level));
    return client;
  }

  static Client::Answer ask(Client& client, int opcode, Values values = {}) {
    values.insert(values.begin(), {{"userId", id(client)}, {"sessionId", client.session()}});
    return client.plain(opcode, values);
  }
  // `joinType` 1 lets players in at once, 0 makes them apply first. The same values found a club
  // with 7003 and change it with 7002.
  static Values wishes(const std::string& name, bool isOpen = true) {
    return {{"frName", name},
            {"greeting", "Hello!\nCome in."},
            {"minLevel", "20"},
            {"maxCnt", "15"},
            {"iconBg", "3"},
            {"icon", "4"},
            {"joinType", isOpen ? "1" : "0"}};
  }
  // Gives the new club's id. After a refusal the message is reported first, and without an id `at`
  // throws, so the test doesn't go on without a club.
  std::string found(Client& client, const std::string& name, bool isOpen = true) {
    const Client::Answer answer = ask(client, 7003, wishes(name, isOpen));
    EXPECT_EQ(answer.result, 0) << answer.message;
    return answer.body.at("frId");
  }

  // A value of each entry of a list.
  static std::vector<std::string> list(const Client::Answer& answer, const char* name, const char* value) {
    // `childrenOf` has kept the list's own tag, which is the document element here. A list without
    // entries arrives as an empty text and gives an empty vector, but one that the answer doesn't
    // have at all makes `at` throw. An entry without the value gives an empty string, so the count
    // still holds.
    EXPECT_EQ(answer.result, 0) << answer.message;
    pugi::xml_document document;
    document.load_string(answer.body.at(name).c_str());
    std::vector<std::string> values;
    for (const pugi::xml_node entry : document.document_element()) values.push_back(entry.child_value(value));
    return values;
  }
  // What a poll for new lines brings.
  static std::vector<std::string> events(Client& client, const std::string& club, const std::string& after,
                                         const char* value = "type") {
    // Lines come newest first, and just those that follow `after`. With 0 a member gets what there
    // has been so far.
    return list(ask(client, 804, {{"frId", club}, {"chatId", after}, {"recent", "1"}, {"save", "1"}}),
                "chatList", value);
  }

  // Who can have a deleted account back for a day.
  Client signedInMember(const std::string& name) {
    // The `googleId` makes the difference: with it the account can be restored for a day, while
    // the players made by `member` are guests.
    Client client(port());
    client.login(client.join(name, {{"googleId", "g-" + name}}));
    change(client, readyForClubs());
    return client;
  }

  Client mina = member("Mina"), juno = member("Juno");
};

TEST_F(ClubTest, AnApplicantIsLetInPromotedAndRemovedAndSeesIt) {
  const std::string club = found(mina, "Night Owls", false);
  // Part of the name is enough for the search, whatever its capitals. The status then goes from
  // -1, no tie to the club, to 0, a request that waits. 1 would be a member.
  EXPECT_EQ(list(ask(juno, 7011, {{"search", "owl"}}), "frList", "frId"), Names{club});
  EXPECT_EQ(ask(juno, 7012, {{"frId", club}}).body["frStatus"], "-1");
  EXPECT_EQ(ask(juno, 7021, {{"frId", club}}).body["frStatus"], "0");
  EXPECT_EQ(ask(juno, 7027).body["frId"], "0");
  juno.login(juno.user());
  EXPECT_EQ(juno.value("frJoinRequest"), "1");

  EXPECT_EQ(ask(mina, 804, {{"frId", club}, {"chatId", "0"}, {"recent", "1"}}).body["requestCnt"], "1");
  EXPECT_EQ(list(ask(mina, 7026), "frUserList", "nickname"), Names{"Juno"});
  const Values letIn = {{"friendId", id(juno)}, {"confirm", "1"}};
  EXPECT_EQ(ask(mina, 7023, letIn).result, 0);
  // The same request can't be settled twice: the second answer is refused with a message that
  // tells why.
  EXPECT_EQ(ask(mina, 7023, letIn).message, "This request was already answered or withdrawn.");
  EXPECT_EQ(ask(juno, 7027).body["frName"], "Night Owls");
  juno.login(juno.user());
  EXPECT_EQ(juno.value("frId"), club);
  EXPECT_EQ(juno.value("frRole"), "0");

  const std::string joined = events(juno, club, "0", "chatId").at(0);
  EXPECT_EQ(events(juno, club, joined), Names{});
  EXPECT_EQ(ask(mina, 7029, {{"mailId", "0"}, {"message", "Bring soup."}}).result, 0);
  // 81 letters are too many. That the refused message leaves no line shows in the poll below,
  // which lists exactly three.
  EXPECT_NE(ask(mina, 802, {{"message", std::string(81, 'w')}}).result, 0)
      << "the game's box has no room for it";
  EXPECT_EQ(ask(mina, 7037, {{"friendId", id(juno)}, {"promote", "1"}}).result, 0);
  EXPECT_EQ(ask(mina, 802, {{"message", "Welcome, \"Juno\" & all"}}).result, 0);
  // Newest first: 2 is the message, 6 the promotion, which carries Mina's name, and 16 the note,
  // whose text is read from the board with 7030.
  EXPECT_EQ(events(juno, club, joined), (Names{"2", "6", "16"}));
  EXPECT_EQ(events(juno, club, joined, "message"), (Names{"Welcome, \"Juno\" & all", "Mina", ""}));

  const auto newNotes = [&] { return ask(juno, 804, {{"frId", club}, {"chatId", joined}}).body["mailCnt"]; };
  EXPECT_EQ(newNotes(), "1");
  EXPECT_EQ(list(ask(juno, 7030), "mailList", "message"), Names{"Bring soup."});
  EXPECT_EQ(newNotes(), "0");

  EXPECT_EQ(ask(mina, 7024, {{"friendId", id(juno)}}).result, 0);
  // Once she is out, the same poll brings a single line of type 5 in place of the earlier ones.
  EXPECT_EQ(events(juno, club, joined), Names{"5"});
  juno.login(juno.user());
  EXPECT_EQ(juno.value("frId"), "");
}

TEST_F(ClubTest, WhoWasRemovedLearnsItAlsoWhenTheClubIsGone) {
  const std::string club = found(mina, "Owls");
  EXPECT_EQ(ask(juno, 7021, {{"frId", club}}).body["frStatus"], "1");
  // The id has to be fetched while the club exists. Mina, its last member, then leaves and so
  // closes it, and the poll must still tell of the removal.
  const std::string joined = events(juno, club, "0", "chatId").at(0);
  EXPECT_EQ(ask(mina, 7024, {{"friendId", id(juno)}}).result, 0);
  EXPECT_EQ(ask(mina, 7022).result, 0);
  EXPECT_EQ(events(juno, club, joined), Names{"5"});
}

// Also for the day in which the CEO can still have the account back.
TEST_F(ClubTest, ADeletedAccountLeadsNoClub) {
  Client tess = signedInMember("Tess");
  // Tess can restore her account and Mina can't, but both lose the lead at once. The clubs are
  // named after their founders' ids, which keeps the names apart, and Juno leaves at the end of a
  // round to be free for the next.
  for (Client* ceo : {&tess, &mina}) {
    const std::string club = found(*ceo, id(*ceo));
    EXPECT_EQ(ask(juno, 7021, {{"frId", club}}).body["frStatus"], "1");
    ASSERT_EQ(ceo->play(11009, {}).result, 0);
    const Client::Answer told = ask(juno, 7012, {{"frId", club}});
    EXPECT_EQ(told.body.at("frCeoNickname"), "Juno");
    EXPECT_EQ(list(told, "frUserList", "userId"), Names{id(juno)});
    EXPECT_EQ(ask(juno, 7022).result, 0);
  }
  EXPECT_FALSE(server::Store(folder / "players.db").clubOf(mina.user())) << "a guest is gone at once";
}

TEST_F(ClubTest, WhoComesToADeletedAccountLeadsTheClub) {
  Client tess = signedInMember("Tess");
  const std::string club = found(tess, "Owls");
  ASSERT_EQ(tess.play(11009, {}).result, 0);
  EXPECT_EQ(ask(juno, 7021, {{"frId", club}}).body["frStatus"], "1");
  EXPECT_EQ(ask(juno, 7012, {{"frId", club}}).body["frCeoNickname"], "Juno");
}

TEST_F(ClubTest, ACeoCanChangeTheCapitalsOfItsNameButNotHaveLessRoomThanMembers) {
  const std::string club = found(mina, "Owls");
  change(mina, {{"gold", "1000000"}});
  // Names that differ just in capitals count as the same, so Juno can't found "owls" beside "Owls"
  // in a later test. Here the name is the club's own and must not stand in its way.
  EXPECT_EQ(ask(mina, 7038, {{"frName", "OWLS"}}).result, 0);
  EXPECT_EQ(ask(mina, 7012, {{"frId", club}}).body["frName"], "OWLS");
  {
    server::Store store(folder / "players.db");
    server::Club crowd = store.club(std::stoll(club)).value();
    // Sixteen members are one more than the 15 that `wishes` asks for. With Mina already in, the
    // new ids run from 1001 to 1015, so none comes twice.
    while (crowd.members.size() < 16)
      crowd.members.push_back({.player = 1000 + std::ssize(crowd.members), .level = 20});
    store.save(crowd);
  }
  EXPECT_EQ(ask(mina, 7002, wishes("")).message, "The franchise has more members than that.");
}

// A guest at once; somebody with a sign-in can have the account back for a day.
TEST_F(ClubTest, WhoIsGoneForGoodIsNoMember) {
  const std::string club = found(mina, "Owls");
  Client tess = signedInMember("Tess");
  const auto isMember = [&](const Client& client) {
    // The login gives the server a request at the current time, at which it can take out members
    // whose accounts are gone. Reading the store alone wouldn't show that time has passed.
    mina.login(mina.user());
    return server::Store(folder / "players.db").clubOf(client.user()).has_value();
  };
  for (Client* one : {&juno, &tess}) {
    ASSERT_EQ(ask(*one, 7021, {{"frId", club}}).body["frStatus"], "1");
    ASSERT_EQ(one->play(11009, {}).result, 0);
  }
  EXPECT_FALSE(isMember(juno));
  EXPECT_TRUE(isMember(tess));
  now = now + 86400;
  EXPECT_FALSE(isMember(tess));
  EXPECT_EQ(std::ranges::count(events(mina, club, "0", "nickname"), ""), 0) << "the chat tells who left";
}

// Its record has lost the members; and a week is over, for which all clubs are read. Who was there may go on
// in another club.
TEST_F(ClubTest, ADamagedClubKeepsNobodyFromPlaying) {
  const std::string owls = found(mina, "Owls");
  const std::string larks = found(juno, "Larks");
  {
    server::Store store(folder / "players.db");
    server::Club club = *store.clubOf(mina.user());
    // The club has no members now, though Mina stands among its applicants. Larks stays whole and
    // shows that one damaged club doesn't stop the others.
    club.members.clear();
    club.applicants = {{.player = mina.user()}};
    store.save(club);
  }
  EXPECT_EQ(events(mina, owls, "1"), Names{"5"}) << "the open game hears that the club is gone";
  now = now + 7 * 86'400;
  for (Client* one : {&mina, &juno}) {
    one->login(one->user());
    EXPECT_EQ(one->play(911, {{"exp", "5"}}).result, 0);  // a pile, which counts for a club
  }
  EXPECT_EQ(list(ask(juno, 7011, {{"search", "larks"}}), "frList", "frId"), Names{larks});
  EXPECT_EQ(ask(juno, 2029, {{"friendId", id(mina)}}).result, 0);
  EXPECT_EQ(ask(mina, 7021, {{"frId", larks}}).body["frStatus"], "1");
  EXPECT_EQ(mina.play(11009, {}).result, 0) << "nor does it keep the account from being deleted";
}

// The second of two weeks fails, when a guest comes of whom the level isn't known.
TEST_F(ClubTest, PrizesOfWeeksThatFailedComeOnceLater) {
  constexpr std::int64_t week = 7 * 86'400;
  found(mina, "Owls");
  std::int64_t guest = 0;
  {
    server::Store store(folder / "players.db");
    guest = store.withoutClub("neighbour").front();
    server::Club owls = *store.clubOf(mina.user());
    // The high score puts the club among those that win a prize. It belongs to an id without a
    // client, so nobody has to earn it in the test.
    owls.members.push_back({.player = 1000, .level = 20, .bestScore = 99'999});
    // The guest is due one second into the second week. Its empty level, written below, is what
    // makes that week fail.
    owls.nextGuest = rules::startOfWeek(owls.week + 1) + 1;
    store.save(owls);
  }
  const auto prizes = [&] {
    mina.login(mina.user());
    return std::ranges::count(list(ask(mina, 906), "presentList", "diamond"), "10");
  };
  changeRecord(folder / "players.db", guest, {{"level", ""}});
  now = now + 2 * week;
  EXPECT_EQ(prizes(), 0);
  changeRecord(folder / "players.db", guest, {{"level", "20"}});
  // The first start makes up for both weeks. The second must find them paid: still 2 presents and
  // not 4. `setPort` comes before the login, as the server may listen on another port after a
  // start.
  for (int starts = 0; starts < 2; ++starts) {
    stop();
    start();
    mina.setPort(port());
    EXPECT_EQ(prizes(), 2);
  }
}

TEST_F(ClubTest, WhoHasNoRightToItChangesNothing) {
  // Novice has the clubhouse but is level 19, and Builder has level 20 but no clubhouse, so each
  // of them is refused for one reason.
  Client tess = member("Tess"), novice = member("Novice", 19), builder = player("Builder");
  change(builder, {{"level", "20"}});
  EXPECT_NE(ask(novice, 7003, wishes("Too Early")).result, 0);
  EXPECT_NE(ask(builder, 7003, wishes("No House")).result, 0);
  const std::string club = found(mina, "Owls");
  EXPECT_NE(ask(juno, 7003, wishes("owls")).result, 0);
  EXPECT_NE(ask(novice, 7021, {{"frId", club}}).result, 0);
  EXPECT_EQ(ask(juno, 7021, {{"frId", club}}).body["frStatus"], "1");
  EXPECT_EQ(ask(tess, 7021, {{"frId", club}}).body["frStatus"], "1");

  // Compares the whole answer of 7012 before and after, as Mina gets it, so a request that is
  // refused but still changes something there fails the test, too.
  const auto expectRefused = [&](Client& client, int opcode, const Values& values) {
    const auto state = [&] { return ask(mina, 7012, {{"frId", club}}).body; };
    const auto before = state();
    EXPECT_NE(ask(client, opcode, values).result, 0) << opcode;
    EXPECT_EQ(state(), before) << opcode;
  };
  expectRefused(juno, 7024, {{"friendId", id(mina)}});
  expectRefused(juno, 7024, {{"friendId", id(tess)}});
  expectRefused(juno, 7037, {{"friendId", id(juno)}, {"promote", "1"}});
  expectRefused(juno, 7002, wishes(""));
  expectRefused(juno, 7029, {{"mailId", "0"}, {"message", "Mine now"}});
  // The CEO has limits as well: she can't give the rank 2, and she can't demote herself, which
  // would leave the club without a CEO.
  expectRefused(mina, 7037, {{"friendId", id(tess)}, {"promote", "2"}});
  expectRefused(mina, 7037, {{"friendId", id(mina)}, {"promote", "0"}});

  // As an officer Juno still can't remove the CEO or rename the club.
  EXPECT_EQ(ask(mina, 7037, {{"friendId", id(juno)}, {"promote", "1"}}).result, 0);
  expectRefused(juno, 7024, {{"friendId", id(mina)}});
  expectRefused(juno, 7038, {{"frName", "Juno's"}});
}

// What is paid for, or earned by missions.
TEST_F(ClubTest, NothingComesBeforeItsTimeOrPrice) {
  const std::string club = found(mina, "Owls");
  // Three sales missions alone don't reach the skin's score; one mission of the other sort, added
  // below, does. The diamonds are there from the start, so they can't be the reason for the
  // refusal.
  change(mina, {{"giftCard", "20"}, {"diamond", "900"}, {"gold", "999999"}, {"done.frWarCnt", "3"}});
  expectNothingFor(mina, {{13013, "a skin below its score", {{"itemId", "1"}, {"diamond", "100"}}}});
  change(mina, {{"done.frMissionCnt", "1"}});
  EXPECT_EQ(mina.play(13013, {{"itemId", "1"}, {"diamond", "100"}}).result, 0);
  EXPECT_EQ(record(mina).at("diamond"), "800");

  // 0 and 9 cards are refused, while 10 lift the club to level 2. The gold is one short of the
  // million with which a club was renamed in an earlier test, and neither refusal takes any of it.
  for (const char* cards : {"0", "9"}) EXPECT_NE(ask(mina, 7049, {{"giftcard", cards}}).result, 0);
  EXPECT_NE(ask(mina, 7038, {{"frName", "Eagles"}}).result, 0);
  EXPECT_EQ(record(mina).at("giftCard") + " " + record(mina).at("gold"), "20 999999");
  EXPECT_EQ(ask(mina, 7049, {{"giftcard", "10"}}).result, 0);
  EXPECT_EQ(ask(mina, 7012, {{"frId", club}}).body["frLevel"], "2");
  EXPECT_EQ(record(mina).at("giftCard"), "10");

  change(juno, {{"level", "19"}, {"upgradeInfo", ""}, {"gold", "900000"}});
  expectNothingFor(juno, {{14017, "a clubhouse at level 19", {{"category", "8"}, {"itemId", "0"}}}});
}

// The notes stand in each member's guest book, too, and a whale is a feast for all.
TEST_F(ClubTest, MembersHearOfNotesAndWhalesAtHome) {
  const std::string club = found(mina, "Owls");
  EXPECT_EQ(ask(juno, 7021, {{"frId", club}}).body["frStatus"], "1");
  EXPECT_EQ(ask(mina, 7029, {{"mailId", "0"}, {"message", "Bring soup."}}).result, 0);
  const auto book = [](Client& client, const char* value) {
    return list(ask(client, 3020, {{"receiverId", id(client)}, {"type", "2"}, {"lastNoteId", "0"}}),
                "noteList", value);
  };
  EXPECT_EQ(book(juno, "type"), Names{"5"});
  // Takes the note out of Juno's own book. Mina still finds it in hers, so the two are kept apart.
  EXPECT_EQ(ask(juno, 3003, {{"noteIds", book(juno, "noteId").at(0)}}).result, 0);
  EXPECT_EQ(book(juno, "message"), Names{});
  EXPECT_EQ(book(mina, "message"), Names{"Bring soup."});

  change(mina, {{"giftCard", "90"}});
  EXPECT_EQ(mina.play(927, {{"whaleId", "1"}}).result, 0);
  for (Client* one : {&mina, &juno}) EXPECT_EQ(list(ask(*one, 906), "presentList", "diamond").back(), "3");
}

// The board still has it. In the members' guest books it isn't listed, so nothing there is new.
TEST_F(ClubTest, ANoteOutlivesItsAuthor) {
  const std::string club = found(mina, "Owls");
  EXPECT_EQ(ask(juno, 7021, {{"frId", club}}).result, 0);
  EXPECT_EQ(ask(mina, 7037, {{"friendId", id(juno)}, {"promote", "1"}}).result, 0);
  EXPECT_EQ(ask(juno, 7029, {{"mailId", "0"}, {"message", "Bring soup."}}).result, 0);
  const auto newOnes = [&] { return ask(mina, 3023, {{"lastPrivateNoteId", "0"}}).body["privateNoteCnt"]; };
  EXPECT_EQ(newOnes(), "1");
  EXPECT_EQ(juno.play(11009, {}).result, 0);
  EXPECT_EQ(newOnes(), "0");
  mina.login(mina.user());
  EXPECT_EQ(list(ask(mina, 7030), "mailList", "nickname"), Names{"A former manager"});
}

// The officer who has been there longest takes over, and the last member closes the club.
TEST_F(ClubTest, KeepsItsNewestNotes) {
  const std::string club = found(mina, "Owls");
  ask(juno, 7021, {{"frId", club}});
  {
    server::Store store(folder / "players.db");
    server::Club owls = *store.club(std::stoll(club));
    const std::string text(500, 'w');
    for (int i = 0; i < 900; ++i)
      owls.notes.push_back(
          {.id = 1000 + i, .author = mina.user(), .at = 1'900'000'000, .text = {text, text}});
    store.save(owls);
  }
  std::string ids = "1899,";
  // A thousand ids, of which 1899 is the one that the club has. The others must neither fail the
  // request nor remove a note.
  for (int i = 0; i < 999; ++i) ids += std::to_string(9'000'000 + i) + ",";
  const auto inBook = [&] {
    return list(ask(juno, 3020, {{"receiverId", id(juno)}, {"type", "2"}}), "noteList", "noteId").at(0);
  };
  EXPECT_EQ(inBook(), "1899");
  EXPECT_EQ(ask(juno, 3003, {{"noteIds", ids}}).result, 0);
  EXPECT_EQ(inBook(), "1898");

  EXPECT_EQ(ask(mina, 7029, {{"mailId", "0"}, {"message", "Bring soup."}}).result, 0);
  // Of the 901 notes the newest 100 stay: 1801 to 1899, which are 99, and the new one. 1899 is
  // still among them, since Juno removed it from her book and not from the club.
  const std::vector<server::ClubNote> kept =
      server::Store(folder / "players.db").club(std::stoll(club))->notes;
  ASSERT_EQ(kept.size(), 100U);
  EXPECT_EQ(kept.front().id, 1801);
  EXPECT_EQ(kept.back().text.english, "Bring soup.");
}

TEST_F(ClubTest, AClubAlwaysHasACeo) {
  Client tess = member("Tess");
  const std::string club = found(mina, "Owls");
  // Juno joins first and Tess second, but Tess is then made an officer. Rank goes before time, so
  // Tess follows Mina, and Juno comes last.
  for (Client* one : {&juno, &tess}) EXPECT_EQ(ask(*one, 7021, {{"frId", club}}).result, 0);
  EXPECT_EQ(ask(mina, 7037, {{"friendId", id(tess)}, {"promote", "1"}}).result, 0);
  const auto ceo = [&] { return ask(juno, 7012, {{"frId", club}}).body["frCeoNickname"]; };
  EXPECT_EQ(ask(mina, 7022).result, 0);
  EXPECT_EQ(ceo(), "Tess");
  EXPECT_EQ(ask(tess, 7022).result, 0);
  EXPECT_EQ(ceo(), "Juno");
  EXPECT_EQ(ask(juno, 7022).result, 0);
  EXPECT_NE(ask(juno, 7012, {{"frId", club}}).result, 0);
}

// --- Missions

class ClubMissionTest : public ClubTest {
 protected:
  static constexpr double HOUR = 3600, DAY = 86400;

  // A neighbours' club. Anybody can join the Ladle League.
  std::string joinNeighbours(Client& client, const char* name = "ladle", const char* status = "1") {
    // Takes the first club that the search finds. `status` is what joining must bring at once: 1
    // for membership, 0 where officers decide first.
    const Client::Answer clubs = ask(client, 7011, {{"search", name}});
    const std::string club = list(clubs, "frList", "frId").at(0);
    EXPECT_EQ(ask(client, 7021, {{"frId", club}}).body["frStatus"], status);
    return club;
  }
  // Until the club's next mission of that kind runs, in which the member takes part.
  void waitFor(Client& client, const char* kind) {
    while (mission(client, "missionNo") != kind || mission(client, "inMission") == "0") now = now + 6 * HOUR;
  }
  // Kind 0 is the clean-up mission. The wait goes in steps of six hours and ends when the latest
  // mission is of that kind and the member takes part, as somebody who joins the club in the
  // middle of one doesn't.
  void waitForCleanUps(Client& client) { waitFor(client, "0"); }
  // The latest of the club's missions.
  static std::string mission(Client& client, const char* value) {
    // The latest mission stands first in the list. With an empty list `at` throws, so the club
    // must have had one.
    return list(ask(client, 7032), "frMissionList", value).at(0);
  }
  void clean(Client& client, int piles) {
    change(client, {{"treasureCnt", std::to_string(piles)}});
    for (int i = 0; i < piles; ++i) EXPECT_EQ(client.play(911, {{"exp", "5"}}).result, 0);
  }
  static std::vector<std::string> chat(Client& client, const std::string& club, const char* value) {
    return list(ask(client, 804, {{"frId", club}, {"chatId", "0"}, {"recent", "1"}}), "chatList", value);
  }
  double balance(const Client& client, const char* name) {
    const auto values = record(client);
    const auto found = values.find(name);
    return found == values.end() ? 0 : std::stod(found->second);
  }
};

TEST_F(ClubMissionTest, NeighboursAnswerScoreAndShareTheReward) {
  const std::string club = joinNeighbours(mina);
  now = now + 120;
  const Names welcome = chat(mina, club, "message");
  ASSERT_FALSE(welcome.empty());
  EXPECT_NE(welcome.front().find("Mina"), std::string::npos) << welcome.front();
  EXPECT_EQ(ask(mina, 802, {{"message", "Hello everybody!"}}).result, 0);
  now = now + 120;
  EXPECT_EQ(chat(mina, club, "type").front(), "2");
  EXPECT_NE(chat(mina, club, "userId").front(), id(mina));

  // The running mission isn't hers. The next clean-up one is.
  clean(mina, 3);
  // Two values in one comparison: "00" means that she isn't in the mission and has no points, in
  // spite of the three piles.
  EXPECT_EQ(mission(mina, "inMission") + mission(mina, "myScore"), "00");
  waitForCleanUps(mina);
  clean(mina, 3);
  EXPECT_EQ(mission(mina, "myScore"), "3");
  mina.login(mina.user());
  // "10" is a 1 for taking part, followed by a 0 for the clean-up mission.
  EXPECT_EQ(mina.value("frInMission") + mina.value("frMissionNo"), "10");

  const std::string run = mission(mina, "missionId");
  const Values reward = {{"missionId", run}};
  EXPECT_NE(ask(mina, 7033, reward).result, 0) << "while it runs";
  now = now + DAY;
  const double gold = balance(mina, "gold"), diamonds = balance(mina, "diamond");
  EXPECT_EQ(ask(mina, 7033, reward).result, 0);
  EXPECT_GE(balance(mina, "diamond"), diamonds + 3);
  // The gold is exact: 30,000 for each level of the club as the last login told it, so 60,000 at
  // level 2. Of the diamonds just the least number is checked.
  EXPECT_EQ(balance(mina, "gold"), gold + 15 * 2000 * mina.number("frLevel"));
  EXPECT_NE(ask(mina, 7033, reward).result, 0) << "twice";
}

// A test that ended before the mission is no part of it, whatever is done then.
TEST_F(ClubMissionTest, OnlyATestDuringTheMissionCounts) {
  const auto dishes = [](const char* portions) {
    return cipher::base64_encode("<fi><o c='0' i='0' q='" + std::string(portions) + "' f='1'/></fi>");
  };
  const auto test = [&](const char* score) {
    // One test from start to end: 60 portions on the tables, 180 seconds, a report that 30 are
    // left, and a result whose 30 sold portions match the difference.
    change(mina, {{"foodInfo", dishes("60")}});
    EXPECT_EQ(mina.play(1025, {{"floor", "0"}}).result, 0);
    now = now + 180;
    EXPECT_EQ(mina.counted(1013, {{"foodInfo", dishes("30")}}).result, 0);
    EXPECT_EQ(
        mina.play(1074, {{"floor", "0"}, {"score", score}, {"maxPrice", "30"}, {"sellCnt", "30"}}).result, 0);
  };
  joinNeighbours(mina);
  test("600");
  waitFor(mina, "2");
  // A pile is cleared in both halves, so that something is done during the mission. The old 600
  // must not slip in with it, but the 300 of the test made afterwards must count.
  clean(mina, 1);
  EXPECT_EQ(mission(mina, "myScore"), "0");
  test("300");
  clean(mina, 1);
  EXPECT_EQ(mission(mina, "myScore"), "300");
}

TEST_F(ClubMissionTest, NeighboursKnowHowItStands) {
  const std::string club = joinNeighbours(mina);
  waitForCleanUps(mina);
  // They answer with one of several lines, another one each minute.
  const auto answers = [&](const char* question) {
    std::string all;
    // Six questions, 180 seconds apart, gather several wordings, so the search below doesn't
    // depend on which of them comes first.
    for (int i = 0; i < 6; ++i) {
      EXPECT_EQ(ask(mina, 802, {{"message", question}}).result, 0);
      now = now + 180;
      all += chat(mina, club, "message").front() + "\n";
    }
    return all;
  };
  const std::string score = answers("How many points do we have in this mission?");
  EXPECT_NE(score.find("Our score in Clean the Shop is "), std::string::npos) << score;
  const std::string sales = answers("And the sales mission?");
  EXPECT_EQ(sales.find("Clean the Shop"), std::string::npos) << sales;
}

// Officers let her in, the club is among the best each week, and who helps often enough is an officer, too.
TEST_F(ClubMissionTest, AVeteranIsWelcomeInTheBestClub) {
  Client tess = member("Tess", 90);
  // This club lets nobody in without its officers, so joining gives 0 at first, and ten minutes
  // later she is a member.
  const std::string club = joinNeighbours(tess, "kitchens", "0");
  EXPECT_EQ(list(ask(tess, 7013, {{"type", "0"}}), "frList", "frId").at(0), club);
  now = now + 600;
  EXPECT_EQ(ask(tess, 7027).body["frId"], club);
  const auto role = [&] { return ask(tess, 7012, {{"frId", club}}).body["frRole"]; };
  for (int times = 0; times < 5; ++times) {
    // Checked before she helps, so the role must still be 0 after four missions and becomes 1
    // after the fifth.
    EXPECT_EQ(role(), "0");
    waitForCleanUps(tess);
    clean(tess, 1);
    now = now + DAY;
  }
  EXPECT_EQ(role(), "1");
  const Names prizes = list(ask(tess, 906), "presentList", "diamond");
  EXPECT_GE(std::ranges::count(prizes, "10"), 4);
}

// The machine's battery was empty, and its clock has just been set.
TEST_F(ClubMissionTest, ThePrizesOfManyYearsComeTogether) {
  Client tess = member("Tess", 90);
  joinNeighbours(tess, "kitchens", "0");
  // 3650 days hold 521 whole weeks, hence more than 500 presents. Their numbers must differ
  // although they come at one moment: the set is as large as the list when none repeats.
  now = now + 10 * 365 * DAY;
  tess.login(tess.user());
  const Names numbers = list(ask(tess, 906), "presentList", "presentId");
  EXPECT_GT(numbers.size(), 500);
  EXPECT_EQ(std::set(numbers.begin(), numbers.end()).size(), numbers.size());
}

TEST_F(ClubMissionTest, APlayersClubFillsAndSellsTogether) {
  const std::string club = found(mina, "Night Owls");
  const auto members = [&] { return list(ask(mina, 7012, {{"frId", club}}), "frUserList", "userId").size(); };
  now = now + 2 * DAY;
  EXPECT_EQ(members(), 5);
  EXPECT_EQ(ask(mina, 7034, {{"frMissionId", "0"}}).body["joinCnt"], "0") << "of one still to come";
  EXPECT_EQ(ask(mina, 7046, {{"missionTime", "0"}}).result, 0);
  // A mission from 7046 and one from 7031 can run side by side, but a second one from 7031 is
  // refused while the first runs, even with another `missionNo`.
  EXPECT_EQ(ask(mina, 7031, {{"missionNo", "0"}, {"missionTime", "1"}}).result, 0);
  EXPECT_EQ(ask(mina, 7031, {{"missionNo", "1"}, {"missionTime", "1"}}).result, 7027);
  EXPECT_EQ(mission(mina, "memberCnt"), "5");

  // Guests eat for a night of six hours, the last third of it after the mission's end.
  const auto sales = [&] {
    pugi::xml_document document;
    document.load_string(ask(mina, 7045, {{"detail", "1"}}).body["warInfo"].c_str());
    return document;
  };
  const std::string dish = sales().child("warInfo").child_value("fId");
  const std::string first = dish.substr(0, dish.find(','));
  const auto dishes = [&](int portions) {
    return cipher::base64_encode("<fi><o c='0' i='" + first + "' q='" + std::to_string(portions) +
                                 "' f='1'/></fi>");
  };
  change(mina, {{"foodInfo", dishes(9000)}});
  mina.counted(11011, {{"foodInfo", dishes(9000)}});
  now = now + 3 * DAY - 4 * HOUR;
  mina.counted(1013, {{"foodInfo", dishes(9000)}});
  // The next report comes two hours after the mission's end. It claims 9000 sold, but the tables
  // went from 9000 to 3000, which is 6000 in six hours. Four of those hours belong to the mission,
  // so the score is 4000.
  now = now + 6 * HOUR;
  mina.login(mina.user());
  std::string sold = "0,0,0,0,0,0,0,0,0,0";
  // Each entry is one digit and a comma, so the place of dish 3 is 6. This needs a dish number
  // below 10.
  sold.replace(2 * std::stoul(first), 1, "9000");
  const Values report = {{"foodInfo", dishes(3000)}, {"foodSellCntSum", "9000"}, {"foodSellCnt", sold}};
  EXPECT_EQ(mina.counted(11011, report).result, 0);
  const pugi::xml_document result = sales();
  const pugi::xml_node own =
      result.child("warInfo").child("detailList").find_child_by_attribute("uId", id(mina).c_str());
  EXPECT_EQ(own.attribute("score").as_int(), 4000);

  // Adds up each of nine columns of `cnt` over the members. 10,000 portions make a star, with five
  // at most for a column: 34,000 give 3 and 70,000 give 5.
  int stars = 0;
  for (int line = 0; line < 9; ++line) {
    int all = 0;
    for (const pugi::xml_node member : result.child("warInfo").child("detailList")) {
      std::istringstream counts(member.attribute("cnt").value());
      std::string count;
      for (int i = 0; i <= line; ++i) std::getline(counts, count, ',');
      all += std::stoi(count);
    }
    stars += std::min(all / 10000, 5);
  }
  const std::string run = result.child("warInfo").child_value("warId");
  const auto claim = [&](int gold) {
    return ask(mina, 7047, {{"warId", run}, {"gold", std::to_string(gold)}, {"cash", "20"}, {"diamond", "2"}})
        .result;
  };
  // The base of 40,000 grows by two percent for each star, so ten stars make 48,000. One gold more
  // is refused, and the exact sum is paid once.
  const int gold = 40000 + 40000 * 2 * stars / 100;
  const double before = balance(mina, "gold");
  EXPECT_NE(claim(gold + 1), 0);
  EXPECT_EQ(claim(gold), 0);
  EXPECT_EQ(balance(mina, "gold"), before + gold);
  EXPECT_NE(claim(gold), 0);

  now = now + 2 * DAY;
  EXPECT_EQ(members(), 12);
  EXPECT_NE(ask(mina, 7046, {{"missionTime", "0"}}).result, 0) << "the club rests for four days";
}

TEST_F(ClubMissionTest, OldTalkGoesAlsoWithoutMissions) {
  const std::string club = found(mina, "Night Owls");
  now = now + 100 * DAY;
  // The answer isn't looked at. The request lets the server bring the club up to the new date
  // before its lines are read from the store.
  ask(mina, 7012, {{"frId", club}});
  const auto lines = server::Store(folder / "players.db").linesAfter(std::stoll(club), 0);
  ASSERT_FALSE(lines.empty());
  EXPECT_GT(lines.back().at, now - 93 * DAY);
}

// Whichever of a player's it is, and when others have one, too.
TEST_F(ClubMissionTest, EveryNewClubFills) {
  std::vector<Client> founders;
  for (const char* name : {"Ara", "Bora", "Chan", "Dara", "Eunha"}) founders.push_back(member(name));
  now = now + 3 * DAY;  // the week ends while neighbours go from the clubs that are left to the new ones
  for (const char* next : {"First", "Second", "Third"}) {
    std::map<Client*, std::string> clubs;
    for (Client& one : founders) clubs[&one] = found(one, id(one) + next);
    // The days add up within a round: 5 members after two days, 12 after five more, which is a
    // week in all.
    for (const auto& [days, members] : {std::pair(2, 5), {5, 12}}) {
      now = now + days * DAY;
      for (const auto& [founder, club] : clubs)
        EXPECT_EQ(list(ask(*founder, 7012, {{"frId", club}}), "frUserList", "userId").size(), members)
            << next << " after " << days;
    }
    for (Client& one : founders) EXPECT_EQ(ask(one, 7022).result, 0);
  }
}

// Nobody fits into a club for the highest levels, until it opens for others. Then all come who have been kept
// away.
TEST_F(ClubMissionTest, WhoWasntFreeForANewClubComesLater) {
  const auto clubFrom = [&](const char* minLevel) {
    Values club = wishes("Night Owls");
    std::ranges::find(club, "minLevel", &Values::value_type::first)->second = minLevel;
    return club;
  };
  const std::string club = ask(mina, 7003, clubFrom("100")).body["frId"];
  const auto members = [&] { return list(ask(mina, 7012, {{"frId", club}}), "frUserList", "userId").size(); };
  now = now + 20 * DAY;
  EXPECT_LT(members(), 12);
  EXPECT_EQ(ask(mina, 7002, clubFrom("20")).result, 0);
  now = now + 3 * DAY;
  EXPECT_EQ(members(), 12);
}

// The mission ends an hour before the week, while Mina is away.
TEST_F(ClubMissionTest, SalesThatAreReportedLatePayEverybody) {
  const std::string club = found(mina, "Night Owls");
  EXPECT_EQ(ask(juno, 7021, {{"frId", club}}).result, 0);
  // The start of the week after next, because the coming one can be too near: three days and an
  // hour before it could lie in the past. The mission takes three days, so begun then it ends an
  // hour before that week.
  const std::int64_t monday = rules::startOfWeek(rules::weekOf(static_cast<std::int64_t>(now.load())) + 2);
  now = static_cast<double>(monday) - HOUR - 3 * DAY;
  EXPECT_EQ(ask(mina, 7046, {{"missionTime", "0"}}).result, 0);
  pugi::xml_document mission;
  mission.load_string(ask(mina, 7045, {{"detail", "1"}}).body["warInfo"].c_str());
  const std::string run = mission.child("warInfo").child_value("warId");
  const std::string dish = std::string(mission.child("warInfo").child_value("fId")).substr(0, 1);
  const auto tables = [&](int portions) {
    return cipher::base64_encode("<fi><o c='0' i='" + dish + "' q='" + std::to_string(portions) +
                                 "' f='1'/></fi>");
  };
  const auto open = [&](Client& client, int portions) {
    change(client, {{"foodInfo", tables(portions)}});
    client.counted(11011, {{"foodInfo", tables(portions)}});
  };
  const auto sellAll = [&](Client& client, int opcode, int portions) {
    std::string sold = "0,0,0,0,0,0,0,0,0,0";
    sold.replace(2 * std::stoul(dish), 1, std::to_string(portions));
    const Values report = {
        {"foodInfo", tables(0)}, {"foodSellCntSum", std::to_string(portions)}, {"foodSellCnt", sold}};
    EXPECT_EQ(client.counted(opcode, report).result, 0);
  };
  // Ninety times what a star takes, so that Mina's late report moves the count. Juno's 1000 are
  // just a tenth of a star.
  constexpr int many = 900'000;
  open(mina, many);
  open(juno, 1000);
  now = now + HOUR;
  sellAll(juno, 1013, 1000);

  now = static_cast<double>(monday) + HOUR;
  const auto exp = [&] { return std::stoi(ask(juno, 7012, {{"frId", club}}).body["frExp"]); };
  const auto stars = [&] { return std::stoi(list(ask(juno, 7048), "warList", "star").at(0)); };
  const int expBefore = exp(), starsBefore = stars();
  // Juno claims while Mina's sales are still unknown, so her reward is for the smaller number of
  // stars. The difference is what the server owes her later.
  EXPECT_EQ(ask(juno, 7047, {{"warId", run}, {"gold", "10000"}, {"cash", "10"}, {"diamond", "1"}}).result, 0);
  mina.login(mina.user());
  sellAll(mina, 11011, many);
  EXPECT_GT(stars(), starsBefore);
  EXPECT_EQ(exp(), expBefore + stars() - starsBefore);

  const auto rest = [&] {
    pugi::xml_document presents;
    presents.load_string(ask(juno, 906).body.at("presentList").c_str());
    // Gets an entry just for goods that a present of this sort holds, so the whole map can be
    // compared. The start of the message tells these presents from others.
    std::map<std::string, int> paid;
    for (const pugi::xml_node one : presents.document_element())
      for (const char* good : {"gold", "cash", "diamond"})
        if (std::string(one.child_value("message")).starts_with("The rest of your reward") && one.child(good))
          paid[good] += one.child(good).text().as_int();
    return paid;
  };
  EXPECT_TRUE(rest().empty());
  now = now + 4 * DAY;
  // Called for the request alone, which lets the club catch up after the four days. What is due
  // must then lie among the presents.
  exp();
  // What Juno's 1000 portions bring with the final stars, less what she has claimed. Diamonds have
  // no entry, as no rest of them is expected.
  const rules::SalesReward whole = rules::salesReward(1000, stars());
  const std::map<std::string, int> paid = {{"gold", whole.gold.sum() - 10'000},
                                           {"cash", whole.viroru.sum() - 10}};
  EXPECT_EQ(rest(), paid);
  now = now + HOUR;
  exp();
  EXPECT_EQ(rest(), paid) << "once";

  const auto prizes = [&] {
    return std::ranges::count(list(ask(juno, 906), "presentList", "message"),
                              "For the dishes that your franchise has sold.");
  };
  const auto lastWeek = prizes();
  now = static_cast<double>(monday) + 7 * DAY + HOUR;
  EXPECT_EQ(prizes(), lastWeek + 1) << "sold last week, reported in this one";
}

// A server before this one didn't keep how many stars it had paid.
TEST_F(ClubMissionTest, AnOldMissionIsPaidOnce) {
  const std::string id = found(mina, "Night Owls");
  const auto exp = [&] { return ask(mina, 7012, {{"frId", id}}).body["frExp"]; };
  {
    server::Store store(folder / "players.db");
    server::Club club = store.club(std::stoll(id)).value();
    const std::int64_t end = club.founded - 3600;
    club.exp = 4;  // of which it had told one
    // 40,000 portions are four stars, and `exp` holds all four already, though `starsTold` says 1.
    // Adding the other three again would make 7.
    club.sales.push_back({.id = ++club.runs,
                          .began = end - rules::SALES_MISSION_TIMES[0],
                          .ends = end,
                          .endsSoon = true,
                          .isOver = true,
                          .starsTold = 1,
                          .scores = {{.player = mina.user(), .sold = {40'000}}}});
    store.save(club);
  }
  now = now + HOUR;
  EXPECT_EQ(exp(), "4");
}

// What goes on in the clubs follows from the clock: it is the same for who looks every day and who doesn't.
TEST_F(ClubMissionTest, AClubsWeekIsTheSameHoweverOftenSomebodyLooks) {
  const std::string club = joinNeighbours(mina);
  ask(mina, 802, {{"message", "How many points do we have?"}});
  const double began = now;
  const std::string file = folder / "players.db";
  // The file is copied while the server is stopped, so both runs begin from the same state. The
  // question sent before gives the neighbours something to answer during the week.
  stop();
  std::filesystem::copy_file(file, file + ".before");
  start();
  const auto live = [&](int looks) {
    Client client = mina;
    client.setPort(port());
    for (int i = 0; i < looks; ++i) {
      // A week in equal steps: 50 looks are 12,096 seconds apart, while a single one takes all
      // seven days at once.
      now = now + 7 * DAY / looks;
      ask(client, 7011);
    }
    std::vector<Names> told;
    for (const char* value : {"creTime", "userId", "type", "message"})
      told.push_back(chat(client, club, value));
    for (const char* value : {"missionId", "score", "endTime"})
      told.push_back(list(ask(client, 7032), "frMissionList", value));
    told.push_back({ask(client, 7045, {{"detail", "1"}}).body["warInfo"]});
    return told;
  };
  const auto often = live(50);
  // Makes sure that there is something to compare: the week has to bring more than 30 lines of
  // chat.
  EXPECT_GT(often.front().size(), 30);
  stop();
  std::filesystem::copy_file(file + ".before", file, std::filesystem::copy_options::overwrite_existing);
  // The clock goes back before the server starts, or it would start at the end of the week with a
  // file from its beginning.
  now = began;
  start();
  EXPECT_EQ(live(1), often);
}

}  // namespace
