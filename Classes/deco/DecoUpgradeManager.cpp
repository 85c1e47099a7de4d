/*
 * Builds the signed request that reports an upgrade: the floor and its layout, the reputation, the
 * item with its new grade, the number of pieces and the price. The decoInfo is written from the
 * shown floor at this moment, so the caller must have raised the pieces already.
 */
#include "deco/DecoUpgradeManager.h"

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "deco/ItemInfo.h"
#include "network/RequestFields.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "user/UserManager.h"

Request* DecoUpgradeManager::decoUpgrade(const ItemInfo& item, int grade, int count, int price) {
  const Restaurant& own = *ownRestaurant();
  const UserInfo& player = *own.owner;
  RequestFields fields;
  fields.user().add("floor", own.shownFloor).add("storageIndex", player.storageIndex.at(own.shownFloor));
  // The second floor's reputation has both another source and another field name.
  if (own.shownFloor == 1) {
    fields.add("specialPoint2", m_kelpmoor->cafeManager->getSpecialPoint());
  } else {
    fields.add("specialPoint", player.getSpecialPoint());
  }
  return sendSigned(14016, fields.counted(14016)
                               .add("category", item.kind.group)
                               .add("subCategory", item.kind.category)
                               .add("itemId", item.itemId)
                               .add("grade", grade)
                               .add("cnt", count)
                               .add("price", price)
                               .state("decoInfo", m_kelpmoor->shopInfoManager->decoInfoToXml2(own.shown())));
}
