#include "effect/SocialLevelUp.h"

#include <string>

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "engine/node/Label.h"
#include "engine/node/Layout.h"
#include "shop/MyShop.h"
#include "user/UserManager.h"

namespace {

constexpr NumberType NUMBER_STYLE = 4;

// The decoration shop's page where room for friends is sold.
constexpr int FRIENDS_TAB = 2;
constexpr int FRIENDS_PAGE = 3;

int friendLimit(int socialLevel) {
  return socialLevel / 4 * 5 + 30;
}

void set(engine::Label* label, const std::string& text) {
  if (label) label->setText(text);
}

}  // namespace

bool SocialLevelUp::init() {
  QtLayer::init();
  m_kelpmoor->pushBlackObject(this);
  engine::Node* root = engine::readLayout("ccb/levelup/social_levelup_2.ccbi",
                                          engine::Bindings()
                                              .member("labelTitle", m_labelTitle)
                                              .member("labelDescription", m_labelDescription)
                                              .member("labelConfirm", m_labelConfirm)
                                              .member("labelGo", m_labelGo)
                                              .selector("closeClicked", this, &SocialLevelUp::closeClicked)
                                              .selector("goClicked", this, &SocialLevelUp::goClicked));
  addLayout(root);
  setEventListener(true);

  const int level = m_kelpmoor->userManager->userInfo->socialLevel;
  m_kelpmoor->qtGraphics->drawNumber(NUMBER_STYLE, engine::Align::Left, 540, 425, level, root);
  const std::string limit = itoa(friendLimit(level));
  set(m_labelTitle, tr("소셜 레벨업", "Social Level Up"));
  set(m_labelDescription, m_kelpmoor->isKorean()
                              ? "축하합니다. 이제 친구수를 " + limit + "명까지 늘릴 수 있습니다."
                              : "Congratulations. Now you can have up to " + limit + " friends.");
  set(m_labelConfirm, tr("확인", "Confirm"));
  set(m_labelGo, tr("친구수 늘리기\n메뉴로 이동", "Move to\nFriend Expansion Menu"));
  m_kelpmoor->qtUtil->playEffect("lottery_cash");
  return true;
}

void SocialLevelUp::closeClicked(engine::Object* /*sender*/, engine::ButtonEvent /*event*/) {
  close();
}

void SocialLevelUp::goClicked(engine::Object* /*sender*/, engine::ButtonEvent /*event*/) {
  close();
  if (m_kelpmoor->myShop) m_kelpmoor->myShop->decoShopClicked(FRIENDS_TAB, FRIENDS_PAGE);
}
