/*
 * Clears one pile, or all the piles of a floor, in one go. Both ways in build a clearing and let
 * prepare() draw what the piles hid and store the find; only then does a request go out. Its
 * answer comes to answered(): consent pays out gold and experience and removes the piles, while a
 * refusal at a friend's takes the find back. m_reward carries the draw through all of it, so the
 * player gets exactly what the server was told.
 */
#include "treasure/TreasureClearing.h"

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "common/QtUtil.h"
#include "event/EventManager2.h"
#include "network/Request.h"
#include "parts/PartDraw.h"
#include "rules/Friends.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "social/FriendActs.h"
#include "social/FriendManager.h"
#include "social/FriendShop.h"
#include "treasure/Treasure.h"

// The piles are held by strong references and outlive the wait for the answer; the floor is held
// weakly and may be gone by then.
TreasureClearing::TreasureClearing(Shop* floor, std::vector<engine::Ref<Treasure>> piles, engine::Vec2 place)
    : m_floor(floor), m_piles(std::move(piles)), m_place(place) {}

void TreasureClearing::clear(Treasure* pile, Shop* floor, engine::Vec2 place) {
  auto* clearing = engine::make<TreasureClearing>(floor, std::vector{engine::Ref(pile)}, place);
  if (!clearing->prepare()) return;
  const TreasureReward& reward = clearing->m_reward;
  // At a friend's only the find is sent. Gold from there lies in it too, and m_reward.gold stays
  // 0.
  clearing->ask(floor->restaurant->isOwn ? m_kelpmoor->treasureManager->treasureClear(floor->number(), reward)
                                         : m_kelpmoor->friendManager->treasureClear(reward.found));
}

void TreasureClearing::clearAll(Shop* floor, engine::Vec2 place) {
  const int piles = static_cast<int>(floor->treasureList.size());
  auto* clearing = engine::make<TreasureClearing>(floor, floor->treasureList, place);
  if (clearing->prepare())
    clearing->ask(m_kelpmoor->treasureManager->treasureClearAll(floor->number(), clearing->m_reward, piles));
}

// False while something else is asked.
bool TreasureClearing::prepare() {
  // A floor without piles ends here as well, before anything is drawn or asked.
  if (m_piles.empty() || m_kelpmoor->isSpinnerEnabled()) return false;
  m_floor->restaurant->isOwn ? drawReward() : drawFriendsReward();
  // Stored before the request is built, since a side dish is sent along with its storage's new
  // state.
  store(m_reward.found);
  return true;
}

void TreasureClearing::ask(Request* request) {
  askServer(request, this, &TreasureClearing::answered);
}

// Of 201 numbers each pile makes one a recipe piece, four lottery tickets, and five each viroru, side dishes
// and parts of the food truck; upstairs all of these are parts of the ingredient store. That is in the place
// of one pile's gold.
void TreasureClearing::drawReward() {
  const bool isUpstairs = m_floor->number() == 1;
  const int piles = static_cast<int>(m_piles.size());
  // One number serves for all the piles, so there is at most one find however many are cleared.
  // With three piles, 0 to 2 give a recipe piece, 3 to 14 a ticket, 15 to 29 viroru, 30 to 44 a
  // side dish, 45 to 59 a truck part, and 60 or more nothing. From 11 piles on, 20 * piles exceeds
  // 200 and one of the branches is taken.
  const int number = QtUtil::MakeRand(0, 200);
  Reward& found = m_reward.found;
  if (isUpstairs) {
    if (number < 20 * piles) found.good = drawPart(rules::STORE_PART);
  } else if (number < piles) {
    found.good = drawPart(rules::RECIPE_PIECE);
  } else if (number < 5 * piles) {
    found.good = rules::LOTTERY_TICKET;
  } else if (number < 10 * piles) {
    found.good = rules::VIRORU;
  } else if (number < 15 * piles) {
    found = {.good = rules::SIDE_DISH, .sideDish = m_kelpmoor->shopInfoManager->getRandomFoodDecoInfo()};
  } else if (number < 20 * piles) {
    found.good = drawPart(rules::TRUCK_PART);
  }
  // Three piles with a find pay the gold of two; a single pile with a find pays none.
  const int withGold = piles - (found.good == rules::NOTHING ? 0 : 1);
  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  m_reward.gold = withGold * rules::goldOfTreasure(isUpstairs ? catalogue.getGrade2() : catalogue.getGrade());
  // Kept apart from the gold, and rounded down: 15 gold at a ratio of 30 gives a bonus of 4.
  if (const EventInfo2* event =
          m_kelpmoor->eventManager2->getEventInfo(isUpstairs ? EVENT_CAFE_CLEANING : EVENT_CLEANING))
    m_reward.eventBonus = m_reward.gold * event->discountRatio / 100;
  // Experience counts the pile with the find too.
  m_reward.exp = piles * rules::TREASURE_EXP;
}

