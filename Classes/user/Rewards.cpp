/*
 * Hands rewards to the player and shows them as floating amounts, flying pictures and banners.
 * give() passes what is counted through one Giver, whose running delay spaces the amounts.
 * Decorations only get a message there, because store() and takeBack() are what change the
 * storages. Balances change through credit(), at once for plain goods; a good with a gain of its
 * own and a counter isn't credited here but left to the picture that flies.
 */
#include "user/Rewards.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/ItemInfo.h"
#include "effect/NumberInfo.h"
#include "fooddeco/FoodDecoItemInfo.h"
#include "shop/FoodstuffStorageManager.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/StatusBar.h"
#include "shop/StorageManager.h"
#include "user/GoodInfo.h"
#include "user/UserInfo.h"

namespace {

constexpr int NEXT_REWARD = 20;  // frames

// Callers take null for an item that the catalogue lacks, and pass over it.
const ItemInfo* decorationOf(const Reward& reward) {
  return m_kelpmoor->shopInfoManager->getItemInfoByReward(reward.decoId, reward.itemId);
}

// Grades count from 0 but are shown from 1: a grade of 1 reads "(grade 2)", and 0 isn't mentioned.
std::string withGrade(const ItemInfo& item, int grade) {
  return item.getName() + (grade == 0 ? "" : tr("({} 등급)", "(grade {})", grade + 1));
}

// Gives one after the other, each at its time.
class Giver {
 public:
  Giver(Shop& shop, const Giving& how)
      : m_shop(shop), m_how(how), m_place(how.place.value_or(shop.getCenter())), m_delay(how.delay) {}

  void give(const Reward& reward, int bonus) {
    const GoodInfo& info = infoOf(reward.good);
    const bool flies = info.counter != Counter::None;
    const bool hasBanner = m_how.by != Giving::AMOUNT && info.banner != GoodInfo::Banner::None;
    if (flies) {
      popOut(reward, bonus, hasBanner);
    } else {
      credit(&m_shop, reward.good, reward.count + bonus);
      if (hasBanner) m_shop.showCashup(reward.good, reward.count);
    }
    // A banner replaces the amount only for what flies, and only with BANNER. A good without a
    // counter floats its amount beside its banner.
    if (!flies || !hasBanner || m_how.by == Giving::BOTH) floatUp(reward.good, reward.count, false);
    if (bonus > 0) {
      // With a delay of 0 the amount floats up at frame 0, its bonus at 20 and the next reward at
      // 40. Without a bonus the next one follows at 20.
      m_delay += NEXT_REWARD;
      floatUp(reward.good, bonus, true);
    }
    m_delay += NEXT_REWARD;
  }

 private:
  int z() const { return m_how.place ? Z_NUMBER : Z_POPUP; }

  void popOut(const Reward& reward, int bonus, bool hasBanner) {
    // isTheirs marks goods without a gain of their own; their balance is raised below, before the
    // picture sets off. With atOnce each picture starts at the first delay, while m_delay still
    // grows for the amounts.
    GoldInfo::Start start{.x = static_cast<int>(m_place.x),
                          .y = static_cast<int>(m_place.y),
                          .good = reward.good,
                          .amount = reward.count + bonus,
                          .isTheirs = !infoOf(reward.good).gain,
                          .delay = m_how.atOnce ? m_how.delay : m_delay,
                          .z = z(),
                          .showsBanner = hasBanner};
    if (reward.sideDish) {
      start.sideDish = reward.sideDish;
      start.picture = reward.sideDish->smallPicture;
    }
    // Its counter doesn't hear of it before the picture is there.
    if (start.isTheirs) credit(nullptr, reward.good, start.amount);
    if (hasBanner && m_how.by == Giving::BOTH) {
      GoldInfo::popOut(&m_shop, start);
    } else {
      m_shop.addGoldList(start);
    }
  }

