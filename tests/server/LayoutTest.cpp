/*
 * Tests the additional floor layouts of a restaurant: buying them, saving them, choosing the
 * primary one and keeping dishes apart. The fixture gives one player a first floor with a chair,
 * and enough cash and gift cards for two more layouts. The tests then send whole floors and
 * storages, because the server compares them with what the player owns over the layouts together.
 * A login afterwards shows which layout is the primary one.
 */
#include "Classes/cipher/Base64.h"
#include "Fixture.h"

namespace {

// A floor with all the staff that a second layout asks for, and what each layout has of its own.
std::string floorWith(const std::string& more, const std::string& attributes = "h='12' v='12'") {
  // The size comes from the attributes, and the additional pieces go in just before the closing
  // tag. The result is already encoded, as the requests and the stored state expect it.
  std::string text = "<di " + attributes + "><fc i='0'/><fc i='1'/><ti i='0' v='4'/><so i='0'/>";
  for (int oven = 0; oven < 9; ++oven) text += "<ov i='" + std::to_string(oven) + "'/>";
  text += "<ca i='0'/><ca i='1'/><ph i='0'/><ph i='1'/><ph i='2'/>" + more + "</di>";
  return cipher::base64_encode(text);
}

// The player owns a single one of these, so the tests can follow it from layout to layout.
constexpr const char* CHAIR = "<ch i='0' h='3' v='3'/>";

class LayoutTest : public ServerTest {
 protected:
  LayoutTest() : client(player()) {
    // Written straight into the player's state, without a purchase. The 1000 cash pay for one
    // layout at 500 with 500 to spare, and the 10 cards for exactly one more.
    change(client, {{"decoInfo", floorWith(std::string(CHAIR) + "<wc i='0'/>")},
                    {"sizeIndex", "24"},
                    {"cash", "1000"},
                    {"giftCard", "10"}});
  }
  // The layout index counts from 0 for the first floor, so "1" buys the second layout. The text
  // must be encoded already.
  int buy(const char* layout, const std::string& text, const char* viroru, const char* cards) {
    return client
        .play(8000, {{"storageIndex", layout}, {"cash", viroru}, {"giftcard", cards}, {"decoInfo", text}})
        .result;
  }
  // Sends a floor together with the storage that belongs to it, since a piece that leaves one has
  // to turn up in the other.
  int save(const char* layout, const std::string& text, const std::string& storage = "") {
    return client
        .counted(11025,
                 {{"floor", "0"}, {"storageIndex", layout}, {"decoInfo", text}, {"storageInfo", storage}})
        .result;
  }
  // Adds the user and session itself, because plain() is given the complete list of fields here.
  Client::Answer ask(int opcode, Client::Values fields) {
    fields.insert(fields.end(), {{"userId", std::to_string(client.user())}, {"sessionId", client.session()}});
    return client.plain(opcode, fields);
  }

