#include "bridge/JavaExports.h"

#include "bridge/FacebookLogin.h"
#include "bridge/GoogleSignIn.h"
#include "bridge/InAppPurchase.h"
#include "bridge/JavaCalls.h"
#include "bridge/KakaoLogin.h"
#include "bridge/MobileAd.h"
#include "engine/Host.h"
#include "engine/system/Log.h"

using engine::JavaArguments;
using engine::trace;

namespace {

// Java's null arrives as an empty text; an id of digits may come as a number from a play script.
std::string text(const JavaArguments& in, std::size_t index) {
  // An int 123 becomes "123" and an empty value "". Any other type makes std::get throw, as does a
  // missing argument in at().
  const engine::JavaValue& value = in.at(index);
  if (std::holds_alternative<std::monostate>(value)) return {};
  if (const int* number = std::get_if<int>(&value)) return std::to_string(*number);
  return std::get<std::string>(value);
}

// Unlike text, this converts nothing: a value of another type throws.
int number(const JavaArguments& in, std::size_t index) {
  return std::get<int>(in.at(index));
}

bool flag(const JavaArguments& in, std::size_t index) {
  return std::get<bool>(in.at(index));
}

// Whoever knows an account's sign-in id can open the account, so the log only tells whether one came.
void logSignIn(const char* service, const std::string& id, const std::string& errMsg) {
  trace("%s sign-in: %s. %s", service, id.empty() ? "no id" : "an id came", errMsg.c_str());
}

void kakaoLogin(const JavaArguments& in) {
  // The arguments are the id, three details, a number and, at 5, the error text. DesktopPhone.cpp
  // sends the same six when nobody can sign in.
  const KakaoProfile profile{text(in, 0), {text(in, 1), text(in, 2), text(in, 3)}, number(in, 4)};
  const std::string errMsg = text(in, 5);
  logSignIn("Kakao", profile.id, errMsg);
  // No flag comes from Java: an id means success, an empty one failure.
  if (auto* listener = KakaoLogin::listener())
    listener->onCompleteKakaoLogin(!profile.id.empty(), profile, errMsg);
}

void kakaoUnlink(const JavaArguments&) {
  // Java sends no outcome here, so the listener always hears success without an error text.
  if (auto* listener = KakaoLogin::listener()) listener->onCompleteUnlinkApp(true, "");
}

void kakaoLogout(const JavaArguments& in) {
  if (auto* listener = KakaoLogin::listener()) listener->onCompleteKakaoLogout(text(in, 0));
}

void facebookLogin(const JavaArguments& in) {
  // There is no third argument to read; the error text is filled in as empty below.
  const FacebookProfile profile{text(in, 0), text(in, 1)};
  logSignIn("Facebook", profile.id, "");
  if (auto* listener = FacebookLogin::listener())
    listener->onCompleteFacebookLogin(!profile.id.empty(), profile, "");
}

void googleSignIn(const JavaArguments& in) {
  const GoogleProfile profile{text(in, 0), text(in, 1)};
  const std::string errMsg = text(in, 2);
  logSignIn("Google", profile.playerId, errMsg);
  if (auto* listener = GoogleSignIn::listener()) {
    listener->onCompleteGoogleSignIn(!profile.playerId.empty(), profile, errMsg);
  }
}

void adInitialized(const JavaArguments& in) {
  const std::string status = text(in, 0);
  trace("onInitializationComplete called. %s", status.c_str());
  // Ad events ask MobileAd for spokenTo instead of listener, so a change to Bridge::listener alone
  // need not reach them.
  if (auto* listener = MobileAd::spokenTo()) listener->onInitializationComplete(status);
}

void adLoaded(const JavaArguments&) {
  trace("onAdLoaded called.");
  if (auto* listener = MobileAd::spokenTo()) listener->onAdLoaded();
}

void adFailedToLoad(const JavaArguments& in) {
  const std::string msg = text(in, 0);
  trace("onAdFailedToLoad called. %s", msg.c_str());
  if (auto* listener = MobileAd::spokenTo()) listener->onAdFailedToLoad(msg);
}

void adShown(const JavaArguments&) {
  trace("onAdShowedFullScreenContent called.");
  if (auto* listener = MobileAd::spokenTo()) listener->onAdShowedFullScreenContent();
}

void adFailedToShow(const JavaArguments& in) {
  const std::string msg = text(in, 0);
  trace("onAdFailedToShowFullScreenContent called. %s", msg.c_str());
  if (auto* listener = MobileAd::spokenTo()) listener->onAdFailedToShowFullScreenContent(msg);
}

void adDismissed(const JavaArguments&) {
  trace("onAdDismissedFullScreenContent called.");
  if (auto* listener = MobileAd::spokenTo()) listener->onAdDismissedFullScreenContent();
}

void adRewarded(const JavaArguments& in) {
  const std::string type = text(in, 0);
  const int amount = number(in, 1);
  trace("onUserEarnedReward called. %s. %d", type.c_str(), amount);
  if (auto* listener = MobileAd::spokenTo()) listener->onUserEarnedReward(type, amount);
}

void storeProducts(const JavaArguments& in) {
  // The text is argument 1, behind the success flag at 0. It is read before the listener is looked
  // up, so the products are logged even when nobody listens.
  const std::string json = text(in, 1);
  trace("onCompleteProductInfo called. %s", json.c_str());
  if (auto* listener = InAppPurchase::listener()) listener->onCompleteProductInfo(flag(in, 0), json);
}

void storeTransaction(const JavaArguments& in) {
  // Arguments 1 to 6 fill StoreTransaction in the order of its fields: transaction id, json,
  // signature, order id, then the Korean and the English message. Reordering the fields would mix
  // them up without a compile error, as all are texts.
  const StoreTransaction transaction{text(in, 1), text(in, 2), text(in, 3),
                                     text(in, 4), text(in, 5), text(in, 6)};
  if (auto* listener = InAppPurchase::listener()) listener->onCompleteTransaction(flag(in, 0), transaction);
}

// The picture's own length counts, not the one that Java sends along.
void photoSelected(const JavaArguments& in) {
  // The picture is passed on by reference to the call's own arguments. An empty one is passed on
  // too, so the listener has to expect it.
  const auto& image = std::get<engine::JavaBytes>(in.at(0));
  if (auto* listener = JavaCalls::photoListener()) listener->photoAlbumSelected(image);
}

// Ties a Java class and method to the function that unpacks its arguments.
struct Export {
  const char* javaClass;
  const char* method;
  void (*function)(const JavaArguments&);
};

// The names are the Java side's and have to match exactly. Those of MobileAd lack the "on" that
// the listener's methods have: AdLoaded runs adLoaded, which calls onAdLoaded.
constexpr Export EXPORTS[] = {
    // class, method, what it calls
    {"KakaoLogin", "onCompleteKakaoLogin", kakaoLogin},
    {"KakaoLogin", "onCompleteUnlinkApp", kakaoUnlink},
    {"KakaoLogin", "onCompleteKakaoLogout", kakaoLogout},
    {"FacebookLogin", "onCompleteFacebookLogin", facebookLogin},
    {"GoogleSignIn", "onCompleteGoogleSignIn", googleSignIn},
    {"MobileAd", "InitializationComplete", adInitialized},
    {"MobileAd", "AdLoaded", adLoaded},
    {"MobileAd", "AdFailedToLoad", adFailedToLoad},
    {"MobileAd", "AdShowedFullScreenContent", adShown},
    {"MobileAd", "AdFailedToShowFullScreenContent", adFailedToShow},
    {"MobileAd", "AdDismissedFullScreenContent", adDismissed},
    {"MobileAd", "UserEarnedReward", adRewarded},
    {"InAppPurchaseController", "onCompleteProductInfo", storeProducts},
    {"InAppPurchaseController", "onCompleteTransaction", storeTransaction},
    {"YoskaKelpmoor2", "photoAlbumSelected", photoSelected},
};

}  // namespace

void exportToJava() {
  for (const Export& row : EXPORTS) {
    // The class goes in without its package here, unlike in JavaClass::call, which puts
    // JAVA_PACKAGE in front.
    engine::host().java().exportMethod(row.javaClass, row.method, row.function);
  }
}
