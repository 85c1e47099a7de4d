#include "event/EventReward.h"

#include <algorithm>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "shop/ShopInfoManager.h"

namespace {

struct Words {
  int rewardType;
  const char* before;  // the amount, in Korean
  const char* after;
  const char* english;  // after the amount
};

constexpr Words WORDS[] = {
    // rewardType, before, after, english
    {EVENT_CASH, "", " 가리비", " Viroru"},
    {EVENT_GOLD, "", " 골드", " Gold"},
    {EVENT_EXP, "", " 경험치", " Exp"},
    {EVENT_SOCIAL_EXP, "", " 소셜 경험치", " Social Exp"},
    {EVENT_TICKETS, "", " 뽑기 티켓", " Lottery Ticekts"},
    {EVENT_COUPONS, "요리의 달인 쿠폰 ", "개", " Cooking Mastery Coupons"},
    {EVENT_DIAMONDS, "보석 ", "개", " Diamonds"},
    {EVENT_SCROLLS, "부품 교환 스크롤 ", "개", " Parts Exchange Scroll"},
    {EVENT_POTIONS, "요리 즉시 완료 포션 ", "개", " Cooking Finish Magic Potion"},
    {EVENT_BOOKS, "업그레이드 즉시 완료 마법책 ", "개", " Upgrade Finish Magic Book"},
};

std::string itemName(const EventReward& reward) {
  const ItemInfo* item = m_kelpmoor->shopInfoManager->getItemInfoByReward(reward.decoId, reward.itemId);
  if (!item) return {};
  std::string grade;
  if (reward.itemGrade != 0) {
    const std::string number = std::to_string(reward.itemGrade + 1);
    grade = m_kelpmoor->isKorean() ? "(" + number + " 등급)" : "(grade " + number + ")";
  }
  return item->getName() + grade + " x " + std::to_string(reward.itemCnt);
}

}  // namespace

std::string EventReward::getName() const {
  if (rewardType == EVENT_ITEM) return itemName(*this);
  const auto* words = std::ranges::find(WORDS, rewardType, &Words::rewardType);
  if (words == std::end(WORDS)) return {};
  const std::string amount = QtUtil::getDecimalFormat(reward);
  return m_kelpmoor->isKorean() ? words->before + amount + words->after : amount + words->english;
}
