#pragma once

#include <optional>

#include "common/LayoutNodes.h"
#include "common/ListTap.h"
#include "engine/input/ListView.h"

class FoodBank;
class FoodBankList;

// A place in the food bank's list: locked, ready for a donation, or still busy with the last one. It follows
// the bank by itself.
class FoodBankItem : public engine::ListCell, LayoutNodes {
 public:
  static constexpr engine::Size SIZE{280, 400};

  // Also anew, for another place.
  void drawFoodBankItem(FoodBankList* list, FoodBank* bank, int place);
  void update(float seconds) override;

 private:
  enum State { LOCKED, READY, WAITING };

  State getState() const;
  void drawState(State state);
  void drawLevelLock() const;
  void drawDonation() const;
  void drawTimer();
  void donateClicked(engine::Object* sender, engine::ButtonEvent event);
  void cashClicked(engine::Object* sender, engine::ButtonEvent event);
  void donateGetCompleted();

  engine::Weak<FoodBankList> m_list;
  engine::Ref<FoodBank> m_bank;
  int m_place = 0;
  std::optional<State> m_drawn;
  int m_drawnTime = 0;  // of which the price is shown
  ListTap m_donateTap, m_cashTap;
};
