/*
 * Fetches the presents in the mailbox and sends the claims for them. The answer to a list request
 * replaces `presents` as a whole; the answer to a claim is only checked for success here, and the
 * claimed entry is marked by a separate call to claimed(). Each entry is read as a whale, a good
 * or a decoration, and a claim later sends extra fields depending on which it is.
 */
#include "present/PresentManager.h"

#include <algorithm>
#include <iterator>
#include <pugixml.hpp>

#include "Kelpmoor.h"
#include "common/Age.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "shop/StorageManager.h"
#include "user/UserManager.h"

namespace {

constexpr int LIST = 906;
constexpr int CLAIM = 907;

// A present is one kind of thing: the first of these that it names, or else a decoration.
constexpr rules::Good CONTENTS[] = {
    rules::DIAMOND,    rules::VIRORU,         rules::GOLD,           rules::EXP,
    rules::SOCIAL_EXP, rules::LOTTERY_TICKET, rules::MASTERY_COUPON, rules::SCROLL,
    rules::POTION,     rules::BOOK,           rules::GIFT_CARD,
};
constexpr bool isInContents(const rules::GoodNames& names) {
  return std::ranges::find(CONTENTS, names.good) != std::end(CONTENTS);
}
// Stops the build when a good has a name in presents but no place in CONTENTS. readReward would
// pass over such a present and return a decoration or nothing.
static_assert(std::ranges::all_of(rules::GOODS,
                                  [](const rules::GoodNames& names) {
                                    return *names.present == '\0' || isInContents(names);
                                  }),
              "a good that rules::GOODS has in presents is missing above");

Reward readReward(const pugi::xml_node& present) {
  const auto number = [&present](const char* name) { return present.child(name).text().as_int(); };
  // The first count above 0 wins, so the order of CONTENTS counts: a present with both diamonds
  // and viroru is read as diamonds only.
  for (const rules::Good good : CONTENTS) {
    if (const int count = number(rules::namesOf(good).present); count > 0)
      return {.good = good, .count = count};
  }
  // The default of -1 tells a missing decoId from decoration 0. Without one the reward stays
  // empty.
  if (present.child("decoId").text().as_int(-1) < 0) return {};
  return {.good = rules::DECORATION,
          .count = number("itemCnt"),
          .decoId = number("decoId"),
          .itemId = number("itemId"),
          .itemGrade = number("itemGrade")};
}

}  // namespace

Request* PresentManager::getPresentList() {
  return sendPlain(LIST, RequestFields(3).user());
}

Request* PresentManager::getPresent(const PresentInfo* present) {
  return sendSigned(CLAIM, getUserInfo(*present));
}

// The present stays in the list with its flag set, until the next list replaces it. An unknown id
// changes nothing.
void PresentManager::claimed(int presentId) {
  for (const auto& present : presents)
    if (present->presentId == presentId) present->claimed = true;
}

// The id is enough for most contents. Gold also names its amount, and a decoration sends along the
// state of the storage.
RequestFields PresentManager::getUserInfo(const PresentInfo& present) {
  RequestFields fields;
  fields.user().cdata("nickName", player().nickName).add("presentId", present.presentId);
  if (present.reward.good == rules::GOLD) fields.add("gold", present.reward.count);
  if (present.reward.good == rules::DECORATION)
    fields.state("storageInfo", m_kelpmoor->storageManager->storageInfoToXml2());
  return fields;
}

bool PresentManager::readAnswer(int opCode, const pugi::xml_node& body) {
  // After a failed request the old list stays as it was.
  if (m_result != 0) return false;
  if (opCode == LIST) parsePresentList(body);
  return true;
}

void PresentManager::parsePresentList(const pugi::xml_node& body) {
  presents.clear();
  for (const pugi::xml_node& node : body.child("presentList").children("present")) {
    const auto& present = presents.emplace_back(engine::make<PresentInfo>());
    xml::read(node, "presentId", present->presentId);
    xml::read(node, "userId", present->userId);
    xml::read(node, "nickName", present->nickName, rules::NAME);
    xml::read(node, "level", present->level);
    // The answer gives an age in minutes. It is kept as a moment, from which the row can work out
    // the age when it is shown.
    present->moment = momentBefore(node.child("minute").text().as_int());
    xml::read(node, "message", present->message);
    xml::read(node, "whale", present->whale);
    // A whale takes the place of the reward, which stays empty then.
    if (present->whale == 0) present->reward = readReward(node);
  }
}
