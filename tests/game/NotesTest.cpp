/*
 * Drives the guest book popup the way a player would, by pressing buttons, typing and dragging,
 * and checks the cells, labels and badges that result. A test opens a book, acts on it, and
 * compares the popup with the player's counters or with what comes back after reopening. Some
 * tests write past the popup through the note manager, or fill its noteList and call showAnswer(),
 * so that the book has to show something it didn't ask for itself.
 */
#include "common/QtPopup.h"
#include "engine/input/EditBox.h"
#include "network/Constants.h"
#include "rules/Friends.h"
#include "social/FriendManager.h"
#include "social/Note.h"
#include "social/NoteItemInfo.h"
#include "social/NoteManager.h"
#include "tests/game/ServedFixture.h"

namespace {

// The player's guest book and a neighbour's, at the real server.
class NotesTest : public ServedTest {
 protected:
  NotesTest() { openShop(); }

  Note* open(UserInfo* owner) {
    auto* book = openPopup<Note>(owner);
    settle();
    step(3);
    return book;
  }
  // Drags the list by 280 units, from y = 60 to 340, with a frame after each of the five moves, so
  // that the list sees a drag and not one jump. The ten frames at the end let it settle.
  void pullUp() {
    host.input().fingerDown(0, {400, 60});
    for (float y = 100; y <= 340; y += 60) {
      host.input().fingerMoved(0, {400, y});
      step();
    }
    host.input().fingerUp(0, {400, 340});
    step(10);
  }
  void write(const char* text) {
    find<engine::EditBox>("editNote")->setText(text);
    press("btnWrite");
  }
  std::string text(const char* label) {
    const auto* found = find<engine::Label>(label);
    return found ? found->text() : "";
  }
  engine::Ref<FriendInfo> neighbour() {
    FriendManager& friends = *game->friendManager;
    // It throws because gtest's ASSERT macros work only in functions that return void.
    if (!agreesTo(friends, [&] { friends.searchFriend("Luna"); })) throw std::runtime_error("no neighbours");
    return friends.searchResults.front();
  }
};

TEST_F(NotesTest, AreWrittenAndDeleted) {
  Note* book = open(&player);
  EXPECT_EQ(text("labelNoList"), "There is no message.");
  EXPECT_FALSE(find("btnDelete"));
  write("");
  EXPECT_EQ(text("ttf"), "Please write a message");
  press("btnConfirm");

  write("Buy more onions");
  EXPECT_EQ(text("labelMessage"), "Buy more onions");
  EXPECT_GT(player.lastPublicNoteId, 0);
  write("And salt");
  // Two notes are listed but none is ticked, so the press brings only a message, and both are
  // still there below.
  press("btnDelete");
  EXPECT_EQ(text("ttf"), "Please check the messages you want to delete.");
  press("btnConfirm");

  press("btnPrivate");
  EXPECT_EQ(book->cellCount(nullptr), 0);
  press("btnLike");
  EXPECT_FALSE(find("btnWrite"));
  press("btnPublic");
  EXPECT_EQ(book->cellCount(nullptr), 2);

  book->closeClicked();
  step();
  book = open(&player);
  ASSERT_EQ(book->cellCount(nullptr), 2) << "as the server has them";
  // The newest note comes first, so the single tick falls on "And salt" and the older note is left
  // over.
  EXPECT_EQ(text("labelMessage"), "And salt");
  press("btnCheck");
  press("btnDelete");
  press("btnConfirm");
  ASSERT_EQ(book->cellCount(nullptr), 1);
  EXPECT_EQ(text("labelMessage"), "Buy more onions");
  press("btnCheckAll");
  press("btnDelete");
  press("btnConfirm");
  EXPECT_EQ(book->cellCount(nullptr), 0);
}

TEST_F(NotesTest, ComeWhileTheBookIsOpen) {
  Note* book = open(&player);
  press("btnPrivate");
  press("btnPublic");
  // These are written through the manager and not the popup, so the open book learns of them only
  // by the counters and offersChanged() below.
  for (const auto kind : {NoteManager::PUBLIC, NoteManager::PRIVATE})
    ASSERT_TRUE(agreesTo(*game->noteManager, [&] {
      game->noteManager->writeNote(player.userId, player.nickName, "Hello!", kind);
    }));
  player.newCnt.publicNote = player.newCnt.privateNote = 1;
  book->offersChanged();
  settle();
  EXPECT_EQ(book->cellCount(nullptr), 1);
  // Only the page in view is brought up to date and loses its badge. The other badge stays until
  // its page is opened.
  EXPECT_FALSE(find("sprPublicCnt"));
  EXPECT_TRUE(find("sprPrivateCnt"));
  press("btnPrivate");
  EXPECT_EQ(book->cellCount(nullptr), 1);
  EXPECT_FALSE(find("sprPrivateCnt"));
}

TEST_F(NotesTest, GoOnWhereTheListIsPulled) {
  for (int i = 0; i < 30; ++i)
    ASSERT_TRUE(agreesTo(*game->noteManager, [&] {
      game->noteManager->writeNote(player.userId, player.nickName, std::to_string(i), NoteManager::PUBLIC);
    }));
  Note* book = open(&player);
  // The first answer carries 25 of the 30 notes; pulling the list brings the other 5.
  EXPECT_EQ(book->cellCount(nullptr), 25);
  for (int pull = 0; pull < 15; ++pull) pullUp();
  settle();
  EXPECT_EQ(book->cellCount(nullptr), 30);
  ASSERT_TRUE(agreesTo(*game->noteManager, [&] {
    game->noteManager->writeNote(player.userId, player.nickName, "News", NoteManager::PUBLIC);
  }));
  player.newCnt.publicNote = 1;
  book->offersChanged();
  settle();
  // The server has 31 by now, but the list isn't replaced while it is scrolled down. Back at the
  // top it is, and only then does the counter drop to 0.
  EXPECT_EQ(book->cellCount(nullptr), 30) << "the player is reading there";
  host.input().wheelTurned({400, 200}, 50);
  step(10);
  settle();
  EXPECT_EQ(text("labelMessage"), "News");
  EXPECT_EQ(player.newCnt.publicNote, 0);
}

// In somebody else's book the player deletes only what they have written, and has seen nothing of their own.
TEST_F(NotesTest, OfOthersStayInTheirBook) {
  const engine::Ref<FriendInfo> luna = neighbour();
  Note* book = open(luna);
  EXPECT_FALSE(find("btnLike"));
  write("Lovely ramen!");
  // A note in the player's own book raises this id; one left in another book must not.
  EXPECT_EQ(player.lastPublicNoteId, 0);
  EXPECT_TRUE(find("btnDelete"));
  EXPECT_FALSE(find("btnVisit"));
  EXPECT_FALSE(book->mayDelete(*engine::make<NoteInfo>()));
}

TEST_F(NotesTest, OfOthersArentTickedWithOnesOwn) {
  Note* book = open(neighbour());
  write("Lovely ramen!");
  // The only listed note is now one that the player didn't write, so ticking everything must not
  // remove it.
  game->noteManager->noteList = {engine::make<NoteInfo>()};
  book->showAnswer();
  step();
  for (const char* button : {"btnCheckAll", "btnDelete", "btnConfirm"}) press(button);
  EXPECT_EQ(book->cellCount(nullptr), 1);
}

// So many that one request can't carry them.
TEST_F(NotesTest, AreAllDeletedThatAreTicked) {
  Note* book = open(&player);
  auto& listed = game->noteManager->noteList;
  // One id more than NOTES_AT_ONCE, so the deletion has to be split, and the last note must go as
  // well.
  for (int id = 1; id <= rules::NOTES_AT_ONCE + 1; ++id)
    listed.emplace_back(engine::make<NoteInfo>())->noteId = id;
  book->showAnswer();
  step();
  for (const char* button : {"btnCheckAll", "btnDelete", "btnConfirm"}) press(button);
  EXPECT_EQ(book->cellCount(nullptr), 0);
  EXPECT_EQ(refusals(), "");
}

TEST_F(NotesTest, AreReportedAgainWhenTheAnswerIsLost) {
  const engine::Ref<NoteInfo> note = engine::make<NoteInfo>();
  // Any id but the player's own makes it somebody else's note.
  note->userId = player.userId + 1;
  scene->addChild(engine::create<NoteItemInfo>(open(&player), note));
  game->constants->requestUrl += "/lost";
  press("btnReport");
  press("btnConfirm");
  // A lost report must not end the game. After the second confirmation the button is there again
  // for another try.
  EXPECT_FALSE(game->m_bExit);
  press("btnConfirm");
  EXPECT_TRUE(find("btnReport"));
}

}  // namespace
