/*
 * Fills one row of the event list and keeps it current. The texts, the picture and the percentage
 * are drawn once in init; process then counts down to the start, and drawAction chooses between
 * the check mark and the enter button whenever that countdown moves or the reward arrives. A tap
 * on enter leads to the shop, to the coupon popup or to a claim. A granted claim ends in
 * getReward, which marks the event and tells the manager and the list.
 */
#include "event/EventItemInfo2.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <utility>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "common/WebviewPopup.h"
#include "cookbook/CookBookInfoManager.h"
#include "deco/DecoShop.h"
#include "event/CouponPopup.h"
#include "event/Event2.h"
#include "event/EventManager2.h"
#include "user/Claim.h"
#include "user/UserManager.h"

namespace {

constexpr engine::Vec2 MIDDLE{66, 68};
constexpr float PICTURE_SIZE = 84;

struct Picture {
  int eventType;
  const char* name;
  float scale;
};
// Searched by drawPicture after the event's own icon and the kinds with a drawing of their own. A
// kind that is missing here falls through to the picture of its reward.
constexpr Picture PICTURES[] = {
    {EVENT_GIFT_CARD_2X, "ui/00COM/gift_card.png", 0.9F},
    {EVENT_BOOSTER_SALE, "event/boost.png", 1},
    {EVENT_TAKEOUT, "event/takeout.png", 1},
    {EVENT_CAFE_TAKEOUT, "event/cafe_takeout.png", 1},
    {EVENT_TRUCK_COOKING_SALE, "food_truck/parts01.png", 0.9F},
    {EVENT_CLEANING, "event/cleaning.png", 1},
    {EVENT_CAFE_CLEANING, "event/cleaning.png", 1},
    {EVENT_BIKE, "order/bike_01.png", 0.65F},
    {EVENT_CAR, "order/car_01.png", 0.65F},
};

}  // namespace

bool EventItemInfo2::init(Event2* list, EventInfo2* event) {
  m_list = list;
  m_event = event;
  if (!read("ccb/event/eventItem.ccbi", engine::Bindings()
                                            .selector("viewClicked", this, &EventItemInfo2::viewClicked)
                                            .selector("enterClicked", this, &EventItemInfo2::enterClicked)))
    return false;
  label("labelTop")->setText(tr(event->title.c_str(), event->title2.c_str()));
  node("layerView")->setVisible(*tr(event->url.c_str(), event->url2.c_str()) != '\0');
  drawPicture();
  drawPercent();
  process();

  // The player sees it now.
  double& seen = player().lastEventId;
  // The maximum keeps the mark from going back when an older event gets its row later: after 12,
  // event 9 leaves it at 12.
  seen = std::max(seen, static_cast<double>(event->eventId));
  return true;
}

// --- How it looks ---

void EventItemInfo2::drawPicture() const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const EventInfo2& event = *m_event;
  engine::Node* layer = node("layerItem");
  // The ratio is what is taken off the size, in percent: 0 draws in full, 25 gives 0.75.
  const float scale = static_cast<float>(100 - event.ratio) / 100;
  const float y = MIDDLE.y - static_cast<float>(event.dy);
  if (event.icon.find(".ccbi") != event.icon.npos) {
    constexpr engine::Vec2 corner{-100, -85};  // of a layout, seen from its middle
    // The corner shrinks along with the layout, or its middle would drift away from MIDDLE: at
    // scale 0.5 it is placed at -50 and -42.5 from there.
    graphics.drawCcbi(event.icon, MIDDLE.x + corner.x * scale, y + corner.y * scale, layer, scale, scale);
  } else if (!event.icon.empty()) {
    graphics.drawImage(event.icon, MIDDLE.x, y, layer, scale, scale);
  } else if (event.eventType == EVENT_COOK_BOOK_SALE) {
    drawRecipe(event.subType, 0, layer);
  } else if (event.eventType == EVENT_COOKING_SALE || event.eventType == EVENT_COOKING_EXP) {
    drawRecipe(0, 0, layer);
  } else if (event.eventType == EVENT_CAFE_COOKING_SALE || event.eventType == EVENT_CAFE_COOKING_EXP) {
    drawRecipe(0, 1, layer);
  } else if (event.eventType == EVENT_DECO_DISCOUNT) {
    // The file names have two digits, so subtype 7 becomes "07" and 12 stays as it is.
    const std::string theme = (event.subType < 10 ? "0" : "") + std::to_string(event.subType);
    graphics.drawImage("ui/02DECO/DECO_icon05_" + theme + ".png", MIDDLE.x, y, layer, scale, scale);
  } else if (const auto* found = std::ranges::find(PICTURES, event.eventType, &Picture::eventType);
             found != std::end(PICTURES)) {
    // Both scales count: 0.9 from the table and a ratio of 20 give 0.9 * 0.8 = 0.72.
    graphics.drawImage(found->name, MIDDLE.x, y, layer, found->scale * scale, found->scale * scale);
  } else {
    event.reward.draw({MIDDLE.x, y}, PICTURE_SIZE * scale, layer);
  }
}

