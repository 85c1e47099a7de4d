#include "cafe/CafeOpening.h"
#include "cafe/Stair.h"
#include "cafe/StairUpgrade.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "tests/play/screens/Screens.h"

namespace {

const Screens CAFE(Screens::RESTAURANT,
                   {
                       {"StairUpgrade", [] { openPopup<StairUpgrade>(ownFloor()->thing<Stair>()); }},
                       {"CafeOpening", [] { openPopup<CafeOpening>(); }},
                   });

}  // namespace
