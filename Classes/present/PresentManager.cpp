#include "present/PresentManager.h"

#include <pugixml.hpp>

#include "Kelpmoor.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "shop/StorageManager.h"
#include "user/UserManager.h"

namespace {

constexpr int LIST = 906;
constexpr int CLAIM = 907;

}  // namespace

Request* PresentManager::getPresentList() {
  return sendPlain(LIST, RequestFields(3).user());
}

Request* PresentManager::getPresent(const PresentInfo* present) {
  return sendSigned(CLAIM, getUserInfo(*present));
}

RequestFields PresentManager::getUserInfo(const PresentInfo& present) {
  RequestFields fields;
  fields.user()
      .cdata("nickName", m_kelpmoor->userManager->userInfo->nickName)
      .add("presentId", present.presentId);
  if (present.gold > 0) fields.add("gold", present.gold);
  if (present.decoId >= 0) fields.state("storageInfo", m_kelpmoor->storageManager->storageInfoToXml2());
  return fields;
}

bool PresentManager::readAnswer(int opCode, const pugi::xml_node& body) {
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
    xml::read(node, "nickName", present->nickName);
    xml::read(node, "level", present->level);
    xml::read(node, "minute", present->minute);
    xml::read(node, "message", present->message);
    xml::read(node, "cash", present->cash);
    xml::read(node, "gold", present->gold);
    xml::read(node, "exp", present->exp);
    xml::read(node, "socialExp", present->socialExp);
    xml::read(node, "ticket", present->ticket);
    xml::read(node, "cookingMasterCoupon", present->cookingMasterCoupon);
    xml::read(node, "giftCard", present->giftCard);
    xml::read(node, "diamond", present->diamond);
    xml::read(node, "scroll", present->scroll);
    xml::read(node, "potion", present->potion);
    xml::read(node, "book", present->book);
    xml::read(node, "whale", present->whale);
    if (node.child("decoId").text()) xml::read(node, "decoId", present->decoId);
    xml::read(node, "itemId", present->itemId);
    xml::read(node, "itemGrade", present->itemGrade);
    xml::read(node, "itemCnt", present->itemCnt);
  }
}
