/*
 * Keeps the record of which skins the player owns and which one each thing wears, and puts them on
 * the things of a restaurant. The records are read from the restaurant's saved text, and each one
 * is passed on to the matching thing at once. Later purchases and season prizes only add to what
 * is owned; they change nothing that is worn.
 */
#include "challenge/SkinInfo.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "challenge/ChallengeManager.h"
#include "common/QtUtil.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "foodStore/FoodStore.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StateText.h"

namespace {

// What is bought later wears it, too.
void dress(const Shop& shop, ItemInfo* item, DecoKind kind, const SkinInfo& skin) {
  // The thing may not stand in this shop; the skin is still noted below, for the player's own
  // restaurant only.
  if (item) item->skin = skin.skinId;
  if (shop.restaurant->isOwn) m_kelpmoor->shopInfoManager->setSkin(kind, skin.itemId, skin.skinId);
}

void dress(const Shop& shop, const SkinInfo& skin) {
  if (skin.category == SKIN_STATION) {
    dress(shop, ShopInfoManager::getOvenDeco(&shop, skin.itemId), OVEN, skin);
  } else if (skin.category == SKIN_PET_HOUSE) {
    dress(shop, ShopInfoManager::getPetHouse(&shop, skin.itemId), PET_HOUSE, skin);
  } else if (skin.category == SKIN_STORE) {
    if (auto* store = shop.thing<FoodStore>()) store->skin = skin.skinId;
  }
}

}  // namespace

bool SkinInfo::owns(int skin) const {
  return skin == 0 || std::ranges::find(storage, skin) != storage.end();
}

bool ChallengeManager::skinInfoToObj(Shop* shop, const std::string& text) {
  // Each restaurant replaces the whole list, so a pointer from getSkinInfo shouldn't be kept
  // across this call.
  m_skins.clear();
  const StateText state(text, {"skinInfo", "si"});
  for (const StateElement& row : state.root().children({"skin", "s"})) {
    const auto& skin = m_skins.emplace_back(engine::make<SkinInfo>());
    skin->category = row.number({"category", "c"});
    skin->itemId = row.number({"itemId", "i"});
    skin->skinId = row.number({"skinId", "si"});
    // A storage text of "0,2" gives the numbers 0 and 2.
    for (const std::string& owned : split(row.text({"storage", "st"}), ','))
      skin->storage.push_back(stateNumber(owned));
    // Comes after the fields are filled, because the category and the item's id decide which thing
    // is dressed.
    dress(*shop, *skin);
  }
  return true;
}

SkinInfo* ChallengeManager::getSkinInfo(int ofCategory, int ofItem) const {
  const auto found = std::ranges::find_if(
      m_skins, [&](const auto& skin) { return skin->category == ofCategory && skin->itemId == ofItem; });
  return found != m_skins.end() ? found->get() : nullptr;
}

void ChallengeManager::addSkin(int ofCategory, int ofItem, int skin) {
  SkinInfo* info = getSkinInfo(ofCategory, ofItem);
  if (!info) {
    info = m_skins.emplace_back(engine::make<SkinInfo>());
    info->category = ofCategory;
    info->itemId = ofItem;
    // A first record starts with the thing's own look, which is also what skinId says until
    // another is put on.
    info->storage = {0};
  }
  // Keeps a skin from being listed twice when it is added again.
  if (!info->owns(skin)) info->storage.push_back(skin);
}
