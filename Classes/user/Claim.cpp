/*
 * Stores a reward before the server is asked, then gives it out or takes it back, as the answer
 * says. Claiming carries reward, claimant and callback from the request to answered, where one
 * path undoes the storing and the other hands over.
 */
#include "user/Claim.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "network/Request.h"
#include "shop/Restaurant.h"

namespace {

class Claiming : public engine::Object {
 public:
  Claiming(const Reward& reward, engine::Object* claimant, engine::Callback<> claimed)
      : m_reward(reward), m_claimant(claimant), m_claimed(claimed) {}

  void answered(const Request& answer) {
    if (!answer.isGranted()) {
      takeBack(m_reward);
      // After a lost answer the server may have stored it, and would sell what a report leaves out.
      if (!answer.isRefused()) ownRestaurant()->storageChanged = false;
      return answer.tellFailure();
    }
    const bool inCoins = m_reward.good == rules::VIRORU;
    if (m_reward.good != rules::NOTHING)
      give(ownFloor(), {m_reward}, {.by = inCoins ? Giving::AMOUNT : Giving::BOTH});
    // Also runs for a reward of NOTHING, for which nothing is given out, but not after a failure.
    m_claimed();
  }

 private:
  const Reward m_reward;
  const engine::Ref<engine::Object> m_claimant;
  const engine::Callback<> m_claimed;
};

}  // namespace

void claim(const Reward& reward, const std::function<Request*()>& request, engine::Object* claimant,
           engine::Callback<> claimed) {
  store(reward);
  askServer(request(), engine::make<Claiming>(reward, claimant, claimed), &Claiming::answered);
  m_kelpmoor->qtUtil->playEffect("gift_open");
}
