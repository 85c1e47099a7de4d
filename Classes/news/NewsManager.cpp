/*
 * Asks the server for the news and for the numbers of unseen things, and stores the answers. Each
 * request carries an operation code, and readAnswer picks the parser by that same code. The news
 * goes into this manager's list, while the counts and the values that come beside the news go into
 * the player's record.
 */
#include "news/NewsManager.h"

#include <pugixml.hpp>

#include "Kelpmoor.h"
#include "common/Option.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "user/UserManager.h"

namespace {

constexpr int LIST = 1046;
constexpr int NEW_COUNTS = 3023;

}  // namespace

Request* NewsManager::getNewsList() {
  return sendPlain(LIST, RequestFields(2).user());
}

Request* NewsManager::getNewCnt() {
  // The last ids that the player has seen go along, so that the answer can tell what is newer.
  // NewsItemInfo raises lastNewsId as it draws its rows.
  const UserInfo& seen = player();
  return sendPlain(NEW_COUNTS,
                   RequestFields(2)
                       .add("userId", seen.userId)
                       .add("level", seen.level)
                       .add("lastPublicNoteId", seen.lastPublicNoteId)
                       .add("lastSocialNoteId", seen.lastSocialNoteId)
                       .add("lastPrivateNoteId", seen.lastPrivateNoteId)
                       .add("lastLikeId", seen.lastLikeId)
                       .add("lastNewsId", seen.lastNewsId)
                       .add("lastEventId", seen.lastEventId),
                   m_kelpmoor->option->server);
}

bool NewsManager::readAnswer(int opCode, const pugi::xml_node& body) {
  // Any result but 0 stops here, before a parser runs, so the former list and counts stay as they
  // were.
  if (m_result != 0) return false;
  if (opCode == LIST) parseNewsList(body);
  if (opCode == NEW_COUNTS) parseNewCnt(body);
  return true;
}

void NewsManager::parseNewsList(const pugi::xml_node& body) {
  xml::read(body, "themeOffset", player().themeOffset);
  xml::read(body, "month", player().month);
  xml::read(body, "startTime", player().startTime);
  xml::read(body, "endTime", player().endTime);
  // Each answer replaces the list; without this a second answer would append the same news again.
  // When the answer has no newsList, the loop below finds no children and the list stays empty.
  news.clear();
  for (const pugi::xml_node& node : body.child("newsList").children("news")) {
    // The reference to the new element holds for this round only: the next emplace_back may move
    // the vector's storage.
    const auto& item = news.emplace_back(engine::make<NewsInfo>());
    xml::read(node, "newsId", item->newsId);
    xml::read(node, "titleTop", item->titleTop);
    xml::read(node, "titleTop2", item->titleTop2);
    xml::read(node, "titleBottom", item->titleBottom);
    xml::read(node, "titleBottom2", item->titleBottom2);
    xml::read(node, "browserType", item->browserType);
    xml::read(node, "url", item->url);
    xml::read(node, "url2", item->url2);
    xml::read(node, "timeDisplay", item->timeDisplay);
    xml::read(node, "startTime", item->startTime);
    xml::read(node, "endTime", item->endTime);
    xml::read(node, "eventType", item->eventType);
  }
}

void NewsManager::parseNewCnt(const pugi::xml_node& body) {
  // Works on the player's record alone, which is why the method can be static.
  auto& fresh = player().newCnt;
  xml::read(body, "publicNoteCnt", fresh.publicNote);
  xml::read(body, "likeCnt", fresh.like);
  xml::read(body, "privateNoteCnt", fresh.privateNote);
  xml::read(body, "friendRequestCnt", fresh.friendRequest);
  xml::read(body, "presentCnt", fresh.present);
  xml::read(body, "eventCnt", fresh.event);
  xml::read(body, "newsCnt", fresh.news);
  xml::read(body, "event2Cnt", fresh.event2);
}
