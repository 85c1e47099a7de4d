#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <vector>

#include "franchise/FrChatInfo.h"
#include "network/QtHttpClient.h"

// The club's chat, and its news. What the news means for the player's own records happens as they come.
class FrChatManager : public QtHttpClient {
 public:
  using Lines = std::vector<engine::Ref<FrChatInfo>>;
  // The latest first.
  Lines chatList, systemList;
  std::set<std::int64_t> firstLines;  // nothing was said before them
  // How many of each the last answer has brought.
  int newChatCnt = 0, newSystemCnt = 0;
  int requestCnt = 0;  // who waits to join the club
  std::int64_t sentChatId = 0;

  void Init();
  std::int64_t newestId() const;

  enum Tab { CHAT = 0, SYSTEM = 1 };
  // The lines after that one, or the ones before it. `save`: the player reads them.
  Request* getChatMessage(std::int64_t chatId, bool recent, bool save, Tab tab);
  Request* sendChatMessage(const std::string& message);
  // Whether the player has been accepted: then the record of the club is filled.
  Request* checkJoin();

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  void parseFrChatList(const pugi::xml_node& body);
  // False when the player isn't in the club any more.
  bool follow(const FrChatInfo& line);
  void readJoined(const pugi::xml_node& body);

  std::int64_t m_requestChatId = 0;
  bool m_requestRecent = true;
};
