#include <algorithm>
#include <ctime>

#include "Classes/cipher/Base64.h"
#include "Classes/cipher/Signature.h"
#include "Classes/rules/Restaurant.h"
#include "server/Answer.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/Request.h"
#include "server/Words.h"
#include "server/requests/Accounts.h"
#include "server/requests/Calendar.h"
#include "server/requests/Rows.h"
#include "server/requests/Week.h"

namespace server {
namespace {

// --- registration

void offerShopNumber(Exchange& exchange) {
  exchange.answer.add("shopNumber", exchange.game.store().highest("shopNumber") + 1);
}

void registerPlayer(Exchange& exchange) {
  Store& store = exchange.game.store();
  checkName(exchange.fields.text("nickName"));
  for (const char* kind : SIGN_IN_IDS) {
    if (ownerOf(exchange.game, kind, exchange.fields.text(kind)).id() != 0) {
      throw Refusal{NOT_POSSIBLE, {"이미 가입된 아이디입니다.", "There already is an account for this id."}};
    }
  }

  Player player(store.create(), {});
  for (const auto& [name, value] : exchange.game.starter()) player.set(name, value);
  player.set("nickName", exchange.fields.text("nickName"));
  for (const char* kind : SIGN_IN_IDS) player.set(kind, exchange.fields.text(kind));
  // Two players who registered at the same time were offered the same number.
  const std::int64_t number = exchange.fields.number("shopNumber");
  const bool isFree = number > 0 && store.playersWith("shopNumber", std::to_string(number)).empty();
  player.set("shopNumber", isFree ? number : store.highest("shopNumber") + 1);

  const std::int64_t now = exchange.game.now();
  const std::tm local = localDay(now);
  char date[11];
  player.set("creDate", std::string(date, std::strftime(date, sizeof date, "%Y-%m-%d", &local)));
  player.set("seenAt", now);
  player.set("treasureAt", now);
  player.set("treasureWait", rules::TREASURE_SECONDS);
  player.set("maxFriend", rules::roomForFriends(0));
  store.save(player);
  exchange.answer.addSigned("registerInfo", element("userId", std::to_string(player.id())),
                            exchange.game.settings().defaultKey);
}

// --- login

// The player's values that the login answer carries; `name*3` stands for name1, name2 and name3.
constexpr std::string_view LOGIN_VALUES =
    "nickName shopNumber accountCode accountCodeEndTime creDate vipExp vipLevelPopup storageIndex "
    "storageCnt sizeIndex friendStorage bgId*3 floorId*3 wallId*3 frShop frShop1Buy frShop2Buy frShop3Buy "
    "frShop4Buy frShop5Buy cash gold gacha giftCard diamond scroll potion book buyCnt level exp "
    "socialLevel socialExp specialPoint noti foodNoti socialNoti etcNoti foodtableAlert friendRequest "
    "rankingScore attendanceCheck attendance foodStorageSkill foodStorageSkin skinInfo newVersion "
    "themeOffset month startTime endTime lang bestScore bestScoreThisWeek sessionId loginCnt "
    "lastPublicNoteId lastSocialNoteId lastPrivateNoteId lastNewsId lastEventId lastLikeId duration "
    "timeDiff review photo iconBg icon profile likeCnt likePress socialActCnt greeting freeGacha "
    "treasureTime treasureCnt togoGuestTime*9 treasureWait togoGuestWait bikeTime bikeGold bikeBonus "
    "bikeWait bikeWhere foodBankLevel foodBankExp foodBankTime*6 foodBankCnt*6 bikeChefId*3 bikeFoodId*3 "
    "bikeFoodCnt*3 tomorrow videoAdCntPerDay videoAdCookingFinishCntPerDay videoAdCnt "
    "videoAdCookingFinishCnt videoAdBlock warMemberCnt droneTime droneWhere droneGold droneItem*3 "
    "droneItemBuy*3 droneFoodCategory*4 droneFoodId*4 droneFoodCnt*4 droneFoodGold*4 petId "
    "contentsVersion cookingSlot*9 socialCookingSlot truckCookingSlot coupon*9 boatItem*10 truckItem*3 "
    "facebookId kakaoId appleId googleId cashierGold1 cashierGold2 tutorial maxFriend friendCnt petTime "
    "helperTime helperCnt changeNameTime cookingMasterCoupon";

// The texts of the restaurant, in the order in which they are signed together.
constexpr const char* STATE_TEXTS[] = {
    "decoInfo",      "foodInfo",        "foodBaseInfo",         "socialFoodInfo",
    "truckFoodInfo", "cookingInfo",     "socialCookingInfo",    "truckCookingInfo",
    "storageInfo",   "foodStorageInfo", "foodstuffStorageInfo", "serverInfo",
    "chefInfo",      "cashierInfo",     "upgradeInfo",          "petInfo",
    "whaleInfo"};

std::string loginValues(const Player& player) {
  std::string values;
  const auto add = [&](const std::string& name) {
    if (const std::string& text = player.text(name); !text.empty()) values += element(name, text);
  };
  for (const std::string_view entry : words(LOGIN_VALUES)) {
    const std::string name(entry.substr(0, entry.find('*')));
    if (name.size() == entry.size()) {
      add(name);
    } else {
      const int last = std::stoi(std::string(entry.substr(name.size() + 1)));
      for (int i = 1; i <= last; ++i) add(name + std::to_string(i));
    }
  }
  values += cipher::base64_decode(player.text("eventFoodList"));  // an element of its own
  return values;
}

// What is told as a time span is worked out at the moment of the answer.
void addTimes(Player& shown, std::int64_t now, std::int64_t clientClock) {
  shown.set("duration", now - shown.number("seenAt"));
  shown.set("timeDiff", now - clientClock);
  shown.set("tomorrow", nextMidnight(now));
  shown.set("bestScoreThisWeek", shown.number(weekScore(now)));
  shown.set("treasureTime", now - shown.number("treasureAt"));
  for (int slot = 1; slot <= 9; ++slot) {
    // No time at all means that a guest is due.
    const std::int64_t served = shown.number("togoServedAt" + std::to_string(slot));
    shown.set("togoGuestTime" + std::to_string(slot),
              served == 0 ? 0 : std::max<std::int64_t>(now - served, 1));
  }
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
  if (player.values().empty() || player.number("deletedAt") != 0) {
    throw Refusal{UNKNOWN_ACCOUNT, {"존재하지 않는 계정입니다.", "There is no such account."}};
  }
  player.set("sessionId", randomText(16));
  player.set("updateCnt", 0);

  Player shown = player;
  addTimes(shown, now, exchange.fields.amount("timeStamp"));
  const std::string& session = player.text("sessionId");
  exchange.answer.addSigned("userInfo", loginValues(shown), session);
  std::string state;
  for (const char* name : STATE_TEXTS) {
    exchange.answer.add(name, player.text(name));
    state += player.text(name);
  }
  exchange.answer.add("shopInfoCRC2", cipher::getEncCrc(state, session));

  player.earn("loginCnt", 1);
  player.set("seenAt", now);
  game.store().save(player);
}

// --- before the login

// What the app is told about itself stands in version.xml.
void checkVersion(Exchange& exchange) {
  const pugi::xml_node known = exchange.game.version().document_element();
  const int version = exchange.request.header().child("appVersion").text().as_int();
  exchange.answer.add("mandatory", version < known.attribute("oldest").as_int() ? 1 : 0);
  for (const pugi::xml_node value : known) exchange.answer.copy(value);
  const Player player = exchange.game.store().load(exchange.fields.amount("userId"));
  exchange.answer.add("deleteTime", secondsSinceDeletion(player, exchange.game.now()));
  if (version < known.attribute("newest").as_int()) {
    throw Refusal{NEWER_VERSION, {"새로운 버전이 나왔습니다.", "There is a newer version."}};
  }
}

void rankOfWeek(Exchange& exchange) {
  const std::string name = weekScore(exchange.game.now());
  const std::int64_t own = exchange.player.number(name);
  exchange.answer.add("weeklyRank", own == 0 ? 0 : 1 + exchange.game.store().countAbove(name, own));
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {3008, Proof::None, "version check", "", "", "", checkVersion},
    {1000, Proof::None, "content packages", "", "", ""},  // there are none: everything comes with the game
    {1001, Proof::None, "shop number", "", "", "", offerShopNumber},
    {1002, Proof::Open, "registration", "", "", "", registerPlayer},
    {1075, Proof::None, "login", "", "", "", login},
    {2015, Proof::Session, "weekly rank", "", "", "", rankOfWeek},
};

}  // namespace

std::span<const Row> loginRows() {
  return ROWS;
}

}  // namespace server
