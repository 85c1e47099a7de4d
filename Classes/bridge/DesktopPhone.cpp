/*
 * Registers functions under the names and signatures of the app's Java methods, so that calls made
 * through JavaClass find an answer on a desktop. defineDesktopPhone only fills the host's table;
 * the functions run later, when the game calls them. Texts come from the device file, web pages
 * become native views, and the text box is a node in the running scene. What only a phone can do
 * is logged and gives an empty value. Sign-ins and the photo album also report a result through an
 * exported method, unless isPhoneThere says that a play script will.
 */
#include "bridge/DesktopPhone.h"

#include <filesystem>
#include <limits>
#include <memory>
#include <utility>

#include "bridge/JavaClass.h"
#include "engine/Host.h"
#include "engine/input/EditBox.h"
#include "engine/system/Clock.h"
#include "engine/system/Desktop.h"
#include "engine/system/Files.h"
#include "engine/system/Log.h"
#include "engine/system/NativeViews.h"
#include "engine/system/Scheduler.h"

using engine::host;
using engine::JavaArguments;
using engine::JavaValue;
using engine::NativeViews;

namespace {

constexpr const char* ACTIVITY = "YoskaKelpmoor2";

struct Answer {
  const char* method;
  const char* name;     // in the device file
  const char* missing;  // where the file has none
};

// A version of "1.0.2" from the first row becomes 102 in JavaCalls::getVersionCode.
constexpr Answer ANSWERS[] = {
    {"getVersionName", "version", "1.0.2"},
    {"getSdk", "sdk", "34"},
    {"getModel", "model", "Desktop"},
    {"getCarrier", "carrier", ""},
    {"getLang", "lang", "en"},
    {"getAdsId", "adsId", ""},
    {"getCountryCode", "country", "KR"},
    {"getTelephone", "telephone", ""},
    {"getDeviceToken", "deviceToken", ""},
};

// What only a phone has. Whatever answers such a call later comes from a play script.
struct Absent {
  const char* javaClass;
  const char* method;
  const char* signature;
};

// A signature has to equal the one that JavaClass builds from the C++ types:
// call<bool>("saveToPhotoAlbum", path) asks for (Ljava/lang/String;)Z.
constexpr Absent ABSENT[] = {
    {"KakaoLogin", "Init", "()V"},
    {"KakaoLogin", "closeSession", "()V"},
    {"KakaoLogin", "unlinkApp", "()V"},
    {"KakaoLogin", "invite", "(Ljava/lang/String;)V"},
    {"KakaoLogin", "isSessionOpen", "()Z"},
    {"KakaoLogin", "getAccessToken", "()Ljava/lang/String;"},
    {"FacebookLogin", "closeSession", "()V"},
    {"MobileAd", "Init", "()V"},
    {"MobileAd", "loadRewardedAd", "(Ljava/lang/String;)V"},
    {"MobileAd", "show", "()V"},
    {"MobileAd", "launchTestSuite", "()V"},
    {"InAppPurchaseController", "Init", "()V"},
    {"InAppPurchaseController", "startTransaction", "(Ljava/lang/String;Ljava/lang/String;)V"},
    {"InAppPurchaseController", "finishTransaction", "()V"},
    {ACTIVITY, "saveToPhotoAlbum", "(Ljava/lang/String;)Z"},
};

// The answer is what a phone tells when the player gives up: nobody's id.
struct SignIn {
  const char* javaClass;
  const char* method;
  const char* answer;
  JavaArguments nobody;
};

// JavaExports.cpp reads these values by position, so their number, order and types count. For
// Kakao they are the id, three details, a number and the error text.
const SignIn SIGN_INS[] = {
    {"KakaoLogin", "openSession", "onCompleteKakaoLogin", {"", "", "", "", 0, ""}},
    {"FacebookLogin", "openSession", "onCompleteFacebookLogin", {"", ""}},
    {"GoogleSignIn", "googleSignIn", "onCompleteGoogleSignIn", {"", "", ""}},
};

void define(std::string_view javaClass, std::string_view method, std::string_view signature,
            engine::Java::Method function) {
  host().java().define(std::string(JAVA_PACKAGE) + std::string(javaClass), method, signature,
                       std::move(function));
}

// The reference points into `in` and is good only as long as the arguments are. An index out of
// range or a value that is no text throws.
const std::string& text(const JavaArguments& in, std::size_t index) {
  return std::get<std::string>(in.at(index));
}

// Takes four ints in a row: with `first` at 2, arguments 2 to 5 become x, y, width and height.
engine::Rect rect(const JavaArguments& in, std::size_t first) {
  const auto side = [&](std::size_t index) {
    return static_cast<float>(std::get<int>(in.at(first + index)));
  };
  return {side(0), side(1), side(2), side(3)};
}

// Its text is as large as the game's own, however fine the screen is.
void show(NativeViews::View view) {
  view.fontSize *= host().toPixels().a;
  host().nativeViews().show(std::move(view));
}

void setVisible(const char* view, const JavaArguments& in) {
  // Hiding or showing a view that isn't there does nothing.
  if (NativeViews::View* shown = host().nativeViews().find(view)) shown->visible = std::get<bool>(in.at(0));
}

void defineActivity() {
  for (const Answer& row : ANSWERS) {
    // The function keeps a reference to its row and runs long after this loop, so the table must
    // outlive it. At namespace scope it does; a local copy of the row would not.
    define(ACTIVITY, row.method, "()Ljava/lang/String;",
           [&row](const JavaArguments&) -> JavaValue { return host().device(row.name, row.missing); });
  }
  define(ACTIVITY, "getElapsedTime", "()D",
         [](const JavaArguments&) -> JavaValue { return host().clock().sinceBoot(); });
  define(ACTIVITY, "copyToClipboard", "(Ljava/lang/String;)V", [](const JavaArguments& in) -> JavaValue {
    host().desktop().copy(text(in, 0));
    return {};
  });
  define(ACTIVITY, "openURL", "(Ljava/lang/String;)V", [](const JavaArguments& in) -> JavaValue {
    host().desktop().open(text(in, 0));
    return {};
  });
}

// The web view shows no real pages. What those say that the player has to agree to comes with the game.
std::string pageText(const std::string& address) {
  // The query is cut off first, then folder and extension: "docs/terms.html?v=1" reads
  // web/terms.txt. Without a question mark, find gives npos and substr keeps the whole address.
  const std::string page = address.substr(0, address.find('?'));
  return host().files().read("web/" + std::filesystem::path(page).stem().string() + ".txt");
}

// `number` tells the second web view's methods from the first one's.
void defineWebView(const char* javaClass, const char* view, const std::string& number) {
  define(javaClass, "showWebview" + number, "(Ljava/lang/String;Ljava/lang/String;IIII)V",
         [view](const JavaArguments& in) -> JavaValue {
           const std::string& address = text(in, 0);
           const std::string& content = text(in, 1);
           // A content that the caller sends goes before the address; the game's own text is read
           // only when it is empty.
           show({view, address, content.empty() ? pageText(address) : content, rect(in, 2)});
           return {};
         });
  define(javaClass, "removeWebview" + number, "()V", [view](const JavaArguments&) -> JavaValue {
    host().nativeViews().remove(view);
    return {};
  });
  define(javaClass, "setWebviewVisibility" + number, "(Z)V", [view](const JavaArguments& in) -> JavaValue {
    setVisible(view, in);
    return {};
  });
}

// The text box, which has no frame of its own. `place` is in device pixels from the upper left corner.
engine::EditBox* textBox(const std::string& text, bool isHint, engine::Rect place) {
  // Device pixels are turned into the scene's units: at a scale of 2, a place of 400 by 100 makes
  // a box of 200 by 50. The anchor (0, 1) then pins the box by its upper left corner, which is
  // what `place` gives.
  const float scale = host().toPixels().a;
  auto* box = engine::create<engine::EditBox>(engine::Size{place.width / scale, place.height / scale}, "");
  box->allowLines();
  isHint ? box->setPlaceholder(text) : box->setText(text);
  box->setAnchor(0, 1);
  box->setPosition(host().fromPixels({place.x, place.y}));
  return box;
}

void defineTextView() {
  // As on a phone it lies above all that the scene has, also above what opens later.
  constexpr int aboveAll = std::numeric_limits<int>::max();
  // All the functions below copy this pointer and so share one slot, which lives on after
  // defineTextView returns. The slot is weak: when the box has gone with its scene, it reads as
  // null, the setters do nothing and getText gives an empty text.
  const auto shown = std::make_shared<engine::Weak<engine::EditBox>>();
  const auto remove = [shown] {
    if (engine::EditBox* box = *shown) box->removeFromParent();
    *shown = nullptr;
  };
  define("TextView", "showTextView", "(Ljava/lang/String;ZIIIII)V",
         [=](const JavaArguments& in) -> JavaValue {
           // The old box goes first, since the slot can hold only one and a second would leave the
           // first on the scene with nothing to remove it by.
           remove();
           *shown = textBox(text(in, 0), std::get<bool>(in.at(1)), rect(in, 2));
           host().runningScene()->addChild(*shown, aboveAll);
           return {};
         });
  define("TextView", "setVisible", "(Z)V", [=](const JavaArguments& in) -> JavaValue {
    if (engine::EditBox* box = *shown) box->setVisible(std::get<bool>(in.at(0)));
    return {};
  });
  define("TextView", "getText", "()Ljava/lang/String;", [=](const JavaArguments&) -> JavaValue {
    const engine::EditBox* box = *shown;
    return box ? box->text() : std::string();
  });
  define("TextView", "setText", "(Ljava/lang/String;)V", [=](const JavaArguments& in) -> JavaValue {
    if (engine::EditBox* box = *shown) box->setText(text(in, 0));
    return {};
  });
  define("TextView", "removeTextView", "()V", [=](const JavaArguments&) -> JavaValue {
    remove();
    return {};
  });
}

void logAbsent(const char* javaClass, const char* method) {
  engine::trace("Only a phone has %s.%s; a play script can answer for it", javaClass, method);
}

void defineAbsent() {
  for (const Absent& row : ABSENT) {
    define(row.javaClass, row.method, row.signature, [&row](const JavaArguments&) -> JavaValue {
      logAbsent(row.javaClass, row.method);
      // JavaClass::call turns this empty value into the caller's default: isSessionOpen gives
      // false, getAccessToken an empty text.
      return {};
    });
  }
}

// A person isn't left waiting for what never comes.
void answerInPlace(const char* javaClass, const char* method, const JavaArguments& answer) {
  if (isPhoneThere()) return;
  // The answer goes through the scheduler and the same export that a phone would call, so
  // listeners need no desktop case. The lambda holds its own copy of `answer`, because the
  // caller's may be a temporary. Class and method have to match a row of EXPORTS in
  // JavaExports.cpp.
  host().scheduler().runOnMain([=] { host().java().callExport(javaClass, method, answer); });
}

// No picture at all: there is no album.
void definePhotoAlbum() {
  define(ACTIVITY, "photoAlbum", "()V", [](const JavaArguments&) -> JavaValue {
    logAbsent(ACTIVITY, "photoAlbum");
    // The values are the picture's bytes and their length, in the order of a phone's call.
    answerInPlace(ACTIVITY, "photoAlbumSelected", {engine::JavaBytes(), 0});
    return {};
  });
}

void defineSignIns() {
  for (const SignIn& row : SIGN_INS) {
    define(row.javaClass, row.method, "()V", [&row](const JavaArguments&) -> JavaValue {
      logAbsent(row.javaClass, row.method);
      answerInPlace(row.javaClass, row.answer, row.nobody);
      return {};
    });
  }
}

}  // namespace

bool isPhoneThere() {
  return !host().desktop().isReachable();
}

void defineDesktopPhone() {
  defineActivity();
  // Both classes get the same two view names, so a view shown through one can be hidden or removed
  // through the other.
  for (const char* javaClass : {"Webview", ACTIVITY}) {
    defineWebView(javaClass, "web", "");
    defineWebView(javaClass, "web2", "2");
  }
  defineTextView();
  defineAbsent();
  definePhotoAlbum();
  defineSignIns();
}
