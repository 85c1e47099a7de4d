/*
 * Lets a whale swim to and fro on the shop's map and answers touches on it. draw builds the figure
 * and its balloon; after that process counts down a rest or else moves the whale one step, and
 * puts the balloon in its place again. Rests come from move at either end of the lane and from
 * swum when the figure's animation is over, and both share m_restFrames. A tap on a whale with
 * something due does what its balloon does; otherwise it opens the upgrade popup, or shows the
 * name plate when the restaurant isn't the player's own.
 */
#include <cmath>

#include "Kelpmoor.h"
#include "character/NamePlate.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "cookbook/FoodInfo.h"
#include "engine/node/Layout.h"
#include "engine/node/Sprite.h"
#include "shop/Balloon.h"
#include "shop/BubblePopup.h"
#include "shop/Light.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"
#include "whale/PopupViroruWhale.h"
#include "whale/UpgradeWhale.h"
#include "whale/Whale.h"
#include "whale/WhaleChoosePopup.h"
#include "whale/WhaleFoodPopup.h"

// How it swims, and what it hears of touches.

using engine::Vec2;

namespace {

// The sea beside the street: each kind has a lane of its own, from the upper right to the lower left.
constexpr float LEFT = 1788;
constexpr float RIGHT = 2533;
constexpr float TOP = 700.3F;
constexpr Vec2 STEP{2, 1};
struct Lane {
  const char* name;  // of its pictures
  float x;           // beside the baby's
  int z;
};
// whaleId is the index, so the order here must follow the ids.
constexpr Lane LANES[] = {{"baby", 0, 0}, {"daddy", 100, 1}, {"mommy", -100, -1}};

constexpr int Z_WHALE = 934;
constexpr int Z_BALLOON = 935;
constexpr Vec2 BALLOON{0, -40};
constexpr int REST_AT_END = 101;  // frames

engine::Node* makeFigure(int kind) {
  engine::Node* figure = engine::readLayout("ccb/whale/whale.ccbi");
  const std::string picture = std::string("whale/") + LANES[kind].name;
  const std::string fins = picture + (isDark() ? "_fins_n.png" : "_fins.png");
  const auto show = [figure](const char* name, const std::string& file) {
    if (auto* sprite = dynamic_cast<engine::Sprite*>(engine::namedNode(figure, name)))
      sprite->setPicture(file);
  };
  show("sprBodyF", picture + "_f.png");
  show("sprBodyB", picture + "_b.png");
  show("sprFinF", fins);
  show("sprFinB", fins);
  return figure;
}

}  // namespace

void Whale::drawPortrait(int kind, Vec2 middle, engine::Node* layer, float scale) {
  engine::Node* figure = makeFigure(kind);
  if (!figure) return;
  figure->setPosition(middle);
  figure->setScale(scale);
  layer->addChild(figure);
}

void Whale::draw() {
  const Lane& lane = LANES[whaleId];
  engine::Node* map = m_shop->shopLayer();
  m_figure = makeFigure(whaleId);
  engine::Node* balloon = engine::readLayout("ccb/etc/balloon.ccbi",
                                             engine::Bindings()
                                                 .member("layerIcon", m_layerIcon)
                                                 .selector("balloonClicked", this, &Whale::balloonClicked));
  if (!m_figure || !balloon) return;
  m_balloon = engine::create<Balloon>(balloon);
  // The layout is the same for all whales, so each button gets a name of its own, such as
  // btnWhale0.
  engine::namedNode(balloon, "btnBalloon")->setName("btnWhale" + std::to_string(whaleId));
  // The lanes lie beside each other: 100 more in x goes with 50 less in y, so the daddy starts at
  // 2633, 650.3. With plus instead of minus the shift would follow STEP and put all three on one
  // line.
  m_position = {RIGHT + lane.x, TOP - lane.x / 2};
  m_figure->setPosition(m_position);
  map->addChild(m_figure, Z_WHALE + lane.z);
  map->addChild(m_balloon, Z_BALLOON + lane.z);
  engine::timelines(m_figure)->setCompleted(engine::Callback<>(this, &Whale::swum));
  drawNamePlate(engine::namedNode(m_figure, "layerInfo"), getName(), m_level + 1, {0, 130});
  drawIcon();
  drawBalloon();
}

