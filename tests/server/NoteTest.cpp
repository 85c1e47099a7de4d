/*
 * Checks the guest books: writing, reading in pages, deleting, counting what is new, and the likes
 * that are listed beside the notes. Three players take the parts of owner, writer and stranger,
 * and the helpers wrap the requests so that a test reads as who does what to whom. Reading a book
 * moves the owner's mark of what she has seen, and the counts of new notes start from that mark,
 * so the order of reads and counts matters.
 */
#include "Classes/cipher/Base64.h"
#include "Fixture.h"

// Guest books: who reads what, and who may delete it.

namespace {

class NoteTest : public ServerTest {
 protected:
  using Values = Client::Values;
  using Texts = std::vector<std::string>;
  static constexpr const char* PUBLIC = "0";
  static constexpr const char* SECRET = "2";
  static constexpr const char* LIKES = "3";

  static std::string id(const Client& client) { return std::to_string(client.user()); }

  // Adds the client's own id and session behind the given values. A request with somebody else's
  // id has to be built by hand, as the secret note's test does.
  static Client::Answer ask(Client& client, int opcode, Values values) {
    values.insert(values.end(), {{"userId", id(client)}, {"sessionId", client.session()}});
    return client.plain(opcode, values);
  }
  // Gives the new note's id, or an empty text if the server refused it.
  static std::string write(Client& from, const Client& to, const char* kind, const std::string& text) {
    return ask(from, 3002, {{"receiverId", id(to)}, {"type", kind}, {"message", cipher::base64_encode(text)}})
        .body["noteId"];
  }
  // Newest first. With "0" it begins at the top, otherwise behind the note with that id; value
  // picks which child of a note is returned.
  static Texts read(Client& reader, const Client& owner, const char* kind, const std::string& before = "0",
                    const char* value = "message") {
    pugi::xml_document document;
    // A copy, because the answer it comes from is gone at the end of this statement.
    const std::string list =
        ask(reader, 3020, {{"receiverId", id(owner)}, {"type", kind}, {"lastNoteId", before}})
            .body["noteList"];
    document.load_string(list.c_str());
    Texts texts;
    for (const pugi::xml_node note : document.child("noteList")) texts.push_back(note.child_value(value));
    return texts;
  }
  // The ids are joined by commas, with one behind the last, too. Likes are deleted with the same
  // type.
  static int remove(Client& client, const std::string& ids) {
    return ask(client, 3003, {{"type", PUBLIC}, {"noteIds", ids}}).result;
  }
  // Logs in first, since the marks of the last seen notes come with the login. A mark that is
  // still empty is sent as "0", which counts from the beginning.
  static std::string newOnes(Client& client, const char* count) {
    client.login(client.user());
    Values seen = {{"userId", id(client)}};
    for (const char* name : {"lastPublicNoteId", "lastPrivateNoteId", "lastLikeId"})
      seen.emplace_back(name, client.value(name).empty() ? "0" : client.value(name));
    return client.plain(3023, seen).body[count];
  }

