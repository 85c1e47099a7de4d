/*
 * Checks what requests about accounts send, and what the managers for accounts, shop names and
 * versions keep of the server's answers. For a request, its fields are recorded as one line of
 * text and compared. For an answer, a document is built, signed or plain, and handed to the
 * manager; the test then looks at whether it was accepted and at what has changed in the manager
 * and the game.
 */
#include "network/AccountCheckManager.h"
#include "network/AccountImportManager.h"
#include "network/ShopNameManager.h"
#include "network/VersionManager.h"
#include "server/Answer.h"
#include "tests/game/Answered.h"
#include "tests/game/RequestFixture.h"

namespace {

class AccountTest : public RequestTest {
 protected:
  // `values` stand in the signed block; none for an answer without one.
  static bool answer(QtHttpClient& manager, int opCode, const std::string& values, const char* key = KEY,
                     int result = 0) {
    // A `result` other than 0 makes the header refuse, while the block may still be there and
    // properly signed.
    server::Answer body;
    if (!values.empty()) body.addSigned("userInfo", values, key);
    return answered(manager, body.document(opCode, result));
  }
};

TEST_F(AccountTest, EachRequestNamesTheIdsItMay) {
  const SignInIds all{.facebook = "f", .kakao = "k", .apple = "a", .google = "g"};
  const SignInIds two{.apple = "a", .google = "g"};
  AccountCheckManager& accounts = *game->accountCheckManager;
  const auto check = [&](const SignInIds& ids) { return fields([&] { accounts.accountCheck(ids); }); };
  const std::string open = " signed with the open key:";
  EXPECT_EQ(check(all), "11047" + open + " facebookId=f");
  EXPECT_EQ(check({}), "11047" + open);
  // An empty id is still one that was given, so its field is sent, unlike with `{}`.
  EXPECT_EQ(check({.kakao = ""}), "11047" + open + " kakaoId=");
  // The two look-ups prefer different ids.
  EXPECT_EQ(check(two), "11047" + open + " googleId=g");
  EXPECT_EQ(fields([&] { accounts.accountConnect(5, two); }),
            "1047" + open + " userId=5 appleId=a sessionId=session1");
  EXPECT_EQ(fields([&] { accounts.getKakaoAccount("now", "then"); }),
            "1049" + open + " kakaoId2=now kakaoId=then");
  EXPECT_EQ(fields([&] { accounts.setSnsId(57, {.kakao = "k"}); }),
            "1067 signed: userId=7 deletedId=57 kakaoId=k sessionId=session1");
}

TEST_F(AccountTest, ALookUpTellsTheAccountOrThatThereIsNone) {
  AccountCheckManager& accounts = *game->accountCheckManager;
  EXPECT_TRUE(
      answer(accounts, 11047,
             "<userId>7</userId><level>12</level><nickName>Mina</nickName><deleteTime>3600</deleteTime>"));
  EXPECT_EQ(accounts.found.userId, 7);
  EXPECT_EQ(accounts.found.nickName, "Mina");
  EXPECT_EQ(accounts.found.deleteTime, 3600);

  accounts.found = {};
  // No block means that there is no such account: the answer succeeds and the id stays 0. With
  // result 7000 the block is there, but nothing of it is taken.
  EXPECT_TRUE(answer(accounts, 11047, ""));
  EXPECT_EQ(accounts.found.userId, 0);
  EXPECT_FALSE(answer(accounts, 11047, "<userId>7</userId>", KEY, 7000));
  EXPECT_EQ(accounts.found.userId, 0);
}

TEST_F(AccountTest, NothingOfAnAlteredAnswerIsTaken) {
  AccountCheckManager& accounts = *game->accountCheckManager;
  const std::string address = game->constants->requestUrl;
  const std::string values = "<userId>7</userId><server_url>http://elsewhere/</server_url>";
  EXPECT_FALSE(answer(accounts, 11047, values, "otherkey"));
  EXPECT_EQ(accounts.getResult(), -1);
  EXPECT_EQ(accounts.found.userId, 0);
  EXPECT_EQ(game->constants->requestUrl, address);

  // The same values with the right key are taken, which shows that it was the key that stopped
  // them above.
  EXPECT_TRUE(answer(accounts, 11047, values));
  EXPECT_EQ(game->constants->requestUrl, "http://elsewhere/");

  EXPECT_FALSE(answered(
      accounts,
      "<wabri><header><opCode>11047</opCode></header><body><userInfo>PGE+</userInfo></body></wabri>"));
  EXPECT_EQ(accounts.getErrMsg(), "There is an error in the data from the server.");
}

TEST_F(AccountTest, ACodeThatNobodyHasForgetsTheAccountOfTheLastOne) {
  auto imports = engine::Ref<AccountImportManager>(engine::make<AccountImportManager>());
  EXPECT_TRUE(
      answer(*imports, 11050, "<userId>7</userId><shopNumber>12</shopNumber><photo>1</photo>", SESSION));
  // Ends the test if no account came, since the next lines look into it. The second answer then
  // has to empty it and not leave user 7 behind.
  ASSERT_TRUE(imports->account);
  EXPECT_EQ(imports->account->shopNumber, 12);
  EXPECT_TRUE(imports->account->photo);
  EXPECT_TRUE(answer(*imports, 11050, ""));
  EXPECT_FALSE(imports->account);
}

TEST_F(AccountTest, AnAnswerWithoutABodyGivesNoShopNumber) {
  auto names = engine::Ref<ShopNameManager>(engine::make<ShopNameManager>());
  // A number other than 0, so that both keeping it and overwriting it can be seen. The second
  // answer below has a header without a result, which counts as success.
  game->userManager->userInfo->shopNumber = 4;
  EXPECT_FALSE(answered(*names, "<wabri><header><result>0</result></header></wabri>"));
  EXPECT_EQ(game->userManager->userInfo->shopNumber, 4);
  EXPECT_TRUE(answered(*names, "<wabri><header/><body><shopNumber>9</shopNumber></body></wabri>"));
  EXPECT_EQ(game->userManager->userInfo->shopNumber, 9);
}

TEST_F(AccountTest, AVersionAnswerMovesTheGameToAnotherServer) {
  auto version = engine::Ref<VersionManager>(engine::make<VersionManager>());
  const std::string request = game->constants->requestUrl;
  EXPECT_FALSE(answered(
      *version,
      "<wabri><header><result>7017</result></header><body><mandatory>1</mandatory><deleteTime>5</deleteTime>"
      "<img_server_url>http://pictures/</img_server_url></body></wabri>"));
  // The answer is refused, and yet values from its body are kept. `requestUrl` stays because no
  // server_url is named.
  EXPECT_EQ(version->getResult(), 7017);
  EXPECT_EQ(version->deleteTime, 5);
  EXPECT_EQ(game->constants->requestUrl, request);
  EXPECT_EQ(game->constants->photoDownloadUrl, "http://pictures/jsp/photo_download.jsp?userid=");

  // A later answer that doesn't speak of the duty to update keeps it.
  EXPECT_TRUE(
      answered(*version, "<wabri><header/><body><server_url>http://new/</server_url></body></wabri>"));
  EXPECT_EQ(version->mandatory, 1);
  // Unlike the duty to update, a time that isn't named goes back to 0.
  EXPECT_EQ(version->deleteTime, 0);
  EXPECT_EQ(game->constants->requestUrl, "http://new/");
}

TEST_F(AccountTest, ANoticeIsDueOnceOrAlways) {
  // Id 0 is no notice. Notice 12 is due when 11 was the last one seen, but not when it was seen
  // itself, unless it is continuous.
  struct {
    int id, continuous, seen;
    bool due;
  } const cases[] = {{0, 0, 0, false}, {12, 0, 11, true}, {12, 0, 12, false}, {12, 1, 12, true}};
  auto version = engine::Ref<VersionManager>(engine::make<VersionManager>());
  for (const auto& notice : cases) {
    version->notice.id = notice.id;
    version->notice.continuous = notice.continuous;
    EXPECT_EQ(version->isNoticeDue(notice.seen), notice.due) << notice.id << " " << notice.continuous;
  }
}

}  // namespace