void Whale::drawIcon() {
  if (!m_layerIcon) return;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  m_layerIcon->removeAllChildren();
  if (whaleId != rules::BABY_WHALE) {
    graphics.drawImage("ui/01MD/MD_cash.png", 31, 65, m_layerIcon);
    graphics.drawImage("ui/02DECO/DECO_diamond.png", 61, 65, m_layerIcon);
  } else if (const FoodInfo* dish = getOrder()) {
    dish->drawSmallFood(48, 35, m_layerIcon);
  }
}

void Whale::drawBalloon() const {
  if (!m_balloon) return;
  m_balloon->setPosition(m_position + BALLOON);
  m_balloon->setVisible(isDue() && m_shop->restaurant->isOwn);
}

void Whale::showCharacterInfo(bool show) {
  if (m_figure && whaleId == rules::BABY_WHALE) engine::namedNode(m_figure, "layerInfo")->setVisible(show);
}

// --- Swimming ---

void Whale::process() {
  // Growth counts down even while there is no figure to move; setUpgrade runs only at the step
  // from 1 to 0, not while the count stays at 0.
  if (m_framesUntilGrowth > 0 && --m_framesUntilGrowth == 0) setUpgrade();
  if (!m_figure) return;
  // A popup in m_popup that still has a parent is open: meanwhile the whale neither moves nor uses
  // up its rest.
  const bool isWithPlayer = m_popup && m_popup->parent();
  if (m_restFrames > 0 && !isWithPlayer) {
    --m_restFrames;
  } else if (!isWithPlayer) {
    move();
  }
  drawBalloon();
}

void Whale::move() {
  m_position = m_isAway ? m_position + STEP : m_position - STEP;
  m_figure->setPosition(m_position);
  const float x = m_position.x - LANES[whaleId].x;
  // From 2533 in steps of 2 the baby gets to 1787 after 373 steps, which is past LEFT, so it turns
  // and rests. The first step back leads to 1789, inside again, so it doesn't turn twice.
  if (x >= LEFT && x <= RIGHT) return;
  turn(x < LEFT);
  m_restFrames = REST_AT_END;
}

void Whale::turn(bool away) {
  m_isAway = away;
  engine::namedNode(m_figure, "layerF")->setVisible(!away);
  engine::namedNode(m_figure, "layerB")->setVisible(away);
}

// It has a rest, and blows. That over, it swims on.
void Whale::swum() {
  engine::Timelines* motion = engine::timelines(m_figure);
  // One timeline may be over while another still runs; the rest waits for the last.
  if (!motion->running().empty()) return;
  m_restFrames = QtUtil::MakeRand(25, 72);
  motion->play("water");
}

// --- Touches ---

bool Whale::shopTouchBegan(const engine::Touch& touch) {
  if (!m_figure) return false;
  const engine::Size body = engine::namedNode(m_figure, "sprBodyF")->size();
  const Vec2 away = m_shop->getScaledTouchPoint() - m_position;
  if (std::abs(away.x) > body.width / 2 || std::abs(away.y) > body.height / 2) return false;
  m_press.begin(touch.position);
  m_figure->setScale(1.1F);
  return true;
}

bool Whale::shopTouchMoved(const engine::Touch& touch) {
  if (!m_press.follow(touch.position)) m_figure->setScale(1);
  return static_cast<bool>(m_press);
}

bool Whale::shopTouchEnded(const engine::Touch& touch) {
  // follow has to see the last position before end closes the press, for its answer decides
  // whether this was a tap.
  const bool tapped = m_press.follow(touch.position);
  m_press.end();
  m_figure->setScale(1);
  if (!tapped) return false;
  if (!m_shop->restaurant->isOwn) {
    showCharacterInfo(true);
  } else if (isDue()) {
    balloonClicked();
  } else {
    // balloonClicked plays this sound by itself, so only this branch needs it.
    m_kelpmoor->qtUtil->playEffect("pop_out");
    upgradeWhaleClicked();
  }
  return true;
}

void Whale::balloonClicked() {
  if (m_shop->restaurant->isBusy()) return;
  deletePopup();
  m_kelpmoor->qtUtil->playEffect("pop_out");
  if (whaleId == rules::BABY_WHALE) {
    m_popup = openPopup<WhaleFoodPopup>(this);
  } else {
    openPopup<WhaleChoosePopup>(this);
  }
}

void Whale::upgradeWhaleClicked() {
  if (whaleId == rules::BABY_WHALE) {
    m_popup = openPopup<UpgradeWhale>(this);
  } else {
    m_popup = openPopup<PopupViroruWhale>(this);
  }
}
