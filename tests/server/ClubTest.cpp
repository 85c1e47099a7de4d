#include "ClubRecord.h"
#include "Fixture.h"

// Clubs, as their members' games see them.

namespace {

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
  static Values wishes(const std::string& name, bool isOpen = true) {
    return {{"frName", name},
            {"greeting", "Hello!\nCome in."},
            {"minLevel", "20"},
            {"maxCnt", "15"},
            {"iconBg", "3"},
            {"icon", "4"},
            {"joinType", isOpen ? "1" : "0"}};
  }
  std::string found(Client& client, const std::string& name, bool isOpen = true) {
    const Client::Answer answer = ask(client, 7003, wishes(name, isOpen));
    EXPECT_EQ(answer.result, 0) << answer.message;
    return answer.body.at("frId");
  }

  // A value of each entry of a list.
  static std::vector<std::string> list(const Client::Answer& answer, const char* name, const char* value) {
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
    return list(ask(client, 804, {{"frId", club}, {"chatId", after}, {"recent", "1"}, {"save", "1"}}),
                "chatList", value);
  }

  Client mina = member("Mina"), juno = member("Juno");
};

using Names = std::vector<std::string>;

TEST_F(ClubTest, AnApplicantIsLetInPromotedAndRemovedAndSeesIt) {
  const std::string club = found(mina, "Night Owls", false);
  EXPECT_EQ(list(ask(juno, 7011, {{"search", "owl"}}), "frList", "frId"), Names{club});
  EXPECT_EQ(ask(juno, 7012, {{"frId", club}}).body["frStatus"], "-1");
  EXPECT_EQ(ask(juno, 7021, {{"frId", club}}).body["frStatus"], "0");
  EXPECT_EQ(ask(juno, 7027).body["frId"], "0");
  juno.login(juno.user());
  EXPECT_EQ(juno.value("frJoinRequest"), "1");

  EXPECT_EQ(ask(mina, 804, {{"frId", club}, {"chatId", "0"}, {"recent", "1"}}).body["requestCnt"], "1");
  EXPECT_EQ(list(ask(mina, 7026), "frUserList", "nickname"), Names{"Juno"});
  EXPECT_EQ(ask(mina, 7023, {{"friendId", id(juno)}, {"confirm", "1"}}).result, 0);
  EXPECT_EQ(ask(juno, 7027).body["frName"], "Night Owls");
  juno.login(juno.user());
  EXPECT_EQ(juno.value("frId"), club);
  EXPECT_EQ(juno.value("frRole"), "0");

  const std::string joined = events(juno, club, "0", "chatId").at(0);
  EXPECT_EQ(events(juno, club, joined), Names{});
  EXPECT_EQ(ask(mina, 7029, {{"mailId", "0"}, {"message", "Bring soup."}}).result, 0);
  EXPECT_EQ(ask(mina, 7037, {{"friendId", id(juno)}, {"promote", "1"}}).result, 0);
  EXPECT_EQ(ask(mina, 802, {{"message", "Welcome, \"Juno\" & all"}}).result, 0);
  EXPECT_EQ(events(juno, club, joined), (Names{"2", "6", "16"}));
  EXPECT_EQ(events(juno, club, joined, "message"), (Names{"Welcome, \"Juno\" & all", "Mina", ""}));

  const auto newNotes = [&] { return ask(juno, 804, {{"frId", club}, {"chatId", joined}}).body["mailCnt"]; };
  EXPECT_EQ(newNotes(), "1");
  EXPECT_EQ(list(ask(juno, 7030), "mailList", "message"), Names{"Bring soup."});
  EXPECT_EQ(newNotes(), "0");

  EXPECT_EQ(ask(mina, 7024, {{"friendId", id(juno)}}).result, 0);
  EXPECT_EQ(events(juno, club, joined), Names{"5"});
  juno.login(juno.user());
  EXPECT_EQ(juno.value("frId"), "");
}

TEST_F(ClubTest, WhoHasNoRightToItChangesNothing) {
  Client tess = member("Tess"), novice = member("Novice", 19), builder = player("Builder");
  change(builder, {{"level", "20"}});
  EXPECT_NE(ask(novice, 7003, wishes("Too Early")).result, 0);
  EXPECT_NE(ask(builder, 7003, wishes("No House")).result, 0);
  const std::string club = found(mina, "Owls");
  EXPECT_NE(ask(juno, 7003, wishes("owls")).result, 0);
  EXPECT_NE(ask(novice, 7021, {{"frId", club}}).result, 0);
  EXPECT_EQ(ask(juno, 7021, {{"frId", club}}).body["frStatus"], "1");
  EXPECT_EQ(ask(tess, 7021, {{"frId", club}}).body["frStatus"], "1");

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
  expectRefused(mina, 7037, {{"friendId", id(tess)}, {"promote", "2"}});
  expectRefused(mina, 7037, {{"friendId", id(mina)}, {"promote", "0"}});

  EXPECT_EQ(ask(mina, 7037, {{"friendId", id(juno)}, {"promote", "1"}}).result, 0);
  expectRefused(juno, 7024, {{"friendId", id(mina)}});
  expectRefused(juno, 7038, {{"frName", "Juno's"}});
}

// The officer who has been there longest takes over, and the last member closes the club.
TEST_F(ClubTest, AClubAlwaysHasACeo) {
  Client tess = member("Tess");
  const std::string club = found(mina, "Owls");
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

}  // namespace
