/*
 * Builds the requests that buy a layout, load one or give one its role, and takes in what a load
 * brings back. The purchases are signed and carry the floor as XML; the others go out plain. All
 * but the loads are done once the result is good. A load's texts are checked together against one
 * signature, and only then replace `loaded` and, for the first floor, the player's skins.
 */
#include "deco/DecoStorageManager.h"

#include <array>
#include <span>
#include <vector>

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "network/RequestFields.h"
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

// Must differ from every ShopText, because readAnswer compares with it to choose the target.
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
// There are no skins here, so loading this floor leaves the player's skinInfo as it was.
constexpr LoadedText SECOND_FLOOR[] = {
    {"decoInfo", DECO_INFO},       {"foodInfo", FOOD_INFO}, {"cookingInfo", COOKING_INFO},
    {"upgradeInfo", UPGRADE_INFO}, {"chefInfo", CHEF_INFO}, {"cashierInfo", CASHIER_INFO},
};

RequestFields playerFields() {
  return RequestFields().user().cdata("nickname", player().nickName);
}

// How a new layout begins. With the second one the first becomes a layout, too, and is told what it looks
// like.
RequestFields& addLayout(RequestFields& fields, const Shop& shop, int slot, const char* outside,
                         int outsideId) {
  // Slots count from 0, so 1 is the second layout. For slot 2 the decoInfo alone is added.
  if (slot == 1) {
    fields.add("sizeIndex", shop.sizeH + shop.sizeV).add(outside, outsideId);
    fields.add("floorId", shop.floorCovering.id).add("wallId", shop.wall.id);
  }
  return fields.state("decoInfo", m_kelpmoor->shopInfoManager->decoInfoToXmlForStorage2(&shop));
}

}  // namespace

Request* DecoStorageManager::decoStorageBuy(int slot, int cash, int giftCard) {
  const Shop& shop = *ownFloor(0);
  // Needs a name: addLayout takes a reference that can't bind to a temporary, and returns the same
  // object for sending.
  RequestFields fields = playerFields();
  fields.add("storageIndex", slot).add("cash", cash).add("giftcard", giftCard);
  return sendSigned(BUY, addLayout(fields, shop, slot, "bgId", shop.bgId));
}

Request* DecoStorageManager::decoStorageBuy2(int slot, int diamond, int giftCard) {
  const Shop& shop = *ownFloor(1);
  RequestFields fields = playerFields();
  fields.add("minVersion", 317).add("storageIndex", slot).add("diamond", diamond).add("giftcard", giftCard);
  return sendSigned(BUY_FOR_CAFE, addLayout(fields, shop, slot, "outerWallId", shop.outerWall.id));
}

// What has been sold from the layout on the map is told first.
Request* DecoStorageManager::getDecoInfo(int slot, int floor) {
  return sendPlain(floor == 0 ? LOAD : LOAD_FOR_CAFE, playerFields().add("storageIndex", slot), 0,
                   Order::AFTER_REPORTS);
}

Request* DecoStorageManager::setDefaultDeco(int slot) {
  const int floor = ownRestaurant()->shownFloor;
  // Each floor has a reputation of its own: the first floor's is the player's, the other's is with
  // the café manager.
  const int reputation = floor == 0 ? player().getSpecialPoint() : m_kelpmoor->cafeManager->getSpecialPoint();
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

  // Gathered in locals first, so that a failed check leaves the last loaded layout and the skins
  // untouched. `received` points into them, so they have to outlive openTexts.
  ShopTexts texts;
  std::string skins;
  std::vector<SignedText> received;
  for (const LoadedText& one : opCode == LOAD ? std::span<const LoadedText>(FIRST_FLOOR) : SECOND_FLOOR)
    received.push_back({one.name, one.text == SKINS ? &skins : &texts.at(one.text)});
  if (!openTexts(body, "shopInfoCRC", received)) return false;
  loaded = std::move(texts);
  // After LOAD_FOR_CAFE `skins` is still empty, and storing it would wipe the player's.
  if (opCode == LOAD) m_kelpmoor->userManager->skinInfo = skins;
  return true;
}
