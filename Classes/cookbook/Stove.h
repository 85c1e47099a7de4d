#pragma once

#include "cookbook/Cooking.h"
#include "cookbook/RecipeValues.h"
#include "rules/Goods.h"

class Request;
namespace engine {
class Node;
}

// Who cooks four times as fast after a boost.
class IBoosted {
 public:
  virtual ~IBoosted() = default;
  // Asks the server for it: 1 for the currency that pays, 0 for the others.
  virtual Request* boost(int cash, int coupon, int diamond) = 0;
  virtual void onBoostCompleted() = 0;
};

// Whoever cooks one dish after the other, and has places for some: an oven, the food truck, the stand for
// friends. Their cook books show the places and sell the boost with the same parts:
//
//   node("layerSlots")->addChild(engine::create<CookingQueue>(truck));
//   node("layerBoost")->addChild(engine::create<BoostPanel>(truck));
//
// It is an engine::Object.
class Stove : public IBoosted {
 public:
  // --- What it cooks, by place from 0 on. None where there is nothing. ---
  virtual Cooking* getCookingInfo(int place) const = 0;
  virtual RecipeValues* getFoodInfo(int place) const = 0;
  int cookingCount() const;
  int indexOf(const Cooking* cooking) const;  // -1 when it isn't there
  // The dish in its place, or the empty plate; its lower edge stands at the origin.
  virtual void drawDish(int place, engine::Node* plate) const = 0;
  // Portions of a finished dish that have been sold from here; -1 where dishes are carried away whole.
  virtual int getSoldCnt(int /*place*/) const { return -1; }

  virtual bool isDone(const Cooking& cooking) const { return cooking.status == Cooking::DONE; }

  // --- Its time ---
  // The work that is left, in seconds without a boost.
  int getTimeLeft(const Cooking& cooking) const;
  // All the work that the dish was begun with, whatever has become of its recipe.
  int getWork(int place) const;
  // A new cooking takes the next place. It begins now, or when the one before is done.
  void enqueue(Cooking& cooking, int seconds) const;
  // That one doesn't need its time any more: the ones behind it begin earlier.
  void changeEndTime(int place);

  // --- Finished early, or gone: nothing changes before the server agrees ---
  virtual int getInstant(const Cooking& cooking) const = 0;  // viroru for finishing it now
  // Pays so many viroru for that, or a magic potion (1). The other is 0.
  virtual void finishNow(Cooking* cooking, int cash, int potion) = 0;
  // Gold that comes back when it is called off.
  virtual int getRefund(const Cooking& cooking) const { return cooking.cost; }
  // Its cook book names it.
  virtual bool tellsRefund() const { return true; }
  // Asks the server to take it off.
  virtual Request* requestRemoval(const Cooking& cooking, int refund) = 0;
  // Those behind it move up.
  virtual void removeCookingInfo(int place) = 0;
  void deleteCooking(int place);  // and begin earlier
  // Offers a video that finishes it. Answers the question, which can be withdrawn.
  virtual bool takesVideos() const { return false; }
  virtual engine::Object* offerVideo(Cooking* /*cooking*/) { return nullptr; }

  // --- Its places, which the player opens one after the other ---
  virtual int slotCount() const = 0;
  virtual int openSlots() const = 0;
  int getEmptySlot() const;  // for the next dish; -1 when all are taken
  virtual rules::Amount priceOfSlot(int number) const = 0;
  // Levels of the cook, from 0: a place may not be for sale before the cook has learned more.
  struct Training {
    int needed = 0;
    int reached = 0;
    bool isMissing() const { return reached < needed; }
  };
  virtual Training trainingForSlot(int /*number*/) const { return {}; }
  virtual Request* requestSlot() = 0;
  virtual void slotOpened() = 0;

  // --- Its boost ---
  virtual double getBoostEndTime() const { return 0; }  // server clock
  bool isBoosted() const { return getBoostSecondsLeft() > 0; }
  int getBoostSecondsLeft() const;
  Request* boost(int /*cash*/, int /*coupon*/, int /*diamond*/) override { return nullptr; }
  // What cooks is done earlier.
  void onBoostCompleted() override;

 protected:
  virtual void setBoost(double /*start*/, double /*end*/) {}
};
