#pragma once

#include <array>
#include <string>
#include <vector>

#include "character/CostumeManager.h"
#include "common/QtScroll.h"
#include "common/Tabs.h"
#include "engine/skeleton/Skeleton.h"
#include "user/Payment.h"

class CharacterInfo;
class CostumeItemInfo;
class Portrait;

// Where staff try things on: their mirror image, and below it all that there is for them, on a tab for each
// part. What it wears and they don't own yet is sold together.
//
// They themselves change when that is paid for, or when they leave in what is theirs.
class FittingRoom : public QtScroll {
 public:
  // `changed` hears of every piece that is tried on.
  bool init(CharacterInfo* who, engine::Callback<> changed);

  // They leave in what they have tried on, unless some of it isn't paid. Tells whether they look different.
  bool wearTried() const;
  // What is tried on belongs to the season that runs, in which its wearer does better.
  bool isInSeason() const;
  // Draws the list again where it stands: they own more, or have learned more.
  void refresh();

  // --- For the list's cells ---
  const CharacterInfo& who() const { return *m_who; }
  bool owns(const CostumeInfo& piece) const { return owns(m_tabs->chosen(), piece.id); }
  bool isTried(const CostumeInfo& piece) const;
  void tryOn(const CostumeInfo& piece);
  // The piece alone, with its middle at 0,0.
  engine::Skeleton* makePicture(const CostumeInfo& piece) const;

  int cellCount(engine::ListView* list) override;
  engine::Size cellSize(engine::ListView* list, int index) override;
  engine::ListCell* cellAt(engine::ListView* list, int index) override;

 private:
  bool owns(int part, int piece) const;
  void tabPressed(int part);
  void fillList();
  void boyClicked();
  void girlClicked();
  void change(int gender);
  void drawTried();
  void drawSeason() const;

  // --- What isn't theirs yet ---
  std::vector<const CostumeInfo*> unpaid() const;
  Price price() const;
  void drawOffer();
  void costumeBuyClicked();
  Request* buyCostume();
  void onBuyCostumeCompleted();

  engine::Ref<CharacterInfo> m_who;
  engine::Callback<> m_changed;
  engine::Weak<Portrait> m_mirror;
  engine::Ref<Tabs> m_tabs;
  std::vector<const CostumeInfo*> m_pieces;          // of the chosen part
  std::array<engine::Vec2, COSTUME_PARTS> m_places;  // where each part's list was left
};
