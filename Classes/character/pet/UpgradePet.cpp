/*
 * Shows a pet with a row for each thing it does for the restaurant, looked up by its id. The
 * overrides lend UpgradeAnimal the pet's name, its gift wait and its requests, and bringNow ends
 * that wait.
 */
#include "character/pet/UpgradePet.h"

#include <span>

#include "Kelpmoor.h"
#include "character/pet/PetInfo.h"
#include "character/pet/PetManager.h"
#include "common/Text.h"
#include "rules/Pets.h"

namespace {

// What a pet does for the restaurant, more of it with each level.
struct Ability {
  const char *korean, *english;
  int (*amount)(int level);
  const char* unit;

  // An amount of 5 with the unit % reads +5%; without a unit it reads +5.
  std::string at(int level) const { return "+" + std::to_string(amount(level)) + unit; }
};
constexpr Ability OF_PUPPY[] = {
    {"손님 팁", "Customer\ntips", rules::tipOfPuppy, "%"},
    {"저장고 슬롯", "Food storage\nslot no.", rules::storageSlotsOfPuppy, ""},
};
constexpr Ability OF_CAT[] = {
    {"요리양", "Food Qty.", rules::portionsOfCat, "%"},
    {"진열대 용량", "Food table\nQty.", rules::tableRoomOfCat, "%"},
};
constexpr Ability OF_RABBIT[] = {
    {"소셜 경험치", "Social\nExps.", rules::socialExpOfRabbit, "%"},
};
// By kind.
constexpr std::span<const Ability> ABILITIES[] = {OF_PUPPY, OF_CAT, OF_RABBIT};

}  // namespace

bool UpgradePet::init(PetInfo* pet) {
  // Set before read, because the overrides below go through it.
  m_pet = pet;
  const int level = pet->getUpgradeLevel();
  if (!read(level, pet->getTouchCnt())) return false;
  PetInfo::drawPortrait(pet->getId(), level, node("layerPet")->position(), root(), 2);
  int row = 0;
  // The id is the index, so the order of ABILITIES has to match the kinds. The text for level + 1
  // is made even at the highest level, but drawAbility then leaves it out.
  for (const Ability& ability : ABILITIES[pet->getId()])
    drawAbility(++row, tr(ability.korean, ability.english), ability.at(level), ability.at(level + 1));
  return true;
}

std::string UpgradePet::getName() const {
  return m_pet->getName();
}

std::string& UpgradePet::givenName() {
  return m_pet->name;
}

Request* UpgradePet::sendName() const {
  return m_kelpmoor->petManager->updatePet(*m_pet);
}

double UpgradePet::secondsLeft() const {
  return m_pet->getGiftWait();
}

Request* UpgradePet::payFor(int price) const {
  return m_kelpmoor->petManager->getFood(*m_pet, price);
}

void UpgradePet::bringNow() {
  m_pet->feed();
}
