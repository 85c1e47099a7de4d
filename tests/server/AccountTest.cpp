/*
 * Plays whole stories of accounts against a running server: signing in, linking, deleting,
 * importing, renaming and photos. Clients send numbered requests, and the tests compare the
 * results, the decoded blocks and at times the file of players, which they open themselves. The
 * clock is the fixture's "now", which a test moves forward by hand, so time limits can be checked
 * to the second.
 */
#include <algorithm>
#include <set>

#include "Fixture.h"
#include "Wire.h"
#include "server/Refusal.h"
#include "server/requests/Accounts.h"

namespace {

using namespace std::string_literals;

// Asks who has a sign-in id. The block is opened with the common key and not with a session's, as
// this is asked before anybody has signed in. An empty answer means that nobody has the id.
std::string ownerOf(Client& client, const std::string& kind, const std::string& id) {
  return openBlock(client.open(11047, {{kind, id}}), "userInfo", Client::KEY)["userId"];
}

// The same id under another kind of sign-in belongs to nobody, and a second account can't be made
// with one that is taken.
TEST_F(ServerTest, SignInIdsFindTheirAccount) {
  Client mina = player("Mina");
  Client juno(port());
  juno.login(juno.join("Juno", {{"kakaoId", "k-juno"}}));
  const std::string minaId = std::to_string(mina.user());
  const std::string junoId = std::to_string(juno.user());
  EXPECT_EQ(ownerOf(mina, "kakaoId", "k-juno"), junoId);
  EXPECT_EQ(ownerOf(mina, "facebookId", "k-juno"), "");
  EXPECT_THROW(mina.join("Other", {{"kakaoId", "k-juno"}}), std::runtime_error);

  // The id belongs to Juno until it is taken over.
  const auto connect =
      mina.open(1047, {{"userId", minaId}, {"kakaoId", "k-juno"}, {"sessionId", mina.session()}});
  EXPECT_EQ(openBlock(connect, "userInfo", Client::KEY)["userId"], junoId);
  // A takeover has to name the account that has the id now. Mina's own number is refused, Juno's
  // is accepted, and from then on the id leads to Mina.
  EXPECT_EQ(mina.play(1067, {{"deletedId", minaId}, {"kakaoId", "k-juno"}}).result, server::NOT_POSSIBLE);
  EXPECT_EQ(mina.play(1067, {{"deletedId", junoId}, {"kakaoId", "k-juno"}}).result, 0);
  EXPECT_EQ(ownerOf(mina, "kakaoId", "k-juno"), minaId);
}

// The player asks again when the first answer was lost.
TEST_F(ServerTest, AnAccountGoesOnUnderItsOwnersNewKakaoId) {
  Client client(port());
  const std::string id = std::to_string(client.join("Mina", {{"kakaoId", "k-old"}}));
  // Both rounds send exactly the same request and have to get the same account, so a repeated one
  // must not fail because the id has already changed.
  for (int time = 0; time < 2; ++time) {
    const Client::Answer answer = client.open(1049, {{"kakaoId", "k-old"}, {"kakaoId2", "k-new"}});
    EXPECT_EQ(openBlock(answer, "userInfo", Client::KEY)["userId"], id);
  }
  EXPECT_EQ(ownerOf(client, "kakaoId", "k-new"), id);
}

TEST_F(ServerTest, NobodyLinksTheirSignInToSomebodyElsesAccount) {
  Client mina = player("Mina");
  Client juno = player("Juno");
  // Sent by Juno's client but for Mina's account. What decides is the session in the request:
  // Juno's own or none is refused, and with Mina's the same request goes through.
  const auto link = [&](const std::string& session) {
    return juno
        .open(1047, {{"userId", std::to_string(mina.user())}, {"googleId", "g-juno"}, {"sessionId", session}})
        .result;
  };
  for (const std::string& session : {juno.session(), ""s})
    EXPECT_EQ(link(session), server::SIGNED_IN_ELSEWHERE);
  EXPECT_EQ(ownerOf(juno, "googleId", "g-juno"), "");
  EXPECT_EQ(link(mina.session()), 0);
  EXPECT_EQ(ownerOf(juno, "googleId", "g-juno"), std::to_string(mina.user()));
}

// A time of 0 means that the account isn't deleted; afterwards it is the number of seconds since
// then. While it is deleted nobody can sign in to it, but its sign-in id still finds it, which is
// how the player gets it back.
TEST_F(ServerTest, DeletedAccountCanBeHadBackForADay) {
  Client client(port());
  client.login(client.join("Mina", {{"googleId", "g-mina"}}));
  const std::string id = std::to_string(client.user());
  EXPECT_EQ(client.plain(3008, {{"userId", id}}).body["deleteTime"], "0");
  ASSERT_EQ(client.play(11009, {}).result, 0);
  EXPECT_THROW(client.login(client.user()), std::runtime_error);
  now = now + 3600;
  EXPECT_EQ(client.plain(3008, {{"userId", id}}).body["deleteTime"], "3600");
  EXPECT_EQ(openBlock(client.open(11047, {{"googleId", "g-mina"}}), "userInfo", Client::KEY)["deleteTime"],
            "3600");
  ASSERT_EQ(client.open(1048, {{"userId", id}, {"kakaoId", ""}}).result, 0);
  client.login(client.user());

  // The day counts from this second deletion. After exactly 86,400 seconds it is over: the account
  // can't be restored, and its sign-in id is free again.
  ASSERT_EQ(client.play(11009, {}).result, 0);
  now = now + 86400;
  EXPECT_EQ(client.open(1048, {{"userId", id}, {"kakaoId", ""}}).result, server::NOT_POSSIBLE);
  EXPECT_EQ(ownerOf(client, "googleId", "g-mina"), "");
}

TEST_F(ServerTest, OfThousandsWhoHaveLeftAFewAreForgottenWithEachRequest) {
  Client mina = player();
  const std::string id = std::to_string(mina.user());
  std::vector<std::int64_t> gone;
  {
    server::Store store(folder / "players.db");
    // All 5000 are written in one transaction. The block around it closes the store before the
    // clients go on.
    server::Store::Transaction transaction(store);
    for (int i = 0; i < 5000; ++i) {
      server::Player puppet(store.create(), {});
      for (const auto& [name, value] :
           {std::pair("googleId", "g" + std::to_string(i)), std::pair("level", "1"s),
            std::pair("deletedAt", std::to_string(static_cast<long>(now)))})
        puppet.set(name, value);
      store.save(puppet);
      gone.push_back(puppet.id());
    }
    transaction.commit();
  }
  // Opens the file anew for each count, to see what the server has written. An account without a
  // level is one whose values are gone.
  const auto left = [&] {
    server::Store store(folder / "players.db");
    return std::ranges::count_if(gone, [&](std::int64_t one) { return !store.value(one, "level").empty(); });
  };
  // Each round sends 200 requests, 100 of each sort. In the first one the day isn't over, so
  // nobody may be missing. In the second exactly 100 accounts go, one for each pair of requests,
  // so the clearing is spread out and doesn't hold up a single player.
  for (const int requests : {0, 100}) {
    for (int i = 0; i < 100; ++i) {
      EXPECT_EQ(mina.plain(3023, {{"userId", id}}).result, 0);
      EXPECT_EQ(mina.plain(3009, {{"userId", id}, {"sessionId", mina.session()}, {"noti", "1"}}).result, 0);
    }
    EXPECT_EQ(left(), 5000 - requests) << "who is forgotten";
    now = now + 86400;  // their day is over
  }
  // The number of a forgotten account can't be given out a second time.
  EXPECT_FALSE(server::Store(folder / "players.db").create(gone.front())) << "the file knows who was here";
}

// By its number alone the game knows a restaurant, whichever file of players a server was started with.
TEST_F(ServerTest, NumbersOfNewAccountsAreDrawn) {
  stop();
  // With 0 the server draws the numbers itself. The change is made while it is stopped, so that it
  // starts with it.
  firstPlayer = 0;
  start();
  std::set<int> numbers;
  for (int i = 0; i < 20; ++i) numbers.insert(Client(port()).join("Mina"));
  EXPECT_EQ(numbers.size(), 20);
  EXPECT_GT(*numbers.begin(), 1'000'000);
  EXPECT_LT(*numbers.rbegin(), 2'000'000'000);
  // Twenty numbers in a row would lie 19 apart, so a distance of more than a million shows that
  // they aren't counted up.
  EXPECT_GT(*numbers.rbegin() - *numbers.begin(), 1'000'000) << "they follow each other";
}

TEST_F(ServerTest, TheOnlyPlayerIsNoNeighbourAndNotDeleted) {
  // Gives 0 when there is no player as well as when there is more than one.
  const auto only = [this] {
    server::Store store(folder / "players.db");
    return server::onlyPlayer(store);
  };
  EXPECT_EQ(only(), 0);
  Client mina(port());
  mina.login(mina.join("Mina", {{"googleId", "g-mina"}}));
  // The neighbours must not count as players, or Mina wouldn't be the only one any more.
  mina.plain(2007, {{"userId", std::to_string(mina.user())}});  // the neighbours move in
  EXPECT_EQ(only(), mina.user());
  Client juno = player("Juno");
  EXPECT_EQ(only(), 0);
  ASSERT_EQ(mina.play(11009, {}).result, 0);
  // A deleted account stops counting at once, although it could still be restored for a day.
  EXPECT_EQ(only(), juno.user());

  // Whoever has gone for good was here all the same.
  now = now + 86'400;
  // This request comes after Mina's day is over and clears her values away. Her number stays in
  // the list of accounts, in front of Juno's.
  juno.login(juno.user());
  server::Store store(folder / "players.db");
  EXPECT_TRUE(store.load(mina.user()).values().empty());
  EXPECT_EQ(server::everyAccount(store), (std::vector<std::int64_t>{mina.user(), juno.user()}));
}

// The members are set up in the order they stand in: the old account has to be signed in before it
// can ask for its code. They are made before the body of each test, so the ten minutes of a code
// count from there. The server must be running by the time the base class is constructed.
class ImportTest : public ServerTest {
 protected:
  Client giver() {
    Client client(port());
    client.login(client.join("Mina", {{"kakaoId", "k-mina"}}));
    return client;
  }
  int import(Client& by) { return by.play(11051, {{"accountCode", code}, {"importUserId", id}}).result; }

  Client old = giver();
  Client fresh = player("Guest");
  const std::string code = old.play(11049, {}).body["accountCode"];
  const std::string id = std::to_string(old.user());
};

TEST_F(ImportTest, AnImportedAccountReplacesTheOneThatIsPlayed) {
  // The first request just shows whose account the code belongs to, in a block for the asking
  // session. The import itself is the next one.
  const auto found = openBlock(fresh.play(11050, {{"accountCode", code}}), "userInfo", fresh.session());
  EXPECT_EQ(found.at("nickName"), "Mina");
  EXPECT_EQ(import(fresh), 0);
  EXPECT_EQ(import(fresh), 0) << "the first answer may be lost";

  // Both still go on until the player signs in with the new one.
  Client another = player("Another");
  EXPECT_EQ(import(another), server::NOT_POSSIBLE) << "somebody else has it";
  EXPECT_EQ(fresh.play(11049, {}).result, 0);
  EXPECT_EQ(ownerOf(old, "kakaoId", "k-mina"), id);
  // Kept because signing in with the other number changes what fresh.user() gives, and the check
  // at the end needs the account that was replaced.
  const int replaced = fresh.user();
  // Only this sign-in completes the import: the old Kakao id is taken off the account, and the
  // values of the guest's own are deleted.
  fresh.login(old.user());
  EXPECT_EQ(fresh.value("nickName"), "Mina");
  EXPECT_EQ(ownerOf(old, "kakaoId", "k-mina"), "") << "the partner's edition has lost it";
  EXPECT_TRUE(server::Store(folder / "players.db").load(replaced).values().empty());
}

TEST_F(ImportTest, WhoGoesOnWithTheOldAccountKeepsIt) {
  ASSERT_EQ(import(fresh), 0);
  // Signing in with the own number gives up the import. When the old account's owner signs in
  // afterwards, that must not cost the guest theirs, which the last sign-in shows.
  fresh.login(fresh.user());
  old.login(old.user());
  fresh.login(fresh.user());
  EXPECT_EQ(fresh.value("nickName"), "Guest");
}

TEST_F(ImportTest, ACodeIsGoodForTenMinutesAndForOthersOnly) {
  const std::string own = std::to_string(old.user());
  expectNothingFor(old, {{11051, "the player's own", {{"accountCode", code}, {"importUserId", own}}}});
  // After 599 seconds the code still works, and one second later it is refused, both for looking
  // and for importing.
  now = now + 599;
  EXPECT_EQ(fresh.play(11050, {{"accountCode", code}}).result, 0);
  now = now + 1;
  expectNothingFor(fresh, {{11050, "too late", {{"accountCode", code}}},
                           {11051, "too late", {{"accountCode", code}, {"importUserId", id}}},
                           {11050, "nobody's", {{"accountCode", "wrong"}}},
                           {11050, "none", {{"accountCode", ""}}}});
}

TEST_F(ServerTest, AManagerHasANewNameOnceADay) {
  Client client = player("Mina");
  change(client, {{"cash", "5000"}});
  const auto rename = [&](const std::string& name) { return client.play(1078, {{"newname", name}}).result; };
  // Length counts in letters: the first name has three bytes but is one letter, while two Korean
  // letters are enough.
  expectNothingFor(client, {{1078, "one letter", {{"newname", "가"}}},
                            {1078, "21 letters", {{"newname", std::string(21, 'x')}}}});
  EXPECT_EQ(rename("미나"), 0);
  now = now + 86'399;
  expectNothingFor(client, {{1078, "a second one on the same day", {{"newname", "Juno"}}}});
  now = now + 1;
  EXPECT_EQ(rename("Juno"), 0);
  client.login(client.user());
  EXPECT_EQ(client.value("nickName"), "Juno");
  // The two names that were accepted took 2000 together. The refused ones cost nothing.
  EXPECT_EQ(client.number("cash"), 3000);
}

TEST_F(ServerTest, OthersSeeOnlyWhatTheGameLetsAPlayerChoose) {
  Client client = player("Mina");
  // True if the server accepts the request. The values are a copy, so the player's number and
  // session can be added to them here.
  const auto keeps = [&](int opcode, Client::Values values) {
    values.insert(values.end(), {{"userId", std::to_string(client.user())}, {"sessionId", client.session()}});
    return client.plain(opcode, values).result == 0;
  };
  const auto picture = [&](const char* background, const char* sign, const char* kind) {
    return keeps(903, {{"iconBg", background}, {"icon", sign}, {"profile", kind}});
  };
  // 48 letters of three bytes each are accepted, and one more sign of a single byte is refused, so
  // letters are counted here too.
  std::string letters;
  for (int i = 0; i < 48; ++i) letters += "가";
  EXPECT_TRUE(keeps(1004, {{"greeting", letters}}));
  EXPECT_TRUE(picture("35", "29", "2"));
  EXPECT_TRUE(picture("-1", "-1", "1")) << "there never was an emblem";
  // Taken after the accepted changes, so the comparison at the end shows that none of the refused
  // ones left a trace.
  const server::Player::Values before = record(client);
  EXPECT_FALSE(keeps(1004, {{"greeting", letters + "!"}}));
  EXPECT_FALSE(keeps(1004, {{"greeting", ""}}));
  EXPECT_FALSE(picture("36", "0", "2"));
  EXPECT_FALSE(picture("0", "30", "2"));
  EXPECT_FALSE(picture("0", "0", "3"));
  EXPECT_EQ(record(client), before);
}

// Photos: a form with a picture that its owner sends, and everybody gets.
class PhotoTest : public ServerTest {
 protected:
  // Writes the multipart form by hand, with x as the boundary and a closing line at the end.
  // Number and session travel as fields of the form, next to the picture, and the result is the
  // HTTP status.
  int send(const std::string& id, const std::string& session, const std::string& picture) {
    std::string form;
    for (const auto& [name, value] : {std::pair("userid", id), {"sessionid", session}, {"profile", picture}})
      form += "--x\r\nContent-Disposition: form-data; name=\"" + std::string(name) + "\"\r\n\r\n" + value +
              "\r\n";
    return post(port(), "/RA2Roderu/jsp/photo_upload.jsp?userid=", form + "--x--\r\n",
                "Content-Type: multipart/form-data; boundary=x\r\n")
        .status;
  }
  Page photo(const std::string& id) {
    const std::string address = "/RA2Roderu/jsp/photo_download.jsp?userid=" + id;
    return readPage(sendRaw(port(), "GET " + address + " HTTP/1.1\r\n\r\n"));
  }
};

TEST_F(PhotoTest, OnlyTheOwnerSendsOneAndOnlyAPicture) {
  // The size is passed with its length, as its bytes include zeros. The rest holds an empty line,
  // two dashes and a zero byte, so a form that is split at anything but its true boundary would
  // give back a shorter picture.
  const auto png = [](const char* size) {  // four bytes for each side
    return "\x89PNG\r\n\x1a\n\0\0\0\rIHDR"s + std::string(size, 8) + "\x08\x06\0\0\0\r\n\r\n--and the rest"s +
           '\0' + "of it";
  };
  // 8192 by 4096 pixels.
  const std::string picture = png("\0\0\x20\0\0\0\x10\0");
  Client client = player("Mina");
  const std::string id = std::to_string(client.user());
  change(client, {{"level", "19"}});
  EXPECT_EQ(send(id, client.session(), picture), 403) << "the first one asks for a level";
  change(client, {{"level", "20"}});
  EXPECT_EQ(photo(id).status, 404);
  // A missing session, a wrong one and the number of somebody else are refused with 403, before it
  // matters what the picture is.
  EXPECT_EQ(send(id, "", picture), 403);
  EXPECT_EQ(send(id, "somebody's", picture), 403);
  EXPECT_EQ(send("99", "", picture), 403);
  EXPECT_EQ(send(id, client.session(), "<html></html>"), 400);
  EXPECT_EQ(send(id, client.session(), "\xff\xd8\xff" + std::string(10'000'000, 'x')), 413);
  // 30,000 by 30,000 pixels.
  EXPECT_EQ(send(id, client.session(), png("\0\0\x75\x30\0\0\x75\x30")), 400)
      << "a small file, huge when shown";
  EXPECT_EQ(photo(id).status, 404);

  EXPECT_EQ(send(id, client.session(), picture), 200);
  EXPECT_EQ(photo(id).body, picture);
  client.login(client.user());
  EXPECT_EQ(client.value("photo"), "1");
  change(client, {{"level", "10"}});
  EXPECT_EQ(send(id, client.session(), picture), 200) << "whoever has one may change it";

  // The deletion is written straight into the record, and a day passes. The photo goes when the
  // next request comes in, here one from another player.
  change(client, {{"deletedAt", std::to_string(static_cast<long>(now))}});
  now = now + 86'400;
  player("Juno").play(1079, {});
  EXPECT_EQ(photo(id).status, 404) << "nobody can have the account back any more";
}

// An account has one session at a time. The first client isn't told when the second signs in; it
// finds out with its next request.
TEST_F(ServerTest, NewLoginEndsTheOldSession) {
  Client first = player();
  Client second(port());
  second.login(first.user());
  EXPECT_EQ(first.counted(1013, {{"gold", "5"}}).result, server::SIGNED_IN_ELSEWHERE);
  EXPECT_EQ(second.counted(1013, {{"gold", "5"}}).result, 0);
}

TEST_F(ServerTest, LogTellsNoSecrets) {
  Client client(port());
  client.login(client.join("Mina", {{"kakaoId", "k-secret"}}));
  // Puts a secret into each way of sending a request: joining, playing and a plain one.
  client.play(11051, {{"accountCode", "c-secret"}});
  client.plain(1004, {{"userId", std::to_string(client.user())}, {"sessionId", "s-secret"}});
  // The log is read after the server has stopped, when nothing more is written to it.
  stop();
  // Shows that requests were logged at all. With an empty log the two checks below would pass
  // without meaning anything.
  EXPECT_NE(log.find("1075"), std::string::npos);
  EXPECT_EQ(log.find("secret"), std::string::npos);
  EXPECT_EQ(log.find(client.session()), std::string::npos);
  start();
}

// Whoever only plays still finds out why something went wrong.
TEST_F(ServerTest, AQuietOneTellsOnlyWhatIsWrong) {
  stop();
  isQuiet = true;
  start();
  Client client = player();
  // A refusal is part of the game and leaves no line. The amount that isn't a number is an error
  // of the server and leaves the only one, beginning with the number of its request.
  EXPECT_NE(client.play(11051, {{"accountCode", "of nobody"}}).result, 0);
  EXPECT_EQ(client.counted(1013, {{"gold", "much"}}).result, server::SERVER_ERROR);
  stop();
  EXPECT_EQ(std::ranges::count(log, '\n'), 1) << log;
  EXPECT_TRUE(log.starts_with("1013")) << log;
  start();
}

}  // namespace
