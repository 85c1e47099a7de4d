#pragma once

#include <vector>

#include "cookbook/StallDish.h"
#include "cookbook/StallRecipe.h"
#include "cookbook/Stove.h"

class MapBalloon;

// Whoever sells its dishes from where they were cooked: the food truck, the stand for friends. One dish is on
// sale, portion by portion, and another one waits behind it.
class Stall : public Stove {
 public:
  // --- What it cooks ---
  std::vector<engine::Ref<StallDish>> cookings;  // the one that is sold first stands first
  enum Status { EMPTY, COOKING, SELLING };
  Status getStatus() const;
  bool isSoldout() const;
  bool isOnSale() const { return getStatus() == SELLING && !isSoldout(); }
  StallDish* getCookingInfo(int place) const override;
  StallRecipe* getFoodInfo(int place) const override;
  void drawDish(int place, engine::Node* plate) const override;
  int getSoldCnt(int place) const override;

  // The server has agreed to cook it (see enqueue), or to have it done now.
  virtual Request* requestCooking(const StallDish& dish, const RecipePanel::Offer& offer) = 0;
  void addCooking(StallDish* cooking);
  int getInstant(const Cooking& cooking) const override;
  void finishNow(Cooking* cooking, int cash, int potion) override;
  void completeCooking(Cooking* cooking);
  int getRefund(const Cooking& cooking) const override;
  // The one behind it moves up.
  void removeCookingInfo(int place) override;

  // --- Its places: the first is open from the start ---
  int slotCount() const override;
  int openSlots() const override;
  rules::Amount priceOfSlot(int number) const override;
  void slotOpened() override;

 protected:
  virtual StallRecipe* recipeOf(const Cooking& cooking) const = 0;
  virtual int& boughtSlots() const = 0;
  // It is done early, for viroru or a magic potion; or its time is up.
  virtual Request* requestCompletion(const StallDish& dish, int cash, int potion) = 0;
  virtual Request* reportCompletion(const StallDish& dish) = 0;

  // Each frame, for a dish whose end the server wants to hear of.
  void finishInTime(int place);
  // Each frame: whether there is another dish on sale than in the one before.
  bool comesOnSale();
  // What cooks and how long that takes, or how much of it is sold.
  void drawMenu(MapBalloon& balloon) const;

 private:
  static void drawFrypan(MapBalloon& balloon);

  engine::Weak<StallDish> m_onSale;
};
