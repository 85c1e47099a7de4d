#include "Classes/rules/Emblems.h"
#include "Classes/rules/Names.h"
#include "Classes/rules/Texts.h"
#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/Words.h"
#include "server/requests/Accounts.h"
#include "server/requests/ClubHouse.h"
#include "server/requests/People.h"

namespace server {
namespace {

// --- finding accounts

// Nothing in the answer means that there is no such account.
void describe(Exchange& exchange, const Player& account, std::string_view values, std::string_view key) {
  if (account.id() == 0) return;
  std::string block = element("userId", std::to_string(account.id()));
  for (const std::string_view name : words(values)) block += element(name, account.text(name));
  block += element("deleteTime", std::to_string(secondsSinceDeletion(account, exchange.game.now())));
  exchange.answer.addSigned("userInfo", block, key);
}

void describeOwner(Exchange& exchange, const Player& account) {
  describe(exchange, account, "level socialLevel bestScore nickName", exchange.game.settings().defaultKey);
}

void checkAccount(Exchange& exchange) {
  for (const char* kind : SIGN_IN_IDS) {
    if (exchange.fields.has(kind))
      describeOwner(exchange, ownerOf(exchange.game, kind, exchange.fields.text(kind)));
  }
}

// --- sign-in ids

// Links an id to the player's account, unless another account owns it: then the answer names that one. Only
// who plays there may do so, since the id opens the account from then on.
void connectAccount(Exchange& exchange) {
  Player player = exchange.game.store().load(exchange.fields.amount("userId"));
  const std::string& session = player.text("sessionId");
  if (session.empty() || exchange.fields.text("sessionId") != session) {
    throw Refusal{
        SIGNED_IN_ELSEWHERE,
        {"이 기기에서 로그인되지 않은 계정입니다.", "This account isn't signed in on this device."}};
  }
  for (const char* kind : SIGN_IN_IDS) {
    const std::string id = exchange.fields.text(kind);
    if (id.empty()) continue;
    const Player owner = ownerOf(exchange.game, kind, id);
    if (owner.id() != 0 && owner.id() != player.id()) return describeOwner(exchange, owner);
    player.set(kind, id);
  }
  exchange.game.store().save(player);
}

void takeOverIds(Exchange& exchange) {
  for (const char* kind : SIGN_IN_IDS) {
    const std::string id = exchange.fields.text(kind);
    Player owner = ownerOf(exchange.game, kind, id);
    if (owner.id() != 0 && owner.id() != exchange.player.id()) {
      if (owner.id() != exchange.fields.number("deletedId")) {
        throw Refusal{NOT_POSSIBLE, {"다른 계정에 연결된 아이디입니다.", "Another account owns this id."}};
      }
      owner.set(kind, "");
      endDayWithoutSignIn(owner, exchange.game.now());
      exchange.game.store().save(owner);
    }
    if (!id.empty()) exchange.player.set(kind, id);
  }
}

void removeIds(Exchange& exchange) {
  for (const char* kind : SIGN_IN_IDS) {
    if (exchange.fields.number(kind) == 1) exchange.player.set(kind, "");
  }
}

// An account that is known by an earlier Kakao id goes on under the current one. It does so already where the
// answer got lost.
void moveKakaoAccount(Exchange& exchange) {
  const std::string current = exchange.fields.text("kakaoId2");
  Player account = ownerOf(exchange.game, "kakaoId", current);
  if (account.id() == 0) {
    account = ownerOf(exchange.game, "kakaoId", exchange.fields.text("kakaoId"));
    if (account.id() != 0 && !current.empty()) {
      account.set("kakaoId", current);
      exchange.game.store().save(account);
    }
  }
  describeOwner(exchange, account);
}

// --- moving to another device

constexpr std::int64_t CODE_SECONDS = 600;

// Refuses a code that nobody has any more, and the player's own. One that was used stays good for the same
// player, who may not have heard of it.
Player ownerOfCode(Exchange& exchange) {
  const Player owner = ownerOf(exchange.game, "accountCode", exchange.fields.text("accountCode"));
  const std::int64_t player = exchange.player.id();
  const std::int64_t importer = owner.number("importedBy");
  const bool isGood = owner.number("accountCodeEndTime") > exchange.game.now() &&
                      owner.number("deletedAt") == 0 && owner.id() != player &&
                      (importer == 0 || importer == player);
  if (!isGood) {
    throw Refusal{NOT_POSSIBLE,
                  {"계정 코드가 틀렸거나 만료되었습니다.", "This account code is wrong or has expired."}};
  }
  return owner;
}

void exportAccount(Exchange& exchange) {
  exchange.player.set("accountCode", randomText(10));
  exchange.player.set("accountCodeEndTime", exchange.game.now() + CODE_SECONDS);
  exchange.player.set("importedBy", 0);
  exchange.answer.add("accountCode", exchange.player.text("accountCode"));
  exchange.answer.add("accountCodeEndTime", exchange.player.number("accountCodeEndTime"));
}

void checkCode(Exchange& exchange) {
  describe(exchange, ownerOfCode(exchange),
           "level socialLevel bestScore nickName shopNumber profile iconBg icon photo",
           exchange.player.text("sessionId"));
}

// The player signs in with it next.
void importAccount(Exchange& exchange) {
  Player owner = ownerOfCode(exchange);
  if (owner.id() != exchange.fields.number("importUserId")) refuseDamaged("importUserId");
  owner.set("importedBy", exchange.player.id());
  exchange.game.store().save(owner);
}

// --- deleting

// It can be had back for a day. Until then, a club needs somebody who leads it.
void deleteAccount(Exchange& exchange) {
  handOverClub(exchange.game, exchange.player.id());
  exchange.player.set("deletedAt", exchange.game.now());
  endDayWithoutSignIn(exchange.player, exchange.game.now());
  exchange.player.set("sessionId", "");
}

void restoreAccount(Exchange& exchange) {
  Player account = accountOf(exchange.game, exchange.fields.amount("userId"));
  const std::string kakaoId = exchange.fields.text("kakaoId");
  if (account.number("deletedAt") == 0 || (!kakaoId.empty() && kakaoId != account.text("kakaoId"))) {
    throw Refusal{NOT_POSSIBLE, {"복구할 수 없는 계정입니다.", "This account can't be restored."}};
  }
  account.set("deletedAt", 0);
  exchange.game.store().save(account);
}

// --- the name

void rename(Exchange& exchange) {
  Player& player = exchange.player;
  checkName(exchange.fields.text("newname"), rules::SHORTEST_NAME);
  const std::int64_t now = exchange.game.now();
  const std::int64_t last = player.number("changeNameTime");
  if (last != 0 && now < last + rules::SECONDS_OF_NAME) {
    throw Refusal{NOT_POSSIBLE,
                  {"매니저 이름은 24시간에 한 번만 바꿀 수 있습니다.",
                   "A manager can have a new name once in 24 hours."}};
  }
  player.pay("cash", rules::PRICE_OF_NAME);
  player.set("changeNameTime", now);
}

// --- how others see the player

void greet(Exchange& exchange) {
  checkText("greeting", exchange.fields.text("greeting"), rules::GREETING);
}

// Who never had an emblem has a number below 0 for each of its parts.
void chooseProfile(Exchange& exchange) {
  constexpr struct {
    const char* name;
    int least, most;
  } CHOICES[] = {{"iconBg", -1, rules::EMBLEM_BACKGROUNDS - 1},
                 {"icon", -1, rules::EMBLEM_SIGNS - 1},
                 {"profile", 1, 2}};
  for (const auto& [name, least, most] : CHOICES) {
    const std::int64_t chosen = exchange.fields.number(name);
    if (chosen < least || chosen > most) refuseDamaged(name);
  }
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {11047, Proof::Open, "account check", "", "", "", checkAccount},
    {1049, Proof::Open, "account of an earlier Kakao id", "", "", "", moveKakaoAccount},
    {1048, Proof::Open, "restore account", "", "", "", restoreAccount},
    {1047, Proof::Open, "connect account", "", "", "", connectAccount},
    {1067, Proof::Signed, "take over sign-in ids", "", "", "", takeOverIds},
    {1071, Proof::Signed, "remove sign-in ids", "", "", "", removeIds},
    {11049, Proof::Signed, "export account", "", "", "", exportAccount},
    {11050, Proof::Signed, "check account code", "", "", "", checkCode},
    {11051, Proof::Signed, "import account", "", "", "", importAccount},
    {11009, Proof::Signed, "delete account", "", "", "", deleteAccount},
    {1078, Proof::Signed, "change name", "", "", "nickName=newname", rename},
    {1004, Proof::Session, "greeting", "", "", "greeting", greet},
    {1077, Proof::Session, "review", "", "", "review"},
    {903, Proof::Session, "profile picture", "", "", "iconBg icon profile", chooseProfile},
    {3009, Proof::Session, "settings", "", "",
     "noti foodNoti socialNoti etcNoti foodtableAlert friendRequest"},
};

}  // namespace

const Feature features::account = {
    .rows = ROWS,
    .values =
        "nickName shopNumber accountCode accountCodeEndTime creDate noti foodNoti socialNoti etcNoti "
        "foodtableAlert friendRequest lang review photo iconBg icon profile greeting facebookId kakaoId "
        "appleId googleId changeNameTime",
};

}  // namespace server
