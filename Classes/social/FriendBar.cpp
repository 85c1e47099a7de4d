/*
 * Builds the four menus around a friend's restaurant and keeps their names, numbers and buttons up
 * to date. The constructor reads the layouts first, since the drawing methods look up their nodes
 * by name and skip those they don't find. Balances come from the player, hearts and names from the
 * owner, whom FriendActs changes, too, before it asks for a redraw. A changed balance sets a count
 * in the shop's bounce, and drawChangedCounters redraws as long as one is above 0. The menus hang
 * in the shop and are held only weakly here.
 */
#include "social/FriendBar.h"

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "cafe/Stair.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "cookbook/Album.h"
#include "deco/Interior.h"
#include "engine/Host.h"
#include "engine/node/Layout.h"
#include "engine/node/Sprite.h"
#include "grade/GradeMark.h"
#include "shop/Restaurant.h"
#include "shop/ShopInfoManager.h"
#include "social/FriendActs.h"
#include "social/FriendManager.h"
#include "social/FriendMap.h"
#include "social/FriendShop.h"
#include "social/FriendShopLoading.h"
#include "social/Note.h"
#include "social/PlayerPicture.h"
#include "social/SocialInfo.h"
#include "social/Visit.h"
#include "user/UserManager.h"

using engine::Align;

namespace {

constexpr int Z_HUD = 11;
constexpr int RIGHT_EDGE = 1060;  // of the numbers
constexpr int WIDTH = 104;        // beside their icons
constexpr const char* HEART = "ui/08COOK/big_heart.png";

using Bounce = decltype(Shop::bounce);

// Ties a counter to its good, its two nodes in the layout and its field in Shop::bounce. The
// member pointer lets one loop read and change the right field.
struct CounterRow {
  Counter counter;
  rules::Good good;
  const char* icon;
  const char* layer;
  int Bounce::*hop;
};

// Social experience has no row, as it is drawn with a level and a gauge in drawSocialXp. A good
// that is missing here gets no number and no hop.
constexpr CounterRow COUNTERS[] = {
    {Counter::Gold, rules::GOLD, "sprGold", "layerGoldNumber", &Bounce::gold},
    {Counter::Cash, rules::VIRORU, "sprCash", "layerCashNumber", &Bounce::cash},
    {Counter::Diamond, rules::DIAMOND, "sprDiamond", "layerDiamondNumber", &Bounce::diamond},
    {Counter::Gacha, rules::LOTTERY_TICKET, "sprGacha", "layerGachaNumber", &Bounce::gacha},
    {Counter::GiftCard, rules::GIFT_CARD, "sprGiftCard", "layerGiftNumber", &Bounce::giftCard},
};

const QtGraphics& graphics() {
  return *m_kelpmoor->qtGraphics;
}

// Accepts null, which find returns for a name that none of the menus has.
void show(engine::Node* node, bool visible) {
  if (node) node->setVisible(visible);
}

// Where the way leads on from here.
const char* rightMenuOf(VisitFrom from) {
  switch (from) {
    case VisitFrom::FRIEND_MAP:
      return "ccb/shop/friend_mainUI_right.ccbi";
    case VisitFrom::REQUESTS:
    case VisitFrom::BLOCKED:
    case VisitFrom::SEARCH:
    case VisitFrom::CLUB_REQUESTS:
      return "ccb/shop/friend_mainUI_back.ccbi";
    // An origin that isn't named above gets the home menu, and so would a new one.
    default:
      return "ccb/shop/friend_mainUI_home.ccbi";
  }
}

}  // namespace

FriendBar::FriendBar(FriendShop* shop) : m_shop(shop), m_owner(&shop->owner()) {
  m_top = add("ccb/shop/friend_mainUI_top.ccbi");
  m_left =
      add(m_owner->isFriend() ? "ccb/shop/friend_mainUI_left3.ccbi" : "ccb/shop/friend_mainUI_left.ccbi");
  // The visit must have been set up before the bar is made, as its origin picks the menu.
  m_right = add(rightMenuOf(Visit::current()->from));
  m_bottom = add("ccb/shop/mainUI_bottom.ccbi");
  // From here on nodes are looked up by name, so all four menus have to be read by now.
  drawNames();
  drawWays();
  setGrade();
  drawCounters();
  drawInvite();
  drawHeart();
  setStairBtn();
}

