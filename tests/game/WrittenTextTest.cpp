/*
 * Feeds ten megabytes of text into each list of other players and checks that only a short,
 * readable part is kept. A table names the manager, the operation, the XML elements and the kind
 * of text, together with a function that reads the stored value back. For each row an answer is
 * built and handed to the manager as if a server had sent it; then the time, the text and its size
 * are checked.
 */
#include <ctime>
#include <functional>

#include "character/helper/SocialHelperManager.h"
#include "franchise/FrChatManager.h"
#include "franchise/FrManager.h"
#include "present/PresentManager.h"
#include "rules/Texts.h"
#include "social/FriendManager.h"
#include "social/NoteManager.h"
#include "tests/game/Answered.h"
#include "tests/game/GameFixture.h"

namespace {

// Each list of other players, with a name or a message as long as a request may be. Its server hasn't refused
// it: perhaps it is somebody else's, or an old one.
TEST_F(GameTest, WhatOthersHaveWrittenIsNoLongerThanItsBox) {
  const auto notes = engine::Ref<NoteManager>(engine::make<NoteManager>());
  const auto presents = engine::Ref<PresentManager>(engine::make<PresentManager>());
  const auto chat = engine::Ref<FrChatManager>(engine::make<FrChatManager>());
  const auto helper = engine::Ref<SocialHelperManager>(engine::make<SocialHelperManager>());
  FriendManager& friends = *game->friendManager;
  FrManager& clubs = *game->frManager;
  const struct {
    const char* what;
    // A reference, so that the answer goes to the same object that read looks into afterwards.
    QtHttpClient& manager;
    int opcode;
    std::string list, row, field;
    const rules::TextKind& kind;
    // Called only once an answer is in, as at(0) throws on an empty list. The same managers answer
    // again for every letter, so the first row must be the newest answer's.
    std::function<std::string()> read;
  } cases[] = {
      {"a player's name", friends, 2002, "friendList", "friend", "nickName", rules::NAME,
       [&] { return friends.searchResults.at(0)->nickName; }},
      {"a greeting", friends, 2002, "friendList", "friend", "greeting", rules::GREETING,
       [&] { return friends.searchResults.at(0)->greeting; }},
      {"a note", *notes, 3020, "noteList", "note", "message", rules::NOTE,
       [&] { return notes->noteList.at(0)->message; }},
      {"who sends a present", *presents, 906, "presentList", "present", "nickName", rules::NAME,
       [&] { return presents->presents.at(0)->nickName; }},
      {"whom the helper visits", *helper, 3013, "friendList", "friendInfo", "friendNickname", rules::NAME,
       [&] { return helper->friends.at(0).nickName; }},
      {"a club's name", clubs, 7011, "frList", "frInfo", "name", rules::CLUB_NAME,
       [&] { return clubs.frList.at(0)->name; }},
      {"a club's greeting", clubs, 7011, "frList", "frInfo", "greeting", rules::CLUB_GREETING,
       [&] { return clubs.frList.at(0)->greeting; }},
      {"a club's note", clubs, 7030, "mailList", "mail", "message", rules::CLUB_NOTE,
       [&] { return clubs.mailList.at(0)->message; }},
      {"a line of the chat", *chat, 804, "chatList", "chat", "message", rules::CHAT_LINE,
       [&] { return chat->chatList.at(0)->message; }},
  };
  // A character of three bytes, a lone continuation byte that isn't valid UTF-8, and a line break:
  // each is a different way to go wrong where the text is cut.
  for (const std::string letter : {"\xED\x95\x9C", "\x80", "\n"}) {
    std::string text = "Owl";
    while (text.size() < 10'000'000) text += letter;
    for (const auto& [what, manager, opcode, list, row, field, kind, read] : cases) {
      // The type element is 2 for the chat's operation, 804, and 0 for the others.
      const std::string type = "<type>" + std::to_string(opcode == 804 ? 2 : 0) + "</type>";
      const std::string document = "<wabri><header><result>0</result><opCode>" + std::to_string(opcode) +
                                   "</opCode></header><body><" + list + "><" + row + ">" + type + "<" +
                                   field + ">" + text + "</" + field + "></" + row + "></" + list +
                                   "></body></wabri>";
      const std::clock_t began = std::clock();
      // Too long a text is no reason to refuse the whole answer.
      ASSERT_TRUE(answered(manager, document)) << what;
      // Counts processor time, not time on the wall: a tenth of a second for reading and cutting
      // together, which leaves no room for work that grows with the square of the length.
      EXPECT_LT(std::clock() - began, CLOCKS_PER_SEC / 10) << what;
      EXPECT_EQ(read(), rules::readablePart(text, kind)) << what;
      // A limit of its own, in bytes, since the line above would also hold if readablePart let too
      // much through. It allows 500 characters of three bytes.
      EXPECT_LE(read().size(), 1500U) << what;
    }
  }
}

}  // namespace
