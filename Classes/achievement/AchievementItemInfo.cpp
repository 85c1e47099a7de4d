/*
 * Fills one row of the achievement list and keeps it up to date. init loads the layout and draws
 * once; after that process compares the stars and the count with those last drawn, and redraws
 * when either differs. The drawing code reads them through star() and count(), which switch to the
 * friend's values during a visit. A claim changes nothing until the server has answered: then the
 * reward is given, the star is added, and the row, the screen's title and the badge follow.
 */
#include "achievement/AchievementItemInfo.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "achievement/Achievement.h"
#include "achievement/AchievementGoals.h"
#include "achievement/AchievementManager.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "network/Request.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "shop/StatusBar.h"
#include "user/Rewards.h"

using engine::Align;

namespace {

constexpr int PROGRESS_X = 916;
constexpr int PROGRESS_Y = 92;

}  // namespace

// The achievement has to be set before process runs, which reads it at once. The number drawn on
// the row is its place in the list from 1, not the achievement's number.
bool AchievementItemInfo::init(Achievement* screen, AchievementInfo* info, int index) {
  m_screen = screen;
  m_info = info;
  if (!read("ccb/achievement/achievementItem.ccbi",
            engine::Bindings().selector("claimClicked", this, &AchievementItemInfo::claimClicked)))
    return false;
  label("labelTitle")->setText(info->getTitle());
  m_kelpmoor->qtGraphics->drawNumber(NumberType::LARGE_WHITE, Align::Center, 63, 76, index + 1, root());
  process();
  return true;
}

void AchievementItemInfo::process() {
  const std::pair drawn(star(), count());
  // The new pair is stored while the old one is compared. The pair starts with -1 stars, which no
  // achievement has, so the first call draws.
  if (std::exchange(m_drawn, drawn) != drawn) drawInfo();
}

int AchievementItemInfo::star() const {
  return m_kelpmoor->m_bVisiting ? m_info->visitStar : m_info->star;
}

int AchievementItemInfo::count() const {
  return m_kelpmoor->m_bVisiting ? m_info->visitCnt : m_info->cnt;
}

// With all four stars claimed there is no next one, so the index stops at 3 and the last
// requirement is used. Without that limit at() would throw.
int AchievementItemInfo::target() const {
  return m_info->requirement.at(std::min(star(), AchievementInfo::STARS - 1));
}

void AchievementItemInfo::drawInfo() const {
  const bool isComplete = star() == AchievementInfo::STARS;
  for (int i = 0; i < AchievementInfo::STARS; ++i)
    node("sprStar" + std::to_string(i + 1))->setVisible(i < star());
  label("labelDescription")->setText(goalOf(*m_info, target()));
  // isClaimable looks at the player's own star and count, so the button is hidden during a visit.
  node("layerClaim")->setVisible(!m_kelpmoor->m_bVisiting && m_info->isClaimable());
  node("sprCash")->setVisible(!m_info->paysDiamonds());
  node("sprDiamond")->setVisible(m_info->paysDiamonds());
  node("layerRewards")->setVisible(!isComplete);
  node("layerProgress")->setVisible(!isComplete);
  node("layerComplete")->setVisible(isComplete);
  // The numbers are drawn into this layer, so the old ones have to go before new ones are added.
  node("layerNumber")->removeAllChildren();
  if (isComplete) {
    label("labelTotalCnt")->setText("(" + progressText(m_info->no, count()) + ")");
  } else {
    drawNumber();
  }
}

// To be called only while a star is left: with 4 stars reward.at() would throw.
void AchievementItemInfo::drawNumber() const {
  m_kelpmoor->qtGraphics->drawNumber(NumberType::YELLOW, Align::Center, 940, 40, m_info->reward.at(star()),
                                     node("layerNumber"));
  drawProgress();
  // A target of 0 gives an empty gauge instead of a division by zero. A count of 150 for a target
  // of 100 gives 1.5, which is cut to a full gauge.
  const float share = target() > 0 ? static_cast<float>(count()) / static_cast<float>(target()) : 0;
  m_kelpmoor->qtGraphics->setGauge(sprite("sprProgress"), std::clamp(share, 0.0F, 1.0F));
}

void AchievementItemInfo::drawProgress() const {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  engine::Node* layer = node("layerNumber");
  const std::string have = progressText(m_info->no, count());
  const std::string need = countText(m_info->no, target());
  if (!countsGrades(m_info->no)) {
    graphics.drawNumber(NumberType::WHITE, Align::Center, PROGRESS_X, PROGRESS_Y, have + "/" + need, layer);
    return;
  }
  // The digits have no letters.
  graphics.drawBorderedString(PROGRESS_X, PROGRESS_Y, have + " / " + need, layer,
                              {.fontSize = 14, .outline = {64, 64, 64}});
}

void AchievementItemInfo::claimClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event)) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // The star isn't raised yet, so it is the index of the reward being claimed: with 1 star
  // claimed, reward[1] is the second star's.
  askServer(m_kelpmoor->achievementManager->achievementReward(m_info->no, m_info->reward.at(m_info->star)),
            this, &AchievementItemInfo::onClaimCompleted);
}

void AchievementItemInfo::onClaimCompleted() {
  m_kelpmoor->qtUtil->playEffect("gift_open");
  // Currency and amount both depend on the current star, so they are read before it is raised. The
  // other way round, claiming the second star would pay what the third one does.
  give(ownFloor(), {{.good = m_info->paysDiamonds() ? rules::DIAMOND : rules::VIRORU,
                     .count = m_info->reward.at(m_info->star)}});
  ++m_info->star;
  process();
  // The row holds its screen weakly, so the title is drawn only if the screen still exists.
  if (m_screen) m_screen->drawTitle();
  m_kelpmoor->achievementManager->drawBadge();
}
