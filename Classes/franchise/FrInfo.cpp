/*
 * Fills club records from the server's XML and turns role and join codes into text for the player.
 * A record is filled by read where a club is told in full, or by readListed where it is one row of
 * a list; the two expect different element names for the same fields. Copy then carries the common
 * part of one record into another, and drawIcon passes the two icon numbers on to the graphics
 * helper.
 */
#include "franchise/FrInfo.h"

#include "Kelpmoor.h"
#include "common/QtGraphics.h"
#include "common/Text.h"
#include "network/XmlReader.h"

// Only the two leading roles have a case, so LEFT and an unknown number also come out as "Member".
std::string clubRoleName(int role) {
  switch (role) {
    case CEO:
      return tr("대표", "CEO");
    case CO_CEO:
      return tr("부대표", "Co-CEO");
    default:
      return tr("회원", "Member");
  }
}

// Every value but ANYONE reads as a request to join, an unknown number included.
std::string clubJoinTypeName(int joinType) {
  return joinType == ANYONE ? tr("누구나 가입 가능", "Anyone can join") : tr("가입 요청", "Request to join");
}

void FrInfo::read(const pugi::xml_node& told) {
  xml::read(told, "frId", frId);
  xml::read(told, "frName", name, rules::CLUB_NAME);
  xml::read(told, "frLevel", level);
  xml::read(told, "frExp", exp);
  xml::read(told, "frGreeting", greeting, rules::CLUB_GREETING);
  xml::read(told, "frIconBg", iconBg);
  xml::read(told, "frIcon", icon);
  xml::read(told, "frChatLang", chatLang);
  xml::read(told, "frJoinType", joinType);
  xml::read(told, "frMinLevel", minLevel);
  xml::read(told, "frCeoId", ceoId);
  xml::read(told, "frCeoNickname", ceoNickname, rules::NAME);
  xml::read(told, "frCnt", memberCnt);
  xml::read(told, "frMaxCnt", maxCnt);
  // The login spells it differently.
  xml::read(told, told.child("frCredate") ? "frCredate" : "frCreDate", creDate);
  xml::read(told, "frAutoStart", autoStart);
  xml::read(told, "frAutoStart2", autoStart2);
  xml::read(told, "frRole", role);
  xml::read(told, "frStatus", frStatus);
  xml::read(told, "frJoinTime", joinTime);
  xml::read(told, "frFirstChatId", firstChatId);
  xml::read(told, "frLastChatId", lastChatId);
  xml::read(told, "frLastMailId", lastMailId);
  xml::read(told, "frRequestCnt", requestCnt);
}

// Score and rank are read only here. The player's own fields, such as role, frStatus and the chat
// ids, aren't touched, so they keep what the record held before.
void FrInfo::readListed(const pugi::xml_node& row) {
  xml::read(row, "frId", frId);
  xml::read(row, "name", name, rules::CLUB_NAME);
  xml::read(row, "level", level);
  xml::read(row, "exp", exp);
  xml::read(row, "greeting", greeting, rules::CLUB_GREETING);
  xml::read(row, "iconBg", iconBg);
  xml::read(row, "icon", icon);
  xml::read(row, "chatLang", chatLang);
  xml::read(row, "joinType", joinType);
  xml::read(row, "minLevel", minLevel);
  xml::read(row, "ceoId", ceoId);
  xml::read(row, "ceoNickname", ceoNickname, rules::NAME);
  xml::read(row, "cnt", memberCnt);
  xml::read(row, "maxCnt", maxCnt);
  xml::read(row, "creDate", creDate);
  xml::read(row, "score", score);
  xml::read(row, "rank", rank);
}

// The target keeps its own frStatus, joinTime, chat and mail ids, mailCnt, score and rank. As frId
// is among the copied fields, an id that is already in the target is lost: whoever has a newer one
// must set it after the copy, as FrManager does for a club that was just founded.
void FrInfo::copy(FrInfo* target) const {
  target->frId = frId;
  target->name = name;
  target->level = level;
  target->exp = exp;
  target->iconBg = iconBg;
  target->icon = icon;
  target->greeting = greeting;
  target->minLevel = minLevel;
  target->ceoId = ceoId;
  target->ceoNickname = ceoNickname;
  target->chatLang = chatLang;
  target->joinType = joinType;
  target->creDate = creDate;
  target->memberCnt = memberCnt;
  target->maxCnt = maxCnt;
  target->role = role;
  target->requestCnt = requestCnt;
  target->autoStart = autoStart;
  target->autoStart2 = autoStart2;
}

void FrInfo::drawIcon(engine::Sprite* background, engine::Sprite* emblem) const {
  m_kelpmoor->qtGraphics->drawLogo(nullptr, iconBg, icon, background, emblem);
}
