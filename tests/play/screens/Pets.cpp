/*
 * Opens the windows for a house pet and for a stray, with times counted back from the server's
 * clock. Each opener writes the state first and then makes the popup.
 */
#include "rules/Pets.h"
#include "character/pet/GetStreetPet.h"
#include "character/pet/UpgradePet.h"
#include "deco/PetHouse.h"
#include "shop/MyShop.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

const UserManager& users() {
  return *m_kelpmoor->userManager;
}

// Of a pet that has just given something, for the last time at that number.
template <int kind, int touches>
void openPet() {
  // The kind and the touches are template arguments, so openPet<rules::PUPPY, 7> is a plain
  // function that fits the pointer in Screens::Screen. The house is made for this alone, and the
  // pet can be set only once Init has run.
  const auto house = engine::make<PetHouse>(0, PET_HOUSE, kind);
  house->Init(m_kelpmoor->myShop);
  house->pet->setTouchCnt(touches);
  house->pet->lastTouchTime = users().getServerTimeSecs();
  openPopup<UpgradePet>(house->pet);
}

void openStray(double waited) {
  users().userInfo->petId = rules::CAT;
  // With 100 the stray came 100 seconds ago, and with STRAY_SECONDS the wait is exactly over.
  users().userInfo->strayTime = users().getServerTimeSecs() - waited;
  openPopup<GetStreetPet>();
}

const Screens PETS(Screens::RESTAURANT, {
                                            {"UpgradePet", openPet<rules::PUPPY, 7>},
                                            {"UpgradePet, rabbit", openPet<rules::RABBIT, 1>},
                                            {"UpgradePet, highest level", openPet<rules::CAT, 80>},
                                            {"GetStreetPet", [] { openStray(100); }},
                                            {"GetStreetPet, there", [] { openStray(rules::STRAY_SECONDS); }},
                                        });

}  // namespace
