/*
 * Walks the player's record field by field, so that code can find or handle a field by its name
 * without a list of its own. The visitor is called at once, in the order written here, and gets
 * each field by reference: it can change a record that isn't const. It is compiled for every field
 * type, so one that handles only some of them must sort them out with `if constexpr`, as
 * withBalance does.
 */
#pragma once

#include <string>

#include "user/UserInfo.h"

// The names by which the server (and a play script) knows the record's fields, each once: `visit(name,
// field)` is called for every one, with an int, a double, a 64-bit whole number, a bool or a text. Lists
// carry their number behind the name: "coupon1" to "coupon9".
template <class User, class Visitor>
void visitFields(User& user, Visitor&& visit) {
  // Numbers start at 1 while the index starts at 0: values[0] of "coupon" is visited as "coupon1".
  // The list's own size sets the end, so an empty list brings no call. The joined name is a
  // temporary, and a visitor that wants to keep it beyond the call must copy it.
  const auto each = [&](const std::string& name, auto& values) {
    for (std::size_t i = 0; i < values.size(); ++i) visit(name + std::to_string(i + 1), values[i]);
  };

  visit("nickName", user.nickName);
  visit("shopNumber", user.shopNumber);
  visit("accountCode", user.accountCode);
  visit("accountCodeEndTime", user.accountCodeEndTime);
  visit("creDate", user.creDate);
  visit("vipExp", user.vipExp);
  // Only the first entry goes by this name. The second floor's index is sent apart from this walk,
  // as "storageIndex2" in getShopEarningInfo.
  visit("storageIndex", user.storageIndex[0]);
  visit("storageCnt", user.storageCnt[0]);
  visit("sizeIndex", user.sizeIndex[0]);
  visit("friendStorage", user.friendStorage[0]);
  each("bgId", user.bgId);
  // Entry 0 is itself a list, so its values become "floorId1", "floorId2" and so on; the other
  // entries aren't visited.
  each("floorId", user.floorId[0]);
  each("wallId", user.wallId[0]);
  visit("frShop", user.frShop);
  // The number stands inside the name here, as in "frShop1Buy", which `each` can't build because
  // it puts the number last.
  for (std::size_t i = 0; i < user.frShopBuy.size(); ++i) {
    visit("frShop" + std::to_string(i + 1) + "Buy", user.frShopBuy[i]);
  }
  visit("cash", user.cash);
  visit("gold", user.gold);
  visit("gacha", user.gacha);
  visit("giftCard", user.giftCard);
  visit("diamond", user.diamond);
  visit("scroll", user.scroll);
  visit("potion", user.potion);
  visit("book", user.book);
  visit("buyCnt", user.buyCnt);
  // Level and experience belong together: addExpAndCheckLevleUp sets both from one result. A
  // visitor that writes only one leaves the other as it was.
  visit("level", user.level);
  visit("exp", user.exp);
  visit("socialLevel", user.socialLevel);
  visit("socialExp", user.socialExp);
  visit("specialPoint", user.specialPoint);
  visit("rankingScore", user.rankingScore);
  visit("attendanceCheck", user.attendanceCheck);
  visit("attendance", user.attendance);
  visit("foodStorageSkill", user.foodStorageSkill);
  visit("foodStorageSkin", user.foodStorageSkin);
  visit("newVersion", user.newVersion);
  visit("themeOffset", user.themeOffset);
  visit("month", user.month);
  visit("startTime", user.startTime);
  visit("endTime", user.endTime);
  visit("bestScore", user.bestScore);
  visit("bestScoreThisWeek", user.bestScoreThisWeek);
  visit("loginCnt", user.loginCnt);
  visit("lastPublicNoteId", user.lastPublicNoteId);
  visit("lastSocialNoteId", user.lastSocialNoteId);
  visit("lastPrivateNoteId", user.lastPrivateNoteId);
  visit("lastNewsId", user.lastNewsId);
  visit("lastEventId", user.lastEventId);
  visit("lastLikeId", user.lastLikeId);
  visit("duration", user.duration);
  visit("review", user.review);
  visit("photo", user.photo);
  visit("iconBg", user.iconBg);
  visit("icon", user.icon);
  visit("profile", user.profile);
  visit("likeCnt", user.likeCnt);
  visit("likePress", user.likePress);
  visit("socialActCnt", user.socialActCnt);
  visit("greeting", user.greeting);
  visit("freeGacha", user.freeGacha);
  visit("treasureTime", user.treasureTime);
  visit("treasureCnt", user.treasureCnt);
  // Numbered from 1 like the other lists, whereas togoGuestWait below is a single field without a
  // number.
  each("togoGuestTime", user.togoGuestTime);
  visit("treasureWait", user.treasureWait);
  visit("togoGuestWait", user.togoGuestWait);
  visit("bikeTime", user.bikeTime);
  visit("bikeGold", user.bikeGold);
  visit("bikeBonus", user.bikeBonus);
  visit("bikeWait", user.bikeWait);
  visit("foodBankLevel", user.foodBankLevel);
  visit("foodBankExp", user.foodBankExp);
  each("foodBankTime", user.foodBankTime);
  each("foodBankCnt", user.foodBankCnt);
  // A server time in seconds; secondsOfDayLeft subtracts getServerTimeSecs from it.
  visit("tomorrow", user.tomorrow);
  visit("videoAdCntPerDay", user.videoAdCntPerDay);
  visit("videoAdCookingFinishCntPerDay", user.videoAdCookingFinishCntPerDay);
  visit("videoAdCnt", user.videoAdCnt);
  visit("videoAdCookingFinishCnt", user.videoAdCookingFinishCnt);
  visit("videoAdBlock", user.videoAdBlock);
  visit("droneTime", user.droneTime);
  visit("droneWhere", user.droneWhere);
  visit("droneGold", user.droneGold);
  // Each of these lists is walked to its own end, so the names run list by list and not drone item
  // by drone item.
  each("droneItem", user.droneItem);
  each("droneItemBuy", user.droneItemBuy);
  each("droneFoodCategory", user.droneFoodCategory);
  each("droneFoodId", user.droneFoodId);
  each("droneFoodCnt", user.droneFoodCnt);
  each("droneFoodGold", user.droneFoodGold);
  each("cookingSlot", user.cookingSlot);
  visit("socialCookingSlot", user.socialCookingSlot);
  visit("truckCookingSlot", user.truckCookingSlot);
  each("coupon", user.coupon);
  each("boatItem", user.boatItem);
  each("truckItem", user.truckItem);
  visit("facebookId", user.facebookId);
  visit("kakaoId", user.kakaoId);
  visit("appleId", user.appleId);
  visit("googleId", user.googleId);
  each("cashierGold", user.cashierGold);
  visit("maxFriend", user.maxFriend);
  visit("friendCnt", user.friendCnt);
  visit("petTime", user.petTime);
  visit("helperTime", user.helperTime);
  visit("helperCnt", user.helperCnt);
  visit("changeNameTime", user.changeNameTime);
  // A new field needs a name that no other has: withBalance doesn't stop at the first match, so a
  // number listed twice would have an amount added twice.
  visit("cookingMasterCoupon", user.cookingMasterCoupon);
}
