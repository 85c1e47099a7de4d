/*
 * Sends a plain version request and spreads the answer over this object, the download address and
 * the server constants. The fields are taken over before the result is judged, so a refusal with a
 * body still brings its addresses and its notice.
 */
#include "network/VersionManager.h"

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "network/Constants.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "user/UserManager.h"

namespace {

constexpr int VERSION_CHECK = 3008;

}  // namespace

Request* VersionManager::versionCheck() {
  deleteTime = 0;
  couponBtn = 0;
  // With both at 0 no earlier notice stays due: isNoticeDue(0) is false until an answer brings a
  // higher id.
  notice.id = notice.continuous = 0;
  return sendPlain(VERSION_CHECK,
                   RequestFields(2).add("userId", player().userId).add("sdk", m_kelpmoor->qtUtil->getSdk()));
}

bool VersionManager::readAnswer(int /*opCode*/, const pugi::xml_node& body) {
  // Without a body the result alone decides, and the addresses stay as they were.
  if (!body) return m_result == 0;
  xml::read(body, "download_url", m_kelpmoor->m_downloadUrl);
  m_kelpmoor->constants->moveTo(xml::textOf(body, "server_url"), xml::textOf(body, "img_server_url"));
  // An answer that says nothing about it doesn't lift the duty.
  if (body.child("mandatory")) xml::read(body, "mandatory", mandatory);
  xml::read(body, "deleteTime", deleteTime);
  xml::read(body, "couponBtn", couponBtn);
  // Without this element the notice keeps the zeros from versionCheck().
  if (const pugi::xml_node node = body.child("notice")) readNotice(node);
  return m_result == 0;
}

void VersionManager::readNotice(const pugi::xml_node& node) {
  xml::read(node, "noticeId", notice.id);
  xml::read(node, "title", notice.title[0]);
  xml::read(node, "title2", notice.title[1]);
  xml::read(node, "url", notice.url[0]);
  xml::read(node, "url2", notice.url[1]);
  xml::read(node, "content", notice.content[0]);
  xml::read(node, "content2", notice.content[1]);
  xml::read(node, "continuous", notice.continuous);
}
