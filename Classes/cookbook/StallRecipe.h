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

  // What a cooking takes and gives now. Each star makes it cheaper.
  virtual RecipePanel::Offer getOffer() const;

  // --- Drawing. The lower edge stands at the point. ---
  void drawFood(int x, int y, engine::Node* layer, float scale = 1) const;
  void drawSmallFood(int x, int y, engine::Node* layer) const;
  void drawInBalloon(engine::Node* icon) const;  // of a MapBalloon
  // The lowest first. The plate is a part of the dish's own, or lies below it.
  virtual std::vector<std::string> getPictures() const { return {getLargePicture()}; }
  virtual std::vector<std::string> getSmallPictures() const { return {getSmallPicture()}; }
};
