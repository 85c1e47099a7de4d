#include "Fixture.h"

// Friendships, as the rows and the lists show them.

namespace {

class FriendTest : public ServerTest {
 protected:
  using Values = Client::Values;

  static std::string id(const Client& client) { return std::to_string(client.user()); }

  Client::Answer ask(Client& from, const std::string& whom) {
    return from.send(2003, "<userId>" + id(from) + "</userId><sessionId>" + from.session() +
                               "</sessionId><friendIdList><friendId>" + whom + "</friendId></friendIdList>");
  }
  static Client::Answer answer(Client& client, const std::string& whom, Values decision) {
    decision.insert(decision.end(),
                    {{"userId", id(client)}, {"sessionId", client.session()}, {"friendId", whom}});
    return client.plain(2004, decision);
  }
  void befriend(Client& one, Client& other) {
    EXPECT_EQ(ask(one, id(other)).result, 0);
    EXPECT_EQ(ask(other, id(one)).result, 0);
  }
  // A value of each row of a list.
  static std::vector<std::string> list(Client& client, int opcode, const char* value, Values more = {}) {
    more.emplace_back("userId", id(client));
    pugi::xml_document document;
    document.load_string(client.plain(opcode, more).body["friendList"].c_str());
    std::vector<std::string> values;
    for (const pugi::xml_node row : document.child("friendList")) values.push_back(row.child_value(value));
    return values;
  }
  static std::string visit(Client& client, const std::string& whom, const char* value) {
    pugi::xml_document document;
    document.load_string(
        client.plain(2029, {{"userId", id(client)}, {"friendId", whom}}).body["friend"].c_str());
    return document.child("friend").child_value(value);
  }

  Client mina = player("Mina"), juno = player("Juno");
};

using Names = std::vector<std::string>;

TEST_F(FriendTest, WhoAsksBackOrAcceptsIsAFriendOnBothSides) {
  EXPECT_EQ(ask(mina, id(juno)).result, 0);
  EXPECT_EQ(visit(mina, id(juno), "confirm"), "3");
  EXPECT_EQ(visit(juno, id(mina), "confirm"), "2");
  EXPECT_EQ(list(juno, 2007, "nickName"), Names{"Mina"});
  EXPECT_EQ(answer(juno, id(mina), {{"confirm", "1"}}).result, 0);
  for (Client* one : {&mina, &juno}) {
    Client& other = one == &mina ? juno : mina;
    EXPECT_EQ(visit(*one, id(other), "confirm"), "1");
    EXPECT_EQ(list(*one, 2017, "userId"), Names{id(other)});
    EXPECT_EQ(list(*one, 2007, "userId"), Names{});
  }
  EXPECT_EQ(answer(mina, id(juno), {{"confirm", "0"}}).result, 0);
  EXPECT_EQ(list(juno, 2017, "userId"), Names{});
}

}  // namespace
