/*
 * Holds what pets and strays share: their figures, their balloon, the touch test and the pace on
 * the street. makeFigures puts front, back and balloon on the map, all hidden; drawPet then shows
 * the side that fits the direction, moves it and takes the balloon along. m_view remembers what is
 * shown, so that an animation starts only on a change. Derived classes set id and the shop before
 * makeFigures and decide when to draw.
 */
#include "character/pet/Animal.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "engine/node/Layout.h"
#include "rules/Pets.h"
#include "shop/Balloon.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"

namespace {

constexpr const char* ANIMAL = "layerAnimal";  // it stands and moves
constexpr engine::Vec2 ICON{47, 63};
constexpr float BALLOON_BELOW = 10;  // its tip, from the animal's place
constexpr int Z_BALLOON = 700;       // over the furniture

}  // namespace

Animal::~Animal() {
  // The balloon is a child of the map and its button is bound to this animal, so it must not stay
  // behind.
  if (m_balloon) m_balloon->removeFromParent();
}

void Animal::playEffect() const {
  // Picked by id, which therefore has to be 0, 1 or 2.
  constexpr const char* voices[] = {"pet_01", "pet_02", "pet_05"};
  m_kelpmoor->qtUtil->playEffect(voices[id]);
}

// --- How it is seen ---

void Animal::makeFigures(bool isStray) {
  engine::Node* map = shop->shopLayer();
  // Calling this again is harmless while the figures are there; removeFigures must run before a
  // changed id can show.
  if (front.node || !map) return;
  // The looks of the strays follow those of the pets: were PET_KINDS 3, a stray of id 1 would read
  // pet04 and a pet of id 1 pet01. The balloon's icon counts from 1 and is the same for both.
  const int look = isStray ? rules::PET_KINDS + id : id;
  const auto make = [&](Figure& figure, const char* side) {
    figure.node = engine::readLayout(
        "ccb/character_new/05pet/pet0" + std::to_string(look) + side,
        engine::Bindings().member("layerStand", figure.layer).member("layerInfo", figure.layerInfo));
    if (!figure.node) return;
    if (!shop->restaurant->isOwn) drawCharacterInfo(engine::namedNode(figure.node, ANIMAL));
    figure.node->setVisible(false);
    map->addChild(figure.node);
  };
  make(front, "_f_stand.ccbi");
  make(back, "_b_stand.ccbi");

  engine::Weak<engine::Node> icon;
  engine::Node* balloon = engine::readLayout(
      "ccb/etc/balloon.ccbi",
      engine::Bindings().member("layerIcon", icon).selector("balloonClicked", this, &Animal::balloonClicked));
  if (!balloon) return;
  m_balloon = engine::create<Balloon>(balloon);
  engine::namedNode(balloon, "btnBalloon")->setName("btnAnimalBalloon");
  m_kelpmoor->qtGraphics->drawImage("ui/00COM/pet_icon0" + std::to_string(id + 1) + ".png", ICON.x, ICON.y,
                                    icon);
  m_balloon->setVisible(false);
  map->addChild(m_balloon);
}

void Animal::removeFigures() {
  front.remove();
  back.remove();
  if (m_balloon) m_balloon->removeFromParent();
  front = back = {};
  m_balloon = nullptr;
  // The new figures start hidden, so drawPet must not take its last view for still shown.
  m_view = NONE;
}

void Animal::drawPet(bool walks) {
  const bool isBehind = isSeenFromBehind();
  const View view = walks ? (isBehind ? BACK_WALKING : FRONT_WALKING) : (isBehind ? BACK : FRONT);
  const Figure& shown = isBehind ? back : front;
  if (view != m_view) {
    m_view = view;
    showFigure(!isBehind);
    engine::Timelines* moves = engine::timelines(engine::namedNode(shown.node, ANIMAL));
    if (moves) moves->play(walks ? "move" : "stand");
  }
  // The map's y runs the other way from that of place, hence the subtraction; touches does the
  // same.
  const engine::Vec2 foot{place.x, Kelpmoor::SHOP_HEIGHT - place.y};
  shown.place(foot, m_sortIndex);
  setCharacterScale(m_press ? PRESSED_SCALE : 1);
  if (!m_balloon) return;
  m_balloon->setPosition(foot - engine::Vec2{0, BALLOON_BELOW});
  // The balloon stays at 700 or above, but never under its own animal: with m_sortIndex 820 it
  // gets 820.
  m_balloon->setZ(std::max(m_sortIndex, Z_BALLOON));
  drawBalloon();
}

void Animal::showBalloon(bool show) {
  // Kept apart from the node, so that the wish also holds while there is no balloon yet; drawPet
  // applies it with every drawing.
  m_hasBalloon = show;
  drawBalloon();
}

void Animal::drawBalloon() const {
  if (m_balloon) m_balloon->setVisible(m_hasBalloon);
}

void Animal::hide() {
  front.setVisible(false);
  back.setVisible(false);
  showBalloon(false);
  m_view = NONE;
}

bool Animal::touches() const {
  if (!front.node) return false;
  constexpr float width = Shop::TILE_WIDTH;
  constexpr float height = 2 * Shop::TILE_HEIGHT;
  // The box is one tile wide and two high. It starts half a tile height below the animal's place
  // and ends one and a half above it.
  const engine::Rect body{place.x - width / 2, Kelpmoor::SHOP_HEIGHT - place.y - height / 4, width, height};
  return body.contains(shop->getScaledTouchPoint());
}

// --- On the street ---

void Animal::setRandomVelocity() {
  // From 50 the stride is 3 by 1.5, from 60 it is 3.6 by 1.8; the slope stays 2 to 1 at every
  // pace.
  const float speed = static_cast<float>(QtUtil::MakeRand(50, 60)) / 100;
  m_stride = {6 * speed, 3 * speed};
}
