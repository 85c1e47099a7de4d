/*
 * Sends the same good and bad texts to each place where players can write, and checks which are
 * accepted. A table holds one function for each place, so that every text is tried everywhere. The
 * club must be founded before the table is used, since some entries write to it. A last test sends
 * ids for signing in that are far too long.
 */
#include <functional>

#include "Classes/cipher/Base64.h"
#include "ClubRecord.h"
#include "Fixture.h"

// Everything that players write for others, and what would take their games' memory or time.

namespace {

using namespace std::string_literals;

class WrittenTextTest : public ServerTest {
 protected:
  using Values = Client::Values;

  // Gives the player what the places need, such as money, a pet on the floor and a whale. The
  // client is declared further down but is ready here, as members are set up before the body runs.
  WrittenTextTest() {
    std::map<std::string, std::string> ready = readyForClubs();
    std::string floor = client.state("decoInfo");
    // The pet goes in front of the last closing tag, so that it lies inside the floor.
    floor.insert(floor.rfind("</di>"), "<ph i='1' h='0' v='0'/>");
    // Insert leaves a name that is already there as it is, so the values from readyForClubs come
    // first.
    ready.insert(
        {{"cash", "9000"},
         {"gold", "90000000"},
         {"decoInfo", cipher::base64_encode(floor)},
         {"whaleInfo", cipher::base64_encode("<whaleInfo><whale><whaleId>0</whaleId></whale></whaleInfo>")}});
    change(client, ready);
  }

  // Takes its own copy of the values and adds who asks, for requests that carry the user and
  // session as plain fields.
  int ask(int opcode, Values values) {
    values.insert(values.end(), {{"userId", std::to_string(client.user())}, {"sessionId", client.session()}});
    return client.plain(opcode, values).result;
  }
  int foundClub(const std::string& name, const std::string& greeting) {
    return ask(7003, {{"frName", name},
                      {"greeting", greeting},
                      {"minLevel", "20"},
                      {"maxCnt", "15"},
                      {"iconBg", "3"},
                      {"icon", "4"},
                      {"joinType", "1"}});
  }

  Client client = player();
};

TEST_F(WrittenTextTest, IsNoLongerThanItsBoxAndReadable) {
  ASSERT_EQ(foundClub("Owls", "Hello"), 0);
  const std::string id = std::to_string(client.user());
  const struct {
    const char* what;
    std::function<int(const std::string& text)> write;
    // Whether the place takes several lines; those that don't say so have to refuse a line break.
    bool hasLines = false;
  } places[] = {
      {"a first name",
       [&](auto& text) {
         return client.open(1002, {{"nickName", text}}, "registerInfo").result;
       }},
      {"another name",
       [&](auto& text) {
         // A day goes by before each new name, so that an earlier change can't be what it is
         // refused for.
         now = now + 86'400;
         return client.play(1078, {{"newname", text}}).result;
       }},
      {"a greeting",
       [&](auto& text) {
         return ask(1004, {{"greeting", text}});
       }},
      {"a note",
       [&](auto& text) {
         // A note travels encoded, so the bad bytes are hidden from whatever looks at the request
         // alone.
         return ask(3002, {{"receiverId", id}, {"type", "0"}, {"message", cipher::base64_encode(text)}});
       }},
      {"a pet",
       [&](auto& text) {
         return client.play(1042, {{"petId", "1"}, {"petName", text}}).result;
       }},
      {"a whale",
       [&](auto& text) {
         return client.play(1080, {{"whaleId", "0"}, {"whaleName", text}}).result;
       }},
      {"a club",
       [&](auto& text) {
         return ask(7038, {{"frName", text}});
       }},
      {"a club's greeting",
       [&](auto& text) {
         return ask(7002, {{"greeting", text},
                           {"minLevel", "20"},
                           {"maxCnt", "15"},
                           {"iconBg", "3"},
                           {"icon", "4"},
                           {"joinType", "1"}});
       },
       true},
      {"a club's note",
       [&](auto& text) {
         return ask(7029, {{"mailId", "0"}, {"message", text}});
       },
       true},
      {"a line of the chat",
       [&](auto& text) {
         return ask(802, {{"message", text}});
       }},
  };
  // Two are far too long, the second of them with plain letters. The others are short: lone or
  // torn bytes that aren't valid UTF-8, and control characters, of which the last is valid UTF-8
  // in two bytes.
  const std::pair<const char*, std::string> unreadable[] = {
      {"three letters and a million bytes", "Owl" + std::string(1'000'000, '\x80')},
      {"as much as a request holds", std::string(1'400'000, 'w')},
      {"few bytes that are no letters", "Owl\x80\x80"},
      {"a letter that is torn", "Owl\xED\x95"},
      {"an escape", "Owl\x1B[2J"},
      {"a bell", "Owl\x07"},
      {"a next line in two bytes", "Owl\xC2\x85"},
  };
  for (const auto& [place, write, hasLines] : places) {
    // Five characters in fourteen bytes: letters of three bytes and an owl of four have to pass
    // everywhere.
    EXPECT_EQ(write("부엉이 🦉"), 0) << place;
    EXPECT_EQ(write("Owl\nand mouse") == 0, hasLines) << place;
    for (const auto& [what, text] : unreadable) EXPECT_NE(write(text), 0) << place << ": " << what;
  }
}

// Whoever lists players loads all that is known of them.
TEST_F(WrittenTextTest, ASignInIdIsNoNovel) {
  // Joining throws when it is refused, while the id added later is refused by its result.
  EXPECT_THROW(Client(port()).join("Mina", {{"kakaoId", std::string(1'400'000, 'k')}}), std::runtime_error);
  EXPECT_NE(client.play(1067, {{"googleId", std::string(1'400'000, 'g')}}).result, 0);
}

}  // namespace
