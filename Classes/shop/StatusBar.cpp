/*
 * Draws what surrounds the restaurant and keeps it current: currencies, levels, grade, the
 * player's picture, captions, offers and badges. The constructor reads five layouts and hangs them
 * on the shop; after that the drawing code finds its nodes by name across all five and skips much
 * of what a layout lacks. Values aren't kept here but taken from player(), the managers and the
 * shop at each drawing, so a change shows only once its draw method has run. drawChangedCounters()
 * repeats the drawing while frame counts in the shop's bounce and in m_redraw run down. The open
 * or closed state of the sliding menus is shared with StatusBarMenus.cpp.
 */
#include "shop/StatusBar.h"

#include "Kelpmoor.h"
#include "bridge/MobileAd.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "engine/Host.h"
#include "engine/node/Layout.h"
#include "engine/system/Log.h"
#include "event/EventManager2.h"
#include "shop/Feature.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "user/UserManager.h"

using engine::Align;

namespace {

// For the two direct children of the shop, the menu layer and the top menu. What lies inside the
// layer needs no height of its own.
constexpr int Z_HUD = 11;

const QtGraphics& graphics() {
  return *m_kelpmoor->qtGraphics;
}

// The layer's number is drawn anew.
void drawNumber(engine::Node* layer, NumberType style, Align align, float x, float y, double value,
                int maxWidth = 0) {
  if (!layer) return;
  // Digits are added as children, so without this the old number would stay under the new one.
  layer->removeAllChildren();
  graphics().drawNumber(style, align, static_cast<int>(x), static_cast<int>(y), value, layer,
                        {.maxWidth = maxWidth});
}

// The left part of the gauge that shows how far the next level is.
void fillGauge(engine::Sprite* gauge, int have, int need, int width, int height) {
  if (!gauge) return;
  // A need of 0 gives an empty gauge instead of a division by zero. Both steps cut off fractions:
  // 30 of 80 is 37.5, so 37 percent, and of a width of 126 that leaves 37 * 126 / 100 = 46.
  const int percent =
      need > 0 ? static_cast<int>(static_cast<float>(have) * 100 / static_cast<float>(need)) : 0;
  // The corner of the shown part is kept and only its size changes, so the picture is cut off from
  // its right end.
  const engine::Rect& shown = gauge->textureRect();
  gauge->setTextureRect(
      {shown.x, shown.y, static_cast<float>(percent * width / 100), static_cast<float>(height)});
}

bool isCheaperNow() {
  return m_kelpmoor->eventManager2->checkEvent(EVENT_DECO_DISCOUNT);
}

}  // namespace

// --- Layouts ---

StatusBar::StatusBar(Shop* shop) : m_shop(shop) {
  // Needs m_shop, to which the layouts are added.
  open();
}

// Ties the selector names that a layout contains to methods of this class. All five layouts get
// the same bindings, so a button may move from one layout to another without a change here.
engine::Node* StatusBar::readMenu(const char* layout) {
  engine::Bindings bindings;
  bindings.selector("mainOpenClicked", this, &StatusBar::mainOpenClicked)
      .selector("mainCloseClicked", this, &StatusBar::mainCloseClicked)
      .selector("socialOpenClicked", this, &StatusBar::socialOpenClicked)
      .selector("socialCloseClicked", this, &StatusBar::socialCloseClicked)
      .selector("uiClicked", this, &StatusBar::uiClicked);
  // Every feature's button leads to menuClicked(), which tells them apart by selector. A new
  // feature button therefore needs an entry in its feature, not a method here.
  for (const Feature* feature : features()) {
    for (const MenuButton& button : feature->buttons)
      bindings.selector(button.selector, this, &StatusBar::menuClicked);
  }
  return engine::readLayout(layout, bindings);
}

// The top menu hangs on the shop itself and the other four on m_menuLayer. That lets
// showMenuLayer() hide those four together while the counters stay.
void StatusBar::open() {
  auto* menus = engine::create<engine::Layer>();
  m_menuLayer = menus;
  m_shop->addChild(menus, Z_HUD);
  const auto add = [this](engine::Node* parent, const char* layout) {
    engine::Node* menu = readMenu(layout);
    // A layout that can't be read is left out, and its member stays null.
    if (!menu) return menu;
    engine::layOut(menu, engine::host().visibleSize());
    parent->addChild(menu, parent == m_shop ? Z_HUD : 0);
    return menu;
  };
  m_eventMenu = add(menus, "ccb/shop/mainUI_event.ccbi");
  m_leftMenu = add(menus, "ccb/shop/mainUI_left_opened.ccbi");
  m_rightMenu = add(menus, "ccb/shop/mainUI_right_opened.ccbi");
  m_topMenu = add(m_shop, "ccb/shop/mainUI_top.ccbi");
  m_bottomMenu = add(menus, "ccb/shop/mainUI_bottom.ccbi");
}