// Each layout is offered the whole set of handlers, so a button can move to another menu without a
// change here. The result is null when the layout can't be read; that menu's nodes are then not
// found.
engine::Node* FriendBar::add(const char* layout) {
  engine::Bindings buttons;
  buttons.selector("uiClicked", this, &FriendBar::uiClicked)
      .selector("homeClicked", this, &FriendBar::homeClicked)
      .selector("floorClicked", this, &FriendBar::floorClicked)
      .selector("myFriendClicked", this, &FriendBar::myFriendClicked)
      .selector("prevFriendClicked", this, &FriendBar::prevFriendClicked)
      .selector("nextFriendClicked", this, &FriendBar::nextFriendClicked)
      .selector("albumClicked", this, &FriendBar::albumClicked)
      .selector("interiorClicked", this, &FriendBar::interiorClicked)
      .selector("messageClicked", this, &FriendBar::messageClicked)
      .selector("heartClicked", this, &FriendBar::heartClicked);
  // The shop's acts must exist before its bar, because their handlers are added to every menu.
  m_shop->acts->bind(buttons);
  engine::Node* menu = engine::readLayout(layout, buttons);
  if (!menu) return nullptr;
  engine::layOut(menu, engine::host().visibleSize());
  m_shop->addChild(menu, Z_HUD);
  return menu;
}

// The first match wins, in the order top, left, right, bottom. A name that stands in two menus
// reaches only the earlier one.
engine::Node* FriendBar::named(std::string_view name) const {
  for (const engine::Node* menu : {m_top.get(), m_left.get(), m_right.get(), m_bottom.get()}) {
    if (engine::Node* found = engine::namedNode(menu, name)) return found;
  }
  return nullptr;
}

// --- Whose it is ---

void FriendBar::drawNames() const {
  const auto write = [this](const char* name, const std::string& text) {
    // The cast in find also gives null for a node of that name that isn't a label.
    if (auto* label = find<engine::Label>(name)) label->setText(text);
  };
  write("labelShopname", m_owner->getShopName2());
  write("labelNickname", m_owner->nickName);
  write("labelGreeting", m_owner->greeting);
  show(find("layerGreeting"), !m_owner->greeting.empty());
  graphics().drawNumber(NumberType::WHITE, Align::Center, 175, 673, m_owner->level, m_top);
  graphics().drawNumber(NumberType::WHITE, Align::Center, 175, 616, m_owner->socialLevel, m_top);
  if (auto* lamp = find<engine::Sprite>("sprLight")) graphics().setSprite(lamp, m_owner->getTipLamp());
  // Adds a picture on each call without removing an earlier one, so drawNames belongs in the
  // constructor alone.
  if (engine::Node* layer = find("layerPicture")) layer->addChild(engine::create<PlayerPicture>(*m_owner));
}

// Without a café there is no second floor to go to.
void FriendBar::setStairBtn() const {
  show(find("btnStair"), m_shop && m_shop->cafe());
}

void FriendBar::setGrade() {
  if (m_grade) m_grade->removeFromParent();
  // Floor 0 is judged by the owner's best score, the other one by the café's record, so this has
  // to run again after each change of floor.
  const int best = m_shop->getFloor() == 0 ? m_owner->bestScore : m_shop->restaurant->cafeRecord().bestScore;
  auto* mark = engine::create<GradeMark>(m_kelpmoor->shopInfoManager->getGrade(best));
  if (!mark || !m_top) return;
  mark->setPosition(80, 515);
  m_top->addChild(mark);
  m_grade = mark;
}

