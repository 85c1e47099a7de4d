#include "cookbook/FoodUpgrade.h"

#include "Kelpmoor.h"
#include "common/AlertAnswer.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "cookbook/CookingManager.h"
#include "effect/NumberInfo.h"
#include "engine/node/Label.h"
#include "engine/node/Layout.h"
#include "rules/Cooking.h"
#include "rules/Prices.h"
#include "shop/CatalogueRecords.h"
#include "shop/MyShop.h"
#include "shop/ShopInfoManager.h"
#include "user/UserManager.h"

namespace {

constexpr int SAVE_FOR_UPGRADE = 23;
constexpr NumberType STYLE = 0;

// By payment, as the rules list them. The columns stand in the layout.
struct Price {
  int amount;
  int column;
  NumberKind kind;
};
constexpr Price PRICES[] = {{rules::RECIPE_LEVEL_PRICES[0].count, 275, NUMBER_DIAMOND},
                            {rules::RECIPE_LEVEL_PRICES[1].count, 540, NUMBER_CASH},
                            {rules::RECIPE_LEVEL_PRICES[2].count, 805, NUMBER_GOLD}};

constexpr int UP_Y = 480;
constexpr int DOWN_Y = 364;

int portionsAt(const FoodUpgradeInfo& level, const FoodInfo& food) {
  return rules::portionsOf(level.quantity, food.getBonus());
}

}  // namespace

bool FoodUpgrade::init(FoodInfo* food, engine::Callback<> changed) {
  QtLayer::init();
  setName("foodUpgrade");
  m_food = food;
  m_changed = changed;
  m_kelpmoor->pushBlackObject(this);
  setEventListener(true);
  engine::Node* root = readPopup();
  if (!root) return false;
  addLayout(root);
  drawCouponNumber();
  drawDish(root);
  drawFoodInfo();
  return true;
}

engine::Node* FoodUpgrade::readPopup() {
  engine::Weak<engine::Node> sprMaster;
  engine::Weak<engine::Label> labelMaster, labelUp, labelDown;
  engine::Weak<engine::Button> btnDiamond, btnCash, btnGold;
  engine::Node* root = engine::readLayout(
      "ccb/cooking/food_upgrade.ccbi", engine::Bindings()
                                           .member("labelTitle", m_labelTitle)
                                           .member("sprMaster", sprMaster)
                                           .member("labelMaster", labelMaster)
                                           .member("labelUp", labelUp)
                                           .member("labelDown", labelDown)
                                           .member("layerUp", m_layerUp)
                                           .member("layerDown", m_layerDown)
                                           .member("layerNumber", m_layerNumber)
                                           .member("layerCost", m_layerCost)
                                           .member("layerCouponNumber", m_layerCouponNumber)
                                           .member("sprCheck", m_sprCheck)
                                           .member("sprDiamond", m_icons[DIAMOND])
                                           .member("sprCash", m_icons[CASH])
                                           .member("sprGold", m_icons[GOLD])
                                           .member("sprCouponLeft", m_coupons[DIAMOND])
                                           .member("sprCouponCenter", m_coupons[CASH])
                                           .member("sprCouponRight", m_coupons[GOLD])
                                           .member("btnDiamond", btnDiamond)
                                           .member("btnCash", btnCash)
                                           .member("btnGold", btnGold)
                                           .selector("upgradeClicked", this, &FoodUpgrade::upgradeClicked)
                                           .selector("downgradeClicked", this, &FoodUpgrade::downgradeClicked)
                                           .selector("diamondClicked", this, &FoodUpgrade::diamondClicked)
                                           .selector("cashClicked", this, &FoodUpgrade::cashClicked)
                                           .selector("goldClicked", this, &FoodUpgrade::goldClicked)
                                           .selector("closeClicked", this, &FoodUpgrade::closeClicked));
  if (!root || !m_layerUp || !m_layerDown || !m_layerNumber || !m_layerCost) return nullptr;

  const bool isMastered = m_food->grade == MASTER_GRADE;
  if (sprMaster) sprMaster->setVisible(isMastered);
  if (labelMaster) labelMaster->setVisible(!isMastered);
  if (btnDiamond) btnDiamond->setEnabled(rules::paysRecipeLevel(rules::DIAMOND, isMastered));
  if (btnCash) btnCash->setEnabled(rules::paysRecipeLevel(rules::VIRORU, isMastered));
  if (btnGold) btnGold->setEnabled(rules::paysRecipeLevel(rules::GOLD, isMastered));
  setText(labelUp, "업그레이드", "Upgrade");
  setText(labelDown, "다운그레이드", "Downgrade");
  setText(labelMaster, "요리의 달인만 가능합니다.", "Recipe mastery required.");
  return root;
}

