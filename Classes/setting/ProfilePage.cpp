/*
 * Fills the profile from the player's record and keeps it up to date in process(), which redraws
 * when the likes change or when another second of the wait for a new name has passed. The popups
 * for the name and the picture get this page, whose setNickname() and drawLogo() bring a change
 * onto the screen. The greeting is sent from here and taken back in the record if the server
 * refuses it; logging out and deleting the account go straight to m_departure.
 */
#include "setting/ProfilePage.h"

#include <algorithm>
#include <utility>

#include "Kelpmoor.h"
#include "common/Option.h"
#include "common/Popup.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "grade/GradeMark.h"
#include "network/Request.h"
#include "present/Attendance.h"
#include "rules/Names.h"
#include "setting/ChangeName.h"
#include "setting/ChangeProfile.h"
#include "shop/ShopInfoManager.h"
#include "social/PlayerPicture.h"
#include "user/UserManager.h"
#include "user/VipLevel.h"

bool ProfilePage::init(Setting* /*popup*/) {
  if (!readBelow(this, "ccb/setting/setting_profile.ccbi",
                 engine::Bindings()
                     .selector("greetingClicked", this, &ProfilePage::greetingClicked)
                     .selector("nameClicked", this, &ProfilePage::nameClicked)
                     .selector("photoClicked", this, &ProfilePage::photoClicked)
                     .selector("vipClicked", this, &ProfilePage::vipClicked)
                     .selector("attendanceClicked", this, &ProfilePage::attendanceClicked)
                     .selector("logoutClicked", m_departure.get(), &Departure::logoutClicked)
                     .selector("deleteClicked", m_departure.get(), &Departure::deleteClicked)))
    return false;
  // Filled here and not in refresh(), which process() may call while the player is typing and
  // which would then wipe out the text.
  find<engine::EditBox>("editGreeting")->setText(player().greeting);
  node("layerGrade")->addChild(engine::create<GradeMark>(m_kelpmoor->shopInfoManager->getGrade()));
  drawPrice("sprCash", rules::PRICE_OF_NAME);
  drawLogo();
  return true;
}

void ProfilePage::refresh() {
  const UserInfo& user = player();
  label("labelNickname")->setText(user.nickName);
  label("labelShopname")->setText(user.getShopName());
  label("labelSince")->setText("Since " + user.creDate);
  m_likes = user.likeCnt;
  label("labelLike")->setText(tr("좋아요 {} 회", "{} Like{s}", m_likes));
  const ShopInfoManager& shops = *m_kelpmoor->shopInfoManager;
  label("labelGrade")
      ->setText(tr("매장등급: {}\n(최고매출: {} 골드)", "Shop Grade: {}\n(Best sales: {} Gold)",
                   shops.getGradeInfo(shops.getGrade())->getName(), user.bestScore));
  node("layerVip")->setVisible(user.getVipLevel() > 0);
  label("labelVip")->setText(tr("VIP 레벨 {}", "VIP Level {}", user.getVipLevel()));

  // The partner platform asks for this number when a player needs help. Its edition has no page to leave the
  // account.
  const bool isPartners = m_kelpmoor->option->server == 1;
  node("layerForKakao")->setVisible(isPartners && !user.kakaoId.empty());
  node("layerDelete")->setVisible(isPartners);
  // The Apple id is shown only when the game is not in Korean and there is one; otherwise the
  // Kakao id.
  label("labelForKakaoNo")
      ->setText(tr("게임 회원 번호\n{}", "Game User ID\n{}",
                   m_kelpmoor->isKorean() || user.appleId.empty() ? user.kakaoId : user.appleId));
}

void ProfilePage::process() {
  if (m_likes != player().likeCnt) refresh();
  const int left = std::max(0, secondsUntilNewName());
  // Goes on only when the number of seconds has changed. m_secondsLeft starts at -1 and left is at
  // least 0, so the first call draws in any case.
  if (std::exchange(m_secondsLeft, left) == left) return;
  button("btnName")->setEnabled(left <= 0);
  node("layerTimer")->setVisible(left > 0);
  if (left > 0) drawTimer(left);
}

int ProfilePage::secondsUntilNewName() const {
  // With a change at 5000 and a server time of 5100, SECONDS_OF_NAME less 100 remain; the result
  // is negative once the wait is over, and process() makes that 0.
  return static_cast<int>(player().changeNameTime + rules::SECONDS_OF_NAME -
                          m_kelpmoor->userManager->getServerTimeSecs());
}

void ProfilePage::drawTimer(int seconds) const {
  // The gauge fills as the wait passes: 0 at its start, 0.5 with half the time left, close to 1 at
  // the end.
  m_kelpmoor->qtGraphics->drawTimer(sprite("sprGauge"),
                                    1 - static_cast<float>(seconds) / rules::SECONDS_OF_NAME,
                                    m_kelpmoor->qtUtil->getRemainTime(seconds), node("layerTimerNumber"));
}

void ProfilePage::drawLogo() const {
  engine::Node* place = node("layerPicture");
  // The old picture goes first, or each call would add another.
  place->removeAllChildren();
  place->addChild(engine::create<PlayerPicture>(player()));
}

void ProfilePage::setNickname() {
  refresh();
  process();
}

// --- The greeting ---

// The record has it only when the server agrees: a mission counts it there.
void ProfilePage::greetingClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  const std::string text = QtUtil::trim(find<engine::EditBox>("editGreeting")->text());
  if (text.empty()) return tell(tr("인사말을 입력하세요.", "Please enter your greetings."));
  // The request is given no text, so the record has to hold the new greeting before it is made;
  // the old one is kept for a refusal.
  m_savedGreeting = std::exchange(player().greeting, text);
  askServer(m_kelpmoor->userManager->saveGreeting(), this, &ProfilePage::onSaveGreetingCompleted);
}

void ProfilePage::onSaveGreetingCompleted(const Request& answered) {
  if (answered.isGranted()) return tell(tr("인사말을 저장하였습니다.", "Your greetings saved successfully."));
  player().greeting = m_savedGreeting;
  answered.tellFailure();
}

// --- What the buttons open ---

void ProfilePage::nameClicked() {
  openPopup<ChangeName>(this);
}

void ProfilePage::photoClicked() {
  openPopup<ChangeProfile>(this);
}

void ProfilePage::vipClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<VipLevel>();
}

void ProfilePage::attendanceClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopup<Attendance>();
}
