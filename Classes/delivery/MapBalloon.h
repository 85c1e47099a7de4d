#pragma once

#include <utility>

#include "common/LayoutNodes.h"
#include "shop/Balloon.h"
#include "user/Upgradable.h"

// Over something around the restaurant that has something to say: an icon, and how long it still takes. A tap
// on it is for the thing.
class MapBalloon : public Balloon, protected LayoutNodes {
 public:
  // By its name, play scripts find it among the others.
  bool init(engine::Callback<> clicked, const char* name = "btnBalloon");

  void showIcon(const std::string& picture, float scale = 1);
  // The icon's empty place, for who draws that one themselves; none when it shows it already.
  engine::Node* clearFor(const std::string& icon);
  // Of so many seconds that many are left; nothing shows for none.
  void showTime(int left, std::int64_t whole);
  // Of so many portions that many are sold.
  void drawSellCnt(int sold, int all);
  void hideTime();
  // The same of an upgrade.
  UpgradeTimer timer() const;

 private:
  void balloonClicked() { m_clicked(); }

  engine::Callback<> m_clicked;
  std::string m_icon;
  // False when it shows that already.
  bool isNew(std::int64_t part, std::int64_t whole);

  std::pair<std::int64_t, std::int64_t> m_drawn{-1, -1};
};
