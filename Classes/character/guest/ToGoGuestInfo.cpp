/*
 * Leads a takeout guest from the street through the restaurant and out again, as a state machine
 * on top of GuestInfo. They are held back until their wait is over, get their order on the way in,
 * then take turns between walking to random places and standing there with a balloon. A click
 * opens the popup, which answers through confirm(), decline() or cancel(). The first two ask the
 * server, and its reply is passed on to TakeoutGuests with done(). While the popup is open,
 * m_isAsking holds the guest in place.
 */
#include "character/guest/ToGoGuestInfo.h"

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "character/guest/ToGoPopup.h"
#include "common/QtUtil.h"
#include "event/EventManager2.h"
#include "network/Request.h"
#include "shop/Balloon.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"
#include "user/Rewards.h"

namespace {

// Frames.
constexpr int STAY = 100;
constexpr int FAREWELL = 20;

constexpr int Z_BALLOON = 700;
constexpr float OVER_HEAD = 40;
constexpr float REWARD_HEIGHT = 100;

}  // namespace

ToGoGuestInfo::ToGoGuestInfo(TakeoutGuests* guests, Shop* onFloor, int oven)
    : GuestInfo(onFloor, oven), m_guests(guests) {}

// The balloon hangs on the shop layer and not on the guest, so it would stay there without them.
ToGoGuestInfo::~ToGoGuestInfo() {
  if (m_balloon) m_balloon->removeFromParent();
}

// Sums up the finer status. WAITING needs status WALKING with m_wait above 0, and either seconds
// left or a grade test. So a guest whose time has come is still held back for as long as a test
// runs.
ToGoGuestInfo::TakeoutSlotState ToGoGuestInfo::stage() const {
  if (status == TO_PLACE || status == STANDING) return ARRIVED;
  if (!m_wantsToEnter || status == ANSWERED || status == TO_DOOR || status == EXITING) return LEAVING;
  const bool isAway = status == WALKING && m_wait > 0;
  return isAway && (m_guests->secondsLeft(id) > 0 || shop->restaurant->isInGradeTest()) ? WAITING : ARRIVING;
}

// --- The way ---

void ToGoGuestInfo::processWalking() {
  // Skipping the base step keeps them where they are until the wait is over.
  if (stage() == WAITING) return;
  GuestInfo::processWalking();
  // Only the step that brings them to ENTERING goes on. The order must be set before dishOf() can
  // return it, and the balloon needs the dish.
  if (status != ENTERING) return;
  m_guests->setOrderInfo(id);
  dish = m_guests->dishOf(id);
  setFoodInfo();
}

void ToGoGuestInfo::processEntered() {
  if (m_wait-- > 0) return;
  // Without a dish or a path to stroll along, they turn round at once.
  if (dish && GetRandomPath()) {
    status = TO_PLACE;
  } else {
    Exit();
  }
}

void ToGoGuestInfo::processErrand() {
  switch (status) {
    case TO_PLACE:
      // They walk to the end of the path. If the popup opens on the way they stop sooner, but not
      // between two tiles, so that the next path starts from a whole one.
      if (!walk() && (!m_isAsking || isBetweenTiles())) break;
      m_wait = STAY;
      status = STANDING;
      break;
    case STANDING:
      // m_isAsking is tested first, so the countdown rests while the popup is open.
      if (m_isAsking || m_wait-- > 0) break;
      if (GetRandomPath()) {
        status = TO_PLACE;
      } else {
        // No path from here: they stand for another full stay and then try again.
        m_wait = STAY;
      }
      break;
    case ANSWERED:
      // The answer may come in mid-step. They finish it during the farewell, before walking out.
      if (isBetweenTiles()) moveInShop();
      if (m_wait-- <= 0) walkOut();
      break;
    default:
      break;
  }
}

// --- How they are seen ---

std::string_view ToGoGuestInfo::chooseAnimation() const {
  return status == STANDING || status == ANSWERED ? "stand" : GuestInfo::chooseAnimation();
}

void ToGoGuestInfo::setFoodInfo() {
  engine::Weak<engine::Layer> icon;
  auto* balloon = engine::create<Balloon>(engine::readLayout(
      "ccb/etc/balloon.ccbi", engine::Bindings()
                                  .member("layerIcon", icon)
                                  .selector("balloonClicked", this, &ToGoGuestInfo::balloonClicked)));
  // The guest gets a new balloon with each order, and the last one has to go first or both would
  // hang there.
  if (m_balloon) m_balloon->removeFromParent();
  m_balloon = balloon;
  if (!balloon || !dish || !shop->shopLayer()) return;
  dish->drawSmallFood(48, 35, icon, true);
  shop->shopLayer()->addChild(balloon, Z_BALLOON);
}