void EventItemInfo2::drawRecipe(int category, int floor, engine::Node* layer) const {
  // The dish at index 0 stands for the whole category. If there is none, the picture stays empty.
  // The event's dy moves the dish, but its ratio has no effect here.
  const FoodInfo* first = m_kelpmoor->userManager->cookBookInfoManager->getFoodInfo(category, 0, floor);
  if (first)
    first->drawSmallFood(static_cast<int>(MIDDLE.x), static_cast<int>(MIDDLE.y) - 12 - m_event->dy, layer);
}

// Of gold or of experience. What a sale takes off tells for itself.
void EventItemInfo2::drawPercent() const {
  if (m_event->discountRatio <= 0) return;
  const int x = static_cast<int>(MIDDLE.x);
  const std::string percent = std::to_string(m_event->discountRatio) + "%";
  const int kind = m_event->eventType;
  if (kind == EVENT_DECO_DISCOUNT || kind == EVENT_BOOSTER_SALE) {
    m_kelpmoor->qtGraphics->drawNumber(NumberType::GREEN, engine::Align::Center, x, 32, percent,
                                       node("layerPercent"));
    return;
  }
  const bool isExp = kind == EVENT_COOKING_EXP || kind == EVENT_CAFE_COOKING_EXP;
  m_kelpmoor->qtGraphics->drawNumber(NumberType::GREEN, x, percent, node("layerPercent"), 1,
                                     sprite(isExp ? "sprExp2" : "sprGold2"));
}

void EventItemInfo2::process() {
  // Rounded up, so 0.2 seconds before the start still count as 1, and 0 is reached only once the
  // start has come. After that the maximum holds it at 0.
  const int toStart = std::max(
      0, static_cast<int>(std::ceil(m_event->startTime - m_kelpmoor->userManager->getServerTimeSecs())));
  // Has to come before the return below: the time that is left goes on changing while toStart
  // stays at 0.
  if (toStart == 0) drawTimer(m_event->startTime, m_event->endTime);
  // The texts and the button are set anew only when the whole second changes. The field starts at
  // -1, which toStart can't be, so the call from init gets past this. The new value is stored here
  // because drawAction reads it.
  if (std::exchange(m_secondsToStart, toStart) == toStart) return;
  node("layerCountdown")->setVisible(toStart == 0);
  label("labelBottom")
      ->setText(toStart > 0 ? tr("이벤트 시작까지 {}", "Event starts in {}.",
                                 m_kelpmoor->qtUtil->getRemainTime5(toStart))
                            : tr(m_event->subtitle.c_str(), m_event->subtitle2.c_str()));
  drawAction();
}

// --- What can be done there ---

bool EventItemInfo2::hasAction() const {
  return m_event->eventType == EVENT_COUPON || m_event->eventType == EVENT_DECO_DISCOUNT ||
         m_event->eventType == EVENT_GIFT_CARD_2X || m_event->receiveType == EventInfo2::REWARD;
}

void EventItemInfo2::drawAction() const {
  node("sprCheck")->setVisible(m_event->get);
  // An event without an action shows no button even while it runs, and one with an action has to
  // wait for its start.
  node("layerEnter")->setVisible(!m_event->get && m_secondsToStart == 0 && hasAction());
  label("labelEnter")
      ->setText(m_event->eventType == EVENT_COUPON ? tr("쿠폰 입력", "Enter\nCoupon")
                : m_event->eventType == EVENT_DECO_DISCOUNT || m_event->eventType == EVENT_GIFT_CARD_2X
                    ? tr("상점으로\n바로 가기", "Go to\nShop")
                    : tr("받기", "Claim"));
}

void EventItemInfo2::viewClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event)) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openLink(m_event->browserType, tr(m_event->title.c_str(), m_event->title2.c_str()),
           tr(m_event->url.c_str(), m_event->url2.c_str()));
}

void EventItemInfo2::enterClicked(engine::Object* sender, engine::ButtonEvent event) {
  // The list is held weakly and may be gone by now. It is tested here because enter uses it
  // without asking again.
  if (m_tap.hear(sender, event) && m_list && !m_event->get) enter();
}

void EventItemInfo2::enter() {
  constexpr int themes = 16;  // the latest comes first
  switch (m_event->eventType) {
    case EVENT_GIFT_CARD_2X:
      m_list->closeClicked();
      openPopup<DecoShop>(DecoShop::GIFT_CARDS);
      break;
    case EVENT_DECO_DISCOUNT:
      m_list->closeClicked();
      // Turns the theme's number into its position from the newest: 16 gives 0, and 1 gives 15.
      openPopup<DecoShop>(DecoShop::THEMES, themes - m_event->subType);
      break;
    case EVENT_COUPON:
      m_kelpmoor->qtUtil->playEffect("pop_out");
      openPopupOver<CouponPopup>(m_list, this);
      break;
    default:
      // The other kinds get here only with receiveType REWARD, since hasAction hides the button
      // otherwise. The request is built inside the function that claim is given.
      claim(
          m_event->reward, [this] { return m_kelpmoor->eventManager2->getEventReward(m_event); }, this,
          &EventItemInfo2::getReward);
  }
}

// Midnight may have brought the list anew meanwhile, with another row for this event.
void EventItemInfo2::getReward() {
  // This row's own event is marked directly; the manager then looks by id, as its list may hold
  // another object for the same event.
  m_event->get = true;
  drawAction();
  m_kelpmoor->eventManager2->claimed(m_event->eventId);
  if (m_list) m_list->offersChanged();
}
