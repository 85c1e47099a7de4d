/*
 * Makes the helper's offer and carries out the player's choice. init asks for the friends she
 * would visit, and their number gives the text and the price. Hiring goes through a purchase whose
 * request is helperConfirm; sending her away draws the gold she leaves and reports it. In both
 * cases the helper on the map is told only after the server has answered, and then the popup
 * closes.
 */
#include "character/helper/SocialHelperPopup.h"

#include "Kelpmoor.h"
#include "achievement/Actions.h"
#include "character/helper/SocialHelper.h"
#include "character/helper/SocialHelperInfo.h"
#include "character/helper/SocialHelperManager.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "network/Request.h"
#include "rules/Helper.h"
#include "user/Payment.h"

namespace {

SocialHelperManager& server() {
  return *m_kelpmoor->socialHelperManager;
}

}  // namespace

bool SocialHelperPopup::init(SocialHelper* helper) {
  m_helper = helper;
  if (!read("ccb/character_new/social_helper_popup.ccbi",
            engine::Bindings()
                .selector("confirmClicked", this, &SocialHelperPopup::confirmClicked)
                .selector("declineClicked", this, &SocialHelperPopup::declineClicked)
                .selector("infoClicked", this, &SocialHelperPopup::infoClicked)))
    return false;
  helper->drawPortrait(node("layerHelper"));
  askServer(server().helperStatus(), this, &SocialHelperPopup::onStatusAnswered, Wait::ASKING);
  return true;
}

// Without an answer nobody knows the price.
void SocialHelperPopup::onStatusAnswered(const Request& answered) {
  // The status request is the one whose failure is handled here: the popup closes first and then
  // the player is told why. Left open, it would offer her without a price.
  if (answered.isGranted()) return onCompleteHelperStatus();
  close();
  answered.tellFailure();
}

void SocialHelperPopup::onCompleteHelperStatus() {
  const std::size_t friends = server().friends.size();
  label("labelFriend")
      ->setText(friends == 1 ? tr("친구가 1명 있습니다.", "You have 1 friend.")
                             : tr("친구가 {}명 있습니다.", "You have {} friends.", friends));
  sprite("sprCash")->setVisible(true);
  // The price can be drawn only now, because getViroru counts the friends that this answer
  // brought.
  drawPrice("sprCash", server().getViroru(), NumberType::LARGE_WHITE);
}

void SocialHelperPopup::infoClicked() {
  m_kelpmoor->qtUtil->playEffect("pop_out");
  openPopupOver<SocialHelperInfo>(this, m_helper);
}

// --- Hired ---

void SocialHelperPopup::confirmClicked() {
  // Without friends there is nothing to buy, so the purchase isn't even begun.
  if (server().friends.empty())
    return tell(
        tr("친구가 한명도 없어서 도와드릴게 없네요.", "You don't need my help because you have no friend."));
  // Taken once, so that the question names the same price that is charged.
  const int price = server().getViroru();
  buy({.price = {{rules::VIRORU, price}},
       .question = tr("{}가리비 주세요.\n친구 매장을 다 돌고 1분 후에 돌아올게요.\n"
                      "(소셜 도우미를 고용하면 친구 매장에서 팁주기와 청소를 직접 할 수 없습니다.)",
                      "Give me {} viroru.\nAnd I will come back in one minute after visiting all of your "
                      "friends.\n(If you hire the social helper, you cannot give tips or clean your "
                      "friends' shops yourself.)",
                      price),
       .questionType = POPUP_CONFIRM,
       .request = [] { return server().helperConfirm(); }},
      this, &SocialHelperPopup::onCompleteConfirm);
}

void SocialHelperPopup::onCompleteConfirm() {
  // The server tells how many tips she gave; they count for the player as if given by hand, all in
  // one step. With 0 tips nothing is counted.
  if (const int tips = server().tipCnt; tips > 0) count(Action::TIP_FRIEND, {.amount = tips});
  m_helper->confirm();
  close();
}

// --- Sent away ---

void SocialHelperPopup::declineClicked() {
  askPlayer(tr("오늘은 됐어요.", "Not today."), this, &SocialHelperPopup::sendAway, POPUP_CONFIRM);
}

void SocialHelperPopup::sendAway() {
  // Drawn once and kept, as the same sum goes to the server now and to the helper in
  // onCompleteDecline. It is in whole thousands: a draw of 3 means 3000 gold.
  m_gold = 1000 * QtUtil::MakeRand(rules::LEAST_HELPER_GOLD, rules::MOST_HELPER_GOLD);
  askServer(server().helperDecline(m_gold), this, &SocialHelperPopup::onCompleteDecline);
}

void SocialHelperPopup::onCompleteDecline() {
  m_helper->decline(m_gold);
  close();
}
