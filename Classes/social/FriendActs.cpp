/*
 * Lets a visitor like the owner of the restaurant, take a cashier's tip, ask for friendship and
 * give gift cards. A tap checks what is known here and asks the server; the completion method then
 * changes the numbers of the player and the owner. What is left for today stands in the owner's
 * like, cashier, treasure, socialFoodTouch and socialActLeft, and FriendBar draws from the same
 * object. The restaurant is held weakly and may be gone when an answer comes, so completions test
 * m_shop before they draw, while m_owner is kept alive for them.
 */
#include "social/FriendActs.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "dailyQuest/DailyQuestManager.h"
#include "deco/CashierDeco.h"
#include "deco/SocialOvenDeco.h"
#include "network/Request.h"
#include "rules/Friends.h"
#include "rules/Results.h"
#include "shop/ShopLayer.h"
#include "social/FriendBar.h"
#include "social/FriendManager.h"
#include "social/FriendShop.h"
#include "social/GiftCardPopup.h"
#include "tutorial/TutorialManager.h"
#include "user/Payment.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

using engine::Align;

namespace {

// Held at 0, because paid likes raise likePress beyond the limit: 6 pressed of 5 gives 0 and not
// -1, and callers compare with 0.
int likesLeft() {
  return std::max(rules::likesADay(player().maxFriend) - player().likePress, 0);
}

}  // namespace

FriendActs::FriendActs(FriendShop* shop) : m_shop(shop), m_owner(&shop->owner()) {}

// FriendBar::add passes the bindings of each menu it reads through here, so these taps arrive at
// this object although the buttons stand on the bar.
void FriendActs::bind(engine::Bindings& bindings) {
  bindings.selector("likeClicked", this, &FriendActs::likeClicked)
      .selector("likeWithCashClicked", this, &FriendActs::likeWithCashClicked)
      .selector("inviteClicked", this, &FriendActs::inviteClicked)
      .selector("giftClicked", this, &FriendActs::giftClicked);
}

void FriendActs::draw() {
  drawLike();
  drawTills();
}

// A stranger gets only the like back. For a friend, socialFood must be right before the call, as
// it is summed into the hearts: 1 + 1 + 1 makes 3 with a dish on sale, 1 + 1 + 0 makes 2 without.
void FriendActs::renew(FriendInfo& owner) {
  owner.like = 1;
  if (!owner.isFriend()) return;
  owner.treasure = owner.cashier = 1;
  owner.socialFoodTouch = 0;
  owner.socialActLeft = owner.treasure + owner.cashier + owner.socialFood;
}

void FriendActs::dayBegins() {
  // Comes before renew, which adds it to the hearts.
  m_owner->socialFood = m_shop->socialOven && m_shop->socialOven->isOnSale() ? 1 : 0;
  renew(*m_owner);
  // The old balloons must go before draw, which hangs up new ones and appends them to m_tills;
  // each cashier would have two otherwise.
  takeTillsAway();
  m_shop->InitPile();
  m_shop->bar->drawHeart();
  draw();
}

// --- Likes ---

// When today's are used up, further ones have a price.
void FriendActs::drawLike() const {
  const FriendBar& bar = *m_shop->bar;
  auto* like = bar.find<engine::Button>("btnLike");
  if (!like) return;
  // Once the owner has been liked today there is nothing left to buy, so the free button stays in
  // sight, disabled, even with no likes left.
  const bool costs = m_owner->like != 0 && likesLeft() == 0;
  like->setEnabled(m_owner->like != 0);
  like->setVisible(!costs);
  bar.find("btnLikeWithCash")->setVisible(costs);
  bar.find("layerLikeCash")->setVisible(costs);
  // The layer is emptied first, or the digits of the last call would stay beneath the new ones.
  const auto draw = [&bar](const char* layer, Align align, int x, int y, int number) {
    bar.find(layer)->removeAllChildren();
    m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, align, x, y, number, bar.find(layer));
  };
  // Within the button: beside the likes left, none, it would read as 50.
  draw("layerLikePrice", Align::Left, 60, 396, rules::LIKE_PRICE);
  draw("layerLikeCnt", Align::Center, 124, 415, likesLeft());
}

// An owner who was already liked gives a silent false; only a social level that is too low gets a
// message, in the words of the calling button.
bool FriendActs::canLike(const char* korean, const char* english) const {
  if (m_owner->like == 0) return false;
  if (player().socialLevel >= rules::LIKES_FROM_SOCIAL_LEVEL) return true;
  tell(tr(korean, english, rules::LIKES_FROM_SOCIAL_LEVEL));
  return false;
}

void FriendActs::likeClicked() {
  if (likesLeft() == 0 || !canLike("좋아요는 소셜 레벨 {}부터 할 수 있습니다.",
                                   "Your social level must be at least {} to give 'Like'."))
    return;
  const int quest = m_kelpmoor->dailyQuestManager->getQuestId(QUEST_LIKE);
  askServer(m_kelpmoor->friendManager->likePress(m_owner->userId, quest), this,
            &FriendActs::onLikePressCompleted);
  m_kelpmoor->qtUtil->playEffect("gift_open");
}

