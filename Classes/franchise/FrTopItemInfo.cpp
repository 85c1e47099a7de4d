/*
 * Fills a club's card and passes the taps on its buttons to the page that it belongs to. home()
 * tells whether that page is the player's own FrHome, and this decides between the layer for
 * joining and those for leaving, editing and levelling up. Taps go through isTapped(), which also
 * checks that the page is still there.
 */
#include "franchise/FrTopItemInfo.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "franchise/FrHome.h"
#include "rules/Clubs.h"

bool FrTopItemInfo::init(FrClub* page) {
  m_page = page;
  if (!read("ccb/franchise/frTopItem.ccbi",
            engine::Bindings()
                .selector("joinClicked", this, &FrTopItemInfo::joinClicked)
                .selector("editClicked", this, &FrTopItemInfo::editClicked)
                .selector("leaveClicked", this, &FrTopItemInfo::leaveClicked)
                .selector("levelUpClicked", this, &FrTopItemInfo::levelUpClicked)))
    return false;
  const FrInfo& club = page->club();
  label("labelCeo")->setText(tr("대표: {}", "CEO: {}", club.ceoNickname));
  label("labelMinLevel")->setText(tr("최소 레벨: {}", "Minimum level: {}", club.minLevel));
  label("labelMember")->setText(tr("회원: {}/{}", "Member: {}/{}", club.memberCnt, club.maxCnt));
  label("labelJoinType")->setText(tr("가입 유형: {}", "Join type: {}", clubJoinTypeName(club.joinType)));
  label("labelGreeting2")->setText(tr("인사말: {}", "Greeting: {}", club.greeting));
  growWith("labelGreeting2");
  // The layers for joining and leaving are never visible together, as they test home() in opposite
  // ways.
  node("layerJoin")->setVisible(!home());
  button("btnJoin")->setEnabled(page->canJoin());
  node("layerLeave")->setVisible(home());
  node("layerEdit")->setVisible(home() && club.isOfficer());
  drawLevel();
  return true;
}

FrHome* FrTopItemInfo::home() const {
  // Null for a page of another type; init() and drawLevel() use it as a yes-or-no test.
  return dynamic_cast<FrHome*>(m_page.get());
}

void FrTopItemInfo::drawLevel() const {
  const FrInfo& club = m_page->club();
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  graphics.drawNumber(NumberType::WHITE, engine::Align::Center, 0, 0, club.level, node("layerLevel"));
  // Cast before dividing, so that 50 points of 200 fill a quarter of the gauge.
  graphics.setGauge(sprite("sprExpGauge"),
                    static_cast<float>(club.exp) / static_cast<float>(rules::expOfClubLevel(club.level)));
  graphics.drawNumber(NumberType::WHITE, engine::Align::Center, 0, 0, club.exp, node("layerExp"), 0.8F);
  const bool isLeader = home() && club.role == CEO;
  // At the highest level the layer is hidden from the CEO too.
  node("layerLevelUp")->setVisible(isLeader && club.level < rules::HIGHEST_CLUB_LEVEL);
  drawPrice("sprGiftCard", rules::giftCardsForClubLevel(club.level, club.exp));
}

bool FrTopItemInfo::isTapped(engine::Object* button, engine::ButtonEvent event) {
  // m_tap hears the event first, even if the page is gone. After a true result the callbacks use
  // m_page without a test of their own.
  if (!m_tap.hear(button, event) || !m_page) return false;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  return true;
}

void FrTopItemInfo::joinClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (isTapped(sender, event)) m_page->joinClicked();
}

void FrTopItemInfo::editClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (isTapped(sender, event)) home()->editClicked();
}

void FrTopItemInfo::leaveClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (isTapped(sender, event)) home()->leaveClicked();
}

void FrTopItemInfo::levelUpClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (isTapped(sender, event)) home()->levelUpClicked();
}