  void floatUp(rules::Good good, int amount, bool isSpecial) {
    if (!m_how.place) return NumberInfo::show(&m_shop, good, amount, m_delay, isSpecial);
    NumberInfo::show(&m_shop, {.x = static_cast<int>(m_place.x),
                               .y = static_cast<int>(m_place.y),
                               .good = good,
                               .amount = amount,
                               .isSpecial = isSpecial,
                               .delay = m_delay});
  }

  Shop& m_shop;
  // Only a reference to the caller's Giving, so a Giver must not outlive the call that made it.
  const Giving& m_how;
  engine::Vec2 m_place;
  int m_delay;
};

}  // namespace

std::string Reward::getName() const {
  if (good != rules::DECORATION) return nameOf(good, count);
  const ItemInfo* item = decorationOf(*this);
  return item ? withGrade(*item, itemGrade) + " x " + std::to_string(count) : "";
}

void Reward::draw(engine::Vec2 middle, float square, engine::Node* layer) const {
  constexpr float portrait = 160;
  if (good == rules::DECORATION) {
    if (const ItemInfo* item = decorationOf(*this)) item->drawPortrait(middle, layer, square / portrait);
    return;
  }
  const std::string name = sideDish ? sideDish->largePicture : pictureOf(good);
  engine::Sprite* picture =
      name.empty() ? nullptr : m_kelpmoor->qtGraphics->drawImage(name, middle.x, middle.y, layer);
  if (!picture) return;
  const engine::Size size = picture->size();
  // The longer side fills the square: 200 x 100 in a square of 50 is scaled by 0.25, to 50 x 25.
  picture->setScale(square / std::max(size.width, size.height));
}

void give(Shop* shop, const std::vector<Reward>& rewards, const Giving& how) {
  // Without a shop nothing is credited either, not even a plain balance.
  if (!shop) return;
  Giver giver(*shop, how);
  for (const Reward& reward : rewards) {
    if (reward.good == rules::DECORATION) {
      if (const ItemInfo* item = decorationOf(reward)) {
        tell(tr("{} {}개를 창고에 저장했습니다.", "Saved {} x {} into the storage.",
                withGrade(*item, reward.itemGrade), reward.count));
        if (StatusBar* bar = statusBar()) bar->drawCnt();
      }
    } else if (reward.count > 0) {
      // The bonus is added to each gold reward in the list: two of them with a bonus of 50 bring
      // 100 more.
      giver.give(reward, reward.good == rules::GOLD ? how.bonus : 0);
    }
  }
}

// A side dish is looked at first, whatever the good says. Anything that is neither a dish nor a
// known decoration is left alone, so balances don't pass through here.
void store(const Reward& reward) {
  if (const FoodDecoItemInfo* dish = reward.sideDish) {
    m_kelpmoor->foodstuffStorageManager->add(dish->category, dish->subCategory, dish->id, reward.count);
  } else if (const ItemInfo* item = reward.good == rules::DECORATION ? decorationOf(reward) : nullptr) {
    m_kelpmoor->storageManager->add(item->kind, reward.itemId, reward.itemGrade, reward.count, true);
  }
}

// Mirrors store(), so it needs the same reward, with the same grade and count, to undo it.
void takeBack(const Reward& reward) {
  if (const FoodDecoItemInfo* dish = reward.sideDish) {
    m_kelpmoor->foodstuffStorageManager->subtract(dish->category, dish->subCategory, dish->id, reward.count);
  } else if (const ItemInfo* item = reward.good == rules::DECORATION ? decorationOf(reward) : nullptr) {
    m_kelpmoor->storageManager->subtract(item->kind, reward.itemId, reward.itemGrade, reward.count);
  }
}

void credit(Shop* shop, rules::Good good, int amount) {
  const GoodInfo& info = infoOf(good);
  // A gain needs a shop to act on and handles only what is added. Amounts taken away, and credits
  // without a shop, go straight to the balance. The difference passed to it is the good's distance
  // from the first one of its entry, 0 for that one itself.
  if (shop && info.gain && amount > 0) {
    info.gain(*shop, good - info.good, amount);
  } else {
    player().addBalance(good, amount);
  }
  if (shop) shop->counterChanged(good);
}
