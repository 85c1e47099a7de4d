#pragma once

#include <array>
#include <optional>
#include <vector>

#include "common/ListScreen.h"
#include "common/Tabs.h"
#include "rules/Clubs.h"

class FrInfo;

// The best clubs: by their level, and in each of the missions. Each tab is asked for once.
class FrRanking : public ListScreen {
 public:
  bool init();
  void show(engine::Node* over) override;
  void lookAgain() override;
  void showAnswer();
  void categoryClicked(int tab);
  int cellCount(engine::ListView* list) override;

 private:
  static constexpr int LEVEL = 0;  // then the missions
  static constexpr int TABS = 1 + rules::CLUB_MISSIONS;
  using Clubs = std::vector<engine::Ref<FrInfo>>;

  engine::ListCell* makeRow(int index) override;
  bool hasHead() const { return m_tabs->chosen() != LEVEL; }
  const Clubs& clubs() const;
  void onRankedAgain();
  void homeClicked();
  void searchClicked();
  void infoClicked();

  engine::Ref<Tabs> m_tabs;
  std::array<std::optional<Clubs>, TABS> m_rankings;
};
