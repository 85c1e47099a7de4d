#pragma once

#include "deco/DecoWindow.h"

class Request;

// What events give: the player places here what they have of it, and reads where the rest comes from.
class EventShop : public DecoWindow {
 public:
  bool init();

 private:
  void onGetEventListCompleted(const Request& answered);
};
