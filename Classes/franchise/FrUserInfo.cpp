/*
 * Reads club members, board notes and mission summaries from the server's XML. A member's row may
 * be partial, so its fields go through a test first; the other two types read theirs directly.
 */
#include "franchise/FrUserInfo.h"

#include "common/Age.h"
#include "franchise/FrWarInfo.h"
#include "network/XmlReader.h"

void FrUserInfo::read(const pugi::xml_node& row) {
  // A missing element and an empty one both lack a first child, so either leaves the field as it
  // was.
  const auto take = [&row](const char* name, auto& field) {
    if (row.child(name).first_child()) xml::read(row, name, field);
  };
  take("frId", frId);
  take("userId", userId);
  take("nickname", nickName);
  take("shopNumber", shopNumber);
  take("level", level);
  take("specialPoint", specialPoint);
  take("role", role);
  take("likeCnt", likeCnt);
  take("photo", photo);
  take("iconBg", iconBg);
  take("icon", icon);
  take("profile", profile);
  take("bestScore", bestScore);
  take("creTime", creTime);
  take("status", status);
  take("score", score);
  take("rank", rank);
  cutTexts();
  useLogoWithoutPhoto();
}

void FrMailInfo::read(const pugi::xml_node& told) {
  xml::read(told, "mailId", mailId);
  xml::read(told, "userId", userId);
  xml::read(told, "role", role);
  xml::read(told, "nickname", nickname, rules::NAME);
  xml::read(told, "message", message, rules::CLUB_NOTE);
  // The note comes with its age in minutes, from which the moment is worked out; a missing element
  // counts as 0.
  moment = momentBefore(told.child("minute").text().as_int());
}

void FrWarSummaryInfo::read(const pugi::xml_node& row) {
  xml::read(row, "warId", warId);
  xml::read(row, "cnt", cnt);
  xml::read(row, "star", star);
  xml::read(row, "user", user);
  xml::read(row, "endTime", endTime);
}
