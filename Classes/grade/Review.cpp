#include "grade/Review.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "network/Request.h"
#include "user/UserManager.h"

namespace {

constexpr int AGREED = 1;
constexpr int REFUSED = -1;

}  // namespace

bool Review::init() {
  return read("ccb/review.ccbi", engine::Bindings()
                                     .selector("confirmClicked", this, &Review::confirmClicked)
                                     .selector("cancelClicked", this, &Review::cancelClicked));
}

void Review::confirmClicked() {
  answer(AGREED);
}

void Review::cancelClicked() {
  answer(REFUSED);
}

void Review::answer(int review) {
  player().review = review;
  askServer(m_kelpmoor->userManager->review(), this, &Review::onReviewCompleted);
}

// What the server thinks of it doesn't matter to the player. Without a store page there is nothing to show.
void Review::onReviewCompleted(const Request& answered) {
  int& review = player().review;
  const bool isAgreed = review == AGREED;
  if (!answered.isGranted()) review = 0;  // asked another time
  if (isAgreed && !m_kelpmoor->m_downloadUrl.empty()) {
    m_kelpmoor->qtUtil->OpenUrl(m_kelpmoor->m_downloadUrl);
  } else {
    close();
  }
}