  Client client;
};

TEST_F(LayoutTest, ANewOneIsPaidInOrderAndBeginsBare) {
  EXPECT_NE(buy("2", floorWith(""), "0", "10"), 0) << "before the second";
  EXPECT_NE(buy("1", floorWith(CHAIR), "500", "0"), 0) << "with a chair";
  EXPECT_NE(buy("1", floorWith("", "h='16' v='16'"), "500", "0"), 0) << "enlarged";
  EXPECT_NE(buy("1", floorWith(""), "0", "0"), 0) << "for nothing";
  EXPECT_EQ(buy("1", floorWith(""), "500", "0"), 0);
  // Were the repeated purchase charged, the cash would end at 0 and not at 1000 - 500 = 500.
  EXPECT_NE(buy("1", floorWith(""), "500", "0"), 0) << "the same again";
  EXPECT_EQ(buy("2", floorWith(""), "0", "10"), 0);
  client.login(client.user());
  EXPECT_EQ(client.value("storageCnt"), "2");
  EXPECT_EQ(client.value("cash"), "500");
  EXPECT_EQ(client.value("giftCard"), "0");
}

TEST_F(LayoutTest, WhatThePlayerOwnsAddsUpOverAllOfThem) {
  ASSERT_EQ(buy("1", floorWith(""), "500", "0"), 0);
  EXPECT_NE(save("1", floorWith(CHAIR)), 0) << "the chair stands in the first one";
  EXPECT_NE(save("2", floorWith("")), 0) << "one that the player doesn't have";

  // It goes to the storage, and from there to the second.
  const std::string storage = client.state("storageInfo");
  // Works on a copy, so "storage" stays without the chair. The first save sends the copy with the
  // chair in it, the second sends the original again as the chair moves onto the other floor.
  const std::string more = std::string(storage).insert(storage.rfind("</di>"), "<ch i='0' g='0' c='1'/>");
  ASSERT_EQ(save("0", floorWith("<wc i='0'/>"), cipher::base64_encode(more)), 0);
  ASSERT_EQ(save("1", floorWith(CHAIR), cipher::base64_encode(storage)), 0);
  EXPECT_NE(save("0", floorWith(std::string(CHAIR) + "<wc i='0'/>")), 0) << "it stands in the second one now";

  client.login(client.user());
  EXPECT_EQ(client.state("decoInfo").find("<ch"), std::string::npos) << "the primary one";
  // Reads the second layout while the first is still primary. Afterwards 8001 makes the second one
  // primary, which is why the chair shows up in "decoInfo" after the next login.
  EXPECT_EQ(ask(8002, {{"storageIndex", "1"}}).body["decoInfo"], floorWith(CHAIR));
  EXPECT_NE(ask(8001, {{"storageIndex", "2"}}).result, 0);
  ASSERT_EQ(ask(8001, {{"storageIndex", "1"}}).result, 0);
  client.login(client.user());
  EXPECT_NE(client.state("decoInfo").find("<ch"), std::string::npos);
}

// What the player shows at home, and leaves so at the end, is their own affair.
TEST_F(LayoutTest, FriendsFindThePrimaryOne) {
  ASSERT_EQ(buy("1", floorWith(""), "500", "0"), 0);
  client.login(client.user());
  const std::string reputation = client.value("specialPoint");
  const std::string storage = client.state("storageInfo");
  Client juno = player("Juno");
  // Looks at the player's restaurant through the friend's eyes and returns one value of the
  // answer.
  const auto visit = [&](const char* value) {
    pugi::xml_document document;
    const Client::Values fields = {{"userId", std::to_string(juno.user())},
                                   {"friendId", std::to_string(client.user())}};
    document.load_string(juno.plain(2029, fields).body["friend"].c_str());
    return std::string(document.child("friend").child_value(value));
  };
  // Saves the second layout, which has no chair, without making it primary. The friend must still
  // find the chair of the first, and the reputation must not change, neither in the visit nor in
  // the record after a login.
  ASSERT_EQ(save("1", floorWith(""), cipher::base64_encode(storage)), 0) << "it is on the map now";
  EXPECT_NE(cipher::base64_decode(visit("decoInfo")).find("<ch"), std::string::npos);
  EXPECT_EQ(visit("specialPoint"), reputation);
  client.login(client.user());
  EXPECT_EQ(record(client).at("specialPoint"), reputation) << "in lists of players";
}

// From the first one's table into the food storage, and from there onto one of the second.
TEST_F(LayoutTest, DishesStayWithTheirLayout) {
  ASSERT_EQ(buy("1", floorWith(""), "500", "0"), 0);
  // Gives the second layout a table for the dish with f='1'. The state calls it "layout2", while
  // requests call the same one "1".
  change(client, {{"layout2.decoInfo", floorWith("<ft i='0' f='1'/>")}});
  // Sends the dishes on a layout's tables together with the food storage, which the layouts share.
  const auto move = [&](const char* layout, const char* tables, const char* storage) {
    return client
        .counted(16036, {{"storageIndex", layout},
                         {"foodInfo", cipher::base64_encode(tables)},
                         {"foodStorageInfo", cipher::base64_encode(storage)}})
        .result;
  };
  constexpr const char* ramen = "<fi><o c='0' i='0' q='30' f='1'/></fi>";
  constexpr const char* rolls = "<fi><o c='1' i='0' q='20' f='2'/></fi>";
  EXPECT_NE(move("1", ramen, "<fi/>"), 0) << "it stands in the first one";
  // The ramen has to pass through the storage: this call leaves the rolls on the first layout and
  // puts the ramen away, and the next one takes it out onto the second.
  ASSERT_EQ(move("0", rolls, ramen), 0);
  ASSERT_EQ(move("1", ramen, "<fi/>"), 0);

  client.login(client.user());
  EXPECT_EQ(client.state("foodInfo"), rolls);
  // Changing the primary layout also changes which dishes "foodInfo" shows: the rolls before, the
  // ramen after.
  ASSERT_EQ(ask(8001, {{"storageIndex", "1"}}).result, 0);
  client.login(client.user());
  EXPECT_EQ(client.state("foodInfo"), ramen) << "what sells while the player is away";
}

}  // namespace
