/*
 * Lets the player pick a dish for one place of the food bank and confirm the gift. Two tabs switch
 * the list between the floors' FoodChoice objects, which the bank holds. A tapped dish opens a
 * popup with the portions it takes and the exp it brings, and its confirm button goes on to
 * loadFood.
 */
#include "foodBank/FoodBankFoodList.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "cookbook/FoodInfo.h"
#include "foodBank/FoodBank.h"
#include "rules/FoodBank.h"
#include "shop/Restaurant.h"

bool FoodBankFoodList::init(FoodBank* bank, int place, engine::Callback<const FoodInfo*> chosen) {
  constexpr int first = 0;
  m_bank = bank;
  m_place = place;
  if (!FoodPicker::init(bank->getFoods(first), rules::DONATION_PLACES[place].portions, chosen)) return false;
  const std::vector floors{button("btnFloor1"), button("btnFloor2")};
  for (engine::Button* floor : floors) floor->setVisible(true);
  m_tabs = engine::make<Tabs>(floors, engine::Callback<int>(this, &FoodBankFoodList::floorPressed));
  m_tabs->choose(first);
  return true;
}

void FoodBankFoodList::floorPressed(int floor) {
  // The bank is held weakly, so a press after it is gone does nothing.
  if (!m_bank) return;
  // Tested before tab and list change, so both stay on the old floor when the pressed one is not
  // open yet.
  if (!ownFloor(floor)) return tell(tr("2층을 오픈해야 합니다.", "You need to open the dessert cafe."));
  m_kelpmoor->qtUtil->playEffect("foodBankList");
  m_tabs->choose(floor);
  list(m_bank->getFoods(floor));
}

void FoodBankFoodList::ask(const FoodInfo* recipe) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopupOver<FoodBankDonatePopup>(this, recipe, m_place,
                                     engine::Callback<>(this, &FoodBankFoodList::loadFood));
}

// --- The dish ---

bool FoodBankDonatePopup::init(const FoodInfo* food, int place, engine::Callback<> confirmed) {
  if (!read("ccb/foodBank/foodBankDonate.ccbi",
            engine::Bindings().selector("confirmClicked", this, &FoodBankDonatePopup::confirmClicked)))
    return false;
  m_confirmed = confirmed;
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  food->drawFood(0, 0, node("layerFood"), 255, 0.6F, true);
  sprite("sprPlace")->setPicture("foodBank/foodbank_place_" + std::to_string(place) + ".png");
  const auto exp = static_cast<double>(rules::expOfDonation(place, food->getPrice()));
  engine::Node* numbers = node("layerNumber");
  // The same exp is drawn twice, because a donation pays it once to the food bank and once to the
  // player.
  graphics.drawNumber(NumberType::LARGE_YELLOW, engine::Align::Left, 414, 240, exp, numbers);
  graphics.drawNumber(NumberType::LARGE_YELLOW, engine::Align::Left, 640, 240, exp, numbers);
  graphics.drawNumber(NumberType::LARGE_BLUE, engine::Align::Center, 540, 360,
                      rules::DONATION_PLACES[place].portions, numbers);
  return true;
}

void FoodBankDonatePopup::confirmClicked() {
  // The popup is closed first, so that whatever the callback opens or changes comes after it.
  closeClicked();
  m_confirmed();
}
