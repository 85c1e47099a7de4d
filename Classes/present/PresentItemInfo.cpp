/*
 * Turns one present into a row of the mailbox and handles its claim. The texts are worked out
 * first, then the row is read from them, and the picture and the age are added. A click sends the
 * manager's request through claim, and onGetPresentCompleted then marks the present and brings the
 * whale if there is one. A present holds either a whale or a reward, and drawing, naming and
 * claiming each check for the whale.
 */
#include "present/PresentItemInfo.h"

#include "Kelpmoor.h"
#include "common/Age.h"
#include "common/Text.h"
#include "present/PresentManager.h"
#include "shop/CatalogueRecords.h"
#include "shop/ShopInfoManager.h"
#include "user/Claim.h"
#include "user/UserInfo.h"
#include "whale/Whale.h"

namespace {

// The order matters: a message hides the sender, and a missing nickname counts as friends before
// the user id is looked at. "From Admin" therefore takes a user id of 0 together with a nickname.
std::string senderOf(const PresentInfo& present) {
  if (!present.message.empty()) return present.message;
  if (present.nickName.empty()) return tr("친구들 보냄", "From friends");
  if (present.userId == 0) return tr("운영자 보냄", "From Admin");
  return tr("{} 보냄", "From {}", present.nickName);
}

// Divisions round down: 59 minutes are still minutes, 150 are 2 hours, 1439 are 23 hours, and 1440
// are 1 day.
std::string ageOf(const QtUtil& /*util*/, int minutes) {
  constexpr int hour = 60;
  constexpr int day = 24 * hour;
  if (minutes < 1) return tr("방금", "a moment ago");
  if (minutes < hour) return tr("{}분전", "{} minute{s} ago", minutes);
  if (minutes < day) return tr("{}시간전", "{} hour{s} ago", minutes / hour);
  return tr("{}일전", "{} day{s} ago", minutes / day);
}

// Presents have their own words for some of what events give, too.
constexpr struct {
  rules::Good good;
  const char *korean, *english;
} NAMES[] = {
    {rules::DIAMOND, "보석 {} 개", "{} Diamond{s}"},
    {rules::LOTTERY_TICKET, "{} 뽑기 티켓", "{} Lottery Ticket{s}"},
    {rules::BOOK, "업그레이드 즉시 완료 마법 책 {}개", "{} Upgrade Finish Magic Book{s}"},
};

// An empty text means that the content isn't known, such as a whale without a record; init then
// makes the row unclaimable.
std::string contentOf(const PresentInfo& present) {
  if (present.whale > 0) {
    const WhaleInfo* whale = m_kelpmoor->shopInfoManager->getWhaleInfo(present.whale);
    if (!whale) return "";
    const bool isDaddy = present.whale == rules::DADDY_WHALE;
    return tr("{}{와} 요리의 달인 쿠폰 {}장과 {} 경험치", "{} and {} cooking mastery coupon{s} and {} Exps",
              isDaddy ? tr("아빠 고래", "Daddy whale") : tr("엄마 고래", "Mommy whale"),
              rules::couponsWithWhale(present.whale), whale->exp);
  }
  // Goods without a row here go by the reward's own name.
  for (const auto& [good, korean, english] : NAMES)
    if (good == present.reward.good) return tr(korean, english, present.reward.count);
  return present.reward.getName();
}

}  // namespace

bool PresentItemInfo::init(News* mailbox, PresentInfo* present) {
  m_present = present;
  const std::string content = contentOf(*present);
  if (!read(mailbox, senderOf(*present), content)) return false;
  drawPicture();
  // Without an id above 0 no age is shown.
  label("labelTime")->setVisible(present->presentId > 0);
  tellAge(label("labelTime"), present->moment, ageOf);
  // Some decoration is known only on the cafe's floor, and waits until the player goes there.
  setClaimable(!content.empty());
  process();
  return true;
}

void PresentItemInfo::drawPicture() const {
  engine::Node* layer = node("layerReward");
  if (m_present->whale > 0) return Whale::drawPortrait(m_present->whale, PICTURE, layer, 0.4F);
  m_present->reward.draw(PICTURE, PICTURE_SIZE, layer);
}

void PresentItemInfo::getClicked() {
  claim(
      m_present->reward, [this] { return m_kelpmoor->presentManager->getPresent(m_present); }, this,
      &PresentItemInfo::onGetPresentCompleted);
}

// The manager sets the flag by id, and isClaimed reads it from the present. The whale is added
// separately because such a present has no reward that claim could give. The count passed on at
// the end is the player's number of new presents.
void PresentItemInfo::onGetPresentCompleted() {
  m_kelpmoor->presentManager->claimed(m_present->presentId);
  if (const WhaleInfo* whale =
          m_present->whale > 0 ? m_kelpmoor->shopInfoManager->getWhaleInfo(m_present->whale) : nullptr)
    addWhale(*whale, 0);
  claimed(player().newCnt.present);
}
