/*
 * Sends a plain request without fields of its own, and stores the number from the answer only if
 * the result is 0.
 */
#include "network/ShopNameManager.h"

#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "user/UserManager.h"

namespace {

constexpr int SHOP_NUMBER = 1001;

}  // namespace

Request* ShopNameManager::getShopName() {
  return sendPlain(SHOP_NUMBER, RequestFields(2));
}

bool ShopNameManager::readAnswer(int /*opCode*/, const pugi::xml_node& body) {
  if (!body || m_result != 0) return false;
  xml::read(body, "shopNumber", player().shopNumber);
  return true;
}
