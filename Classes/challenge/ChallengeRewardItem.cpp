/*
 * Shows one row of season rewards, the premium one and possibly a free one for the same points,
 * and carries a claim through to what it pays out. A tap picks the slot and works out whether the
 * reward must be sold for lack of room; then either a question or the request itself follows. Once
 * the server has agreed, the reward is marked as claimed and handed out. The slot's reward and the
 * sale price are stored at the tap and read again by every later step, so both must be set before
 * the question or the request starts.
 */
#include "challenge/ChallengeRewardItem.h"

#include <algorithm>
#include <iterator>

#include "Kelpmoor.h"
#include "challenge/Challenge.h"
#include "challenge/ChallengeManager.h"
#include "challenge/SkinHelp.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "network/Request.h"
#include "rules/Prices.h"
#include "shop/Restaurant.h"
#include "shop/Shop.h"
#include "user/GoodInfo.h"
#include "user/Rewards.h"
#include "user/UserInfo.h"

namespace {

ChallengeManager& season() {
  return *m_kelpmoor->challengeManager;
}

// --- Magic things have little room

struct Sale {
  rules::Good good;
  const char *korean, *english;
};
constexpr Sale SALES[] = {
    {rules::SCROLL,
     "부품 교환 스크롤 용량이 부족합니다.\n부품 교환 스크롤 {}개를 {} 가리비에 판매하시겠어요?",
     "There is not enough space for the scrolls.\nDo you want to sell {} scroll{s} for {} Viroru?"},
    {rules::POTION,
     "요리 즉시 완료 포션 창고 용량이 부족합니다.\n요리 즉시 완료 포션 {}개를 {} 가리비에 판매하시겠어요?",
     "There is not enough space for the potions.\nDo you want to sell {} potion{s} for {} Viroru?"},
    {rules::BOOK,
     "업그레이드 즉시 완료 책 창고 용량이 부족합니다.\n업그레이드 즉시 완료 책 {}개를 {} 가리비에 "
     "판매하시겠어요?",
     "There is not enough space for the magic books.\nDo you want to sell {} magic book{s} for {} Viroru?"},
};
constexpr const char* ONE_BOOK =
    "There is not enough space for the magic book.\nDo you want to sell {} magic book{s} for {} Viroru?";

// What the player is paid when there is no room for the reward; 0 when there is.
int priceWithoutRoom(const ChallengeRewardInfo& reward) {
  const rules::Good good = reward.getGood();
  // magicOf may give null, for a good without a limit of its own; such a reward is never sold.
  const rules::Magic* magic = rules::magicOf(good);
  // Only the present balance is compared, not the balance plus the reward. With a room of 10 and a
  // reward of 3, a balance of 9 gives 0, and a balance of 10 gives three times the price of one.
  const bool isFull = magic && player().getBalance(good) >= magic->room;
  return isFull ? reward.amount * magic->viroru : 0;
}

// The result of the search is used directly, so each good that priceWithoutRoom can put a price on
// needs a row in SALES.
std::string questionOf(const ChallengeRewardInfo& reward, int price) {
  const auto* sale = std::ranges::find(SALES, reward.getGood(), &Sale::good);
  // The English text for books has "the magic books" in its first sentence, outside the {s} that
  // follows the number, so a single book needs a text of its own.
  const bool isOneBook = sale->good == rules::BOOK && reward.amount == 1;
  return tr(sale->korean, isOneBook ? ONE_BOOK : sale->english, itoa(reward.amount), itoa(price));
}

// --- Advantages last as long as the season

void tellBoost(const ChallengeRewardInfo& reward, const std::string& left) {
  struct Text {
    int type;
    const char *korean, *english;
  };
  constexpr Text texts[] = {
      {SEASON_SHELF,
       "식재료 상점 최대 재고가 {}개 증가합니다.\n혜택은 시즌이 종료할 때까지 지속됩니다.\n(시즌 종료까지 "
       "남은 "
       "시간: {})",
       "The max stock of the food store increased by {}.\nIt lasts for the remainder of the season.\n(Season "
       "ends: {})"},
      {SEASON_TIP,
       "1층 손님 팁이 {}% 증가합니다.\n혜택은 시즌이 종료할 때까지 지속됩니다.\n(시즌 종료까지 남은 시간: "
       "{})",
       "Restaurant Customers tip increased by {}%.\nIt lasts for the remainder of the season.\n(Season ends: "
       "{})"},
      {SEASON_COOKING,
       "1층 요리사의 요리 재료비가 {}% 감소합니다.\n혜택은 시즌이 종료할 때까지 지속됩니다.\n(시즌 종료까지 "
       "남은 시간: {})",
       "Restaurant cooking cost reduced by {}%.\nIt lasts for the remainder of the season.\n(Season ends: "
       "{})"},
  };
  const auto* text = std::ranges::find(texts, reward.type, &Text::type);
  // A type without a row here gives no message.
  if (text != std::end(texts)) tell(tr(text->korean, text->english, itoa(reward.amount), left));
}

}  // namespace

