/*
 * Runs a server on its own copy of the data files, spoils or swaps those files, and checks what
 * players and the start-up make of it. The fixture prepares one well-equipped player whose
 * playADay() sends nearly every request, so that a changed file is met wherever it is read. Some
 * tests edit files under a running server, others stop it first, because a bad file may be
 * survived in play and still be refused at the start. Tests that edit a file in a loop put the old
 * text back before the next round, so that one fault is looked at by itself. The last test needs
 * no server: it spoils numbers in loaded documents and asks the form check about them.
 */
#include <algorithm>
#include <cstring>
#include <iostream>
#include <set>
#include <sstream>

#include "Classes/cipher/Base64.h"
#include "ClubRecord.h"
#include "Fixture.h"
#include "server/FileForms.h"
#include "server/requests/Friendship.h"

// Whoever runs a server may change its files, also while others play.

namespace {

namespace fs = std::filesystem;

// Takes the file as a whole, line ends included, so that writing the result back restores it. A
// file that can't be opened gives an empty string.
std::string read(const fs::path& file) {
  std::ostringstream text;
  text << std::ifstream(file).rdbuf();
  return text.str();
}

class DataFileTest : public ServerTest {
 protected:
  // One way to spoil a file: where it lies, which list is meant, and the complete text to write in
  // its place.
  struct List {
    fs::path file;
    std::string name;
    std::string emptied;  // the file without its entries
  };

  // The server has to stop before serverFolder changes and start after the copy is made; from then
  // on the tests write only to the copy. The player is made afterwards, since it needs the running
  // server.
  DataFileTest() {
    stop();
    serverFolder = folder / "server";
    fs::copy(serverFiles(), serverFolder, fs::copy_options::recursive);
    start();
    client = player();
    std::map<std::string, std::string> ready = readyForClubs();
    std::string levels = "<upgradeInfo>";
    // One upgrade at level 3 for each category from 0 to 29, so that requests which depend on an
    // upgrade get further than a refusal.
    for (int category = 0; category < 30; ++category)
      levels += "<upgrade><category>" + std::to_string(category) +
                "</category><itemId>0</itemId><upgradeLevel>3</upgradeLevel></upgrade>";
    ready["upgradeInfo"] = cipher::base64_encode(levels + "</upgradeInfo>");
    // insert() keeps what readyForClubs() has already set under one of these names; only missing
    // ones are added.
    ready.insert({{"gold", "900000000"}, {"cash", "900000"}, {"diamond", "900000"}});
    change(client, ready);
    playADay();  // the neighbours move in
    server::Store store(folder / "players.db");
    // Each neighbour gets two deeds, one asked by the player and one asked by the neighbour, so
    // that requests about friends find something in both directions.
    for (const auto& [name, neighbour] : store.playersBy("neighbour"))
      for (const auto& [from, to] : {std::pair<std::int64_t, std::int64_t>(client.user(), neighbour),
                                     std::pair<std::int64_t, std::int64_t>(neighbour, client.user())})
        store.add(server::Deed{.kind = server::ASKED, .from = from, .to = to, .at = 1});
  }

  // Each element that holds others with values, and one for all of the same name.
  static std::vector<List> listsOf(const fs::path& file) {
    // Every round loads the file afresh, because the round before has removed entries from its
    // document. Round 0 empties the first list, round 1 the second, until no list has that number.
    // A file that can't be loaded fails the test and yields no lists.
    std::vector<List> lists;
    for (std::size_t number = 0;; ++number) {
      pugi::xml_document document;
      EXPECT_TRUE(document.load_file(file.c_str())) << file;
      std::size_t place = 0;
      const pugi::xml_node list = document.find_node([&](pugi::xml_node node) {
        const auto children = node.children();
        // A child counts only if it has an attribute. An element whose children carry nothing but
        // text is therefore no list.
        const bool isList = std::any_of(children.begin(), children.end(),
                                        [](pugi::xml_node child) { return child.first_attribute(); });
        // The order matters: place rises only for lists, as && stops at the first false. With
        // number 2, the lists at places 0 and 1 are passed over and the third is taken.
        return isList && place++ == number;
      });
      if (!list) return lists;
      // The path is made of element names alone, so neighbouring lists of the same name get the
      // same text here.
      const std::string name = file.filename().string() + ": " + list.path();
      while (list.first_child()) pugi::xml_node(list).remove_child(list.first_child());
      std::ostringstream text;
      document.save(text);
      // Only the name before is compared. That is enough for lists of one name that follow each
      // other: the first of them is kept and the rest are dropped.
      if (lists.empty() || lists.back().name != name) lists.push_back({file, name, text.str()});
    }
  }

