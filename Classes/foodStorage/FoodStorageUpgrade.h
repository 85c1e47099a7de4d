#pragma once

#include "user/UpgradeComplete.h"

class FoodStorage;
struct FoodStorageUpgradeInfo;

// The food storage's next level: what it has then, what that takes, and while
// it is being built the way to have it now.
class FoodStorageUpgrade : public UpgradeComplete {
 public:
  bool init(FoodStorage* window);

 protected:
  void drawUpgrade() override;
  // Once it is paid for, the window closes too, so that the player sees the new storage.
  void workEnded() override;
  void goldClicked() override;

 private:
  const FoodStorageUpgradeInfo* levelInfo(int level) const;
  void drawNumbers() const;
  void drawSkin() const;

  engine::Weak<FoodStorage> m_window;
  int m_level = 0;
};
