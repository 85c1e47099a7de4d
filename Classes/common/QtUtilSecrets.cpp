#include <algorithm>
#include <string_view>

#include "cipher/Base64.h"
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

// All that is hidden begins with a number: an account's, or the time of the report that follows.
bool makesSense(std::string_view text) {
  const std::size_t end = std::min(text.find_first_not_of("0123456789"), text.size());
  return end != 0 && (end == text.size() || text.substr(end).starts_with("<wabri>"));
}

}  // namespace

std::string QtUtil::hide(const std::string& text) {
  return cipher::encrypt(host().device("profileKey"), text);
}

// Older versions hid it with the server's key. A wrong key gives some text, too, and now and then one that
// looks right: only the right one leads back to what is there.
std::string QtUtil::reveal(const std::string& hidden) {
  for (const char* name : {"profileKey", "defaultKey"}) {
    const std::string key = host().device(name);
    const std::string text = cipher::decrypt(key, cipher::base64_decode(hidden));
    if (makesSense(text) && cipher::encrypt(key, text) == hidden) return text;
  }
  return {};
}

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