void FriendBar::drawHeart() const {
  auto* heart = find<engine::Sprite>("sprHeart");
  engine::Node* layer = find("layerHeartCnt");
  if (!heart || !layer) return;
  graphics().setSprite(heart, m_owner->isSocialActAvailable() ? HEART : FriendInfo::GREY_HEART);
  // The number has a layer of its own, which can be emptied without touching the heart.
  layer->removeAllChildren();
  graphics().drawNumber(NumberType::WHITE, Align::Center, static_cast<int>(heart->x()),
                        static_cast<int>(heart->y()), m_owner->socialActLeft, layer);
}

void FriendBar::drawInvite() const {
  // A button without a handler stays disabled, whatever the owner's state. Otherwise it can be
  // pressed only while the owner is no friend, has no request open and isn't blocked.
  if (auto* invite = find<engine::Button>("btnInvite"))
    invite->setEnabled(invite->handler() && m_owner->confirm != FriendInfo::FRIEND &&
                       m_owner->confirm != FriendInfo::WAS_ASKED && m_owner->block != 1);
}

// --- The visitor's counters ---

void FriendBar::drawCounters() const {
  for (const CounterRow& row : COUNTERS) {
    const engine::Node* icon = find(row.icon);
    engine::Node* layer = find(row.layer);
    if (!icon || !layer) continue;
    layer->removeAllChildren();
    // The hop is added to the height of the icon: at 300 with a hop of 2 the number is drawn at
    // 302.
    graphics().drawNumber(NumberType::WHITE, Align::Right, RIGHT_EDGE,
                          static_cast<int>(icon->y()) + m_shop->bounce.*row.hop,
                          player().getBalance(row.good), layer, {.maxWidth = WIDTH});
  }
  drawSocialXp();
}

void FriendBar::drawSocialXp() const {
  const engine::Node* icon = find("sprSocial");
  engine::Node* layer = find("layerSocialXp");
  if (!icon || !layer) return;
  layer->removeAllChildren();
  const int y = static_cast<int>(icon->y()) + m_shop->bounce.social;
  graphics().drawNumber(NumberType::WHITE, Align::Center, 939, y, player().socialLevel, layer,
                        {.maxWidth = 36});
  graphics().drawNumber(NumberType::WHITE, Align::Right, RIGHT_EDGE, y, player().socialExp, layer,
                        {.scale = 0.85F});
  const int next = m_kelpmoor->userManager->getNextSocialExp();
  // Without the test for next the division could be by 0; the gauge then stays as it was. 150 of
  // 200 points fill it to 0.75.
  if (auto* gauge = find<engine::Sprite>("sprSocialExpBar"); gauge && next > 0)
    graphics().setGauge(gauge, static_cast<float>(player().socialExp) / static_cast<float>(next));
}

void FriendBar::drawChangedCounters() const {
  Bounce& bounce = m_shop->bounce;
  bool hasChanged = bounce.social > 0;
  for (const CounterRow& row : COUNTERS) hasChanged = hasChanged || bounce.*row.hop > 0;
  // With nothing hopping it ends here, so the digits aren't rebuilt for nothing.
  if (!hasChanged) return;
  drawCounters();
  // Counted down after drawing, which reads these values, and never below 0.
  const auto count = [](int& frames) { frames = frames > 0 ? frames - 1 : 0; };
  for (const CounterRow& row : COUNTERS) count(bounce.*row.hop);
  count(bounce.social);
}

void FriendBar::counterChanged(rules::Good good) const {
  // Enough for two redraws: drawChangedCounters finds 2, then 1, and then stops.
  constexpr int hop = 2;
  for (const CounterRow& row : COUNTERS)
    if (row.good == good) m_shop->bounce.*row.hop = hop;
}

// What has no counter of its own shows its badge over the diamonds.
engine::Vec2 FriendBar::positionOf(Counter counter) const {
  if (counter == Counter::Coupon) counter = Counter::Diamond;
  // Experience borrows the gold's icon in the same way.
  if (counter == Counter::Exp) counter = Counter::Gold;
  const char* name = counter == Counter::SocialExp ? "sprSocial" : "";
  for (const CounterRow& row : COUNTERS)
    if (row.counter == counter) name = row.icon;
  const engine::Node* icon = find(name);
  // Shop:: is written out to get the base class's place without virtual dispatch. An override in
  // FriendShop that asked this bar would otherwise lead back here without end.
  if (!icon) return m_shop->Shop::counterPosition(counter);
  return icon->toScreen({icon->size().width / 2, icon->size().height / 2});
}

