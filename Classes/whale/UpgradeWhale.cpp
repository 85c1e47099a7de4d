/*
 * Fits the baby whale into the common animal screen. The overrides pass names, waiting time and
 * payment on to the whale or to the pet manager, so the screen keeps no state besides the whale
 * itself.
 */
#include "whale/UpgradeWhale.h"

#include "Kelpmoor.h"
#include "character/pet/PetManager.h"
#include "common/Text.h"
#include "whale/Whale.h"

namespace {

std::string couponChance(int level) {
  return std::to_string(rules::couponChanceOfWhale(level)) + "%";
}

}  // namespace

bool UpgradeWhale::init(Whale* baby) {
  m_whale = baby;
  const int level = baby->getWhaleLevel();
  if (!read(level, baby->getTouchCnt())) return false;
  Whale::drawPortrait(baby->whaleId, node("layerPet")->position() + engine::Vec2{0, 80}, root(), 1.8F);
  // Sets the chance at the present level beside that of the next one.
  drawAbility(1, tr("요리의 달인\n쿠폰", "Cooking\nMastery\nCoupon"), couponChance(level),
              couponChance(level + 1));
  return true;
}

std::string UpgradeWhale::getName() const {
  return m_whale->getName();
}

// Gives out the whale's own field, so writing to it renames the whale; getName falls back to the
// usual name while it is empty.
std::string& UpgradeWhale::givenName() {
  return m_whale->name;
}

Request* UpgradeWhale::sendName() const {
  return m_kelpmoor->petManager->updateWhale(*m_whale);
}

double UpgradeWhale::secondsLeft() const {
  return m_whale->secondsLeft();
}

Request* UpgradeWhale::payFor(int price) const {
  return m_kelpmoor->petManager->getWhaleFood(*m_whale, price);
}

void UpgradeWhale::bringNow() {
  m_whale->hurry();
}
