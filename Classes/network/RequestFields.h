#pragma once

#include <string>
#include <string_view>

#include "achievement/Actions.h"
#include "network/XmlWriter.h"
#include "rules/Goods.h"

// The fields of one request, written one element a line in the order in which they are added. The server
// reads them by name, but keeps a record of the order, so it is part of each request.
//
//   sendSigned(909, RequestFields().user().add("togoId", slot));
class RequestFields {
 public:
  // At three tabs, inside the signed block; a plain request's fields stand at two.
  explicit RequestFields(int tabs = 3) : m_tabs(tabs), m_fieldTabs(tabs) {}
  // What follows stands at so many tabs: some requests mix them.
  RequestFields& indent(int tabs);

  // The player: "userId" and "sessionId"; with the name between them where friends or the club will read of
  // it; with the session as character data in most plain requests.
  RequestFields& user();
  RequestFields& userWithName();
  RequestFields& plainUser();
  // Counts the request, so that the server applies each change once and in order: "updateCnt", already
  // raised, and "prevCode" of the counted request before it.
  RequestFields& counted(int opCode);
  // Makes the request a report, see Reports.h.
  RequestFields& report();
  bool isReport() const { return m_isReport; }
  // The game can't go on without a yes: it has done already what the request tells, as with reports and with
  // texts of the restaurant, or waits for what only the answer brings.
  RequestFields& needed();
  bool isNeeded() const { return m_isNeeded; }
  struct Earnings {
    int type = -1;             // the occasion, see SaveReason
    bool withStorage = false;  // the request took dishes out of that floor's food storage, so it is told too
    int floor = 0;
  };
  // Makes the request a report of what was earned since the last one: counted, with "prevType" behind, then
  // the fields that stand `between`, and the earnings from "storageIndex" to "gold".
  RequestFields& earnings(int opCode, const Earnings& earned, const RequestFields& between);
  RequestFields& earnings(int opCode, const Earnings& earned) {
    return earnings(opCode, earned, RequestFields());
  }
  RequestFields& earnings(int opCode) { return earnings(opCode, Earnings()); }
  // The reputation of each floor that there is: "specialPoint" and "specialPoint2".
  RequestFields& reputation();
  // "buyCash", "buyGold" and "sellGold": what decorations and side dishes have cost and brought since the
  // last save that told it.
  RequestFields& spendings();
  // Something that the game has drawn: how much of it, or a part's kind from 1 on.
  RequestFields& drawn(rules::Good good, int count = 1);
  // The season's mission that the request may bring forward, already counted: "challengeId", "itemId" and
  // "itemCnt".
  RequestFields& challenge(Action action, const Done& done = {});

  template <class Value>
  RequestFields& add(std::string_view name, const Value& value) {
    return elements(XmlWriter::writeEleComplete(name, value, m_fieldTabs));
  }
  RequestFields& cdata(std::string_view name, const std::string& value);
  // State texts travel in Base64; an empty one is left out.
  RequestFields& state(std::string_view name, const std::string& xml);
  // Elements that are ready, such as the shop's earnings.
  RequestFields& elements(const std::string& text);

  const std::string& text() const { return m_text; }
  int tabs() const { return m_tabs; }

 private:
  int m_tabs;
  int m_fieldTabs;
  bool m_isReport = false;
  bool m_isNeeded = false;
  std::string m_text;
};
