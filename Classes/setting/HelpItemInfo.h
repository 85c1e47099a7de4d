#pragma once

#include "common/LayoutNodes.h"
#include "common/ListTap.h"
#include "engine/input/ListView.h"
#include "setting/HelpManager.h"

// One page of the help's list, and the button that opens it.
class HelpItemInfo : public engine::ListCell, private LayoutNodes {
 public:
  bool init(HelpInfo* page);

 private:
  void viewClicked(engine::Object* sender, engine::ButtonEvent event);

  engine::Ref<HelpInfo> m_page;
  ListTap m_tap;
};
