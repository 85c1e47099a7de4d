/*
 * Shows a popup with an achievement's title and stars on top of the given layer; without a layer
 * nothing is shown.
 */
#include "achievement/AchievementPopup.h"

#include "Kelpmoor.h"
#include "achievement/AchievementInfo.h"
#include "engine/node/Label.h"

void AchievementPopup::show(engine::Node* layer, const AchievementInfo& info) {
  constexpr int overAll = 9999;
  if (layer) layer->addChild(engine::create<AchievementPopup>(info), overAll);
}

bool AchievementPopup::init(const AchievementInfo& info) {
  const engine::Vec2 top{static_cast<float>(Kelpmoor::SCREEN_WIDTH) / 2,
                         static_cast<float>(Kelpmoor::SCREEN_HEIGHT)};
  engine::Weak<engine::Label> title;
  if (!QtEffect::init("ccb/achievement/achievementPopup.ccbi", top,
                      engine::Bindings().member("labelTitle", title)))
    return false;
  title->setText(info.getTitle());
  // Lights the claimed stars and the one that now waits: with 1 claimed, the first two. The second
  // condition stops it at the last star.
  for (int star = 0; star <= info.star && star < AchievementInfo::STARS; ++star)
    engine::namedNode(root(), "sprStar" + std::to_string(star + 1))->setVisible(true);
  return true;
}