  Client mina = player("Mina"), juno = player("Juno"), theo = player("Theo");
};

TEST_F(NoteTest, OnlyWriterAndReceiverReadASecretNote) {
  write(juno, mina, PUBLIC, "안녕 <Mina>");
  write(juno, mina, SECRET, "Psst");
  // Two texts are joined here, not added: one new note of either kind gives "11".
  EXPECT_EQ(newOnes(mina, "publicNoteCnt") + newOnes(mina, "privateNoteCnt"), "11");
  for (Client* reader : {&mina, &juno, &theo}) {
    EXPECT_EQ(read(*reader, mina, PUBLIC), Texts{"안녕 <Mina>"});
    // Theo is the stranger: he gets an empty list for the secret kind, not an error.
    EXPECT_EQ(read(*reader, mina, SECRET), reader == &theo ? Texts{} : Texts{"Psst"});
  }
  EXPECT_EQ(newOnes(mina, "publicNoteCnt") + newOnes(mina, "privateNoteCnt"), "00");
  // Mina's id with Theo's session, so the server must not go by the id alone.
  const auto stranger = theo.plain(
      3020,
      {{"userId", id(mina)}, {"sessionId", theo.session()}, {"receiverId", id(mina)}, {"type", SECRET}});
  EXPECT_NE(stranger.result, 0);
}

TEST_F(NoteTest, IsDeletedByItsWriterOrInOnesOwnBook) {
  const std::string first = write(juno, mina, PUBLIC, "first");
  const std::string second = write(juno, mina, PUBLIC, "second");
  const std::string own = write(theo, mina, PUBLIC, "third");
  // Theo wrote one of the two only, and the request fails as a whole: his own note stays as well.
  EXPECT_NE(remove(theo, own + "," + first + ","), 0);
  EXPECT_EQ(read(mina, mina, PUBLIC), (Texts{"third", "second", "first"})) << "nothing of it stays";
  EXPECT_EQ(remove(juno, first + ","), 0);
  EXPECT_EQ(remove(mina, first + "," + own + ","), 0) << "one is gone already";
  EXPECT_EQ(read(mina, mina, PUBLIC), Texts{"second"});
}

TEST_F(NoteTest, WhatWouldBreakTheBookIsNoNote) {
  EXPECT_EQ(write(juno, mina, PUBLIC, ""), "");
  // The length is given because a string made from the literal alone would end at the zero byte
  // and be a harmless "a".
  EXPECT_EQ(write(juno, mina, PUBLIC, std::string("a\0b", 3)), "");
  EXPECT_EQ(write(juno, mina, PUBLIC, std::string(81, 'a')), "");
  EXPECT_EQ(write(juno, mina, LIKES, "I like it"), "");
  EXPECT_EQ(read(mina, mina, PUBLIC), Texts{});
}

TEST_F(NoteTest, ABookHasPages) {
  for (int i = 1; i <= 30; ++i) write(juno, mina, PUBLIC, std::to_string(i));
  const Texts page = read(theo, mina, PUBLIC, "0", "noteId");
  ASSERT_EQ(page.size(), 25U);
  // The first page holds notes 30 down to 6. Its last id is that of note 6, so the next page
  // starts with 5.
  EXPECT_EQ(read(theo, mina, PUBLIC, page.back()), (Texts{"5", "4", "3", "2", "1"}));
}

TEST_F(NoteTest, AFullBookIsntReadToKnowWhatIsNew) {
  {
    // The notes go straight into the database in one transaction. The block closes this second
    // store before the requests that follow.
    server::Store store(folder / "players.db");
    server::Store::Transaction transaction(store);
    for (int i = 0; i < 5000; ++i)
      store.add(server::Note{.kind = 0, .from = juno.user(), .to = mina.user(), .text = {"안녕", "Hi"}});
    transaction.commit();
  }
  write(theo, mina, PUBLIC, "Bye");
  write(mina, mina, PUBLIC, "Thank you all");
  write(theo, mina, PUBLIC, "You're welcome");
  EXPECT_EQ(newOnes(mina, "publicNoteCnt"), "1") << "since her own";
  const Values all = {{"userId", id(mina)}, {"lastPublicNoteId", "0"}};
  const std::clock_t began = std::clock();  // of work, however busy the machine is
  // Juno's 5000 and Theo's two; what Mina wrote herself isn't counted.
  for (int i = 0; i < 20; ++i) EXPECT_EQ(mina.plain(3023, all).body["publicNoteCnt"], "5002");
  EXPECT_LT(std::clock() - began, CLOCKS_PER_SEC);
  ASSERT_EQ(theo.play(11009, {}).result, 0);
  EXPECT_EQ(mina.plain(3023, all).body["publicNoteCnt"], "5000") << "who is gone has written nothing";
}

TEST_F(NoteTest, ALikeIsListedForThreeMonths) {
  change(juno, {{"socialLevel", "3"}, {"maxFriend", "30"}});
  const Values like = {{"type", "1"}, {"friendId", id(mina)}};
  EXPECT_EQ(juno.play(3010, like).result, 0);
  EXPECT_EQ(newOnes(mina, "likeCnt"), "1");
  const Texts likes = read(mina, mina, LIKES, "0", "noteId");
  ASSERT_EQ(likes.size(), 1U);
  EXPECT_EQ(newOnes(mina, "likeCnt"), "0");

  // Deleting takes the like off the list only. That it was given is kept elsewhere, so Juno can't
  // give another at once.
  EXPECT_EQ(remove(mina, likes[0] + ","), 0);
  EXPECT_EQ(read(mina, mina, LIKES), Texts{});
  EXPECT_NE(juno.play(3010, like).result, 0) << "it was given all the same";

  constexpr int day = 86400;
  now = now + 2 * day;
  EXPECT_EQ(juno.play(3010, like).result, 0);
  // The second like is 80 days old here and still listed; twenty days later it is 100 days old and
  // gone.
  now = now + 80 * day;
  mina.login(mina.user());
  EXPECT_EQ(read(mina, mina, LIKES, "0", "nickName"), Texts{"Juno"});
  now = now + 20 * day;
  mina.login(mina.user());
  EXPECT_EQ(read(mina, mina, LIKES), Texts{});
}

}  // namespace
