#pragma once

#include <string>
#include <vector>

#include "common/ListScreen.h"

class FrInfo;

// Finds clubs by their name. It opens with some that the player may like.
class FrSearch : public ListScreen {
 public:
  bool init();
  void show(engine::Node* over) override;
  void showAnswer();
  void lookAgain() override;
  int cellCount(engine::ListView* list) override;

 private:
  engine::ListCell* makeRow(int index) override;
  void ask(const std::string& search);
  void foundAgain();
  void searchClicked();
  void homeClicked();
  void rankingClicked();
  void infoClicked();

  std::string m_search;
  std::vector<engine::Ref<FrInfo>> m_found;
};

// From a list of clubs to the player's own; who has none founds one.
void openOwnClub();
