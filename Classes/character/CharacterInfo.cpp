/*
 * Puts a character on the map as two figures, one seen from the front and one from behind, and
 * turns touches on it into clicks. makeFigures builds whichever figure is missing, still hidden;
 * standOn places both on the same tile, and showFigure picks the one to be seen. Animations run on
 * track 0 of a figure's skeleton. A touch goes from shopTouchBegan through shopTouchMoved to
 * shopTouchEnded, and m_press tells whether it still counts. The shop must be set before figures
 * are made or placed, as neither step checks for it.
 */
#include "character/CharacterInfo.h"

#include "Kelpmoor.h"
#include "character/NamePlate.h"
#include "character/UsualName.h"
#include "common/Option.h"
#include "engine/node/Layout.h"
#include "engine/node/Painted.h"
#include "engine/skeleton/Skeleton.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"

namespace {

constexpr int TAG_PLATE = 1010;  // with name and stars

}  // namespace

// The braces give each wardrobe one entry, id 0, the default piece; with parentheses the lists
// would start out empty.
CharacterInfo::CharacterInfo(CharacterKind kindOfCharacter)
    : kind(kindOfCharacter), ownedBust{0}, ownedFace{0}, ownedHair{0}, ownedAcc{0} {}

// The figures' nodes are children of the shop's layer and not of this one, so they have to be
// taken out here.
CharacterInfo::~CharacterInfo() {
  front.remove();
  back.remove();
}

std::string CharacterInfo::getName() const {
  return name.empty() ? usualNameOf(*this).shown() : name;
}

bool CharacterInfo::isFloorShown() const {
  return shop && shop->restaurant->isOwn && shop->isShown();
}

void CharacterInfo::playOnMap(const std::string& sound) const {
  if (shop) shop->playOnMap(sound);
}

// --- Figures ---

void CharacterInfo::makeFigure(Figure& figure, bool isFront, engine::Node* layer) const {
  // Bound names end in the side, such as layerFoodF and layerFoodB; the gauge and the timer's
  // number have the same name in both layouts.
  const std::string side = isFront ? "F" : "B";
  engine::Node* node =
      engine::readLayout(isFront ? "ccb/character_new/char_f.ccbi" : "ccb/character_new/char_b.ccbi",
                         engine::Bindings()
                             .member("layer" + side, figure.layer)
                             .member("layerFood" + side, figure.layerFood)
                             .member("layerInfo" + side, figure.layerInfo)
                             .member("layerTimer" + side, figure.layerTimer)
                             .member("sprGauge", figure.sprGauge)
                             .member("layerTimerNumber", figure.layerTimerNumber));
  const Restaurant& restaurant = *shop->restaurant;
  const engine::Ref<engine::SkeletonData> people =
      (isFront ? restaurant.charFront : restaurant.charBack)->data();
  auto* skeleton = engine::create<engine::Skeleton>(people);
  // figure.layer is filled in by the bindings while the layout is read, so it can only be checked
  // now. Leaving here keeps figure.node unset, and makeFigures tries again at its next call.
  if (!layer || !node || !figure.layer || !skeleton) return;
  if (!restaurant.isOwn) drawCharacterInfo(node);
  skeleton->setPosition(Figure::FOOT);
  figure.layer->addChild(skeleton);
  wear(*skeleton, isFront);
  node->setVisible(false);
  layer->addChild(node);
  figure.node = node;
  figure.skeleton = skeleton;
}

void CharacterInfo::makeFigures() {
  if (!front.node) makeFigure(front, true, shop->shopLayer());
  if (!back.node) makeFigure(back, false, shop->shopLayer());
}

// The figure that gets hidden loses its tracks, so after a turn the newly shown one needs an
// animation from play or playOnce again.
void CharacterInfo::showFigure(bool isFront) {
  front.setVisible(isFront);
  back.setVisible(!isFront);
  const Figure& hidden = isFront ? back : front;
  if (hidden.skeleton) hidden.skeleton->clearTracks();
}

void CharacterInfo::standOn(Tile tile, int facing) {
  tileX = tile.x;
  tileY = tile.y;
  direction = facing;
  const engine::Vec2 foot =
      shop->getTileXY(tileX, tileY) + engine::Vec2{Shop::TILE_WIDTH, -Shop::TILE_HEIGHT};
  const int z = shop->getSortIndex(tileX, tileY);
  front.place(foot, z);
  back.place(foot, z);
  // Has to follow the change of direction, because the mirroring is read from it: facing 1 or 3
  // gives an across scale of -1.
  setCharacterScale(1);
}

