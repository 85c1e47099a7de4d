/*
 * Adds the windows about parts for the pantry and the shelf to the restaurant's list, through the
 * constructor of one static object. Lambdas without captures serve as the openers.
 */
#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "foodStore/StoreParts.h"
#include "pantry/PantryParts.h"
#include "parts/BuyParts.h"
#include "parts/PartsPopup.h"
#include "tests/play/screens/Screens.h"

namespace {

void openPantryParts(int owned) {
  // The stock is set before the popup is made. The count stays afterwards, as nothing here puts
  // the old one back.
  m_kelpmoor->cafeManager->pantryItem.fill(owned);
  openPopup<BuyParts>(pantryParts(), 1, engine::Callback<>());
}

const Screens PARTS(
    Screens::RESTAURANT,
    {
        {"PartsPopup",
         [] { openPopup<PartsPopup>(pantryParts(), missingForPantry(500), engine::Callback<>()); }},
        {"PartsPopup, shelf",
         [] { openPopup<PartsPopup>(storeParts(), missingForShelf(0, 5), engine::Callback<>()); }},
        {"BuyParts", [] { openPantryParts(0); }},
        {"BuyParts, all there", [] { openPantryParts(500); }},
        {"BuyPartsCompleted", [] { openPopup<BuyPartsCompleted>(storeParts(), 2); }},
    });

}  // namespace