void ToGoGuestInfo::drawCharacter() {
  GuestInfo::drawCharacter();
  if (!m_balloon) return;
  m_balloon->setVisible(status == STANDING);
  // place.y grows downward and the layer's y upward, hence the subtraction.
  m_balloon->setPosition(place.x, Kelpmoor::SHOP_HEIGHT - place.y + OVER_HEAD);
}

// --- The player ---

bool ToGoGuestInfo::shopTouchBegan(const engine::Touch& touch) {
  return stage() == ARRIVED && GuestInfo::shopTouchBegan(touch);
}

void ToGoGuestInfo::characterClicked() {
  if (stage() == ARRIVED && !shop->restaurant->isBusy() && shop->isShown()) ask();
}

void ToGoGuestInfo::balloonClicked(engine::Object*, engine::ButtonEvent) {
  characterClicked();
}

void ToGoGuestInfo::ask(bool fromList) {
  const bool isDelighted = QtUtil::MakeRand(0, 1) == 1;
  const char* voice = gender == FEMALE ? (isDelighted ? "guest_w_wow1" : "guest_w_delicious")
                                       : (isDelighted ? "guest_m_wow" : "guest_m_delicious");
  m_kelpmoor->qtUtil->playEffect(voice);
  m_fromList = fromList;
  // If no popup opens, the flag stays false and they stroll on.
  m_isAsking = openPopup<ToGoPopup>(this);
}

void ToGoGuestInfo::closePopup() const {
  auto* popup = openedPopup<ToGoPopup>();
  // The open popup may belong to another oven's guest, who must keep theirs.
  if (popup && popup->guest() == this) popup->closeClicked();
}

int ToGoGuestInfo::portions() const {
  return m_guests->portionsOf(id);
}

int ToGoGuestInfo::price() const {
  return portions() * dish->getPrice();
}

int ToGoGuestInfo::bonus() const {
  const EventInfo2* event = m_kelpmoor->eventManager2->getEventInfo(m_guests->event());
  // A percentage of the price, rounded down: 1050 gold at a ratio of 15 gives 157. The product is
  // taken in 64 bits, because a high price times the ratio could overflow an int.
  return event ? static_cast<int>(std::int64_t{price()} * event->discountRatio / 100) : 0;
}

void ToGoGuestInfo::answered() {
  m_isAsking = false;
  m_wait = FAREWELL;
  status = ANSWERED;
}

// --- Served ---

void ToGoGuestInfo::confirm() {
  bool outOfStorage = false;
  // Too few portions: nothing is sent, and they go on waiting with the same order.
  if (!dish->fetchFood(portions(), outOfStorage)) return cancel();
  // Settled before the request and kept, so that the reply shows just what the server was told.
  m_reward = {.gold = price(), .bonus = bonus()};
  m_guests->drawExtras(id, m_reward);
  askServer(m_guests->confirm(id, m_reward, outOfStorage), this, &ToGoGuestInfo::togoConfirmCompleted);
}

void ToGoGuestInfo::togoConfirmCompleted() {
  answered();
  m_carriesBag = true;
  // The reply comes later, when the guests or the floor may be gone. Both are checked before use.
  if (m_guests) m_guests->done(id);
  if (!shop) return;
  count(Action::SERVE_TAKEOUT, {.floor = shop->number()});
  m_kelpmoor->qtUtil->playEffect("leave_tip");
  std::vector<Reward> rewards;
  if (m_reward.part != rules::NOTHING) rewards.push_back({.good = m_reward.part});
  if (m_reward.viroru > 0) rewards.push_back({.good = rules::VIRORU, .count = m_reward.viroru});
  rewards.push_back({.good = rules::GOLD, .count = m_reward.gold});
  rewards.push_back({.good = rules::EXP, .count = m_reward.exp});
  Giving how{.by = Giving::BANNER, .bonus = m_reward.bonus};
  // place counts within one floor, but the reward is shown in the scene of the whole restaurant,
  // so the height of the floors below is added.
  const auto up = static_cast<float>(shop->number() * Shop::FLOOR_HEIGHT);
  if (!m_fromList) how.place = {place.x, Kelpmoor::SHOP_HEIGHT - place.y + REWARD_HEIGHT + up};
  give(shop->restaurant->scene(), rewards, how);
}

// --- Refused ---

void ToGoGuestInfo::decline() {
  // Unlike confirm(), this doesn't wait for the reply: they turn angry and leave at once. Only
  // done() is left for later.
  answered();
  setAngry();
  askServer(m_guests->decline(id), this, &ToGoGuestInfo::togoDeclineCompleted, Wait::GOING_ON);
}

void ToGoGuestInfo::togoDeclineCompleted() {
  if (m_guests) m_guests->done(id);
}