void StatusBar::layOut() {
  for (engine::Node* menu : menus()) engine::layOut(menu, engine::host().visibleSize());
  drawCounters();  // they stand where their buttons do
}

// The order matters to named(), which takes the first match.
std::array<engine::Node*, 5> StatusBar::menus() const {
  return {m_topMenu, m_bottomMenu, m_eventMenu, m_rightMenu, m_leftMenu};
}

// A name that occurs in two layouts is found in the one that menus() lists first: top, bottom,
// event, right, left.
engine::Node* StatusBar::named(std::string_view name) const {
  for (const engine::Node* menu : menus()) {
    if (engine::Node* found = engine::namedNode(menu, name)) return found;
  }
  return nullptr;
}

void StatusBar::draw() {
  drawLevel();
  drawCounters();
  drawLogo();
  drawGrade();
  setStairBtn();
  setLabel();
  drawCnt();
}

// --- Currencies: the number hops when it changes ---

void StatusBar::drawCounter(const char* button, const char* layer, double value, int hop, int dx,
                            int width) const {
  // The number has its own layer but takes its place from the button: its right edge is dx from
  // the button's x, and hop shifts it from the button's y. With a button at x = 100 and dx = 80,
  // the digits end at 180 however many there are.
  const engine::Node* place = find(button);
  if (!place) return;
  drawNumber(find(layer), NumberType::WHITE, Align::Right, place->x() + static_cast<float>(dx),
             place->y() + static_cast<float>(hop), value, width);
}

void StatusBar::drawCounters() {
  drawGold();
  drawCash();
  drawDiamond();
  drawGacha();
  drawGiftCard();
}

void StatusBar::drawGold() {
  // The last two numbers are the distance of the right edge from the button and the greatest
  // width; they differ by counter.
  drawCounter("btnGold", "layerGoldNumber", player().getGold(), m_shop->bounce.gold, 80, 115);
}

void StatusBar::drawCash() {
  drawCounter("btnCash", "layerCashNumber", player().getCash(), m_shop->bounce.cash, 65, 100);
}

void StatusBar::drawDiamond() {
  drawCounter("btnDiamond", "layerDiamondNumber", player().getDiamond(), m_shop->bounce.diamond, 53, 75);
}

void StatusBar::drawGacha() {
  drawCounter("btnGacha", "layerGachaNumber", player().gacha, m_shop->bounce.gacha, 53, 75);
}

void StatusBar::drawGiftCard() {
  drawCounter("btnGiftCard", "layerGiftNumber", player().giftCard, m_shop->bounce.giftCard, 53, 75);
}

void StatusBar::drawChangedCounters() {
  // Takes the count by reference, so that it runs down where it is stored. A count of 0 costs no
  // drawing, which matters for something called each frame.
  const auto draw = [this](int& frames, void (StatusBar::*drawIt)()) {
    if (frames <= 0) return;
    (this->*drawIt)();
    --frames;
  };
  // The counts of the currencies and of the social level belong to the shop, those of reputation
  // and level to this bar.
  auto& bounce = m_shop->bounce;
  draw(bounce.gold, &StatusBar::drawGold);
  draw(bounce.cash, &StatusBar::drawCash);
  draw(bounce.diamond, &StatusBar::drawDiamond);
  draw(bounce.gacha, &StatusBar::drawGacha);
  draw(bounce.giftCard, &StatusBar::drawGiftCard);
  draw(m_redraw.sp, &StatusBar::drawSp);
  draw(m_redraw.level, &StatusBar::drawLevel);
  // Draws the same as the level's count, because both levels share one layer. If both run, the
  // layer is drawn twice in a frame, which does no harm, as it is emptied each time.
  draw(bounce.social, &StatusBar::drawLevel);
}

// --- Levels, reputation, grade ---

