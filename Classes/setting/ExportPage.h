#pragma once

#include "setting/SettingPage.h"

class Request;

// For players of the partner's edition: a code by which the game's own server takes their account over.
class ExportPage : public SettingPage {
 public:
  bool init();
  void process() override;

 private:
  void refresh() override;
  void exportClicked();
  void copyClicked();
};
