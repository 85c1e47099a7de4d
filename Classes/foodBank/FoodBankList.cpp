/*
 * Shows the food bank's level with its list of places, and carries a donation from the tap to the
 * reward. The steps share m_donation: donateClicked starts it with the place, donateFood adds the
 * dish and what it earns and sends it, and donateFoodCompleted pays out from the same record. It
 * must therefore stay unchanged until the answer is there.
 */
#include "foodBank/FoodBankList.h"

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "cookbook/FoodInfo.h"
#include "foodBank/FoodBank.h"
#include "foodBank/FoodBankFoodList.h"
#include "foodBank/FoodBankItem.h"
#include "network/Request.h"
#include "rules/FoodBank.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/Rewards.h"
#include "user/UserManager.h"

bool FoodBankList::init(FoodBank* bank) {
  if (!read("ccb/foodBank/foodBank.ccbi",
            scrollBindings().selector("infoClicked", this, &FoodBankList::infoClicked)))
    return false;
  m_bank = bank;
  drawLevel();
  addList();
  reloadList({});
  return true;
}

void FoodBankList::drawLevel() {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* numbers = node("layerLevel");
  numbers->removeAllChildren();
  graphics.drawNumber(NumberType::YELLOW, engine::Align::Center, 0, 0, player().foodBankLevel + 1, numbers);
  const auto needed = static_cast<float>(m_kelpmoor->userManager->getNextFoodBankExp());
  // Both numbers are floats before the division, which would otherwise cut the share to a whole
  // number: 30 of 120 exp gives 0.25.
  graphics.setGauge(sprite("sprExpGauge"), static_cast<float>(player().foodBankExp) / needed);
  graphics.drawNumber(NumberType::WHITE, engine::Align::Center, 150, 0, player().foodBankExp, numbers);
}

void FoodBankList::infoClicked() {
  m_kelpmoor->qtUtil->openFoodBankHelp();
}

// --- The places ---

int FoodBankList::cellCount(engine::ListView*) {
  return rules::FOOD_BANK_PLACES;
}

engine::Size FoodBankList::cellSize(engine::ListView*, int) {
  return FoodBankItem::SIZE;
}

engine::ListCell* FoodBankList::cellAt(engine::ListView* list, int index) {
  auto* cell = static_cast<FoodBankItem*>(list->takeFreeCell());
  if (!cell) cell = engine::make<FoodBankItem>();
  cell->drawFoodBankItem(this, m_bank, index);
  return cell;
}

// --- A donation ---

void FoodBankList::donateClicked(int place) {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // A whole new record, so that food, rewards and usedStorage of an earlier donation do not carry
  // over.
  m_donation = {.place = place};
  openPopupOver<FoodBankFoodList>(this, m_bank, place,
                                  engine::Callback<const FoodInfo*>(this, &FoodBankList::donateFood));
}

void FoodBankList::donateFood(const FoodInfo* food) {
  constexpr int chances = 10;
  const rules::DonationPlace& place = rules::DONATION_PLACES[m_donation.place];
  // Without enough portions nothing is sent. The usedStorage flag is handed over here because
  // foodBankDonate later decides by it whether to report the storage.
  if (!food->fetchFood(place.portions, m_donation.usedStorage)) return;
  m_donation.food = food;
  m_donation.exp = static_cast<int>(rules::expOfDonation(m_donation.place, food->getPrice()));
  // A draw below the place's number brings a diamond: with 3, the draws 0, 1 and 2 do. Any other
  // draw brings one Viroru instead, so exactly one of the two amounts is 1.
  m_donation.diamond = QtUtil::MakeRand(0, chances - 1) < place.diamonds ? 1 : 0;
  m_donation.cash = 1 - m_donation.diamond;
  askServer(m_kelpmoor->foodBankManager->foodBankDonate(m_donation), this,
            &FoodBankList::donateFoodCompleted);
}

void FoodBankList::donateFoodCompleted() {
  m_kelpmoor->qtUtil->playEffect("lottery_cash");
  m_kelpmoor->qtGraphics->setPopout(540, 260, root());
  ++player().foodBankCnt[m_donation.place];
  // The wait starts with the completed donation. The place's cell notices it in its own update, so
  // the list needs no reload.
  m_bank->setWait(m_donation.place, rules::DONATION_PLACES[m_donation.place].wait);
  give(ownFloor(), {{rules::FOOD_BANK_EXP, m_donation.exp},
                    {rules::DIAMOND, m_donation.diamond},
                    {rules::VIRORU, m_donation.cash},
                    {rules::EXP, m_donation.exp}});
  count(Action::DONATE_TO_FOOD_BANK);
  // Comes after give, since the gauge and the number show the exp that was just added.
  drawLevel();
}
