/*
 * Walks a stray along the street from one edge of the map towards the other, with stops at which a
 * balloon invites a tap. Init sets up a visit; process hides the stray until its time has come and
 * its delay is over, then switches between walking and standing. Feeding sets m_isFed, which keeps
 * it in sight although the wait for the next one has just begun. Once it is off the map, walk
 * calls Init again.
 */
#include "character/pet/StreetPetInfo.h"

#include <algorithm>
#include <cmath>

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "character/pet/PetManager.h"
#include "common/QtUtil.h"
#include "network/Request.h"
#include "rules/Pets.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

namespace {

constexpr int SHORTEST_WALK = 100;  // frames
constexpr int LONGEST_WALK = 200;
constexpr int STOP = 100;
constexpr int WAY_HOME = 1200;  // longer than the street
constexpr int BEYOND_MAP = 50;
constexpr float EFFECT_HEIGHT = 50;

}  // namespace

StreetPetInfo::StreetPetInfo(Shop* world) {
  shop = world;
}

int StreetPetInfo::getWait() {
  const double passed = m_kelpmoor->userManager->getServerTimeSecs() - player().strayTime;
  // Rounding the passed time down keeps 0 from coming early: of 100 seconds, 99.5 passed still
  // leave 1.
  return static_cast<int>(std::max(static_cast<double>(rules::STRAY_SECONDS) - std::floor(passed), 0.0));
}

void StreetPetInfo::Init() {
  // A reference, so a kind out of range is replaced in the player's data as well.
  int& expected = player().petId;
  if (expected < 0 || expected >= rules::PET_KINDS) expected = QtUtil::MakeRand(0, rules::PET_KINDS - 1);
  removeFigures();
  setId(expected);
  makeFigures(true);

  setRandomVelocity();
  m_delay = QtUtil::MakeRand(SHORTEST_WALK, LONGEST_WALK);
  const bool fromRight = QtUtil::MakeRand(0, 1) == 1;
  direction = fromRight ? 0 : 3;
  m_lane = QtUtil::MakeRand(0, LANES - 1);
  m_sortIndex = Z_STREET + m_lane;
  place = {fromRight ? static_cast<float>(Kelpmoor::SHOP_WIDTH) : 0, FIRST_LANE + static_cast<float>(m_lane)};
  m_wait = QtUtil::MakeRand(SHORTEST_WALK, LONGEST_WALK);
  m_isFed = false;
  m_isWalking = true;
}

void StreetPetInfo::process() {
  if (!front.node) return;
  if (!m_isFed && getWait() > 0) return hide();
  if (m_delay > 0) {
    --m_delay;
    return hide();
  }
  if (m_isWalking) return walk();
  drawPet(false);
  if (m_wait-- > 0) return;
  showBalloon(false);
  m_wait = QtUtil::MakeRand(SHORTEST_WALK, LONGEST_WALK);
  m_isWalking = true;
}

void StreetPetInfo::walk() {
  walkStreet(m_stride);
  // Init has already set up the next visit, so nothing more may be done for this one.
  if (place.x <= -BEYOND_MAP || place.x >= X_RIGHT + BEYOND_MAP) return Init();
  drawPet(true);
  if (m_wait-- > 0) return;
  showBalloon(true);
  m_wait = STOP;
  m_isWalking = false;
}

// --- Feeding it ---

void StreetPetInfo::balloonClicked() {
  if (shop->restaurant->isBusy() || m_kelpmoor->isSpinnerEnabled()) return;
  showBalloon(false);
  playEffect();
  // Always whole hundreds: a draw of 7 gives 700. It is kept because the answer hands out the sum
  // that was sent.
  m_gold = 100 * QtUtil::MakeRand(rules::LEAST_STRAY_GOLD, rules::MOST_STRAY_GOLD);
  askServer(m_kelpmoor->petManager->touchStreetPet(id, m_gold), this,
            &StreetPetInfo::onTouchStreetPetCompleted);
}

// Fed once, it goes on its way.
void StreetPetInfo::onTouchStreetPetCompleted() {
  m_isFed = m_isWalking = true;
  // Keeps walk from stopping and showing the balloon again during this visit.
  m_wait = WAY_HOME;
  give(shop, {{.good = rules::GOLD, .count = m_gold}, {.good = rules::EXP, .count = rules::STRAY_EXP}},
       {.place = engine::Vec2{place.x, Kelpmoor::SHOP_HEIGHT - place.y + EFFECT_HEIGHT}});
  player().strayTime = m_kelpmoor->userManager->getServerTimeSecs();
  // Takes effect at the next Init. Until then id stays the kind that was fed, which the count
  // below needs.
  player().petId = m_kelpmoor->petManager->nextStreetPet();
  count(Action::PET_STREET_PET, {.pet = id});
}
