/*
 * Puts the clubhouse on the map and handles its repair, skin, sign and taps. A new level or skin
 * goes through drawShop, which replaces the picture and then has drawSign add the sign as its
 * child. process notices when the owner joins or leaves a club and redraws the sign alone. Until
 * the repair is done, the player's own house also has a hammer balloon. What a tap does depends on
 * the level and on whose restaurant it is.
 */
#include "franchiseShop/FranchiseShop.h"

#include <cmath>
#include <iterator>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "franchise/FrInfo.h"
#include "franchise/OpenClub.h"
#include "franchiseShop/FrShopPopup.h"
#include "franchiseShop/ShopUpgrade.h"
#include "rules/Clubs.h"
#include "rules/Skins.h"
#include "rules/Upgrades.h"
#include "shop/CatalogueRecords.h"
#include "shop/MapPieces.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/ShopInfoManager.h"
#include "shop/ShopLayer.h"
#include "shop/StatusBar.h"
#include "social/FriendInfo.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

namespace {

constexpr int Z_BUILDING = 933;
constexpr float SCALE = 1.49F;
// Both scales are absolute: 1.1 times 1.49 makes about 1.64.
constexpr float PRESSED = 1.1F * SCALE;

// How far each skin's picture stands from the building's place, and where the sign does.
constexpr struct {
  engine::Vec2 picture, sign;
} PLACES[] = {
    {{0, 72}, {-66, 114}}, {{-14, 95}, {-61, 119}}, {{-3, 91}, {-33, 108}},
    {{2, 80}, {-59, 114}}, {{12, 83}, {-70, 112}},  {{9, 83}, {-62, 126}},
};
// skin() checks its range against PLACES, while getSp looks into CLUB_SKINS. Equal lengths make
// the one check do for both.
static_assert(std::size(PLACES) == std::size(rules::CLUB_SKINS));

engine::Vec2 placeOf(int skin) {
  constexpr engine::Vec2 place{340, 783};
  // For skin 0 this is (340, 783 + 72) times 1.49, or (506.6, 1273.95), cut to (506, 1273).
  const engine::Vec2 middle = (place + PLACES[skin].picture) * SCALE;
  return {std::trunc(middle.x), std::trunc(middle.y)};
}

}  // namespace

FranchiseShop::FranchiseShop(Shop* firstFloor)
    : MapThing(FrameOrder::CLUB_BUILDING, TouchOrder::CLUB_BUILDING), m_shop(firstFloor) {}

// --- Its repair ---

UpgradeItem FranchiseShop::getUpgradeItem() const {
  return {rules::UPGRADE_FRANCHISE_SHOP, 0};
}

const UpgradeInfo* FranchiseShop::getLevelInfo(int level) const {
  const std::vector<UpgradeInfo>& levels = m_kelpmoor->shopInfoManager->franchiseLevels();
  // Level 0 is the broken house and has no info, and neither has a level past the end of the list.
  // Callers get null for both.
  return level > 0 && level < std::ssize(levels) ? &levels[level] : nullptr;
}

std::string FranchiseShop::getUpgradeName() const {
  return tr("프랜차이즈 상점 수리를", "repairing the franchise shop");
}

int FranchiseShop::getSp(int floor) const {
  // Counted on floor 0 alone, so that a sum over the floors holds it once. A broken house gives
  // nothing, whatever its skin.
  return floor == 0 && upgradeLevel > 0 ? rules::CLUB_SKINS[skin()].reputation : 0;
}

void FranchiseShop::setUpgrade(int delay) {
  // The base class goes first, since the picture and the rewards below go by upgradeLevel.
  Upgradable::setUpgrade(delay);
  m_kelpmoor->qtUtil->playEffect("twinkle");
  drawShop();
  // Has to be hidden here, because process no longer touches the balloon once the house is
  // repaired.
  if (m_balloon) m_balloon->setVisible(false);
  give(m_shop, {{rules::EXP, getLevelInfo(upgradeLevel)->exp}, {rules::REPUTATION, getSp(0)}},
       {.place = placeOf(skin()), .delay = delay});
}

// --- On the map ---

int FranchiseShop::skin() const {
  const int worn = m_shop->restaurant->owner->frShop;
  // A number outside the table, such as -1 or 6, falls back to the basic skin, which keeps the
  // lookups by skin in range.
  return worn >= 0 && worn < std::ssize(PLACES) ? worn : 0;
}

bool FranchiseShop::isClubhouse() const {
  if (upgradeLevel == 0) return false;
  // The player's club is in their own records, a friend's in their FriendInfo. An owner of another
  // kind has no club here, as the cast gives null.
  if (m_shop->restaurant->isOwn) return m_kelpmoor->userManager->frInfo->frId > 0;
  const auto* owner = dynamic_cast<const FriendInfo*>(m_shop->restaurant->owner.get());
  return owner && owner->frId > 0;
}

engine::Vec2 FranchiseShop::getScreenPlace() const {
  const engine::Vec2 place = placeOf(skin());
  return m_shop->getScreenPos(static_cast<int>(place.x), static_cast<int>(place.y));
}

std::string FranchiseShop::getPicture(int level) const {
  // Level 0 gives franchise_0.png for all skins; a repaired house with skin 2 gives
  // franchise_3.png.
  return "franchise/franchise_" + std::to_string(level == 0 ? 0 : skin() + 1) + ".png";
}

