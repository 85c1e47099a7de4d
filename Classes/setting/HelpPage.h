/*
 * Joins a settings page with a long list whose rows come from the HelpManager.
 */
#pragma once

#include "common/LongList.h"
#include "setting/HelpManager.h"
#include "setting/SettingPage.h"

class Setting;

// What the player can read about, and the game's version.
class HelpPage : public SettingPage, public LongList {
 public:
  bool init(Setting* popup);
  int cellCount(engine::ListView* list) override;

 private:
  void refresh() override;
  void showList();
  engine::Node* listPart(std::string_view name) const override { return node(name); }
  float rowHeight() const override { return 100; }
  engine::ListCell* makeRow(int index) override;

  // Held by the page, so the fetched list lasts as long as the page does.
  engine::Ref<HelpManager> m_help = engine::make<HelpManager>();
};
