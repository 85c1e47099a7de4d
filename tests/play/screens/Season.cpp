/*
 * Opens the windows of the season and those for skins. The season's lines write progress straight
 * into the challenge manager before the window is made, while the skin lines need a piece of
 * furniture, either the shop's first oven or a pet house made for the purpose.
 */
#include "Kelpmoor.h"
#include "challenge/Challenge.h"
#include "challenge/ChallengeHelp.h"
#include "challenge/ChallengeManager.h"
#include "challenge/SkinHelp.h"
#include "challenge/SkinPopup.h"
#include "challenge/SkinShop.h"
#include "deco/OvenDeco.h"
#include "deco/PetHouse.h"
#include "shop/MyShop.h"
#include "tests/play/screens/Screens.h"

namespace {

ChallengeManager& season() {
  return *m_kelpmoor->challengeManager;
}

// Halfway through: something of each kind is reached, claimed or still to come.
void makeProgress() {
  season().myPoint = 260;
  // The count is taken from the mission's own goal, so it is reached exactly, whatever that goal
  // is. At least three missions and one reward have to be there.
  season().missions[0]->myCnt = season().missions[0]->cnt;
  season().missions[1]->reward = 1;
  // The start is counted back from the end of the season, so this mission begins just 1000 before
  // it and is still to come until then.
  season().missions[2]->sTime = season().eTime - 1000;
  season().rewards[0]->reward = 1;
}

void openRewards() {
  makeProgress();
  // This has to be set before the window is made. It isn't taken back, so the plain Challenge line
  // stands before this one.
  season().premium = 1;
  auto* screen = openPopup<Challenge>();
  screen->InitCategory(Challenge::REWARDS);
}

engine::Ref<PetHouse> house() {
  // The house is handed out as a Ref, since a bare pointer would not keep it alive once this
  // function returns.
  engine::Ref<PetHouse> house = engine::make<PetHouse>(0, PET_HOUSE, 0);
  house->Init(m_kelpmoor->myShop);
  return house;
}

OvenDeco* oven() {
  return m_kelpmoor->myShop->ovenList[0];
}

const Screens SEASON(Screens::RESTAURANT, {
                                              {"Challenge",
                                               [] {
                                                 makeProgress();
                                                 openPopup<Challenge>();
                                               }},
                                              {"Challenge, rewards", openRewards},
                                              {"ChallengeHelp", [] { openPopup<ChallengeHelp>(); }},
                                              {"SkinPopup", [] { oven()->itemClicked(); }},
                                              {"SkinShop", [] { openPopup<SkinShop>(oven()); }},
                                              {"SkinShop, pet house", [] { openPopup<SkinShop>(house()); }},
                                              {"SkinHelp", [] { openPopup<SkinHelp>(); }},
                                          });

}  // namespace
