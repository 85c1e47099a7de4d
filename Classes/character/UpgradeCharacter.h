#pragma once

#include "character/CharacterInfo.h"
#include "engine/input/EditBox.h"
#include "user/UpgradeComplete.h"

class FittingRoom;

// The screen of one of the staff: what the next training costs and brings, their name, and the fitting room
// with all that they can wear. It stays open while they learn, and goes on with the level that they reach.
//
// Each kind of staff has its own, which tells what a level changes:
//
//   openPopup<UpgradeServer>(waiter);
class UpgradeCharacter : public UpgradeComplete, public engine::EditDelegate {
 public:
  bool init(CharacterInfo* who);
  void closeClicked() override;
  void gamePauses() override;
  // A new name. Without one they have the catalogue's again.
  void editingEnded(engine::EditBox* name) override;

 protected:
  // Below the reputation and the experience. Neither level nor record is asked for above the highest.
  virtual void drawSkills() = 0;
  // "100% +15%" or "6.0s > 5.5s" in one of the two rows.
  void drawSkill(int row, const std::string& caption, const std::string& now, const std::string& gain) const;
  void drawChange(int row, const std::string& caption, const std::string& now, const std::string& then) const;

  const CharacterInfo& who() const { return *m_who; }
  // What they wear or have tried on belongs to the season that runs.
  bool isInSeason() const;
  const UpgradeInfo* next() const { return m_who->getLevelInfo(m_who->upgradeLevel + 1); }

 private:
  void goldClicked() override;
  void workEnded() override;
  void drawUpgrade() override;
  void drawTitle() const;
  void drawLevel() const;
  // The cafe's chefs and cashiers learn what its manager can teach. The level that the manager lacks for
  // that, counted from 1; 0 when nothing is lacking.
  int missingManagerLevel() const;
  void drawManagerLock() const;
  int drawNow(int row, const std::string& caption, const std::string& now) const;

  engine::Ref<CharacterInfo> m_who;
  engine::Weak<FittingRoom> m_fittingRoom;
  bool m_isRenamed = false;
};
