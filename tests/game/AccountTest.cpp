#include "Kelpmoor.h"
#include "cipher/Base64.h"
#include "engine/system/Http.h"
#include "network/AccountCheckManager.h"
#include "network/AccountImportManager.h"
#include "network/Constants.h"
#include "network/ShopNameManager.h"
#include "network/VersionManager.h"
#include "server/Answer.h"
#include "tests/engine/Responder.h"
#include "tests/game/GameFixture.h"

namespace {

constexpr const char* KEY = "Kelpmoor";
constexpr const char* SESSION = "session1";

engine::HostOptions options() {
  engine::HostOptions options;
  options.device["defaultKey"] = KEY;
  return options;
}

class Outcome : public engine::Object {
 public:
  void hear(bool result) { ok = result; }
  bool ok = false;
};

class AccountTest : public GameTest {
 protected:
  AccountTest() : GameTest(options()) { game->userManager->userInfo->sessionId = SESSION; }

  // Answers without a network. `values` stand in the signed block; none for an answer without one.
  bool answer(QtHttpClient& manager, int opCode, const std::string& values, const char* key = KEY,
              int result = 0) {
    server::Answer body;
    if (!values.empty()) body.addSigned("userInfo", values, key);
    return give(manager, body.document(opCode, result));
  }
  bool give(QtHttpClient& manager, const std::string& document) {
    auto* outcome = engine::make<Outcome>();
    manager.onHttpRequestCompleted(document, {outcome, &Outcome::hear});
    return outcome->ok;
  }
};

// The inner block of the request that `send` makes, without its indentation.
class BlockTest : public AccountTest {
 protected:
  template <class Send>
  std::string block(Send send) {
    send();
    while (host.http().pending() > 0) {
      host.http().waitForAnswer(std::chrono::milliseconds(10));
      host.http().deliver();
    }
    const std::string request = m_server.requests().back();
    const std::size_t start = request.find("<userInfo>") + 10;
    std::string text = cipher::base64_decode(request.substr(start, request.find("</userInfo>") - start));
    std::erase_if(text, [](char letter) { return letter == '\t' || letter == '\n'; });
    return text;
  }

  engine::Responder m_server{{{"/r?lang=1", {engine::Responder::answer(200, "<wabri><header/></wabri>")}}}};
  AccountCheckManager& m_accounts = *game->accountCheckManager;

  BlockTest() { game->constants->requestUrl = m_server.address("/r"); }
};

TEST_F(BlockTest, EachRequestNamesTheIdsItMay) {
  const SignInIds all{.facebook = "f", .kakao = "k", .apple = "a", .google = "g"};
  EXPECT_EQ(block([&] { m_accounts.accountCheck(all); }), "<userInfo><facebookId>f</facebookId></userInfo>");
  // The two look-ups prefer different ids.
  const SignInIds two{.apple = "a", .google = "g"};
  EXPECT_EQ(block([&] { m_accounts.accountCheck(two); }), "<userInfo><googleId>g</googleId></userInfo>");
  EXPECT_EQ(block([&] { m_accounts.accountConnect(5, two); }),
            "<userInfo><userId>5</userId><appleId>a</appleId></userInfo>");
  EXPECT_EQ(block([&] { m_accounts.accountCheck({}); }), "<userInfo></userInfo>");
  EXPECT_EQ(block([&] { m_accounts.accountCheck({.kakao = ""}); }),
            "<userInfo><kakaoId></kakaoId></userInfo>");

  game->userManager->userInfo->userId = 3;
  EXPECT_EQ(block([&] { m_accounts.setSnsId(57, {.kakao = "k"}); }),
            "<userInfo><userId>3</userId><deletedId>57</deletedId><kakaoId>k</kakaoId>"
            "<sessionId>session1</sessionId></userInfo>");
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

  EXPECT_TRUE(answer(accounts, 11047, values));
  EXPECT_EQ(game->constants->requestUrl, "http://elsewhere/");

  EXPECT_FALSE(
      give(accounts,
           "<wabri><header><opCode>11047</opCode></header><body><userInfo>PGE+</userInfo></body></wabri>"));
  EXPECT_EQ(accounts.getErrMsg(), "There is an error in the data from the server.");
}

TEST_F(AccountTest, ACodeThatNobodyHasForgetsTheAccountOfTheLastOne) {
  auto imports = engine::Ref<AccountImportManager>(engine::make<AccountImportManager>());
  EXPECT_TRUE(
      answer(*imports, 11050, "<userId>7</userId><shopNumber>12</shopNumber><photo>1</photo>", SESSION));
  ASSERT_TRUE(imports->account);
  EXPECT_EQ(imports->account->shopNumber, 12);
  EXPECT_TRUE(imports->account->photo);
  EXPECT_TRUE(answer(*imports, 11050, ""));
  EXPECT_FALSE(imports->account);
}

TEST_F(AccountTest, AnAnswerWithoutABodyGivesNoShopNumber) {
  auto names = engine::Ref<ShopNameManager>(engine::make<ShopNameManager>());
  game->userManager->userInfo->shopNumber = 4;
  EXPECT_FALSE(give(*names, "<wabri><header><result>0</result></header></wabri>"));
  EXPECT_EQ(game->userManager->userInfo->shopNumber, 4);
  EXPECT_TRUE(give(*names, "<wabri><header/><body><shopNumber>9</shopNumber></body></wabri>"));
  EXPECT_EQ(game->userManager->userInfo->shopNumber, 9);
}

TEST_F(AccountTest, AVersionAnswerMovesTheGameToAnotherServer) {
  auto version = engine::Ref<VersionManager>(engine::make<VersionManager>());
  const std::string request = game->constants->requestUrl;
  EXPECT_FALSE(give(
      *version,
      "<wabri><header><result>7017</result></header><body><mandatory>1</mandatory><deleteTime>5</deleteTime>"
      "<img_server_url>http://pictures/</img_server_url></body></wabri>"));
  EXPECT_EQ(version->getResult(), 7017);
  EXPECT_EQ(version->deleteTime, 5);
  EXPECT_EQ(game->constants->requestUrl, request);
  EXPECT_EQ(game->constants->photoDownloadUrl, "http://pictures/jsp/photo_download.jsp?userid=");

  // A later answer that doesn't speak of the duty to update keeps it.
  EXPECT_TRUE(give(*version, "<wabri><header/><body><server_url>http://new/</server_url></body></wabri>"));
  EXPECT_EQ(version->mandatory, 1);
  EXPECT_EQ(version->deleteTime, 0);
  EXPECT_EQ(game->constants->requestUrl, "http://new/");
}

TEST_F(AccountTest, ANoticeIsDueOnceOrAlways) {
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