void StatusBar::drawLevel() {
  engine::Node* layer = find("layerLevelNumber");
  if (!layer) return;
  // Four numbers share this layer: both levels and what was gained towards the next ones. None can
  // be drawn alone, since emptying the layer removes them all.
  layer->removeAllChildren();
  // The level stays on its star, and what was gained since is smaller, so that they are two numbers.
  const auto drawOnMark = [&](int y, int value) {
    graphics().drawNumber(NumberType::WHITE, Align::Center, 162, y, value, layer, {.maxWidth = 40});
  };
  const auto drawGained = [&](int y, int value) {
    graphics().drawNumber(NumberType::WHITE, Align::Right, 280, y, value, layer, {.scale = 0.85F});
  };
  // Each pair has its own hop, so a gain in one doesn't move the other, though both are drawn
  // anew.
  const int hop = m_redraw.level;
  drawOnMark(678 + hop, player().level);
  drawGained(679 + hop, player().exp);
  fillGauge(find<engine::Sprite>("sprExpGauge"), player().exp, m_kelpmoor->userManager->getNextExp(), 126,
            45);

  const int socialHop = m_shop->bounce.social;
  drawOnMark(629 + socialHop, player().socialLevel);
  drawGained(629 + socialHop, player().socialExp);
  fillGauge(find<engine::Sprite>("sprSocialExpGauge"), player().socialExp,
            m_kelpmoor->userManager->getNextSocialExp(), 128, 47);
}

// Shows the points of the floor that is on the screen, so it has to be drawn again when the floor
// changes.
void StatusBar::drawSp() {
  const engine::Node* button = find("btnSp");
  if (!button) return;
  drawNumber(find("layerSpNumber"), NumberType::WHITE, Align::Right, button->x() + 60, button->y() + 4,
             m_shop->restaurant->specialPoint(m_shop->restaurant->shownFloor));
}

void StatusBar::drawGrade() {
  const ShopInfoManager& catalogue = *m_kelpmoor->shopInfoManager;
  // The two floors are graded separately; floor 1 has the second grade.
  const int grade = m_shop->restaurant->shownFloor == 1 ? catalogue.getGrade2() : catalogue.getGrade();
  const engine::Ref<engine::Sprite> badge = graphics().getGradeSprite(grade);
  // Without a picture for the grade the button keeps the one it has. Both states get the same
  // picture, so pressing doesn't bring back another grade's.
  if (auto* button = find<engine::Button>("btnGrade"); badge && button) {
    button->setPicture(engine::Button::State::Normal, badge->picture());
    button->setPicture(engine::Button::State::Pressed, badge->picture());
  }
  engine::Node* layer = find("layerStar");
  if (!layer) return;
  layer->removeAllChildren();
  // Comes after the layer is emptied, so that a grade below 1 leaves no stars behind.
  if (grade < 1) return;
  // Stars run from 1 to 5 and start again with each group of five grades: grade 5 has five, grade
  // 6 has one, and grade 12 has (12 - 1) % 5 + 1 = 2.
  const int stars = (grade - 1) % 5 + 1;
  for (int i = 0; i < stars; ++i)
    graphics().drawImage("ui/01MD/shop_lv_star2.png", static_cast<float>(23 + 20 * i), 480, layer, 0.5F,
                         0.5F);
}

void StatusBar::setStairBtn() {
  show("btnStair", m_shop->cafe());
}

// --- The player's picture ---

void StatusBar::drawLogo() {
  engine::Node* layer = find("layerLogo");
  show(layer, false);
  UserInfo& user = player();
  constexpr int photo = 1;
  const bool hasPhoto = user.getProfile() == photo;
  // The frame for the photo is shown at once, while the photo itself arrives through
  // onPhotoDownloadCompleted().
  show("sprBlank", hasPhoto);
  if (hasPhoto) {
    user.getPhoto({this, &StatusBar::onPhotoDownloadCompleted});
  } else if (user.iconBg >= 0 && user.icon >= 0) {
    // Reached only when both numbers are 0 or more; a negative one means that there is no logo to
    // draw.
    graphics().drawLogo(layer, user.iconBg, user.icon, find<engine::Sprite>("sprLogoBg"),
                        find<engine::Sprite>("sprLogo"), 1);
  }
}

void StatusBar::onPhotoDownloadCompleted(const engine::Picture& photo) {
  if (!photo) engine::trace("yoskakelpmoor2 MyShop::onPhotoDownloadCompleted. sprite is NULL.");
  constexpr float side = 88;
  graphics().drawPhoto(find<engine::Sprite>("sprBlank"), photo, side);
}

// --- Captions and offers ---

void StatusBar::setLabel() {
  for (engine::Node* menu :
       {m_topMenu.get(), m_bottomMenu.get(), m_eventMenu.get(), m_rightMenu.get(), m_leftMenu.get()})
    engine::layOut(menu);
  // These captions exist twice in the layouts: names ending in A are for every language but
  // Korean, those ending in B for Korean. Each call sets both groups, so calling it again after a
  // change of language is enough.
  const bool korean = m_kelpmoor->isKorean();
  for (const char* english : {"layerLabelLA", "layerLabelRA", "sprSocialA", "sprMainMenuA", "sprEventA",
                              "sprFreeA", "sprChallengeA", "sprSalesA", "sprQuestA", "sprMissionA"})
    show(english, !korean);
  for (const char* inKorean : {"layerLabelLB", "layerLabelRB", "sprSocialB", "sprMainMenuB", "sprEventB",
                               "sprFreeB", "sprChallengeB", "sprSalesB", "sprQuestB", "sprMissionB"})
    show(inKorean, korean);
}

