#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

// Texts.
void split(std::string_view text, char delimiter, std::vector<std::string>& list);
std::vector<std::string> split(std::string_view text, char delimiter);
std::string itoa(int value);
std::string ltoa(long value);
// The shortest form with up to 20 significant digits.
std::string dtoa(double value);
std::string ftoa(float value);
std::u16string utf8_to_utf16(std::string_view text);

// What many screens need and what has no home of its own. Its operations are grouped by task in several
// files.
class QtUtil : public engine::Object {
 public:
  // The device (QtUtilDevice.cpp).
  std::string getCountryCode() const;
  std::string getCarrier() const;
  std::string getSdk() const;
  std::string getModel() const;
  std::string getLang() const;
  std::string getAdsId() const;
  std::string getDeviceToken() const;
  std::string getVersion() const;
  std::string getVersionName() const;
  int getVersionCode() const;
  double getElapsedTime() const;  // milliseconds since boot
  std::string getError() const { return {}; }
  void OpenUrl(const std::string& url) const;
  void copyToClipboard(const std::string& text) const;
  bool saveToPhotoAlbum(const std::string& path) const;

  // Ciphers and saved identifiers (QtUtilSecrets.cpp). What the profile says of an account is hidden in it,
  // in the same way whichever server is played at.
  static std::string hide(const std::string& text);
  static std::string reveal(const std::string& hidden);  // empty when it was hidden with an unknown key
  // Keys everything that must work before a session exists; a setting of the installation that the server
  // shares.
  std::string defaultKey() const;
  // A key of at most eight letters: the text's first ones, or the default key for an empty text.
  std::string getKey(const std::string& text) const;
  void setUserId(int userId) const;
  // With the id that a phone's own game service knows the player by.
  void setUserId(int userId, const std::string& playerId) const;
  int getSavedUserId() const;
  void setKakaoId(const std::string& kakaoId) const;
  std::string getSavedKakaoId() const;
  bool checkCrc(const std::string& fileName, const std::string& expectedCrc) const;

  // Texts and numbers (QtUtilText.cpp).
  static std::string trim(std::string_view text);
  static int utf8_strlen(std::string_view text);
  static std::string getStringFromFile(const std::string& path);
  static std::string getDecimalFormat(double value);
  // The Korean particle that follows the word, or the English article before it.
  static std::string getPostPosition(std::string_view word);   // 을 or 를
  static std::string getPostPosition2(std::string_view word);  // 은 or 는
  static std::string getPostPosition3(std::string_view word);  // 이 or 가
  static std::string getPostPosition4(std::string_view word);  // 으로 or 로
  static std::string getPostPosition5(std::string_view word);  // 과 or 와
  static std::string getArticle(std::string_view word);

  // Times (QtUtilTime.cpp). What remains, in seconds; how long ago, in minutes.
  std::string getRemainTime(int seconds) const;
  std::string getRemainTime2(int seconds) const;
  std::string getRemainTime3(int seconds) const;
  std::string getRemainTime4(int seconds) const;
  std::string getRemainTime5(int seconds) const;
  std::string getRemainTime6(int seconds) const;
  std::string getMinute(int seconds) const;
  std::string getMinutesAgo(int minutes) const;
  std::string getMinutesAgo2(int minutes) const;
  std::int64_t getCurrentTime() const;  // milliseconds since 1970
  bool isNight() const;
  int getMonth() const;
  int getDayOfYear() const;
  std::string getDate(std::int64_t seconds) const;

  // Prices and chance (QtUtilFormulas.cpp).
  static int MakeRand(int min, int max);
  int getRandomCash() const;
  static int getRandomCash(int rewards);
  static int getInstantCash(long seconds);
  static int getBoostDiamond(long seconds);
  static int getOrgGuestCnt(int specialPoint);
  int getGuestCnt(int specialPoint) const;
  int getOfflineGuestCnt() const;
  static int getSpecialPoint(int guests);
  static int getFoodCnt(int row, int column, int count);
  static int getCookingExp(int count);
  // The point turned clockwise about the centre by so many degrees, in whole units.
  static engine::Vec2 getRotatedVertex(double degrees, double x, double y, double centerX, double centerY);

  // Sound, under the player's switches (QtUtilSound.cpp).
  void playBackground(const std::string& name, bool loop) const;
  void playEffect(const std::string& name, bool loop = false) const;
  void pauseSound() const;
  void resumeSound() const;
  void stopSound() const;

  // Help pages over the main scene (QtUtilHelp.cpp).
  void openChallengeHelp() const;
  void openFranchiseHelp() const;
  void openFranchiseSalesMissionHelp() const;
  void openFoodBankHelp() const;

 private:
  int bonusGuests() const;
};