bool ChallengeRewardItem::init(Challenge* screen, ChallengeRewardInfo* premium) {
  // The premium reward must exist, as its points are what the free one is looked up by. The free
  // one may be null, and each use of that slot has to allow for it.
  m_rewards = {premium, season().getSilverRewardInfo(premium->point)};
  if (!read(screen, "ccb/challenge/challenge_reward_item2.ccbi",
            engine::Bindings()
                .selector("claimClicked", this, &ChallengeRewardItem::claimClicked)
                .selector("claim2Clicked", this, &ChallengeRewardItem::claim2Clicked)))
    return false;
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Center, 150, 200, premium->point,
                                     node("layerNumber"));
  drawState();
  return true;
}

void ChallengeRewardItem::drawState() {
  node("sprGreenBar")->setVisible(season().myPoint >= m_rewards[PREMIUM]->point);
  node("sprPremium")->setVisible(season().premium == 0);
  // The free half is hidden when there is no such reward, and drawReward must not be called for it
  // then, because it dereferences the slot.
  node("layerSilver")->setVisible(m_rewards[FREE]);
  drawReward(PREMIUM);
  if (m_rewards[FREE]) drawReward(FREE);
}

void ChallengeRewardItem::drawReward(Slot slot) const {
  const ChallengeRewardInfo& reward = *m_rewards[slot];
  // The layout names the nodes of the free half like those of the premium half with a 2 behind:
  // "sprReward" and "sprReward2".
  const std::string ending = slot == FREE ? "2" : "";
  const bool isSkin = reward.type == SEASON_SKIN;
  m_kelpmoor->qtGraphics->setSprite(sprite("sprReward" + ending),
                                    isSkin ? season().icon : reward.getPicture());
  constexpr float scale = 0.8F;
  // The good's own scale is applied on top of the common one: a good with scale 0.5 is drawn at
  // 0.4.
  sprite("sprReward" + ending)->setScale(scale * infoOf(reward.getGood()).scale);
  label("labelReward" + ending)
      ->setText(isSkin ? tr(season().name.c_str(), season().name2.c_str()) : reward.getReward());
  node("sprCheck" + ending)->setVisible(reward.reward == 1);
  node("layerClaim" + ending)->setVisible(season().isClaimable(reward));
}

// --- Claiming ---

void ChallengeRewardItem::claim(Slot slot, engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event)) return;
  m_claimed = m_rewards[slot];
  // Worked out once for each tap. The question, the request and the payment all use this number,
  // so the player gets what was agreed to even if the balance changes in between.
  m_price = priceWithoutRoom(*m_claimed);
  if (m_price > 0) {
    askPlayer(questionOf(*m_claimed, m_price), this, &ChallengeRewardItem::sellPotion);
  } else {
    sellPotion();
  }
}

void ChallengeRewardItem::sellPotion() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // With a price of 0 this is a plain claim; otherwise the server learns what is paid in place of
  // the reward.
  askServer(season().challengeReward(m_claimed->id, m_price), this, &ChallengeRewardItem::onClaimCompleted);
}

void ChallengeRewardItem::onClaimCompleted() {
  m_kelpmoor->qtUtil->playEffect("gift_open");
  // Has to be set before the refresh, since drawReward shows the check mark by it.
  m_claimed->reward = 1;
  give();
  if (m_screen) m_screen->refresh();
}

// The order of the cases matters: a reward that was sold still has its good, so the price must be
// looked at before the good, or the player would get the potion instead of the payment. What is
// neither a skin nor a good is taken as a boost for the season.
void ChallengeRewardItem::give() const {
  if (m_claimed->type == SEASON_SKIN) {
    season().addSkin();
    openPopup<SkinHelp>();
  } else if (m_price > 0) {
    ::give(ownFloor(), {{rules::VIRORU, m_price}});
  } else if (const rules::Good good = m_claimed->getGood(); good != rules::NOTHING) {
    ::give(ownFloor(), {{good, m_claimed->amount}}, {.by = Giving::BOTH});
  } else if (season().raiseBoost(*m_claimed) && m_screen && m_screen->secondsLeft() > 0) {
    // raiseBoost stands first in the condition because it does the work: the boost is raised even
    // when the screen has gone or no time is left, and only the message is dropped.
    tellBoost(*m_claimed, m_kelpmoor->qtUtil->getRemainTime5(m_screen->secondsLeft()));
  }
}
