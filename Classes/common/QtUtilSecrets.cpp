#include "cipher/Signature.h"
#include "common/QtUtil.h"
#include "engine/Host.h"
#include "engine/system/Settings.h"
#include "user/SavedAccounts.h"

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
  SavedAccounts().keep(userId);
}

void QtUtil::setUserId(int userId, const std::string& playerId) const {
  setUserId(userId);
  store("playerId", playerId);
}

void QtUtil::clearUserId() const {
  SavedAccounts().forget();
}

int QtUtil::getSavedUserId() const {
  const std::vector<int> numbers = SavedAccounts().numbers();
  return numbers.empty() ? 0 : numbers.front();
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
