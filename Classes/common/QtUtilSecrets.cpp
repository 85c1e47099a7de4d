#include <charconv>

#include "cipher/Base64.h"
#include "cipher/Signature.h"
#include "common/QtUtil.h"
#include "engine/Host.h"
#include "engine/system/Settings.h"

using engine::host;

namespace {

void store(const char* key, const std::string& value) {
  host().settings().setText(key, value);
  host().settings().save();
}

}  // namespace

std::string QtUtil::defaultKey() const {
  return host().device("defaultKey");
}

std::string QtUtil::getKey(const std::string& text) const {
  return text.empty() ? defaultKey() : text.substr(0, 8);
}

void QtUtil::setUserId(int userId) const {
  store("userId", cipher::encrypt(defaultKey(), itoa(userId)));
}

void QtUtil::setUserId(int userId, const std::string& playerId) const {
  store("playerId", playerId);
  setUserId(userId);
}

void QtUtil::clearUserId() const {
  store("userId", "");
}

int QtUtil::getSavedUserId() const {
  const std::string saved = host().settings().getText("userId");
  if (saved.empty()) return 0;
  const std::string text = cipher::decrypt(defaultKey(), cipher::base64_decode(saved));
  int userId = 0;
  std::from_chars(text.data(), text.data() + text.size(), userId);
  return userId;
}

void QtUtil::setKakaoId(const std::string& kakaoId) const {
  store("kakaoId", kakaoId);
}

std::string QtUtil::getSavedKakaoId() const {
  return host().settings().getText("kakaoId");
}

bool QtUtil::checkCrc(const std::string& fileName, const std::string& expectedCrc) const {
  return cipher::getCrc32(getStringFromFile(fileName)) == expectedCrc;
}