  // Or else says which file is at fault.
  bool starts(const fs::path& file) {
    // True means that the server runs and the client knows its port, which may be another after
    // each start. A refusal gives false, but fails the test unless its text contains the file's
    // path. Other exceptions aren't caught.
    try {
      start();
      client.setPort(port());
      return true;
    } catch (const std::runtime_error& refusal) {
      EXPECT_NE(std::string(refusal.what()).find(file.string()), std::string::npos) << refusal.what();
      return false;
    }
  }

  // Every request once, as far as one and the same fields serve them all, after a night in which neighbours
  // came by. What is refused is no matter.
  void playADay() {
    // 100,000 seconds are a day and nearly four hours, so each call passes a midnight at whatever
    // hour it begins.
    now = now + 100'000;
    client.login(client.user());
    // The fields are put together after the login, because they carry the session that it opened.
    // The player's own number also stands in for friend and receiver.
    const std::string id = std::to_string(client.user());
    const Client::Values fields = {{"userId", id},        {"sessionId", client.session()},
                                   {"friendId", id},      {"receiverId", id},
                                   {"floor", "0"},        {"category", "5"},
                                   {"itemId", "0"},       {"slotId", "0"},
                                   {"foodId", "0"},       {"chefId", "0"},
                                   {"type", "0"},         {"rank", "0"},
                                   {"previousWeek", "0"}, {"recent", "1"},
                                   {"chatId", "0"},       {"message", "Hello"},
                                   {"frId", "1"},         {"greeting", "Hi"},
                                   {"minLevel", "30"},    {"maxCnt", "30"},
                                   {"iconBg", "0"},       {"icon", "0"},
                                   {"joinType", "1"},     {"lastNewsId", "0"}};
    for (const server::Feature* feature : server::allFeatures()) {
      for (const server::Row& row : feature->rows) {
        constexpr int ends[] = {1002, 1075, 7022, 11009};  // what ends the day, or begins another
        // These would disturb the requests that follow in the same loop, so they are left out.
        if (std::ranges::find(ends, row.opcode) != std::end(ends)) continue;
        // The row's proof decides how the request has to be packed. The comparison with Counted
        // relies on the order of the enumerators: whatever comes from there on is sent as counted,
        // and the remaining ones go through play().
        const bool isPlain = row.proof == server::Proof::None || row.proof == server::Proof::Session;
        const Client::Answer answer = isPlain                            ? client.plain(row.opcode, fields)
                                      : row.proof == server::Proof::Open ? client.open(row.opcode, fields)
                                      : row.proof >= server::Proof::Counted
                                          ? client.counted(row.opcode, fields)
                                          : client.play(row.opcode, fields);
        // Only the HTTP status counts here. A failed ASSERT leaves playADay() but not its caller,
        // which goes on with the next step.
        ASSERT_EQ(answer.status, 200) << row.name;
      }
    }
  }

