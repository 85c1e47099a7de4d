#pragma once

#include "cookbook/StallRecipe.h"

// A dish of the stand for friends. Those who have room for more friends can cook more of them.
class SocialFoodInfo : public StallRecipe {
 public:
  int friendLimit = 0;  // the room that it takes; 0 for any

  void read(const pugi::xml_node& listed) override;
  bool isOpen() const override;
  Lock getLock() const override;
  std::vector<std::string> getPictures() const override;
  std::vector<std::string> getSmallPictures() const override;
};
