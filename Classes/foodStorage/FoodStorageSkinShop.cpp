/*
 * Offers the looks of the food storage and puts on the one the player picks. lookOf decides from
 * the storage's level and the player's skill whether a look is open, and the list and the click
 * both go by it. The player's look changes only when the server has answered, after which the
 * storage and the list are drawn again.
 */
#include "foodStorage/FoodStorageSkinShop.h"

#include <utility>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/Text.h"
#include "engine/node/Sprite.h"
#include "foodStorage/StorageLook.h"
#include "network/Request.h"
#include "rules/Skins.h"
#include "user/UserManager.h"

namespace {

// The position in this array is the skin's number, as kept in the player's foodStorageSkin and
// sent to the server, so entries must not be reordered.
constexpr struct {
  const char *korean, *english;
} NAMES[] = {{"일반 냉장고", "Normal Refrigerator"},
             {"시원한 냉장고", "Cool Refrigerator"},
             {"초콜릿 냉장고", "Chocolate Refrigerator"},
             {"핑크 냉장고", "Pink Refrigerator"},
             {"골드 냉장고", "Gold Refrigerator"}};

}  // namespace

bool FoodStorageSkinShop::init(FloorAcc* storage) {
  m_storage = storage;
  m_level = storage->upgradeLevel;
  return read(tr("요리 저장고(냉장고) 변경", "Food Storage(Refrigerator) Change"), std::size(NAMES));
}

// The next level may open another look.
void FoodStorageSkinShop::process() {
  const int level = m_storage->upgradeLevel;
  if (std::exchange(m_level, level) != level) refreshList();
}

LookShop::Look FoodStorageSkinShop::lookOf(int skin) const {
  Look look{.name = tr(NAMES[skin].korean, NAMES[skin].english), .isWorn = player().foodStorageSkin == skin};
  // A lock text marks the look as closed; chosen tests for an empty one. One skin opens by skill
  // and the others by level, shown from 1, so level 4 reads "Level 5".
  if (!rules::opensStorageSkin(skin, m_storage->upgradeLevel, player().foodStorageSkill)) {
    look.lock = skin == rules::STORAGE_SKIN_OF_SKILL
                    ? tr("스킬 1", "Skill 1")
                    : tr("레벨 {}", "Level {}", rules::levelForStorageSkin(skin) + 1);
  }
  return look;
}

void FoodStorageSkinShop::drawLook(int skin, engine::Node* layer) const {
  constexpr engine::Vec2 place{40, 110};
  // Skin 0 uses picture 1, written with a leading zero as deco_05_01; skins 1 to 4 use deco_05_18
  // to deco_05_21.
  const int picture = skin == 0 ? 1 : 17 + skin;
  engine::Node* look = m_kelpmoor->qtGraphics->drawCcbi(
      "ccb/deco_05/deco_05_" + std::string(skin == 0 ? "0" : "") + std::to_string(picture) + ".ccbi", place.x,
      place.y, layer);
  // Only the normal look has cupboards that change with the storage's level.
  if (look && skin == 0)
    drawCupboards(m_storage->upgradeLevel, dynamic_cast<engine::Sprite*>(engine::namedNode(look, "sprItem")),
                  dynamic_cast<engine::Sprite*>(engine::namedNode(look, "sprItem2")));
}

void FoodStorageSkinShop::chosen(int skin) {
  const Look look = lookOf(skin);
  if (look.lock.empty() && !look.isWorn) setSkin(skin);
}

void FoodStorageSkinShop::setSkin(int skin) {
  // The answer doesn't hand over the skin, so it is remembered here for setSkinCompleted.
  m_asked = skin;
  askServer(m_kelpmoor->userManager->foodStorageSkin(skin), this, &FoodStorageSkinShop::setSkinCompleted);
}

void FoodStorageSkinShop::setSkinCompleted() {
  // Set before drawing, because lookOf compares with this value to mark the look that is worn.
  player().foodStorageSkin = m_asked;
  m_storage->drawItem(m_storage->getShop());
  refreshList();
}
