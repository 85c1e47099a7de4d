#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/cipher/Base64.h"
#include "Classes/cipher/Signature.h"
#include "Classes/rules/Goods.h"
#include "Classes/rules/Names.h"
#include "server/Answer.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/Request.h"
#include "server/Values.h"
#include "server/Words.h"
#include "server/requests/Absence.h"
#include "server/requests/Accounts.h"
#include "server/requests/Calendar.h"
#include "server/requests/Clubs.h"
#include "server/requests/Day.h"
#include "server/requests/Neighbours.h"
#include "server/requests/Reputation.h"

namespace server {
namespace {

// --- registration

void offerShopNumber(Exchange& exchange) {
  exchange.answer.add("shopNumber", exchange.game.store().highest("shopNumber") + 1);
}

void registerPlayer(Exchange& exchange) {
  Store& store = exchange.game.store();
  checkName(exchange.fields.text("nickName"), rules::SHORTEST_FIRST_NAME);
  for (const char* kind : SIGN_IN_IDS) {
    if (ownerOf(exchange.game, kind, exchange.fields.text(kind)).id() != 0) {
      throw Refusal{NOT_POSSIBLE, {"이미 가입된 아이디입니다.", "There already is an account for this id."}};
    }
  }

  Player player(newAccount(exchange.game), {});
  for (const auto& [name, value] : exchange.game.starter()) player.set(name, value);
  player.set("nickName", exchange.fields.text("nickName"));
  for (const char* kind : SIGN_IN_IDS) player.set(kind, exchange.fields.text(kind));
  // The one that was offered, or the next when somebody else has registered since.
  player.set("shopNumber", store.highest("shopNumber") + 1);

  const std::int64_t now = exchange.game.now();
  player.set("creDate", dateText(now));
  player.set("seenAt", now);
  player.set("heardAt", now);  // the file's time goes on from there, also when no login follows
  for (const Feature* feature : allFeatures())
    if (feature->atStart != nullptr) feature->atStart(player, exchange.game);
  store.save(player);
  exchange.answer.addSigned("registerInfo", element("userId", std::to_string(player.id())),
                            exchange.game.settings().defaultKey);
}

// --- login

// How much the player has of each good. What only the second floor uses stands in its own answer.
std::string balancesOf(const Player& shown) {
  std::string values;
  for (const rules::GoodNames& names : rules::GOODS) {
    const std::string balance = names.balance;
    if (balance.empty() || balance.starts_with("cafe.")) continue;
    values += valuesOf(shown, names.kinds == 1 ? balance : balance + '*' + std::to_string(names.kinds));
  }
  return values;
}

std::string loginValues(const Player& shown) {
  std::string values = balancesOf(shown) + valuesOfDay(shown);
  for (const Feature* feature : allFeatures()) {
    values += valuesOf(shown, feature->values);
    for (const std::string_view name : words(feature->elements))
      values += cipher::base64_decode(shown.text(name));
  }
  return values;
}

// The texts of the restaurant, in the order in which the game checks their signature.
std::vector<std::string_view> stateNames() {
  std::vector<Feature::State> states;
  for (const Feature* feature : allFeatures())
    states.insert(states.end(), feature->states.begin(), feature->states.end());
  std::ranges::sort(states, {}, &Feature::State::place);
  std::vector<std::string_view> names;
  for (const Feature::State& state : states) names.push_back(state.name);
  return names;
}

void tellAbsence(Player& shown, const Game& game) {
  shown.set("duration", secondsAway(shown, game));
}

// The peers' login names nobody but the account, so the id is all that there is to check.
void login(Exchange& exchange) {
  pugi::xml_document block;
  const std::string xml = cipher::base64_decode(exchange.fields.text("userInfo"));
  block.load_buffer(xml.data(), xml.size());
  const Fields fields(block.child("xmlData"));

  Game& game = exchange.game;
  const std::int64_t now = game.now();
  Player player = game.store().load(fields.amount("userId"));
  if (player.values().empty() || player.number("deletedAt") != 0 || isNeighbour(player)) {
    throw Refusal{UNKNOWN_ACCOUNT, {"존재하지 않는 계정입니다.", "There is no such account."}};
  }
  game.recallPresence(player);
  replaceAccount(game, exchange.request, player);
  forgetDeletedAccount(game);
  player.set("sessionId", randomText(16));
  player.set("updateCnt", 0);
  player.set("heardAt", now);
  const std::int64_t clockDifference = now - exchange.fields.amount("timeStamp");
  closeRestaurant(player, game, clockDifference);

  beginDay(player, game);
  for (const Feature* feature : allFeatures())
    if (feature->atReturn != nullptr) feature->atReturn(player, game);
  // Lists of other players show it as it was at their last login.
  player.set("specialPoint", reputationOf(game, player, 0));
  Player shown = asTold(player, game);
  shown.set("timeDiff", clockDifference);
  game.attempt([&] { tellClub(exchange, shown); });
  const std::string& session = player.text("sessionId");
  exchange.answer.addSigned("userInfo", loginValues(shown), session);
  std::string state;
  for (const std::string_view name : stateNames()) {
    exchange.answer.add(name, player.text(name));
    state += player.text(name);
  }
  exchange.answer.add("shopInfoCRC2", cipher::getEncCrc(state, session));

  player.earn("loginCnt", 1);
  game.store().save(player);
}

// --- before the login

// What the app is told about itself stands in version.xml.
void checkVersion(Exchange& exchange) {
  const pugi::xml_node known = dataFile(exchange.game.settings(), "version.xml").document_element();
  const int version = exchange.request.header().child("appVersion").text().as_int();
  const int oldest = known.attribute("oldest").as_int();
  const int newest = std::max(oldest, known.attribute("newest").as_int());
  exchange.answer.add("mandatory", version < oldest ? 1 : 0);
  for (const pugi::xml_node value : known) exchange.answer.copy(value);
  const Player player = accountOf(exchange.game, exchange.fields.amount("userId"));
  exchange.answer.add("deleteTime", secondsSinceDeletion(player, exchange.game.now()));
  if (version < newest) {
    throw Refusal{NEWER_VERSION, {"새로운 버전이 나왔습니다.", "There is a newer version."}};
  }
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {3008, Proof::None, "version check", "", "", "", checkVersion},
    {1000, Proof::None, "content packages", "", "", ""},  // there are none: everything comes with the game
    {1001, Proof::None, "shop number", "", "", "", offerShopNumber},
    {1002, Proof::Open, "registration", "", "", "", registerPlayer},
    {1075, Proof::None, "login", "", "", "", login},
};

}  // namespace

const Feature features::login = {
    .rows = ROWS,
    .values = "level socialLevel newVersion contentsVersion sessionId duration timeDiff",
    .atLogin = tellAbsence,
};

}  // namespace server
