#pragma once

#include <sstream>
#include <string>

#include "bridge/DesktopPhone.h"
#include "cipher/Base64.h"
#include "cipher/Signature.h"
#include "engine/system/Http.h"
#include "network/Constants.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/StorageManager.h"
#include "tests/engine/Responder.h"
#include "tests/game/GameFixture.h"

// A player who is logged in at a server that agrees to everything and remembers what it was sent.
class RequestTest : public GameTest {
 protected:
  RequestTest() : GameTest(phone()) {
    defineDesktopPhone();
    sendTo("/r");
    game->storageManager = engine::make<StorageManager>();
    game->foodstuffStorageManager = engine::make<FoodstuffStorageManager>();
    player.userId = 7;
    player.nickName = "Mi<na";
    player.sessionId = SESSION;
  }

  // "/r" agrees, "/full" can't save anything, "/unreadable" blames the request, and everything else fails.
  void sendTo(const char* path) { game->constants->requestUrl = m_server.address(path); }

  // The document of the last request that `send` makes.
  template <class Send>
  std::string document(Send send) {
    send();
    settle();
    const std::string request = m_server.requests().back();
    return request.substr(request.find("<wabri>"));
  }

  // The same to read: "909 userId=7 togoId=2". Character data stands in brackets, and a field that isn't one
  // tab further in than its block has its tabs before it. A saved text is told by its element:
  // "storageInfo=<di>".
  template <class Send>
  std::string fields(Send send) {
    const std::string text = document(send);
    std::string result = between(text, "<opCode>", "</opCode>");
    if (between(text, "<forKakao>", "</forKakao>") == "1") result += " kakao";
    std::string block = between(text, "\t<body>\n", "\t</body>");
    if (const std::string signature = between(block, "<encCrc>", "</encCrc>"); !signature.empty()) {
      const std::string base64 = between(block, "<userInfo>", "</userInfo>");
      const std::string crc = cipher::getCrc32(base64);
      result += cipher::checkEncCrc(signature, crc, SESSION) ? " signed" : "";
      result += cipher::checkEncCrc(signature, crc, KEY) ? " signed with the open key" : "";
      block = cipher::base64_decode(base64);
    } else {
      block = "\t<body>\n" + block;
    }
    return result + ":" + list(block);
  }

  // The numbers of all requests so far, in the order in which they came.
  std::string opCodes() {
    std::string codes;
    for (const std::string& request : m_server.requests())
      codes += (codes.empty() ? "" : " ") + between(request, "<opCode>", "</opCode>");
    return codes;
  }

  static constexpr const char* KEY = "Kelpmoor";
  static constexpr const char* SESSION = "session1";
  UserManager& user = *game->userManager;
  UserInfo& player = *game->userManager->userInfo;

 private:
  static engine::HostOptions phone() {
    engine::HostOptions options;
    options.device = {{"defaultKey", KEY}, {"carrier", "A&B"}, {"version", "1.10.0"}};
    return options;
  }

  static std::string between(const std::string& text, const std::string& start, const std::string& end) {
    const std::size_t from = text.find(start);
    if (from == std::string::npos) return {};
    return text.substr(from + start.size(), text.find(end, from) - from - start.size());
  }

  static std::string list(const std::string& block) {
    std::string text;
    std::istringstream lines(block);
    std::size_t depth = 0;
    for (std::string line; std::getline(lines, line);) {
      const std::size_t tabs = line.find('<');
      const std::size_t close = line.rfind("</");
      if (close == std::string::npos) depth = tabs + 1;
      if (close == std::string::npos || close == tabs) continue;
      const std::size_t end = line.find('>');
      std::string value = line.substr(end + 1, close - end - 1);
      if (value.starts_with("<![CDATA[")) value = "[" + value.substr(9, value.size() - 12) + "]";
      if (const std::string saved = cipher::base64_decode(value); saved.starts_with('<')) {
        value = saved.substr(0, saved.find_first_of(" >")) + ">";
      }
      text += tabs == depth ? " " : " " + std::to_string(tabs) + ">";
      text += line.substr(tabs + 1, end - tabs - 1) + "=" + value;
    }
    return text;
  }

  static inline const std::string YES = engine::Responder::answer(200, "<wabri><header/></wabri>");
  static inline const std::string FULL =
      engine::Responder::answer(200, "<wabri><header><result>7005</result></header></wabri>");
  engine::Responder m_server{{{"/r?lang=1", {YES}},
                              {"/full?lang=1", {FULL}},
                              {"/unreadable?lang=1", {engine::Responder::answer(400, "")}}}};
};
