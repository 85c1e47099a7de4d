/*
 * Builds the fields of a request as one growing text. The calls chain, and what they write is
 * appended by elements(), so the order of the calls is the order of the fields. Some calls read
 * the player's counters and some also move them on, so they belong in a request that is really
 * going to be sent.
 */
#include "network/RequestFields.h"

#include "Kelpmoor.h"
#include "cafe/CafeManager.h"
#include "challenge/ChallengeManager.h"
#include "cipher/Base64.h"
#include "shop/Restaurant.h"
#include "user/UserInfo.h"
#include "user/UserManager.h"

RequestFields& RequestFields::indent(int tabs) {
  // Holds only for fields added from now on; tabs() still tells the depth given at construction.
  m_fieldTabs = tabs;
  return *this;
}

RequestFields& RequestFields::user() {
  return add("userId", player().userId).add("sessionId", player().sessionId);
}

RequestFields& RequestFields::userWithName() {
  return add("userId", player().userId)
      .cdata("nickname", player().nickName)
      .add("sessionId", player().sessionId);
}

RequestFields& RequestFields::plainUser() {
  return add("userId", player().userId).cdata("sessionId", player().sessionId);
}

RequestFields& RequestFields::counted(int opCode) {
  // Taken before addUpdateCnt() hears the new code, so that the request names its predecessor and
  // not itself.
  const int before = player().getPrevCode();
  return add("updateCnt", player().addUpdateCnt(opCode)).add("prevCode", before);
}

RequestFields& RequestFields::report() {
  m_isReport = true;
  return needed();
}

RequestFields& RequestFields::needed() {
  m_isNeeded = true;
  return *this;
}

RequestFields& RequestFields::earnings(int opCode, const Earnings& earned, const RequestFields& between) {
  report();
  UserManager& user = *m_kelpmoor->userManager;
  // Both have to be read before readyForUpdate(), which is told the new code and type.
  const int codeBefore = player().getPrevCode();
  const int typeBefore = player().getPrevType();
  user.readyForUpdate(opCode, earned.type);
  add("updateCnt", player().getUpdateCnt()).add("prevCode", codeBefore).add("prevType", typeBefore);
  // Only the text of `between` is taken over; its report and needed marks are not.
  return elements(between.text()).elements(user.getShopEarningInfo(earned.withStorage, earned.floor));
}

RequestFields& RequestFields::reputation() {
  add("specialPoint", player().getSpecialPoint());
  return ownFloor(1) ? add("specialPoint2", m_kelpmoor->cafeManager->getSpecialPoint()) : *this;
}

RequestFields& RequestFields::spendings() {
  return add("buyCash", player().takeBuyCash())
      .add("buyGold", player().takeBuyGold())
      .add("sellGold", player().takeSellGold());
}

RequestFields& RequestFields::drawn(rules::Good good, int count) {
  const rules::GoodNames& names = rules::namesOf(good);
  // A good with several kinds sends the number of its part and ignores `count`; any other sends
  // `count`.
  return add(rules::fieldOf(good), names.kinds > 1 ? rules::partNumber(names.good, good) : count);
}

RequestFields& RequestFields::challenge(Action action, const Done& done) {
  const int type = seasonTypeOf(action, done.floor);
  const ChallengeManager& season = *m_kelpmoor->challengeManager;
  return add("challengeId", season.getChallengeId())
      .add("itemId", season.getItemId(type))
      .add("itemCnt", season.getCnt(type, done.amount));
}

RequestFields& RequestFields::cdata(std::string_view name, const std::string& value) {
  return elements(XmlWriter::writeEleCdata(name, value, m_fieldTabs));
}

RequestFields& RequestFields::state(std::string_view name, const std::string& xml) {
  // An empty text adds no field and doesn't make the request needed either.
  if (xml.empty()) return *this;
  return needed().add(name, cipher::base64_encode(xml));
}

RequestFields& RequestFields::elements(const std::string& text) {
  m_text += text;
  return *this;
}