engine::TrackEntry* CharacterInfo::play(const Figure& figure, std::string_view animation) {
  if (!figure.skeleton) return nullptr;
  engine::TrackEntry* entry = figure.skeleton->setAnimation(0, animation, true);
  // Compares addresses, so callers must pass the member itself; a copy of front would get no
  // listener.
  if (&figure == &front) setTrackEventListener(entry);
  return entry;
}

engine::TrackEntry* CharacterInfo::playOnce(std::string_view animation, std::string_view after) {
  const Figure& shown = shownFigure();
  if (!shown.skeleton) return nullptr;
  openEyes();
  shown.skeleton->setAnimation(0, animation, false);
  // Queued behind the single run on the same track. The listener is set on this looping entry, not
  // on the one that plays once.
  engine::TrackEntry* entry = shown.skeleton->addAnimation(0, after, true);
  if (&shown == &front) setTrackEventListener(entry);
  return entry;
}

void CharacterInfo::setOpacity(std::uint8_t opacity) {
  front.setOpacity(opacity);
  back.setOpacity(opacity);
}

void CharacterInfo::setCharacterScale(float scale) {
  // Mirroring is a negative width, so every change of size has to come through here to keep it:
  // pressed and facing 3, the layer gets -1.1 across and 1.1 up.
  const float across = isMirrored() ? -scale : scale;
  if (front.layer) front.layer->setScale(across, scale);
  if (back.layer) back.layer->setScale(across, scale);
}

void CharacterInfo::showCharacterInfo(bool show) {
  if (front.layerInfo) front.layerInfo->setVisible(show);
  if (back.layerInfo) back.layerInfo->setVisible(show);
}

void CharacterInfo::drawCharacterInfo(const engine::Node* root) const {
  // Pets are smaller, and their plate counts from its middle.
  constexpr engine::Vec2 overPerson{80, 245};
  constexpr engine::Vec2 overPet{0, 130};
  // Levels count from 0 but are shown from 1, so an untrained character gets a 1 on the plate.
  drawNamePlate(root ? root->child(TAG_PLATE) : nullptr, getName(), upgradeLevel + 1,
                kind == KIND_PET ? overPet : overPerson);
}

// --- Touches ---

// Wide as a tile and two tiles high, around the tile they stand on. Who always stands there only answers
// where they are seen; the others may be on their way to the next tile.
bool CharacterInfo::touches() const {
  if (!shop) return false;
  const engine::Vec2 tile = shop->getTileXY(tileX, tileY);
  // Measured from the tile's point, the body reaches from half a TILE_WIDTH to one and a half
  // across, and from -1.5 to 2.5 TILE_HEIGHT in y.
  const engine::Rect body{tile.x + Shop::TILE_WIDTH / 2, tile.y - 3 * Shop::TILE_HEIGHT / 2, Shop::TILE_WIDTH,
                          4 * Shop::TILE_HEIGHT};
  const engine::Vec2 finger = shop->getScaledTouchPoint();
  if (!body.contains(finger)) return false;
  const engine::Node* figure = (front.isVisible() ? front : back).layer;
  const bool stays = kind == KIND_CHEF || kind == KIND_CASHIER;
  // The rectangle is enough for those who walk, and also for a chef or cashier whose figure isn't
  // built yet. Otherwise the finger must hit a painted spot, which is looked up in screen
  // coordinates, hence the conversion from the map's.
  return !stays || !figure || engine::isPaintedAt(*figure, shop->shopLayer()->toScreen(finger));
}

bool CharacterInfo::shopTouchBegan(const engine::Touch& touch) {
  if ((kind != KIND_CHEF && m_kelpmoor->option->serverTouch != 1) || !touches()) return false;
  m_press.begin(touch.position);
  setCharacterScale(PRESSED_SCALE);
  return true;
}

bool CharacterInfo::shopTouchMoved(const engine::Touch& touch) {
  if (!m_press) return false;
  // Once follow gives the press up, the figure returns to its normal size, and shopTouchEnded
  // clicks only if m_press still holds.
  if (!m_press.follow(touch.position)) setCharacterScale(1);
  return static_cast<bool>(m_press);
}

bool CharacterInfo::shopTouchEnded(const engine::Touch&) {
  if (!m_press) return false;
  // Ends the press before the click, so whatever characterClicked does finds the figure at its
  // normal size and no press pending.
  dropPress();
  characterClicked();
  return true;
}

void CharacterInfo::dropPress() {
  m_press.end();
  setCharacterScale(1);
}