// Only the best offer is advertised: double gift cards, then the VIP bonus, then cheaper decoration.
void StatusBar::showOneOffer() {
  const bool doubled = m_kelpmoor->userManager->checkGiftCard2xEvent();
  drawFreeViroru();
  // All are hidden first, so that an offer that has ended disappears even when no other takes its
  // place.
  for (const char* offer : {"layerVip", "layerVip2", "layerDiscount", "layerDiscount2"}) show(offer, false);
  show("sprCash2x2", doubled);
  // Leaves the lesser offers hidden.
  if (doubled) return;
  if (player().vipLevelPopup == 1) {
    drawVipLevel();
  } else if (isCheaperNow()) {
    drawDiscount();
  }
}

void StatusBar::drawFreeViroru() {
  // Without videos to show, nothing is left. Otherwise 5 a day with 2 watched leaves 3; at 0 or
  // below drawBadge() hides the badge.
  const int left = MobileAd::isThere() ? player().videoAdCntPerDay - player().videoAdCnt : 0;
  drawBadge("layerFreeViroruNumber", "sprFreeViroruNum", left);
  if (auto* button = find<engine::Button>("btnFreeViroru"))
    button->setEnabled(button->handler() && player().videoAdBlock != 1);
}

void StatusBar::drawVipLevel() {
  const int level = player().getVipLevel();
  // Ten percent for each level: level 3 gives "+30%". Level 0 gives an empty text, for which
  // drawOffer() shows the layer without writing a number.
  drawOffer("layerVip", NumberType::YELLOW, 87, level > 0 ? "+" + itoa(level * 10) + "%" : "");
}

void StatusBar::drawDiscount() {
  const int discount = m_kelpmoor->userManager->getDiscount();
  drawOffer("layerDiscount", NumberType::GREEN, 104, discount > 0 ? "-" + itoa(discount) + "%" : "");
}

// On the shop's button and on the one that opens the menu, whose layer has a 2 at its name's end.
void StatusBar::drawOffer(const std::string& layer, NumberType style, int y, const std::string& offer) {
  // For "layerVip" this fills layerVipNumber and layerVipNumber2 and shows layerVip and layerVip2.
  // The names in the layouts must keep to this pattern.
  for (const auto& [menu, x] : {std::pair("", 458), std::pair("2", 1014)}) {
    if (engine::Node* numbers = find(layer + "Number" + menu); numbers && !offer.empty()) {
      numbers->removeAllChildren();
      graphics().drawNumber(style, Align::Center, x, y, offer, numbers);
    }
    show(layer + menu, true);
  }
}

// --- Badges ---

void StatusBar::show(engine::Node* node, bool visible) {
  // Takes null, so callers can pass on what find() gave them unchecked.
  if (node) node->setVisible(visible);
}

void StatusBar::drawBadge(std::string_view layer, std::string_view badge, int count) const {
  engine::Node* numbers = find(layer);
  engine::Node* ground = find(badge);
  // Done for a count of 0 too, or the last count would stay when its ground is hidden.
  if (numbers) numbers->removeAllChildren();
  show(ground, count >= 1);
  if (ground && count >= 1) graphics().drawCount(ground->position(), count, *ground, numbers);
}

void StatusBar::drawCnt() {
  showOneOffer();
  // Must follow showOneOffer(), which has just set layers that the open menu uses as well.
  if (m_mainMenuOpen) showOfferInMenu();
  const auto& counts = player().newCnt;
  const int messages = counts.publicNote + counts.like + counts.privateNote;
  drawBadge("layerSocialNumber", "sprBgNumFriends", counts.friendRequest);
  show("sprNewMessage", messages > 0);
  // Friend requests count here but not for sprNewMessage: with two requests and no messages, only
  // this one lights up.
  show("sprNewSocial", messages + counts.friendRequest > 0);
  drawNewsCnt();
  drawEventCnt();
  for (const Feature* feature : features())
    if (feature->drawBadge) feature->drawBadge();
}

void StatusBar::drawNewsCnt() {
  const auto& counts = player().newCnt;
  // Three kinds of news make one count; event2 isn't among them and has its own badge in
  // drawEventCnt().
  drawBadge("layerNewsNumber", "sprBgNumNews", counts.news + counts.event + counts.present);
}

void StatusBar::drawEventCnt() {
  drawBadge("layerEventNumber", "sprEventNum", player().newCnt.event2);
}
