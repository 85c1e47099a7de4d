#include "deco/DecoStorageManager.h"

#include <array>
#include <span>
#include <vector>

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "network/RequestFields.h"
#include "rules/Layouts.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "user/UserManager.h"

namespace {

enum OpCode {
  BUY = 8000,
  SET_PRIMARY = 8001,
  LOAD = 8002,
  BUY_FOR_CAFE = 8003,
  LOAD_FOR_CAFE = 8004,
  SET_FOR_FRIENDS = 10000,
};

struct LoadedText {
  const char* name;
  int text;  // a ShopText
};

constexpr int SKINS = -1;  // of the whole restaurant, which the player's record has

// In the order in which the answer's signature joins them.
constexpr LoadedText FIRST_FLOOR[] = {
    {"decoInfo", DECO_INFO},
    {"foodInfo", FOOD_INFO},
    {"petInfo", PET_INFO},
    {"cookingInfo", COOKING_INFO},
    {"socialCookingInfo", SOCIAL_COOKING_INFO},
    {"upgradeInfo", UPGRADE_INFO},
    {"chefInfo", CHEF_INFO},
    {"cashierInfo", CASHIER_INFO},
    {"skinInfo", SKINS},
};
constexpr LoadedText SECOND_FLOOR[] = {
    {"decoInfo", DECO_INFO},       {"foodInfo", FOOD_INFO}, {"cookingInfo", COOKING_INFO},
    {"upgradeInfo", UPGRADE_INFO}, {"chefInfo", CHEF_INFO}, {"cashierInfo", CASHIER_INFO},
};

RequestFields playerFields() {
  const UserInfo& player = *m_kelpmoor->userManager->userInfo;
  return RequestFields().user().cdata("nickname", player.nickName);
}

}  // namespace

Request* DecoStorageManager::decoStorageBuy(int slot, int floor) {
  const Shop& shop = *ownFloor(floor);
  const rules::Amount price = rules::priceOfLayout(floor, slot);
  const auto paid = [&price](rules::Good good) { return price.good == good ? price.count : 0; };
  RequestFields fields = playerFields();
  if (floor == 1) fields.add("minVersion", 317);
  fields.add("storageIndex", slot);
  floor == 0 ? fields.add("cash", paid(rules::VIRORU)) : fields.add("diamond", paid(rules::DIAMOND));
  fields.add("giftcard", paid(rules::GIFT_CARD));
  if (slot == 1) {
    fields.add("sizeIndex", shop.sizeH + shop.sizeV);
    floor == 0 ? fields.add("bgId", shop.bgId) : fields.add("outerWallId", shop.outerWall.id);
    fields.add("floorId", shop.floorCovering.id).add("wallId", shop.wall.id);
  }
  fields.state("decoInfo", m_kelpmoor->shopInfoManager->decoInfoToXmlForStorage2(&shop));
  return sendSigned(floor == 0 ? BUY : BUY_FOR_CAFE, fields);
}

// What has been sold from the layout on the map is told first.
Request* DecoStorageManager::getDecoInfo(int slot, int floor) {
  return sendPlain(floor == 0 ? LOAD : LOAD_FOR_CAFE, playerFields().add("storageIndex", slot), 0,
                   Order::AFTER_REPORTS);
}

Request* DecoStorageManager::setDefaultDeco(int slot) {
  const int floor = ownRestaurant()->shownFloor;
  const int reputation = floor == 0 ? m_kelpmoor->userManager->userInfo->getSpecialPoint()
                                    : m_kelpmoor->cafeManager->getSpecialPoint();
  return sendPlain(
      SET_PRIMARY,
      playerFields().add("storageIndex", slot).add("floor", floor).add("specialPoint", reputation));
}

Request* DecoStorageManager::setFriendStorage(int slot, int floor) {
  return sendPlain(SET_FOR_FRIENDS, playerFields().add("floor", floor).add("friendStorage", slot));
}

bool DecoStorageManager::readAnswer(int opCode, const pugi::xml_node& body) {
  if (m_result != 0) return false;
  if (opCode != LOAD && opCode != LOAD_FOR_CAFE) return true;

  ShopTexts texts;
  std::string skins;
  std::vector<SignedText> received;
  for (const LoadedText& one : opCode == LOAD ? std::span<const LoadedText>(FIRST_FLOOR) : SECOND_FLOOR)
    received.push_back({one.name, one.text == SKINS ? &skins : &texts.at(one.text)});
  if (!openTexts(body, "shopInfoCRC", received)) return false;
  loaded = std::move(texts);
  if (opCode == LOAD) m_kelpmoor->userManager->skinInfo = skins;
  return true;
}
