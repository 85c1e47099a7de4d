/*
 * Lists the store's skins, sells them and puts them on. chosen() decides by what the player has:
 * an owned skin is worn, a locked one is explained, another is offered for sale. Both requests
 * keep the skin's number in m_asked until the answer comes, and the local records change only
 * then. After that the list is drawn again.
 */
#include "foodStore/FoodStoreSkinShop.h"

#include "Kelpmoor.h"
#include "challenge/ChallengeManager.h"
#include "character/manager/ManagerInfo.h"
#include "common/QtGraphics.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "foodStore/FoodStore.h"
#include "network/Request.h"
#include "rules/Skins.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/Payment.h"
#include "user/Rewards.h"

namespace {

// The index is the skin's number, and the length of the list is the number of looks in the shop.
constexpr struct {
  const char *korean, *english;
} NAMES[] = {
    {"기본", "Basic"}, {"바다", "Ocean"}, {"겨울", "Winter"}, {"할로윈", "Halloween"}, {"숲속", "Forest"}};

std::string nameOf(int skin) {
  return tr(NAMES[skin].korean, NAMES[skin].english);
}

int managerLevel() {
  const Shop* cafe = ownFloor(1);
  // The stored level counts from 0, so a new manager has level 1; 0 means that there is no cafe or
  // no manager.
  return cafe && cafe->manager ? cafe->manager->getUpgradeLevel() + 1 : 0;
}

ChallengeManager& skins() {
  return *m_kelpmoor->challengeManager;
}

}  // namespace

bool FoodStoreSkinShop::init(FoodStore* store) {
  m_store = store;
  return read(tr("식재료 상점 스킨", "Food Store Skins"), std::size(NAMES));
}

bool FoodStoreSkinShop::owns(int skin) {
  const SkinInfo* owned = skins().getSkinInfo(SKIN_STORE, 0);
  // Skin 0 belongs to everyone, even without a record of skins.
  return skin == 0 || (owned && owned->owns(skin));
}

LookShop::Look FoodStoreSkinShop::lookOf(int skin) const {
  Look look{.name = nameOf(skin), .isWorn = m_store->skin == skin};
  // An owned look has neither price nor lock, whatever the manager's level is.
  if (owns(skin)) return look;
  look.price = rules::STORE_SKINS[skin].price;
  look.exp = rules::STORE_SKINS[skin].exp;
  const int needed = rules::managerLevelOfSkin(skin);
  if (managerLevel() < needed) look.lock = tr("매니저 레벨 {}", "Manager level {}", needed);
  return look;
}

void FoodStoreSkinShop::drawLook(int skin, engine::Node* layer) const {
  m_kelpmoor->qtGraphics->drawImage("cafe/food_store" + std::to_string(skin) + ".png", 140, 196, layer, 0.7F,
                                    0.7F);
}

void FoodStoreSkinShop::chosen(int skin) {
  if (owns(skin)) {
    // Comes before the lock, so a skin that is owned can be worn at any manager level.
    setSkin(skin);
  } else if (!lookOf(skin).lock.empty()) {
    // The English text numbers its arguments because it names the level before the skin.
    tell(tr("{}{을} 구입하려면\n2층 매니저가 {}레벨 이상이어야 합니다.",
            "Your cafe manager level must be {1}\nto buy {0}.", nameOf(skin),
            rules::managerLevelOfSkin(skin)));
  } else {
    buySkin(skin);
  }
}

void FoodStoreSkinShop::setSkin(int skin) {
  // The completion methods take no argument, so the number waits here for them.
  m_asked = skin;
  askServer(skins().skinChange(SKIN_STORE, 0, skin), this, &FoodStoreSkinShop::setSkinCompleted);
}

void FoodStoreSkinShop::setSkinCompleted() {
  if (SkinInfo* worn = skins().getSkinInfo(SKIN_STORE, 0)) worn->skinId = m_asked;
  m_store->changeFoodStore(m_asked);
  refreshList();
}

void FoodStoreSkinShop::buySkin(int skin) {
  const rules::Amount& price = rules::STORE_SKINS[skin].price;
  m_asked = skin;
  buy({.price = {price},
       .question = tr("{}{을} 구매하는데\n보석 {}개가 사용됩니다.\n\n스킨을 구매하시겠어요?",
                      "It costs {1} diamond{s}\nto buy {0}.\n\nDo you want to buy the skin?", nameOf(skin),
                      price.count),
       .request = [skin] { return skins().buySkin(SKIN_STORE, 0, skin); }},
      this, &FoodStoreSkinShop::buySkinCompleted);
}

void FoodStoreSkinShop::buySkinCompleted() {
  // Runs after the purchase went through. The skin is recorded as owned but not put on; that takes
  // another choice of it in the list.
  give(ownFloor(), {{rules::EXP, rules::STORE_SKINS[m_asked].exp}}, {.delay = AFTER_THE_PRICE});
  skins().addSkin(SKIN_STORE, 0, m_asked);
  refreshList();
}