void FoodUpgrade::drawDish(engine::Node* root) const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  for (const std::string& picture :
       {FoodInfo::getPlate(m_food->category, m_food->floor), m_food->getLargePicture()})
    graphics.drawImage(picture, 230, 380, root, 0.5F, 0.5F, {0.5F, 0});
  for (int star = 0; star < MASTER_GRADE; ++star) {
    graphics.drawImage(
        star < m_food->grade ? "ui/08COOK/COOK_book_star.png" : "ui/08COOK/COOK_book_star_BG.png",
        static_cast<float>(155 + 30 * star), 548, root);
  }
}

void FoodUpgrade::drawCouponNumber() {
  if (!m_layerCouponNumber) return;
  m_layerCouponNumber->removeAllChildren();
  m_kelpmoor->qtGraphics->drawNumber(STYLE, engine::Align::Right, 912, 566,
                                     m_kelpmoor->userManager->userInfo->cookingMasterCoupon,
                                     m_layerCouponNumber);
}

void FoodUpgrade::drawFoodInfo() {
  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  m_up = catalogue.getFoodUpgradeInfo(m_food->floor, m_food->getFoodLevel());
  m_down = catalogue.getFoodUpgradeInfo(m_food->floor, m_food->getPrevFoodLevel() - 1);
  m_layerNumber->removeAllChildren();
  drawLevel(160, 330, m_food->sec, m_food->getAddedQuantity());
  m_layerUp->setVisible(m_up);
  m_layerDown->setVisible(m_down);
  if (m_up) drawLevel(720, UP_Y, m_up->sec, portionsAt(*m_up, *m_food));
  if (m_down) drawLevel(720, DOWN_Y, m_down->sec, portionsAt(*m_down, *m_food));
  if (!m_down) m_isUpgrade = true;
  if (!m_up) m_isUpgrade = false;
  drawCheck();
}

void FoodUpgrade::drawLevel(int x, int y, int sec, int portions) const {
  constexpr int line = 40;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  graphics.drawNumber(STYLE, engine::Align::Left, x, y, m_kelpmoor->qtUtil->getRemainTime(sec),
                      m_layerNumber);
  graphics.drawNumber(STYLE, engine::Align::Left, x, y - line, portions, m_layerNumber);
}

// The way that is chosen, with its price.
void FoodUpgrade::drawCheck() {
  const FoodUpgradeInfo* level = target();
  if (!level) return;
  if (m_labelTitle) {
    m_labelTitle->setText(m_food->getName() +
                          (m_isUpgrade ? tr(" 업그레이드", " Upgrade") : tr(" 다운그레이드", " Downgrade")));
  }
  if (m_sprCheck) m_sprCheck->setY(static_cast<float>(m_isUpgrade ? UP_Y : DOWN_Y) - 20);
  m_layerCost->removeAllChildren();
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  for (int payment = 0; payment < PAYMENTS; ++payment) {
    const Price& price = PRICES[payment];
    graphics.drawNumber(STYLE, price.column, price.amount, m_layerCost, {}, m_icons[payment]);
    graphics.drawNumber(STYLE, price.column, level->level, m_layerCost, {}, m_coupons[payment]);
  }
}

// --- The player's choice ---

void FoodUpgrade::upgradeClicked(engine::Object*, engine::ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_isUpgrade = true;
  drawCheck();
}

void FoodUpgrade::downgradeClicked(engine::Object*, engine::ButtonEvent) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  m_isUpgrade = false;
  drawCheck();
}

void FoodUpgrade::closeClicked(engine::Object*, engine::ButtonEvent) {
  close();
}

void FoodUpgrade::diamondClicked(engine::Object*, engine::ButtonEvent) {
  ask(DIAMOND);
}

void FoodUpgrade::cashClicked(engine::Object*, engine::ButtonEvent) {
  ask(CASH);
}

