/*
 * Checks how the server keeps the step of the tutorial, when it pays for the end, and which dishes
 * may be finished early meanwhile. Steps are told by request and compared with the stored record,
 * whatever the answer says. The value -1 stands for a finished tutorial and can't be left again.
 */
#include "Classes/cipher/Base64.h"
#include "Fixture.h"

namespace {

class TutorialTest : public ServerTest {
 protected:
  Client client = player();
};

TEST_F(TutorialTest, AStepOnlyRisesAndTheRewardComesOnce) {
  change(client, {{"tutorial", "4"}, {"gold", "0"}, {"cash", "0"}});
  const auto tell = [&](const char* step) { return client.play(919, {{"tutorial", step}}).result; };
  // Step, gold and cash in one text, so that each comparison also shows that no reward slipped in.
  const auto values = [&] {
    const auto all = record(client);
    return all.at("tutorial") + " " + all.at("gold") + " " + all.at("cash");
  };
  // A lower step, one beyond the last and a negative one other than -1 all leave the 10 in place.
  for (const auto& [told, kept] : {std::pair("10", "10 0 0"), std::pair("3", "10 0 0"),
                                   std::pair("12", "10 0 0"), std::pair("-2", "10 0 0")}) {
    tell(told);
    EXPECT_EQ(values(), kept) << told;
  }
  client.plain(
      2003, {{"userId", std::to_string(client.user())}, {"sessionId", client.session()}, {"tutorial", "-1"}});
  EXPECT_EQ(values(), "10 0 0") << "only the last popup ends it";
  EXPECT_EQ(tell("-1"), 0);
  EXPECT_EQ(values(), "-1 50000 20");
  EXPECT_NE(tell("-1"), 0);
  EXPECT_NE(client.play(917, {{"tutorial", "-1"}}).result, 0) << "there is no cafe yet";
  tell("4");
  EXPECT_EQ(values(), "-1 50000 20");
}

TEST_F(TutorialTest, ItsDishesAreReadyAtOnceAndNoOthers) {
  // Puts the dish on the stove afresh each time, with an end that is still ahead, so that an
  // earlier success has no effect on the next call.
  const auto finish = [&](const char* step, const char* food) {
    change(client,
           {{"tutorial", step},
            {"cookingInfo",
             cipher::base64_encode("<cookingInfo><cooking><chefId>0</chefId><slotId>0</slotId><foodCategory>0"
                                   "</foodCategory><foodId>" +
                                   std::string(food) +
                                   "</foodId><price>300</price><qty>30</qty><status>1</status><endTime>"
                                   "1900000000</endTime></cooking></cookingInfo>")}});
    return client.play(6044, {{"chefId", "0"}, {"slotId", "0"}, {"foodId", food}}).result == 0;
  };
  EXPECT_TRUE(finish("1", "0"));
  EXPECT_TRUE(finish("3", "0"));
  // At the same step another dish has to wait, and from step 4 on dish 0 does too.
  EXPECT_FALSE(finish("3", "1"));
  EXPECT_FALSE(finish("4", "0"));
  EXPECT_FALSE(finish("-1", "0"));
}

}  // namespace
