/*
 * Fetches the second floor of the friend being visited into the fields that CafeManager has for
 * the player's own. Only the best score, the manager's skill and the texts in TEXTS are filled;
 * the other fields keep what they had.
 */
#include "cafe/FriendCafeManager.h"

#include "Kelpmoor.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "social/FriendManager.h"
#include "user/UserManager.h"

namespace {

constexpr int GET_FRIENDS_CAFE = 1093;

// Each is looked up by name, so their order doesn't matter here.
constexpr std::pair<const char*, ShopText> TEXTS[] = {
    {"decoInfo", DECO_INFO},       {"foodInfo", FOOD_INFO},       {"foodBaseInfo", FOOD_BASE_INFO},
    {"cookingInfo", COOKING_INFO}, {"managerInfo", MANAGER_INFO}, {"chefInfo", CHEF_INFO},
    {"cashierInfo", CASHIER_INFO}, {"upgradeInfo", UPGRADE_INFO},
};

}  // namespace

// The friend has to be chosen in FriendManager before this is called, since the id is taken from
// there.
Request* FriendCafeManager::getFriendCafeInfo() {
  return sendSigned(GET_FRIENDS_CAFE, RequestFields()
                                          .add("userId", player().userId)
                                          .add("friendId", m_kelpmoor->friendManager->friendInfo->userId)
                                          .cdata("nickname", player().nickName)
                                          .add("sessionId", player().sessionId));
}

bool FriendCafeManager::readAnswer(int opCode, const pugi::xml_node& body) {
  if (m_result != 0 || opCode != GET_FRIENDS_CAFE) return m_result == 0;
  xml::read(body, "bestScore", bestScore);
  xml::read(body, "skill1", managerSkill);  // it adds to the reputation
  for (const auto& [name, text] : TEXTS) xml::read(body, name, texts.at(text));
  return true;
}
