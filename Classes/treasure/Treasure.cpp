#include "treasure/Treasure.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "achievement/AchievementManager.h"
#include "challenge/ChallengeManager.h"
#include "common/QtUtil.h"
#include "dailyQuest/DailyQuestManager.h"
#include "effect/NumberInfo.h"
#include "engine/node/Layout.h"
#include "engine/node/Sprite.h"
#include "event/EventManager2.h"
#include "fooddeco/FoodDecoItemInfo.h"
#include "network/Request.h"
#include "rules/Restaurant.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/ShopLayer.h"

namespace {

constexpr int BELOW_FURNITURE = 350;
constexpr int FIRST_OPACITY = 127;
constexpr int OPACITY_STEP = 2;
constexpr int SIGNAL_FRAMES = 60;

}  // namespace

Treasure::Treasure(Shop* shop, Tile tile)
    : m_shop(shop),
      m_tile(tile),
      m_position(shop->getTileXY(tile.x, tile.y) + engine::Vec2{Shop::TILE_WIDTH, -Shop::TILE_HEIGHT}) {
  auto* picture = engine::create<engine::Sprite>("character/dish/garbage_0" +
                                                 std::to_string(QtUtil::MakeRand(1, 3)) + ".png");
  engine::Node* layer = shop->shopLayer();
  if (!picture || !layer) return;
  picture->setFlippedX(QtUtil::MakeRand(0, 1) == 0);
  picture->setOpacity(FIRST_OPACITY);
  picture->setAnchor(0.5F, 0.5F);
  picture->setPosition(m_position);
  layer->addChild(picture, shop->getSortIndex(tile.x, tile.y) - BELOW_FURNITURE);
  m_picture = picture;
}

void Treasure::process() {
  if (!m_picture) return;
  m_picture->setOpacity(static_cast<std::uint8_t>(std::min(m_picture->opacity() + OPACITY_STEP, 255)));
  if (m_signalCounter == 0) setSignal();
  m_signalCounter = (m_signalCounter + 1) % SIGNAL_FRAMES;
}

void Treasure::setSignal() {
  if (m_signal) m_signal->removeFromParent();
  engine::Node* signal = engine::readLayout("ccb/effect/treasure_signal.ccbi");
  if (!signal || !m_shop) return;
  signal->setPosition(m_position);
  m_shop->shopLayer()->addChild(signal, m_shop->getSortIndex(m_tile.x, m_tile.y));
  m_signal = signal;
}

void Treasure::remove() {
  if (m_picture) m_picture->removeFromParent();
  if (m_signal) m_signal->removeFromParent();
}

// --- Touches ---

bool Treasure::shopTouchBegan(const engine::Touch& touch) {
  if (!m_picture || !m_shop) return false;
  const engine::Vec2 point = m_shop->getScaledTouchPoint();
  if (!(m_shop->getTilePos(static_cast<int>(point.x), static_cast<int>(point.y)) == m_tile)) return false;
  m_press.begin(touch.position);
  m_picture->setScale(1.1F);
  return true;
}

bool Treasure::shopTouchMoved(const engine::Touch& touch) {
  if (!m_press.follow(touch.position) && m_picture) m_picture->setScale(1);
  return static_cast<bool>(m_press);
}

bool Treasure::shopTouchEnded(const engine::Touch& touch) {
  const bool tapped = m_press.follow(touch.position);
  m_press.end();
  if (m_picture) m_picture->setScale(1);
  if (tapped) onTreasureClicked();
  return tapped;
}

// --- What it hides ---

int Treasure::getGold() {
  return rules::goldOfTreasure(m_kelpmoor->shopInfoManager->getGrade());
}

void Treasure::onTreasureClicked() {
  if (m_kelpmoor->isSpinnerEnabled()) return;
  drawReward();
  if (const FoodDecoItemInfo* dish = m_reward.sideDish) {
    m_kelpmoor->foodstuffStorageManager->add(dish->category, dish->subCategory, dish->id);
  }
  askServer(m_kelpmoor->treasureManager->treasureClear(m_reward), this, &Treasure::treasureClearCompleted);
}

// Of 201 numbers one is a recipe piece, four are lottery tickets, five viroru and five side dishes.
void Treasure::drawReward() {
  m_reward = {};
  const int number = QtUtil::MakeRand(0, 200);
  if (number >= 1 && number <= 4) {
    m_reward.gacha = 1;
  } else if (number >= 5 && number <= 9) {
    m_reward.cash = 1;
  } else if (number >= 10 && number <= 14) {
    m_reward.sideDish = m_kelpmoor->shopInfoManager->getRandomFoodDecoInfo();
  } else {
    if (number == 0) m_reward.coupon = m_shop->restaurant->getRandomCoupon();
    if (m_reward.coupon == 0) m_reward.gold = getGold();
  }
  if (const EventInfo2* event = m_kelpmoor->eventManager2->getEventInfo(EVENT_CLEANING)) {
    m_reward.eventBonus = m_reward.gold * event->discountRatio / 100;
  }
}

void Treasure::treasureClearCompleted() {
  if (!m_shop) return;
  m_kelpmoor->qtUtil->playEffect("soc_trash");
  show(static_cast<int>(m_position.x), static_cast<int>(m_position.y));
  m_kelpmoor->achievementManager->addCnt(m_kelpmoor->front(), ACHIEVEMENT_TREASURE);
  m_kelpmoor->dailyQuestManager->addCnt(QUEST_TREASURE);
  m_kelpmoor->challengeManager->addCnt(CHALLENGE_TREASURE, 1);
  m_shop->removeTreasure(this);
}

void Treasure::show(int x, int y) {
  constexpr int tickets = 6;
  constexpr int sideDish = 9;
  constexpr int recipePiece = 27;
  Shop& shop = *m_shop;
  const auto flies = [&](int kind, int amount) {
    shop.addGoldList({.x = x, .y = y, .kind = kind, .amount = amount});
  };
  const auto rises = [&](int kind, int amount, int delay = 0) {
    NumberInfo::show(&shop, {.x = x, .y = y, .kind = kind, .amount = amount, .delay = delay});
  };
  if (m_reward.coupon >= 1) {
    shop.addGoldList(
        {.x = x, .y = y, .kind = recipePiece, .amount = 1, .coupon = m_reward.coupon, .showsBanner = true});
  } else if (m_reward.gacha >= 1) {
    flies(tickets, m_reward.gacha);
    rises(tickets, m_reward.gacha);
  } else if (m_reward.cash >= 1) {
    shop.showCashup(0, m_reward.cash);
    flies(NUMBER_CASH, m_reward.cash);
  } else if (m_reward.gold >= 1) {
    flies(NUMBER_GOLD, m_reward.gold + m_reward.eventBonus);
    rises(NUMBER_GOLD, m_reward.gold);
    if (m_reward.eventBonus >= 1) rises(NUMBER_SALE_GOLD, m_reward.eventBonus, 20);
  } else if (m_reward.sideDish) {
    shop.addGoldList({.x = x,
                      .y = y,
                      .kind = sideDish,
                      .amount = 1,
                      .sideDish = m_reward.sideDish,
                      .picture = m_reward.sideDish->smallPicture});
  }
  flies(NUMBER_EXP, m_reward.exp);
  rises(NUMBER_EXP, m_reward.exp, m_reward.eventBonus >= 1 ? 40 : 20);
}
