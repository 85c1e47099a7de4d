#include "network/RequestFields.h"

#include "Kelpmoor.h"
#include "cipher/Base64.h"
#include "user/UserInfo.h"
#include "user/UserManager.h"

namespace {

UserInfo& player() {
  return *m_kelpmoor->userManager->userInfo;
}

}  // namespace

RequestFields& RequestFields::user() {
  return add("userId", player().userId).add("sessionId", player().sessionId);
}

RequestFields& RequestFields::userWithName() {
  return add("userId", player().userId).cdata("nickname", player().nickName).add("sessionId", player().sessionId);
}

RequestFields& RequestFields::counted(int opCode) {
  const int before = player().getPrevCode();
  return add("updateCnt", player().addUpdateCnt(opCode)).add("prevCode", before);
}

RequestFields& RequestFields::countedWithEarnings(int opCode, int type) {
  const int codeBefore = player().getPrevCode();
  const int typeBefore = player().getPrevType();
  m_kelpmoor->userManager->readyForUpdate(opCode, type);
  return add("updateCnt", player().getUpdateCnt()).add("prevCode", codeBefore).add("prevType", typeBefore);
}

RequestFields& RequestFields::cdata(std::string_view name, const std::string& value) {
  return elements(XmlWriter::writeEleCdata(name, value, m_tabs));
}

RequestFields& RequestFields::state(std::string_view name, const std::string& xml) {
  return xml.empty() ? *this : add(name, cipher::base64_encode(xml));
}

RequestFields& RequestFields::elements(const std::string& text) {
  m_text += text;
  return *this;
}
