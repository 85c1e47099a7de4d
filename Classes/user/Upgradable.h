#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Object.h"
#include "rules/Goods.h"
#include "user/SaveReason.h"

namespace engine {
class Node;
class Sprite;
}  // namespace engine
struct UpgradeInfo;

// What the server calls the thing (a rules::UpgradeCategory).
struct UpgradeItem {
  int category = -1;
  int itemId = 0;
};

// Where the time shows that an upgrade still takes: a thing's layout includes "deco/timer" in its layerTimer.
struct UpgradeTimer {
  engine::Node* layerTimer = nullptr;
  engine::Node* layerTimerNumber = nullptr;
  engine::Sprite* sprGauge = nullptr;
};

// What staff, machines, vehicles and buildings share: a level that counts from 0, and the upgrade to the next
// one, which takes its time unless the player pays to have it at once.
//
// The thing, an engine::Object, says what it is and passes its frames on. The rest happens here:
//
//   UpgradeItem Stair::getUpgradeItem() const { return {rules::UPGRADE_STAIR, 0}; }
//   const UpgradeInfo* Stair::getLevelInfo(int level) const { return level == 1 ? &REPAIRED : nullptr; }
//   std::string Stair::getUpgradeName() const { return tr("계단 수리를", "repairing the stairs"); }
//   void Stair::process() { processUpgrade({m_layerTimer, m_layerTimerNumber, m_sprGauge}); }
//   void Stair::setUpgrade(int delay) {
//     Upgradable::setUpgrade(delay);
//     openCafe();
//   }
//
// Its popup is an UpgradeComplete.
class Upgradable {
 public:
  virtual ~Upgradable() = default;

  int upgradeLevel = 0;
  bool upgrading = false;
  // Server clock, seconds. It stays until the next level is reached, so also while the server is told that
  // the time is up.
  std::int64_t upgradeEndTime = 0;

  // --- What the thing says about itself ---
  virtual UpgradeItem getUpgradeItem() const { return {}; }
  // What reaching that level takes and gives; none above the highest.
  virtual const UpgradeInfo* getLevelInfo(int /*level*/) const { return nullptr; }
  // What the next level costs: by itself the level's viroru, else its gold, else its diamonds.
  virtual std::vector<rules::Amount> getUpgradePrice() const;
  // For "Finish … with 12 Viroru?", and in Korean before "완료하시겠어요?".
  virtual std::string getUpgradeName() const { return {}; }
  // The whole question, for viroru or a magic book.
  virtual std::string getFinishQuestion(const rules::Amount& price) const;
  // The next level is reached. What it gives shows after so many frames.
  virtual void setUpgrade(int delay);
  // Who cooks faster for a while; server clock.
  virtual void setBoost(double /*start*/, double /*end*/) {}

  // --- What the player does ---
  // Sells the next level. Gold is saved first if need be.
  void startUpgrade(const std::string& question, SaveReason saveReason);
  // Sells the rest of the time for what was shown: viroru, or a magic book.
  void finishUpgrade(const rules::Amount& price);
  int getFinishPrice() const;  // viroru

  // --- Time ---
  // A frame: shows the time left, and tells the server when it is up.
  void processUpgrade(const UpgradeTimer& timer);
  int getRemainingTime() const;  // seconds
  // Shows them, and how much of the time has passed.
  void drawUpgradeTimer(engine::Node* text, engine::Sprite* gauge) const;

  // The price of something that takes parts, too: so many of each kind.
  static std::vector<rules::Amount> withParts(int gold, rules::Good firstKind, int ofEach);

 private:
  void beginUpgrade(int delay);
  void endUpgrade();

  engine::Weak<engine::Object> m_question;  // whether to finish now
  // What processUpgrade has drawn, and where: once a second is enough.
  engine::Weak<engine::Node> m_drawnOn;
  int m_drawnTime = 0;
};