// Things without a counter of their own go to the viroru.
engine::Vec2 FriendBar::flightTarget(Counter counter) const {
  // Diamonds, lottery tickets and gift cards fly to the viroru as well, although they have
  // counters. Exp keeps its own way, which positionOf then leads to the gold.
  const bool hasWay = counter == Counter::Gold || counter == Counter::Exp || counter == Counter::SocialExp;
  return positionOf(hasWay ? counter : Counter::Cash);
}

// --- How much is shown ---

void FriendBar::uiClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Also read by wayTo, which sends the tutorial's hand to btnUi while the menus are away.
  m_isShown = !m_isShown;
  show(find("sprUiOn"), !m_isShown);
  show(find("sprUiOff"), m_isShown);
  // The bottom menu is left out and so stays on the screen.
  for (engine::Node* menu : {m_top.get(), m_left.get(), m_right.get()}) show(menu, m_isShown);
}

void FriendBar::floorClicked() {
  // The floor is switched first, because the balloons and the grade below both go by the one that
  // is shown.
  m_shop->thing<Stair>()->switchFloors();
  m_shop->acts->floorChanged();
  setGrade();
}

// --- The way back, and on ---

void FriendBar::drawWays() const {
  const auto* map = openedPopup<FriendMap>();
  // With 5 friends on the map the last index is 4, so the next button is off there, and the
  // previous one at 0. Without the map last is 0, and there is no next.
  const int last = map ? static_cast<int>(map->friends().size()) - 1 : 0;
  if (auto* button = find<engine::Button>("btnPrevFriend")) button->setEnabled(m_owner->index > 0);
  if (auto* button = find<engine::Button>("btnNextFriend")) button->setEnabled(m_owner->index < last);
}

void FriendBar::homeClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  auto* map = openedPopup<FriendMap>();
  // The map is closed only if the visit began there; after any other start it is left alone.
  if (map && Visit::current()->from == VisitFrom::FRIEND_MAP) map->closeClicked();
  Visit::current()->goHome();
}

void FriendBar::myFriendClicked() {
  auto* map = openedPopup<FriendMap>();
  // Without an open map there is nothing to return to, so this becomes the way home.
  if (!map) return homeClicked();
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // Done while the visit still stands, so that the map shows the hearts that were used up here.
  refreshSocialCnt();
  Visit::current()->goHome();
  map->backFromFriendShop(m_owner->index);
}

// The friend map must be open; myFriendClicked makes sure of that before it calls.
void FriendBar::refreshSocialCnt() const {
  openedPopup<FriendMap>()->setSocialActLeft(m_owner->index, m_owner->socialActLeft);
}

void FriendBar::prevFriendClicked() {
  visitNext(m_owner->index - 1);
}

void FriendBar::nextFriendClicked() {
  visitNext(m_owner->index + 1);
}

// The index isn't checked here: drawWays keeps it in range by disabling the buttons at both ends.
void FriendBar::visitNext(int index) const {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  refreshSocialCnt();
  // The old visit is left before the popup starts loading the next friend, and after the map has
  // its hearts.
  Visit::leaveFriend();
  openPopup<FriendShopLoading>(index);
}

void FriendBar::leave() {
  // The back key thus does the same as the button that fits the start of the visit.
  Visit::current()->from == VisitFrom::FRIEND_MAP ? myFriendClicked() : homeClicked();
}

// --- What there is to look at ---

void FriendBar::albumClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<Album>();
}

void FriendBar::interiorClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<Interior>();
}

// The note is given the owner, as is SocialInfo below; the album and the interior are opened
// without one.
void FriendBar::messageClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<Note>(m_owner);
}

void FriendBar::heartClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<SocialInfo>(*m_owner);
}