// A refusal isn't worth a word.
void FriendActs::onLikePressCompleted(const Request& answered) {
  if (answered.isGranted()) return completeLikePress(0);
  // An answer that is neither granted nor refused leaves like as it was, so the player can press
  // again.
  if (!answered.isRefused()) return answered.tellFailure();
  // A refusal closes the button for this owner, but likePress stays, so it uses up none of the
  // player's likes.
  m_owner->like = 0;
  if (m_shop) drawLike();
}

void FriendActs::likeWithCashClicked() {
  if (!canLike("좋아요는 소셜 레벨 {}부터 누를 수 있습니다.",
               "Your social level must be at least {} to tap on 'Like'."))
    return;
  // The request is handed over as a function and not sent here: when it goes out is up to buy, and
  // the sound goes with it.
  buy({.price = {{rules::VIRORU, rules::LIKE_PRICE}},
       .question = tr("{}가리비를 사용해서 좋아요를 누르시겠어요?",
                      "Do you want to tap on Like with {} viroru?", rules::LIKE_PRICE),
       .request =
           [this] {
             m_kelpmoor->qtUtil->playEffect("gift_open");
             return m_kelpmoor->friendManager->likeWithCash(m_owner->userId);
           }},
      this, &FriendActs::onLikeWithCashCompleted);
}

void FriendActs::onLikeWithCashCompleted() {
  completeLikePress(AFTER_THE_PRICE);
}

// Both kinds of like end here, so a paid one counts in likePress, too. The state is set before
// m_shop is tested and therefore holds even if the player has left.
void FriendActs::completeLikePress(int delay) const {
  ++player().likePress;
  m_owner->like = 0;
  count(Action::LIKE_FRIEND);
  if (!m_shop) return;
  // On its right half, or the amount would begin left of the screen.
  if (const engine::Node* button = m_shop->bar->find("btnLike")) {
    // Three quarters of the width is the middle of the right half: 150 on a button 200 wide. The
    // point goes through screen coordinates because the button belongs to the bar, while the
    // reward is placed on the map.
    const engine::Vec2 place = button->toScreen({button->size().width * 0.75F, button->size().height / 2});
    give(m_shop, {{rules::SOCIAL_EXP, FriendManager::getSocialExp()}},
         {.place = m_shop->map()->fromScreen(place), .delay = delay});
  }
  drawLike();
}

// --- Hearts ---

void FriendActs::minusSocialHeart(Act done) const {
  // The first one here counts as another friend that the player has looked after today.
  if (m_owner->treasure == 1 && m_owner->cashier == 1 && m_owner->socialFoodTouch == 0)
    player().socialActCnt = std::min(player().socialActCnt + 1, player().maxFriend);
  m_owner->socialActLeft = std::max(m_owner->socialActLeft - 1, 0);
  // The flags change only after the test above, which needs them as they were before this act.
  // From 1, 1 and 0, a tip counts the friend and sets cashier to 0, so a dish later the same day
  // doesn't count them again.
  if (done == Act::TIP) m_owner->cashier = 0;
  if (done == Act::PILE) m_owner->treasure = 0;
  // Runs the other way from the two above: here 1 means done.
  if (done == Act::DISH) m_owner->socialFoodTouch = 1;
  if (m_shop) m_shop->bar->drawHeart();
}

void FriendActs::refused(const Request& answered, Act asked) {
  answered.tellRefusal();
  if (!answered.isRefused()) return;
  if (answered.result() == rules::REPEATED) {
    // The server has this act already, so the state here catches up as if it had just been done,
    // but without a reward.
    minusSocialHeart(asked);
  } else {
    // After any other refusal nothing is left to do here, so the balloons and the pile go as well.
    m_owner->treasure = m_owner->cashier = m_owner->socialActLeft = 0;
    m_owner->socialFoodTouch = 1;
  }
  if (m_owner->cashier == 0) takeTillsAway();
  if (!m_shop) return;
  if (m_owner->treasure == 0) m_shop->removeTreasure();
  m_shop->bar->drawHeart();
}

// --- Tips ---

void FriendActs::drawTills() {
  constexpr engine::Vec2 overCashier{80, 100};
  if (!m_owner->isFriend() || m_owner->cashier == 0 || !m_owner->isSocialActAvailable()) return;
  for (const auto& counter : m_shop->cashierList) {
    CashierInfo* cashier = counter->cashier;
    // Filled by readLayout through the binding below; the gold is drawn into it.
    engine::Weak<engine::Layer> icon;
    engine::Node* balloon = engine::readLayout(
        "ccb/etc/balloon.ccbi", engine::Bindings()
                                    .member("layerIcon", icon)
                                    .selector("balloonClicked", this, &FriendActs::balloonClicked));
    engine::Node* figure = cashier->front.isVisible() ? cashier->front.node : cashier->back.node;
    if (!balloon || !icon || !figure) continue;
    const int gold = rules::tipFromCashier(cashier->getUpgradeLevel()) +
                     (cashier->checkThemeClothes() ? rules::TIP_IN_SEASONAL_CLOTHES : 0);
    m_kelpmoor->qtGraphics->drawImage("ui/00COM/COM_popup_wb_gold.png", 47, 65, icon);
    m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, Align::Center, 47, 40, gold, icon);
    balloon->setPosition(overCashier);
    figure->addChild(balloon);
    // The amount is kept with the balloon, so that what is shown, what the server is asked for and
    // what is paid out are the same number.
    m_tills.push_back({cashier, balloon, gold});
  }
  // Balloons of counters on the floor that isn't shown have to be hidden at once.
  floorChanged();
}