  // Holds a place until the constructor assigns the real player, which it can do only once the
  // server is up.
  Client client{0};
};

// Each list is tried twice: emptied under a running server, and emptied before a start. The start
// may refuse, but then has to name the file; if it doesn't, a day is played as well.
TEST_F(DataFileTest, NoEmptyListEndsTheServer) {
  std::vector<List> lists;
  for (const fs::path& place : {fs::path(serverFolder), fs::path(serverFolder) / "neighbours"})
    for (const auto& file : fs::directory_iterator(place))
      if (file.path().extension() == ".xml")
        for (List& list : listsOf(file.path())) lists.push_back(std::move(list));
  // Without this, a wrong folder would leave nothing to try and the test would pass.
  ASSERT_GT(lists.size(), 10U);
  for (const auto& [file, name, emptied] : lists) {
    // endl also flushes, so the name is out even if the process dies in the next steps.
    std::cout << name << std::endl;  // the last one is it
    const std::string whole = read(file);
    // The stream is a temporary and closes at the end of the statement, so the new text is
    // complete on disk before anybody plays.
    std::ofstream(file) << emptied;
    playADay();
    stop();
    if (starts(file)) {
      playADay();
      stop();
    }
    // The server is down on both ways to this line, either refused or stopped. So the old text is
    // back before the next start reads it.
    std::ofstream(file) << whole;
    start();
    client.setPort(port());
  }
}

// What players were given to reach, and what for, stays until it is over.
TEST_F(DataFileTest, TodaysQuestsAndThisSeasonOutliveTheirFiles) {
  std::string page;
  // This client sends through a function of the test, which keeps the raw body of the last answer
  // in page. The bodies can then be compared as they were sent.
  Client reader([&](const std::string& document, std::time_t /*date*/) {
    const Page answer = post(port(), "/RA2Roderu/request.jsp", document);
    page = answer.body;
    return answer;
  });
  reader.login(client.user());
  // Puts the answers about quests and about the season one behind the other, so that one
  // comparison covers both.
  const auto told = [&] {
    std::string pages;
    for (const int opcode : {1051, 10010}) {
      reader.plain(opcode, {{"userId", std::to_string(reader.user())}, {"sessionId", reader.session()}});
      pages += page;
    }
    return pages;
  };
  const std::string before = told();
  for (const char* name : {"quests.xml", "season.xml"}) {
    const fs::path file = fs::path(serverFolder) / name;
    std::string text = read(file);
    // Puts a 9 in front of each count: cnt="2" becomes cnt="92". The 5 is the length of cnt=" with
    // its quote, and ++at keeps the search from finding the same place again.
    for (std::size_t at = 0; (at = text.find("cnt=\"", at)) != text.npos; ++at) text.insert(at + 5, "9");
    std::ofstream(file) << text;
  }
  EXPECT_EQ(told(), before);
}

// Or else every friend would come by every day.
TEST_F(DataFileTest, NeighboursWithoutWordsCountAsHavingWritten) {
  std::ofstream(fs::path(serverFolder) / "neighbours/notes.xml") << "<notes/>";
  playADay();
  // The leading 0 turns a missing value into the number 0, where stoi would throw on an empty
  // string; "7" becomes "07" and still reads as 7.
  EXPECT_GT(std::stoi("0" + record(client)["neighboursWrote"]), 0);
}

// Or else nobody could sign in any more.
TEST_F(DataFileTest, ANewClubTakesNobodyOutOfAnother) {
  const fs::path file = fs::path(serverFolder) / "neighbours/clubs.xml";
  // Of the four entries 1 stands twice, and 41 already stands in clubs.xml. That leaves 1 and 2,
  // the two members expected below.
  const std::string club = R"(<club id="7" level="1" minLevel="1" room="20" members="41 1 1 2"/>)";
  std::string text = read(file);
  std::ofstream(file) << text.insert(text.rfind("</clubs>"), club);
  playADay();
  // Stays 0 if the club was never made, so that case fails too.
  std::size_t members = 0;
  for (const server::Club& one : server::Store(folder / "players.db").clubs())
    if (one.origin == 7) members = one.members.size();
  EXPECT_EQ(members, 2U);
}

// A month later, when all of them are asked for.
TEST_F(DataFileTest, FilesThatAreMovedAwayMeanwhileStopNobody) {
  fs::rename(serverFolder, folder / "away");
  // 31 days on, so that a new month has begun whatever the date was.
  now = now + 31 * 86'400;
  EXPECT_NO_THROW(client.login(client.user()));
  EXPECT_NO_THROW(player("Juno"));
}

// Somebody plays after the first of two changes that belong together.
TEST_F(DataFileTest, ANeighbourMovesOnceTheirNewRoomIsThere) {
  // After the first round neighbours.xml names a room that rooms.xml doesn't have yet, and the
  // player logs in just then. The second round brings the room, and the neighbour's new name has
  // to arrive after all.
  for (const char* name : {"neighbours.xml", "rooms.xml"}) {
    const fs::path file = fs::path(serverFolder) / "neighbours" / name;
    std::string text = read(file);
    // The quotes belong to the search, so only whole values match. Each pair is looked for in both
    // files and skipped where it is missing.
    for (const auto& [from, to] : {std::pair("\"nook\"", "\"cubby\""), std::pair("\"Otto\"", "\"Ottilie\"")})
      if (const std::size_t at = text.find(from); at != text.npos) text.replace(at, std::strlen(from), to);
    std::ofstream(file) << text;
    now = now + 60;
    client.login(client.user());
  }
  server::Store store(folder / "players.db");
  EXPECT_EQ(store.value(store.playersBy("neighbour").at("2"), "nickName2"), "Ottilie");
}

// Somebody who has tried something puts back what stood there; another file is younger.
TEST_F(DataFileTest, AnOlderCopyOfAFileCountsAtOnce) {
  const fs::path file = fs::path(serverFolder) / "neighbours/neighbours.xml";
  std::string text = read(file);
  text.replace(text.find("\"Otto\""), std::strlen("\"Otto\""), "\"Ottilie\"");
  std::ofstream(file) << text;
  // The file is now older than the text it replaces. A check that waits for a newer time would
  // miss the change.
  fs::last_write_time(file, fs::last_write_time(file) - std::chrono::hours(1));
  now = now + 60;
  client.login(client.user());
  server::Store store(folder / "players.db");
  EXPECT_EQ(store.value(store.playersBy("neighbour").at("2"), "nickName2"), "Ottilie");
}

// The server starts with none of these, and says where it is.
TEST_F(DataFileTest, ASlipIsNamed) {
  // In each row the first place of right becomes wrong, and told has to be part of the refusal.
  // The rows cover wrong types, missing and unknown names, ranges, doubles, and references between
  // files.
  const struct {
    const char *file, *right, *wrong, *told;
  } slips[] = {
      {"quests.xml", "cnt=\"2\"", "cnt=\"two\"",
       "line 9: \"cnt\" is \"two\", and can be a whole number from 1 to 100000000"},
      {"quests.xml", "cnt=\"2\"", "", "line 9: \"cnt\" is missing"},
      {"quests.xml", "exp=\"10\"", "epx=\"10\"", "line 9: nobody reads \"epx\""},
      {"events.xml", "discountRatio=\"20\"", "discountRatio=\"200\"",
       "and can be a whole number from 0 to 100"},
      {"season.xml", "id=\"5\"", "id=\"1\"", "line 9: \"id\" 1 stands here twice"},
      {"season.xml", "<rewardList>", "<rewards/><rewardList>", "nobody reads \"rewards\""},
      {"neighbours/neighbours.xml", "room=\"nook\"", "room=\"nuke\"", "and can be a name from rooms.xml"},
      {"neighbours/neighbours.xml", "id=\"40\"", "id=\"41\"",
       "\"id\" 41 stands in neighbours/newcomers.xml, too"},
      {"neighbours/clubs.xml", "41 42", "41, 42", "can be several with blanks between"},
      {"neighbours/rooms.xml", ".M......", ".M.....", "\"plan\" can be"},
      {"starter/player.xml", "<cash>100<", "<cash>-1<", "line 6: \"cash\" is \"-1\""},
      {"starter/presentInfo.xml", "<gold>5000</gold>", "<viroru>50</viroru>", "nobody reads \"viroru\""},
      {"starter/decoInfo.xml", "<ca ", "<ta ", "\"ca\" is missing"},
      {"../info/deco/deco10_info.xml", "<deco id=\"1\"", "<deco id=\"99\"",
       "\"id\" 99 stands where 1 has to be"},
  };
  stop();
  for (const auto& [name, right, wrong, told] : slips) {
    const fs::path file = fs::path(serverFolder) / name;
    const std::string whole = read(file);
    std::string text = whole;
    // If the data no longer holds this text, the row would test nothing, so the test ends here.
    ASSERT_NE(text.find(right), text.npos) << right;
    std::ofstream(file) << text.replace(text.find(right), std::strlen(right), wrong);
    try {
      start();
      ADD_FAILURE() << "starts with " << wrong;
      // A server that started in spite of the slip has to go before the next row starts one.
      stop();
    } catch (const std::runtime_error& refusal) {
      EXPECT_NE(std::string(refusal.what()).find(file.filename().string() + ", line"), std::string::npos);
      EXPECT_NE(std::string(refusal.what()).find(told), std::string::npos) << refusal.what();
    }
    std::ofstream(file) << whole;
  }
  start();
}

TEST_F(DataFileTest, NewPlayersMayBeginWithAllWaitersAndAGreeting) {
  stop();
  // Inserts before the last place of the closing tag, which makes the new element the last child.
  const auto put = [this](const char* name, const char* before, const char* more) {
    const fs::path file = fs::path(serverFolder) / name;
    std::string text = read(file);
    std::ofstream(file) << text.insert(text.rfind(before), more);
  };
  put("starter/serverInfo.xml", "</ci>", "<c i=\"9\" x=\"1\"/>");
  put("starter/player.xml", "</player>", "<greeting>Welcome!</greeting>");
  EXPECT_NO_THROW(start());
}

// Whoever adds a value also says what it may be.
TEST(FileForms, KnowEachNumber) {
  // A set, because a file can come from both sources and is to be checked once. All paths are
  // relative to SOURCE_DIR.
  std::set<std::string> files;
  for (const std::string_view file : server::filesWithForm()) files.insert("server/" + std::string(file));
  for (const auto& file : fs::recursive_directory_iterator(SOURCE_DIR + "/assets/info"))
    if (file.path().extension() == ".xml") files.insert(fs::relative(file, SOURCE_DIR));
  std::set<std::string> seen;
  for (const std::string& path : files) {
    // Drops the first folder: server/quests.xml becomes quests.xml, and a path under assets/info
    // begins with info.
    const std::string file = path.substr(path.find('/') + 1);
    pugi::xml_document document;
    ASSERT_TRUE(document.load_file((SOURCE_DIR + "/" + path).c_str())) << path;
    // Looks at the document in memory by reference, so it sees each value that is changed below.
    const auto slip = [&] { return server::findSlip(SOURCE_DIR + "/server", file, document); };
    document.find_node([&](pugi::xml_node row) {
      for (pugi::xml_attribute value : row.attributes()) {
        const std::string number = value.value();
        // Only plain digits are tried; empty, negative and broken numbers are passed over.
        if (number.empty() || number.find_first_not_of("0123456789") != number.npos) continue;
        const bool isDollars = std::string_view(value.name()) == "price2";
        // One try for each attribute name at each element path is enough, since rows of the same
        // kind share both. price2 is left out before it enters the set.
        if (isDollars || !seen.insert(path + row.path() + value.name()).second) continue;
        value.set_value("some");
        EXPECT_TRUE(slip()) << path << ": " << row.path() << " " << value.name();
        // Put back at once, or the next attribute would be found faulty because of this one.
        value.set_value(number.c_str());
      }
      // False lets find_node go on, so it visits every node.
      return false;
    });
    // Shows that the unchanged document passes, and so that the slips above came from the changed
    // values.
    EXPECT_FALSE(slip()) << path;
  }
}

}  // namespace