// At a friend's there is one pile a day, with one thing in it.
void TreasureClearing::drawFriendsReward() {
  Reward& found = m_reward.found;
  const rules::Good good = rules::inFriendsPile(QtUtil::MakeRand(0, rules::FRIENDS_PILES - 1));
  if (good == rules::RECIPE_PIECE || good == rules::BOAT_PART) {
    found.good = drawPart(good);
  } else if (good == rules::SIDE_DISH) {
    found = {.good = good, .sideDish = m_kelpmoor->shopInfoManager->getRandomFoodDecoInfo()};
  } else if (good != rules::GOLD) {
    // Gold takes none of these branches and leaves the find at NOTHING, which the last line turns
    // into gold.
    found.good = good;
  }
  // The friend's grade sets the amount, not the player's own.
  const int grade = m_kelpmoor->shopInfoManager->getGrade(m_floor->restaurant->owner->bestScore);
  if (found.good == rules::NOTHING) found = {.good = rules::GOLD, .count = rules::goldOfTreasure(grade)};
}

// A friend may have deleted the account meanwhile. At home both sides know the piles.
void TreasureClearing::answered(const Request& answer) {
  if (answer.isGranted()) return treasureClearCompleted();
  if (m_floor && m_floor->restaurant->isOwn) return answer.tellFailure();
  // Undoes the store() of prepare(). A floor that is gone leads here as well.
  takeBack(m_reward.found);
  const FriendShop* visited = m_kelpmoor->friendShop;
  visited ? visited->acts->refused(answer, FriendActs::Act::PILE) : answer.tellRefusal();
}

void TreasureClearing::treasureClearCompleted() {
  if (!m_floor) return;
  m_kelpmoor->qtUtil->playEffect("soc_trash");
  // Null at home, which decides between social and ordinary experience and what is counted below.
  const auto* visited = dynamic_cast<FriendShop*>(m_floor->restaurant->scene());
  std::vector<Reward> rewards{{.good = rules::GOLD, .count = m_reward.gold},
                              visited
                                  ? Reward{.good = rules::SOCIAL_EXP, .count = FriendManager::getSocialExp()}
                                  : Reward{.good = rules::EXP, .count = m_reward.exp}};
  // The find goes before gold and experience.
  if (m_reward.found.good != rules::NOTHING) rewards.insert(rewards.begin(), m_reward.found);
  // The place is within its floor: floor 1 adds one FLOOR_HEIGHT, floor 0 nothing.
  const engine::Vec2 up{0, static_cast<float>(m_floor->number() * Shop::FLOOR_HEIGHT)};
  give(m_floor->restaurant->scene(), rewards,
       {.place = m_place + up, .by = Giving::BANNER, .atOnce = true, .bonus = m_reward.eventBonus});
  if (visited) {
    visited->acts->minusSocialHeart(FriendActs::Act::PILE);
  } else {
    count(Action::CLEAR_TREASURE, {.amount = static_cast<int>(m_piles.size()), .floor = m_floor->number()});
  }
  // Runs over the clearing's own list, so the floor may change its list meanwhile.
  for (const auto& pile : m_piles) m_floor->removeTreasure(pile);
}
