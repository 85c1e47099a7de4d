/*
 * Sells one step of room for friends. init() draws the step with its gain, price and locks, and a
 * tap goes through the conditions before buy() puts the question and sends the request. Only the
 * callback raises the player's limits, and it redraws the open window so that the cells show the
 * new state.
 */
#include "deco/FriendRoomCell.h"

#include "Kelpmoor.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "deco/DecoWindow.h"
#include "rules/Friends.h"
#include "rules/Restaurant.h"
#include "shop/Restaurant.h"
#include "shop/StatusBar.h"
#include "user/Payment.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

namespace {

// The room before a step is found at its itemId and the room after it one further: step 0 leads
// from roomForFriends(0) to roomForFriends(1).
int roomAfter(const ItemInfo& step) {
  return static_cast<int>(rules::roomForFriends(step.itemId + 1));
}

}  // namespace

bool FriendRoomCell::init(ItemInfo* step) {
  m_step = step;
  if (!read("ccb/decoShop/friendItem.ccbi")) return false;
  const bool isBought = step->checkSoldOut(ownFloor());
  const bool isLocked = player().socialLevel < step->values.socialLevel;
  label("labelName")->setText(step->getName());
  drawNumber("layerNumber", 140, 284, roomAfter(*step), engine::Align::Center, NumberType::LARGE_YELLOW);
  // Every second step brings one more like a day.
  node("layerLikes")->setVisible(step->itemId % 2 == 1);
  drawNumber("layerLikes", 232, 280, rules::likesADay(roomAfter(*step)), engine::Align::Center);
  node("layerSoldOut")->setVisible(isBought);
  node("layerSocialLock")->setVisible(isLocked);
  drawNumber("layerSocialLock", 68, 312, step->values.socialLevel, engine::Align::Left);
  if (isBought || isLocked) drawGrey();
  drawExpCashGold(step->getPrice(), step->values.exp);
  return true;
}

void FriendRoomCell::onButtonClicked() {
  if (m_step->checkSoldOut(ownFloor())) return;
  if (ownRestaurant()->mode())
    return tell(tr("매장 인테리어중에는 구매할 수 없습니다.\n인테리어 모드를 종료하고 구매해주세요.",
                   "You cannot buy this while decorating the restaurant.\nPlease quit the decoration mode "
                   "and try again."));
  if (!m_step->checkLevel()) return;
  // The player needs the room that the step before brings. The message names the next step on sale
  // by adding the size of the first one, which relies on equal steps: with room for 20 and steps
  // of five it says 25.
  if (player().maxFriend < rules::roomForFriends(m_step->itemId))
    return tell(
        tr("'친구수 {}명'을 먼저 구매해야 합니다.", "Please buy '{} Friends' first.",
           player().maxFriend + static_cast<int>(rules::roomForFriends(1) - rules::roomForFriends(0))));
  const rules::Amount price = m_step->getPrice();
  // The English question leaves out the name, so it picks the price by its index, 1.
  buy({.price = {price},
       .question = tr("{}{을} 구매하는데\n{} 골드가 사용됩니다.\n구매하시겠어요?",
                      "It costs {1} Gold.\nDo you want to buy it?", m_step->getName(), price.count),
       .saveReason = SaveReason::CATALOGUE,
       .request = [id = m_step->itemId] { return m_kelpmoor->userManager->buyFriendExpansion(id); }},
      this, &FriendRoomCell::onBuyFriendExpansionCompleted);
}

void FriendRoomCell::onBuyFriendExpansionCompleted() {
  player().maxFriend = roomAfter(*m_step);
  // Worked out from the new maxFriend, so it has to follow the line above.
  m_kelpmoor->userManager->likeLimit = rules::likesADay(player().maxFriend);
  give(ownFloor(), {{rules::EXP, m_step->values.exp}}, {.delay = AFTER_THE_PRICE});
  statusBar()->drawCnt();
  DecoWindow::refreshOpen();
}
