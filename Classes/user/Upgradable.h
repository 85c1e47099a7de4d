#pragma once

namespace engine {
class Node;
class Sprite;
}  // namespace engine
struct UpgradeInfo;

// What staff, machines and buildings share: a level that counts from 0, and the upgrade to the next one while
// it runs.
struct Upgradable {
  int upgradeLevel = 0;
  bool upgrading = false;
  int upgradeEndTime = 0;  // server clock, seconds

  int getRemainingTime() const;  // seconds of the upgrade
  // Shows them, and how much of the time to that level has passed.
  void drawUpgradeTimer(const UpgradeInfo* next, engine::Node* text, engine::Sprite* gauge) const;
};
