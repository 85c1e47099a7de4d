/*
 * Sends the signed requests for cooking at the stand and reads what comes back. Each request names
 * the player, and those about a dish also its slot and food. Only the answer about sales carries
 * data to read here: its text is kept in the user manager and then turned into the state of the
 * player's own floor.
 */
#include "social/SocialCookingManager.h"

#include <pugixml.hpp>

#include "Kelpmoor.h"
#include "network/Messages.h"
#include "network/RequestFields.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "social/SocialCookBookInfoManager.h"
#include "user/UserManager.h"

namespace {

// Both the request and readAnswer use this code, so the answer with the sales is recognised by it.
constexpr int TELL_SALES = 13018;

void addPlace(RequestFields& fields, const SocialCookingInfo& cooking) {
  fields.add("slotId", cooking.slotId).add("foodId", cooking.foodId);
}

}  // namespace

Request* SocialCookingManager::CookingCreate(const SocialCookingInfo& cooking, int gold) {
  // An unknown food gives null here, and the request then goes out with an empty name.
  const SocialFoodInfo* food =
      m_kelpmoor->userManager->socialCookBookInfoManager->getFoodInfo(cooking.foodId);
  RequestFields fields;
  addPlace(fields.user(), cooking);
  fields.cdata("name", food ? food->getName() : "").add("endTime", cooking.endTime);
  return sendSigned(6038, fields.add("gold", gold));
}

Request* SocialCookingManager::CookingDelete(const SocialCookingInfo& cooking, int gold) {
  RequestFields fields;
  addPlace(fields.user(), cooking);
  return sendSigned(6039, fields.add("gold", gold));
}

Request* SocialCookingManager::CookingComplete(const SocialCookingInfo& cooking, int cash, int potion) {
  RequestFields fields;
  addPlace(fields.userWithName(), cooking);
  return sendSigned(6040, fields.add("cash", cash).add("potion", potion));
}

Request* SocialCookingManager::CookingCheckComplete(const SocialCookingInfo& cooking) {
  return sendSigned(6034, RequestFields().user().add("foodId", cooking.foodId).add("slotId", cooking.slotId));
}

Request* SocialCookingManager::upgradeCookingSlot() {
  return sendSigned(6037, RequestFields().userWithName());
}

Request* SocialCookingManager::getSocialCookingInfo() {
  return sendSigned(TELL_SALES, RequestFields().user());
}

// The number of portions sold goes into the challenge as its amount, not into a field of its own
// here.
Request* SocialCookingManager::socialCookingSellComplete(int socialExp, int soldCount) {
  return sendSigned(3025, RequestFields()
                              .user()
                              .add("socialExp", socialExp)
                              .challenge(Action::SELL_AT_SOCIAL_STAND, {.amount = soldCount}));
}

// A result other than 0 ends the reading at once. The other operations have nothing to read, so
// for them a result of 0 is enough.
bool SocialCookingManager::readAnswer(int opCode, const pugi::xml_node& body) {
  if (m_result != 0) return false;
  if (opCode != TELL_SALES) return true;
  // This is a reference, so the stored text is replaced before it is parsed, and stays replaced if
  // parsing fails. If the element is absent, the text becomes empty.
  std::string& text = m_kelpmoor->userManager->shopTexts[SOCIAL_COOKING_INFO];
  text = body.child_value("socialCookingInfo");
  return m_kelpmoor->shopInfoManager->socialCookingInfoToObj(ownFloor(), text) || fail(MSG_PARSE_ERROR);
}
