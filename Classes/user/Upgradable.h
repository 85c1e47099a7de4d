#pragma once

// What staff, machines and buildings share: a level that counts from 0, and the upgrade to the next one while
// it runs.
struct Upgradable {
  int upgradeLevel = 0;
  bool upgrading = false;
  int upgradeEndTime = 0;  // server clock, seconds
};