void FranchiseShop::draw() {
  drawShop();
  // Only the player's own house can be repaired, so a friend's gets no balloon, and m_balloon
  // stays null there.
  if (m_shop->restaurant->isOwn) createBalloon();
}

void FranchiseShop::createBalloon() {
  m_balloon = engine::create<MapBalloon>(engine::Callback<>(this, &FranchiseShop::shopClicked), "btnClub");
  if (!m_balloon) return;
  m_balloon->setPosition(placeOf(skin()));
  m_balloon->showIcon("ui/00COM/hammer.png");
  // Hidden until process has looked at the player's level.
  m_balloon->setVisible(false);
  m_shop->shopLayer()->addChild(m_balloon, Z_BUILDING);
}

void FranchiseShop::drawShop() {
  // The old picture takes its sign with it, so drawSign starts afresh on the new one.
  if (m_building) m_building->removeFromParent();
  m_building = engine::create<engine::Sprite>(outdoors(getPicture(upgradeLevel)));
  if (!m_building) return;
  m_building->setPosition(placeOf(skin()));
  m_building->setScale(SCALE);
  m_shop->shopLayer()->addChild(m_building, Z_BUILDING);
  drawSign();
}

void FranchiseShop::drawSign() {
  // Stored before the early returns, or process would see a difference and call this again each
  // time.
  m_showsClub = isClubhouse();
  // The button belongs to the player's club, so a friend's house must leave it alone. It is set
  // before the check for the building, as it doesn't depend on the picture.
  engine::Node* sales = m_shop->restaurant->isOwn && statusBar() ? statusBar()->find("layerWar") : nullptr;
  if (sales) sales->setVisible(m_showsClub);
  if (!m_building) return;
  m_building->removeAllChildren();
  if (!m_showsClub) return;
  const std::string picture = "franchise/franchise_" + std::to_string(skin() + 1) + "_1.png";
  auto* sign = engine::create<engine::Sprite>(outdoors(picture));
  if (!sign) return;
  sign->setName("sprClubSign");
  const engine::Size size = m_building->size();
  // Both offsets in PLACES count from the same point, so their difference leads from the picture's
  // middle to the sign. For skin 0 that is (-66, 114) - (0, 72) = (-66, 42). They stay unscaled
  // here, because the building scales its children.
  sign->setPosition(engine::Vec2{std::trunc(size.width / 2), std::trunc(size.height / 2)} -
                    PLACES[skin()].picture + PLACES[skin()].sign);
  m_building->addChild(sign);
}

// The player may join a club or leave it anywhere, also during a visit: the house looks itself.
void FranchiseShop::process() {
  if (m_showsClub != isClubhouse()) drawSign();
  if (!m_balloon || upgradeLevel > 0) return;
  // A repair under way keeps its balloon, and so its timer, whatever the level.
  m_balloon->setVisible(upgrading || player().level >= rules::CLUB_FROM_LEVEL);
  if (upgrading) processUpgrade(m_balloon->timer());
}

void FranchiseShop::shopClicked() {
  const bool isOwn = m_shop->restaurant->isOwn;
  // A tap at home is dropped while the restaurant is busy, and one on a visit unless the owner's
  // house shows a club.
  if (isOwn ? m_shop->restaurant->isBusy() : !isClubhouse()) return;
  if (isOwn && upgradeLevel > 0) {
    openPopup<FrShopPopup>(this);
    return;
  }
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // On a visit this opens the friend's club; the repair below is for the owner alone.
  if (!isOwn) return openClub();
  const int level = player().level;
  // A running repair can be opened whatever the level; the level counts only for starting one.
  if (upgrading || level >= rules::CLUB_FROM_LEVEL) {
    popupUpgrade();
  } else {
    tell(tr(
        "프랜차이즈 상점을 수리하려면\n매장 레벨이 {} 이상이어야 합니다.\n현재 매장 레벨은 {}입니다.",
        "Your shop level must be at least {}\nto repair the franchise shop.\nYour current shop level is {}.",
        rules::CLUB_FROM_LEVEL, level));
  }
}

void FranchiseShop::popupUpgrade() {
  openPopup<ShopUpgrade>(this);
}

// --- Touches ---

bool FranchiseShop::shopTouchBegan(const engine::Touch& touch) {
  // A touch outside the house never reaches press.
  return touches() && press(touch);
}

bool FranchiseShop::touches() const {
  if (!m_building || (m_shop->restaurant->isOwn && m_shop->restaurant->isBusy())) return false;
  // The picture stands larger on the map than it is, and around the house there is much air.
  const engine::Size size = m_building->size();
  // The area is shifted and cut on purpose. A picture of 100 x 80 at (500, 600) gives a corner of
  // (440, 560) and a size of 90 x 60, so x runs from 440 to 530 and y from 560 to 620.
  const engine::Vec2 corner = m_building->position() - engine::Vec2{size.width / 2 + 10, size.height / 2};
  const engine::Rect house{corner.x, corner.y, size.width - 10, size.height - 20};
  return house.contains(m_shop->getScaledTouchPoint());
}

void FranchiseShop::showPress(bool on) {
  if (m_building) m_building->setScale(on ? PRESSED : SCALE);
}
