#pragma once

#include "character/CharacterInfo.h"

class OvenDeco;

// The chef of an oven, who watches over what cooks there. Their id is the oven's.
class ChefInfo : public CharacterInfo {
 public:
  ChefInfo() : CharacterInfo(KIND_CHEF) {}

  engine::Weak<OvenDeco> oven;

  // The number makes a chef who they are: a man or a woman. So their floor has to be known before.
  void setId(int number) override;
  bool setCostume(const Costume& worn, int wearer) override;
  // The grades of the chef's recipes have opened the master recipe.
  bool checkMasterRecipeOpen() const;
  void setUpgrade(int delay) override;

  // --- At the oven ---
  enum Status {
    IDLE = 0,
    COOKING = 1,
    READY = 3,  // everything is done
  };
  // Shows it, and the oven shows the same.
  void setStatus(int next);
  void setStatusBaking() { setStatus(COOKING); }
  void resetPosition();
  void process() override;

  // While boosted, a chef cooks four times as fast. Server clock.
  bool boosted = false;
  double boostStartTime = 0;
  double boostEndTime = 0;
  double getBoostEndTime() const { return boostEndTime; }
  void setBoost(double start, double end) override;

  void playEffect() const;
  void characterClicked() override;
  void showCharacterInfo(bool show) override;

 private:
  void stand();
  void setCare();
  void processCookings();
  bool isStillCooking(std::size_t index) const;
};
