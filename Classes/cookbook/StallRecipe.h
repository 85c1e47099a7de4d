#pragma once

#include <string>
#include <vector>

#include "cookbook/RecipePanel.h"
#include "cookbook/RecipeValues.h"
#include "engine/base/Object.h"

namespace pugi {
class xml_node;
}

// A recipe of somebody who sells from where they cook, with the player's progress.
class StallRecipe : public engine::Object, public RecipeValues {
 public:
  virtual void read(const pugi::xml_node& listed);  // in the data file

  // --- Whether the player can cook it ---
  virtual bool isOpen() const = 0;
  // What its card shows otherwise: one of the layout's locks, the number that it takes, and the same in
  // words.
  struct Lock {
    const char* picture;
    int number;
    std::string reason;
  };
  virtual Lock getLock() const = 0;

  // --- Its numbers ---
  int getQuantity() const { return quantity; }
  void setQuantity(int portions) { quantity = portions; }
  void addFood(int portions) { quantity += portions; }
  void minusFood(int portions) { quantity -= portions; }
  int getSec() const { return sec; }
  void setSec(int seconds) { sec = seconds; }
  void setCost(int gold) { cost = gold; }
  int getPrice() const { return price; }
  int getOrgPrice() const { return price; }
  void setPrice(int gold) { price = gold; }

  // --- Costs, portions, prices. Each star makes a cooking cheaper. ---
  virtual int getBonus() const { return 0; }  // percent more portions
  int getAddedQuantity() const;               // portions that one cooking gives
  virtual int getTotalDiscount() const;       // percent
  int getTotalCost() const;                   // of one cooking
  int getInstant(int secondsLeft) const;      // viroru for having it at once
  // All that a cook book shows.
  virtual RecipePanel::Offer getOffer() const;

  // --- A cooking of this recipe is done ---
  void addCookingCnt();
  // The server has heard that its time was up.
  void onCookingCompleteCompleted();

  // --- Drawing. The lower edge stands at the point. ---
  void drawFood(int x, int y, engine::Node* layer, float scale = 1) const;
  void drawSmallFood(int x, int y, engine::Node* layer) const;
  void drawInBalloon(engine::Node* icon) const;  // of a MapBalloon
  // The lowest first. The plate is a part of the dish's own, or lies below it.
  virtual std::vector<std::string> getPictures() const { return {getLargePicture()}; }
  virtual std::vector<std::string> getSmallPictures() const { return {getSmallPicture()}; }
};
