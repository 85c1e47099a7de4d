/*
 * Builds the visited restaurant from what FriendManager holds and keeps it running. The
 * constructor makes the restaurant; init reads its state, registers it as m_kelpmoor->friendShop,
 * makes the acts and the bar, draws the world and finally sees to the second floor. Frame updates
 * begin only at the end of that, at once or after the server's answer. From then on update drives
 * both floors, the piles, the popups and the counters, while keys and counter questions go on to
 * the bar.
 */
#include "social/FriendShop.h"

#include "Kelpmoor.h"
#include "cafe/Cafe.h"
#include "cafe/FriendCafeManager.h"
#include "cafe/Stair.h"
#include "challenge/ChallengeManager.h"
#include "character/manager/ManagerInfo.h"
#include "character/server/ServerInfo.h"
#include "deco/CashierDeco.h"
#include "deco/DecoInfo.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "engine/skeleton/Skeleton.h"
#include "event/EventManager2.h"
#include "event/Today.h"
#include "network/Request.h"
#include "shop/Feature.h"
#include "shop/MapThing.h"
#include "shop/MyShop.h"
#include "shop/Restaurant.h"
#include "shop/ShopLayer.h"
#include "social/FriendActs.h"
#include "social/FriendBar.h"
#include "social/FriendManager.h"
#include "social/Visit.h"
#include "treasure/Treasure.h"
#include "whale/Whale.h"

namespace {

// Read in this order by readState; the first that can't be read ends it, and scene() then returns
// null.
constexpr ShopText TEXTS[] = {DECO_INFO,           FOOD_INFO,   FOOD_BASE_INFO, COOKING_INFO,
                              SOCIAL_COOKING_INFO, SERVER_INFO, CHEF_INFO,      CASHIER_INFO,
                              UPGRADE_INFO,        PET_INFO,    WHALE_INFO};

// What somebody works at can always be tapped, and other furniture only if the player likes that.
bool isWorkplace(const ItemInfo& item) {
  return item.kind == OVEN || item.kind == CASHIER || item.kind == PET_HOUSE;
}

}  // namespace

FriendShop::FriendShop() {
  const FriendManager& friends = *m_kelpmoor->friendManager;
  // Made in the constructor, because init already works through the restaurant.
  engine::make<Restaurant>(friends.friendInfo, friends.cookBookInfoManager, false)->setFloor(0, this);
}

FriendShop::~FriendShop() = default;

engine::Scene* FriendShop::scene() {
  auto* scene = engine::create<engine::Scene>();
  auto* shop = engine::create<FriendShop>();
  if (!shop) return nullptr;
  scene->addChild(shop);
  return scene;
}

// Looked up anew on each call, so FriendManager must hold a friendInfo for as long as the shop is
// used.
FriendInfo& FriendShop::owner() const {
  return *m_kelpmoor->friendManager->friendInfo;
}

// --- Building it ---

bool FriendShop::init() {
  if (!Shop::init()) return false;
  setName("friendShop");
  addMap();
  restaurant->charFront = ownRestaurant()->charFront;
  restaurant->charBack = ownRestaurant()->charBack;
  // Has to succeed before the shop is registered below: FriendShopLoading takes a set friendShop
  // as the sign that the visit has begun.
  if (!readState()) return false;
  // From now on it is the restaurant in front.
  m_kelpmoor->friendShop = this;
  listen({.mode = engine::Touches::All});
  listenToKeys(true);
  // Both must exist before updates start, as update uses the bar in each frame.
  acts = engine::make<FriendActs>(this);
  bar = engine::make<FriendBar>(this);
  drawWorld();
  acts->draw();
  // Comes last, since without an upgraded stair it starts the updates right away.
  getCafeInfo();
  return true;
}

bool FriendShop::readState() {
  // Features that have an open hook get the shop before any of its texts is read.
  for (const Feature* feature : features())
    if (feature->open) feature->open(this);
  const FriendManager& friends = *m_kelpmoor->friendManager;
  for (const ShopText text : TEXTS) {
    if (!readText(text, friends.texts[text])) return false;
  }
  return engine::make<ChallengeManager>()->skinInfoToObj(this, friends.skinInfo);
}

void FriendShop::drawWorld() {
  drawBackground();
  resetShopPos();
  resetMap();
  showDiningRoom(m_kelpmoor->myShop->map()->scaleX());  // as near as the player looks at their own
  drawShop();
  for (const auto& thing : things) thing->draw();
  InitPile();
  checkPath();
  InitChars();
  playBackground();
  startSnow();
}

