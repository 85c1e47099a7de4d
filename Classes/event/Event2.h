#pragma once

#include "common/IShowsOffers.h"
#include "common/ListScreen.h"
#include "network/Request.h"

// The events that run for everybody, and those that come next.
class Event2 : public ListScreen, public IShowsOffers {
 public:
  bool init();
  void show(engine::Node* over) override;
  void closeClicked() override;
  void process() override;
  void offersChanged() override;
  int cellCount(engine::ListView* list) override;

 private:
  engine::ListCell* makeRow(int index) override;
  void ask(Wait wait = Wait::ASKING);
  void onGetEventListCompleted();
};