void FoodUpgrade::goldClicked(engine::Object*, engine::ButtonEvent) {
  ask(GOLD);
}

void FoodUpgrade::ask(Payment payment) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  MyShop& shop = *m_kelpmoor->myShop;
  const int amount = PRICES[payment].amount;
  const int coupons = target()->level;
  if (!shop.checkCoupon(this, coupons)) return;
  if (!(payment == DIAMOND ? shop.checkDiamond(this, amount)
        : payment == CASH  ? shop.checkCash(this, amount)
                           : shop.checkGold(this, amount)))
    return;

  m_payment = payment;
  const std::string price = QtUtil::getDecimalFormat(amount);
  const std::string& name = m_food->getName();
  const std::string count = std::to_string(coupons);
  std::string text;
  if (m_kelpmoor->isKorean()) {
    const std::string spent = payment == DIAMOND ? "보석 " + price + " 개가"
                              : payment == CASH  ? price + " " + m_kelpmoor->getCashName() + "가"
                                                 : price + " 골드가";
    text = name + QtUtil::getPostPosition(name) + (m_isUpgrade ? " 업그레이드" : " 다운그레이드") +
           " 하기 위하여 요리의 달인 쿠폰 " + count + " 개와 " + spent + " 소모됩니다.";
  } else {
    const char* const spent = payment == DIAMOND ? " diamond" : payment == CASH ? " Viroru" : " Gold";
    text = "It costs " + count +
           (coupons > 1 ? " cooking mastery coupons and " : " cooking mastery coupon and ") + price + spent +
           " to " + (m_isUpgrade ? "upgrade." : "downgrade.");
  }
  m_kelpmoor->showAlert(this, POPUP_CONFIRM, text,
                        engine::make<AlertAnswer>(engine::Callback<>(this, &FoodUpgrade::readyForUpgrade)));
}

// --- The server's word ---

void FoodUpgrade::readyForUpgrade() {
  m_kelpmoor->showSpinner(this, true);
  UserManager& user = *m_kelpmoor->userManager;
  if (m_payment != GOLD || user.userInfo->getNetGold() >= PRICES[GOLD].amount) return upgradeFood();
  // The server hasn't heard of all that the restaurant has earned.
  user.setHttpRequestCallback(this, &FoodUpgrade::onUpdateShopCompleted);
  user.updateShop(SAVE_FOR_UPGRADE);
}

void FoodUpgrade::onUpdateShopCompleted(bool ok) {
  if (m_kelpmoor->myShop->succeeded(ok, *m_kelpmoor->userManager)) upgradeFood();
}

void FoodUpgrade::upgradeFood() {
  const auto paid = [this](Payment payment) { return m_payment == payment ? PRICES[payment].amount : 0; };
  CookingManager& requests = *m_kelpmoor->cookingManager;
  requests.setHttpRequestCallback(this, &FoodUpgrade::onUpgradeFoodCompleted);
  requests.FoodUpgrade(m_food->floor, m_food->category, m_food->id, target()->level, paid(DIAMOND),
                       paid(CASH), paid(GOLD));
}

void FoodUpgrade::onUpgradeFoodCompleted(bool ok) {
  m_kelpmoor->showSpinner(this, false);
  if (!m_kelpmoor->myShop->succeeded(ok, *m_kelpmoor->cookingManager)) return;
  pay();
  const FoodUpgradeInfo& reached = *target();
  m_food->foodLevel = reached.level;
  m_food->sec = reached.sec;
  m_food->quantity = reached.quantity;
  drawCouponNumber();
  drawFoodInfo();
  m_changed();
}

void FoodUpgrade::pay() const {
  constexpr int nextNumber = 20;  // frames
  MyShop* shop = m_kelpmoor->myShop;
  const auto& [amount, column, kind] = PRICES[m_payment];
  const int coupons = target()->level;
  m_kelpmoor->userManager->userInfo->cookingMasterCoupon -= coupons;
  NumberInfo::show(shop, NUMBER_MASTER_COUPON, -coupons);
  if (m_payment == DIAMOND) shop->spendDiamond(amount);
  if (m_payment == CASH) shop->spendCash(amount);
  if (m_payment == GOLD) shop->spendGold(amount);
  NumberInfo::show(shop, kind, -amount, nextNumber);
}
