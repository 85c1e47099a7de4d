/*
 * Registers entries for the saved layouts of a floor: the list as it stands, the list with three
 * layouts, and a locked slot. The middle entry writes into the player's record, which keeps these
 * values afterwards.
 */
#include "Kelpmoor.h"
#include "deco/DecoSlotLock.h"
#include "deco/DecoStorage.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

const Screens LAYOUTS(Screens::RESTAURANT, {
                                               {"DecoStorage", [] { openPopup<DecoStorage>(); }},
                                               {"DecoStorage, three layouts",
                                                [] {
                                                  player().storageCnt[0] = 2;
                                                  player().savedStorageIndex[0] = 1;
                                                  // Read the three lists by column, one column per
                                                  // layout: the second has background 3, wall 2 and
                                                  // floor 1, and it is the one that index 1 above
                                                  // selects.
                                                  player().bgId = {0, 3, 5};
                                                  player().wallId[0] = {0, 2, 3};
                                                  player().floorId[0] = {0, 1, 4};
                                                  openPopup<DecoStorage>();
                                                }},
                                               {"DecoSlotLock", [] { openPopup<DecoSlotLock>(0); }},
                                           });

}  // namespace