void FriendShop::InitPile() {
  // Three conditions must hold together: the owner is a friend, their treasure is exactly 1, and
  // social acts are still available. A stranger's restaurant therefore shows no pile.
  if (owner().isFriend() && owner().treasure == 1 && owner().isSocialActAvailable()) InitTreasure(1);
}

void FriendShop::getCafeInfo() {
  // At level 0 there is no second floor to ask for, so the first one comes to life without a
  // request.
  if (thing<Stair>()->upgradeLevel == 0) return startUpdate();
  askServer(m_kelpmoor->friendCafeManager->getFriendCafeInfo(), this, &FriendShop::onGetCafeInfoCompleted,
            Wait::ASKING);
}

// Without an answer there is still the first floor.
void FriendShop::onGetCafeInfoCompleted(const Request& answered) {
  // A refusal is told to the player and the visit goes on with one floor. A granted answer that
  // opens the cafe brings the stair and its button up to date first. If the cafe doesn't open, the
  // method returns before startUpdate.
  if (!answered.isGranted()) {
    answered.tellFailure();
  } else if (Cafe::open(this)) {
    thing<Stair>()->draw();
    bar->setStairBtn();
  } else {
    return;
  }
  startUpdate();
}

// --- Its life ---

void FriendShop::update(float) {
  // Nothing is processed any more once the game is closing.
  if (m_kelpmoor->m_bExit) return;
  m_kelpmoor->eventManager2->today->process();
  processShop();
  for (const auto& pile : treasureList) pile->process();
  // The second floor exists only after Cafe::open has succeeded, so it may be null on any frame.
  if (Shop* above = cafe()) above->processShop();
  m_kelpmoor->processPopups();
  // After everything else, so that counters changed in this frame are drawn in the same one.
  bar->drawChangedCounters();
}

void FriendShop::keyReleased(int code) {
  // The key is ignored while the spinner is on, so that nobody leaves in the middle of a request.
  if (code != engine::KEY_BACK || m_kelpmoor->isSpinnerEnabled()) return;
  QtLayer* top = m_kelpmoor->backKeyObject();
  // The topmost layer takes the key if it is running; only without one does it end the visit.
  if (top && top->isRunning()) {
    top->backKeyClicked();
  } else {
    bar->leave();
  }
}

void FriendShop::counterChanged(rules::Good good) {
  bar->counterChanged(good);
}

engine::Vec2 FriendShop::counterPosition(Counter counter) const {
  return bar->positionOf(counter);
}

engine::Vec2 FriendShop::flightTarget(Counter counter) const {
  return bar->flightTarget(counter);
}

// --- Touches ---

bool FriendShop::admits(const IMapTouch& thing) const {
  // Things around the restaurant are decided here alone: whales, pets outside and the club
  // building can be tapped, other map things can't.
  if (const auto* around = dynamic_cast<const MapThing*>(&thing)) {
    return around->touchOrder == TouchOrder::WHALES || around->touchOrder == TouchOrder::PETS_OUTSIDE ||
           around->touchOrder == TouchOrder::CLUB_BUILDING;
  }
  const auto* item = dynamic_cast<const ItemInfo*>(&thing);
  // What is not furniture either is admitted. An oven passes whatever the setting, while an item
  // of a kind isWorkplace doesn't name needs canTapFurniture.
  return !item || isWorkplace(*item) || canTapFurniture(*restaurant);
}

void FriendShop::deleteCharacterInfo() {
  ShopScene::deleteCharacterInfo();
  // Only the floor that getShop returns is gone through. The manager and the baby whale may be
  // absent, unlike the partner of each pet house, oven and cashier counter.
  const Shop& floor = *getShop();
  for (const auto& server : floor.serverList) server->showCharacterInfo(false);
  for (const auto& house : floor.petHouseList) house->pet->showCharacterInfo(false);
  for (const auto& oven : floor.ovenList) oven->chef->showCharacterInfo(false);
  for (const auto& counter : floor.cashierList) counter->cashier->showCharacterInfo(false);
  if (floor.manager) floor.manager->showCharacterInfo(false);
  if (Whale* baby = Whale::of(this, rules::BABY_WHALE)) baby->showCharacterInfo(false);
}
