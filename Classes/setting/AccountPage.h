#pragma once

#include <vector>

#include "setting/Departure.h"
#include "setting/SettingPage.h"
#include "setting/SignInLink.h"

class Setting;

// The account: what opens it on other devices, the way out of it, and the way into another one.
class AccountPage : public SettingPage {
 public:
  // Players of the partner's edition have another one, from which they take their account away.
  static SettingPage* make(Setting* popup);
  bool init(Setting* popup);

 private:
  void refresh() override;
  void importClicked();

  const engine::Ref<Departure> m_departure = engine::make<Departure>();
  std::vector<engine::Ref<SignInLink>> m_links;  // as SignInLink::Service counts them
};
