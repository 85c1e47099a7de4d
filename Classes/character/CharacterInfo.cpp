#include "character/CharacterInfo.h"

#include "Kelpmoor.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"

CharacterInfo::CharacterInfo(CharacterKind kindOfCharacter) : kind(kindOfCharacter) {}
CharacterInfo::~CharacterInfo() = default;

std::string CharacterInfo::getName() const {
  if (!name.empty()) return name;
  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  const auto nameOf = [](const ItemInfo* entry) { return entry ? entry->getName() : std::string(); };
  switch (kind) {
    case KIND_CHEF:
      return nameOf(catalogue.getItemInfoById(floor, OVEN, id));
    case KIND_CASHIER:
      return nameOf(catalogue.getItemInfoById(floor, CASHIER, id));
    case KIND_SERVER:
      return nameOf(catalogue.getItemInfoById(0, SERVER, id));
    case KIND_PET:
      return nameOf(catalogue.getItemInfoById(0, PET_HOUSE, id));
    default:
      return {};
  }
}
