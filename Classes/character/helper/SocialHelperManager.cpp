/*
 * Speaks with the server about the helper and keeps what it answers for the popups. Each request
 * method builds its fields, and readAnswer sorts the reply by its opcode into the public members
 * or the player's data. The methods share friends: the status answer fills it, price and hiring
 * read it, and asking for the status or for the items empties it. So helperConfirm needs a status
 * answer before it, and friends must stay untouched until its own answer is read.
 */
#include "character/helper/SocialHelperManager.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "fooddeco/FoodDecoItemInfo.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "rules/Helper.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/ShopInfoManager.h"
#include "social/FriendManager.h"
#include "user/UserManager.h"

namespace {

enum OpCode { STATUS = 3013, DECLINE = 3015, GET_ITEMS = 3016, SEND_ITEMS = 3024, CONFIRM = 3027 };

RequestFields whoAsks() {
  return RequestFields(2).add("userId", player().userId);
}

std::string elementOf(const SocialHelperManager::Friend& one) {
  // The grade is sent one lower than getGrade tells, but never below 0: 3 becomes 2, and both 1
  // and 0 become 0.
  const int grade = m_kelpmoor->shopInfoManager->getGrade(one.bestScore);
  return XmlWriter::writeEleName("friendInfo", 4, 0) +
         RequestFields(5)
             .add("friendId", one.userId)
             .cdata("friendNickname", one.nickName)
             .add("friendGrade", std::max(grade - 1, 0))
             .add("friendCashierLevel", one.cashierLevel)
             .text() +
         XmlWriter::writeEleName("friendInfo", 4, 1);
}

// The kinds that were drawn, each with its number.
void addCounts(RequestFields& fields, const std::string& name, rules::Good first,
               const std::vector<Reward>& drawn) {
  // The kinds of a good are numbered on from first, while the field names count from 1: two
  // rewards of first + 2 under "coupon_" become coupon_3 with the value 2. Kinds that weren't
  // drawn get no field.
  for (int kind = 0; kind < rules::namesOf(first).kinds; ++kind) {
    const auto count = std::ranges::count(drawn, first + kind, &Reward::good);
    if (count > 0) fields.add(name + std::to_string(kind + 1), static_cast<int>(count));
  }
}

}  // namespace

// --- The offer ---

int SocialHelperManager::getViroru() const {
  // Counts friends as they are now, so this is her price only from the status answer until friends
  // is emptied again.
  return rules::priceOfHelper(static_cast<int>(friends.size()));
}

Request* SocialHelperManager::helperStatus() {
  friends.clear();
  return sendPlain(STATUS, whoAsks());
}

Request* SocialHelperManager::helperConfirm() {
  // SocialHelperPopup counts the player's tips from this once she is hired, so a number from an
  // earlier answer must not linger.
  tipCnt = 0;
  std::string list = writeEleName("friendList", 3, 0);
  for (const Friend& one : friends) list += elementOf(one);
  list += writeEleName("friendList", 3, 1);
  return sendSigned(CONFIRM, RequestFields()
                                 .userWithName()
                                 .add("socialExp", FriendManager::getSocialExp())
                                 .elements(list)
                                 .challenge(Action::TIP_FRIEND));
}

Request* SocialHelperManager::helperDecline(int left) {
  return sendSigned(DECLINE, RequestFields().user().add("gold", left));
}

// --- What she brings ---

Request* SocialHelperManager::helperGetItem() {
  friends.clear();
  return sendPlain(GET_ITEMS, whoAsks());
}

Request* SocialHelperManager::helperSendItem(int viroru, const std::vector<Reward>& drawn) {
  std::string dishes;
  for (const Reward& reward : drawn) {
    // Only rewards with a side dish are written, each closed by a slash: category 1, subCategory 2
    // and id 7 give "1,2,7/". Without dishes the field is sent empty.
    if (const FoodDecoItemInfo* dish = reward.sideDish)
      dishes += std::to_string(dish->category) + "," + std::to_string(dish->subCategory) + "," +
                std::to_string(dish->id) + "/";
  }
  RequestFields fields;
  fields.user().indent(5).add("cash", viroru);
  addCounts(fields, "boatItem_", rules::BOAT_PART, drawn);
  addCounts(fields, "coupon_", rules::RECIPE_PIECE, drawn);
  fields.add("foodstuff", dishes)
      .indent(3)
      .state("foodstuffStorageInfo", m_kelpmoor->foodstuffStorageManager->storageInfoToXml2());
  return sendSigned(SEND_ITEMS, fields);
}

// --- Answers ---

bool SocialHelperManager::readAnswer(int opCode, const pugi::xml_node& body) {
  // With any other result nothing of the answer is taken over, neither into the members nor into
  // the player's data.
  if (m_result != 0) return false;
  if (opCode == STATUS) readFriends(body);
  if (opCode == GET_ITEMS) readItems(body);
  if (opCode == CONFIRM) {
    xml::read(body, "tipCnt", tipCnt);
    // This number comes from the list that helperConfirm sent, not from the answer. It stays while
    // she is away, is shown with her items, and goes back to 0 when she is declined or the items
    // are settled.
    player().helperCnt = static_cast<int>(friends.size());
  }
  if (opCode == DECLINE || opCode == SEND_ITEMS) player().helperCnt = 0;
  if (opCode == CONFIRM || opCode == DECLINE || opCode == SEND_ITEMS)
    xml::read(body, "helperTime", player().helperTime);
  return true;
}

void SocialHelperManager::readFriends(const pugi::xml_node& body) {
  // A second status answer replaces the list and doesn't add to it; doubled friends would change
  // the price.
  friends.clear();
  for (const pugi::xml_node& told : body.child("friendList").children("friendInfo")) {
    Friend& one = friends.emplace_back();
    xml::read(told, "friendId", one.userId);
    xml::read(told, "friendNickname", one.nickName, rules::NAME);
    xml::read(told, "friendBestScore", one.bestScore);
    xml::read(told, "friendCashierLevel", one.cashierLevel);
  }
}

void SocialHelperManager::readItems(const pugi::xml_node& body) {
  // The pairs hold references, so xml::read writes straight into the members, although array and
  // loop variables are const. Another value needs only its member and a row here.
  const std::pair<const char*, int&> values[] = {{"treasureCnt", treasureCnt},
                                                 {"tipCnt", tipCnt},
                                                 {"socialExp", socialExp},
                                                 {"boatItemCnt", boatItemCnt},
                                                 {"couponCnt", couponCnt},
                                                 {"cash", cash},
                                                 {"gold", gold},
                                                 {"gacha", gacha},
                                                 {"foodstuffCnt", foodstuffCnt},
                                                 {"cashierGold", cashierGold}};
  for (const auto& [name, value] : values) xml::read(body, name, value);
}