// The list is emptied before the nodes are removed, so a second call finds nothing to do. A
// balloon may have gone with its cashier's figure, hence the test.
void FriendActs::takeTillsAway() {
  for (const Till& till : std::exchange(m_tills, {}))
    if (till.balloon) till.balloon->removeFromParent();
}

void FriendActs::floorChanged() const {
  for (const Till& till : m_tills)
    if (till.balloon) till.balloon->setVisible(till.cashier->counter->shownPicture()->isVisible());
}

// All balloons share this handler; the sender is compared with the button inside each to find the
// cashier.
void FriendActs::balloonClicked(engine::Object* sender, engine::ButtonEvent) {
  for (const Till& till : m_tills) {
    if (engine::namedNode(till.balloon, "btnBalloon") == sender)
      return static_cast<void>(takeTip(till.cashier));
  }
}

// There is one tip a day, whoever of them gives it.
bool FriendActs::takeTip(const CashierInfo* cashier) {
  const auto till = std::ranges::find(m_tills, cashier, [](const Till& one) { return one.cashier.get(); });
  // There is room for one pressed till only, so nothing new is asked while the spinner is on.
  if (till == m_tills.end() || m_kelpmoor->isSpinnerEnabled()) return false;
  // A copy, because takeTillsAway empties m_tills before the reward reads the cashier and the
  // gold.
  m_pressed = *till;
  const int quest = m_kelpmoor->dailyQuestManager->getQuestId(QUEST_FRIEND_TIP);
  askServer(m_kelpmoor->friendManager->cashierPress(cashier->getId(), m_pressed.gold, quest), this,
            &FriendActs::cashierPressCompleted);
  return true;
}

void FriendActs::cashierPressCompleted(const Request& answered) {
  if (!answered.isGranted()) return refused(answered, Act::TIP);
  takeTillsAway();
  constexpr engine::Vec2 overCashier{Shop::TILE_WIDTH, 100 - Shop::TILE_HEIGHT};
  const CashierInfo& cashier = *m_pressed.cashier;
  m_kelpmoor->qtUtil->playEffect("leave_tip");
  if (m_shop)
    give(m_shop, {{rules::GOLD, m_pressed.gold}, {rules::SOCIAL_EXP, FriendManager::getSocialExp()}},
         {.place = m_shop->getTileXY(cashier.tileX, cashier.tileY) + overCashier});
  minusSocialHeart(Act::TIP);
  count(Action::TIP_FRIEND);
}

// --- Friendship ---

void FriendActs::inviteClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  askServer(m_kelpmoor->friendManager->requestFriend(m_owner->userId), this, &FriendActs::onInviteCompleted);
}

// Whoever takes no request, or has gone, isn't offered one again.
void FriendActs::onInviteCompleted(const Request& answered) {
  if (!answered.isGranted()) {
    answered.tellFailure();
    // Only a refusal disables the button; after another failure the player can try again.
    if (m_shop && answered.isRefused()) m_shop->bar->find<engine::Button>("btnInvite")->setEnabled(false);
    return;
  }
  // Comes before drawInvite, which goes by the owner's state.
  m_owner->playerHasAsked();
  if (m_shop) m_shop->bar->drawInvite();
  tell(tr("친구 신청을 하였습니다.", "Sent friend request successfully."));
  m_kelpmoor->tutorialManager->stepDone(rules::ASK_FOR_FRIENDSHIP);
}

// --- Gift cards ---

void FriendActs::giftClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (player().giftCard < 1)
    return tell(tr("현재 보유하고 있는 상품권이 없습니다.", "You have no gift card."));
  openPopup<GiftCardPopup>(this, m_owner->nickName);
}

void FriendActs::presentGiftCard(int count) {
  // Kept for the completion, which isn't given the number.
  m_giftCards = count;
  askServer(m_kelpmoor->userManager->presentGiftCard(count, m_owner->userId, m_owner->nickName), this,
            &FriendActs::onPresentGiftCardCompleted);
}

void FriendActs::onPresentGiftCardCompleted() {
  pay({{rules::GIFT_CARD, m_giftCards}});
  const std::string& name = m_owner->nickName;
  // One order of arguments serves both languages: the Korean text takes name and number in turn,
  // the English one picks them by index.
  tell(tr("{}님에게\n상품권 {}장을 선물하였습니다.", "Sent {1} gift card{s} to {0}.", name, m_giftCards));
}
