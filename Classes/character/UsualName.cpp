/*
 * Looks up the Korean and English names that staff and whales go by as a default, so that
 * UsualName can pick the one to show or tell a player's own name from them.
 */
#include "character/UsualName.h"

#include "Kelpmoor.h"
#include "character/CharacterInfo.h"
#include "deco/ItemInfo.h"
#include "shop/CatalogueRecords.h"
#include "shop/ShopInfoManager.h"
#include "whale/Whale.h"

const std::string& UsualName::shown() const {
  return m_kelpmoor->isKorean() ? korean : english;
}

// The manager's names are fixed here; a chef's come from the oven with their id on their floor. A
// kind not handled here, such as a guest, or an id without an entry gets two empty names.
UsualName usualNameOf(const CharacterInfo& who) {
  if (who.kind == KIND_MANAGER) return {"매니저", "manager"};
  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  const ItemInfo* entry = nullptr;
  if (who.kind == KIND_CHEF) entry = catalogue.getItemInfoById(who.getFloor(), OVEN, who.id);
  if (who.kind == KIND_CASHIER) entry = catalogue.getItemInfoById(who.getFloor(), CASHIER, who.id);
  if (who.kind == KIND_SERVER) entry = catalogue.getItemInfoById(SERVER, who.id);
  if (who.kind == KIND_PET) entry = catalogue.getItemInfoById(PET_HOUSE, who.id);
  return entry ? UsualName{entry->values.name, entry->values.name2} : UsualName{};
}

UsualName usualNameOf(const Whale& whale) {
  const WhaleInfo* info = m_kelpmoor->shopInfoManager->getWhaleInfo(whale.whaleId);
  return info ? UsualName{info->name, info->name2} : UsualName{};
}
