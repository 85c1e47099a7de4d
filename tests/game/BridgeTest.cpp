/*
 * Checks both directions between the game and the phone's Java side, with a desktop in the phone's
 * place. Results come in through callExport(), pass the bridge and reach the screen that
 * registered with it; calls go out by class, method name and signature to methods defined on the
 * host. A Screen implements all the listener interfaces and keeps the latest result as one line of
 * text, so one table of rows covers them together. The later tests look at the text box and the
 * web views that the desktop shows.
 */
#include <functional>

#include "bridge/DesktopPhone.h"
#include "bridge/FacebookLogin.h"
#include "bridge/GoogleSignIn.h"
#include "bridge/InAppPurchase.h"
#include "bridge/JavaCalls.h"
#include "bridge/JavaExports.h"
#include "bridge/KakaoLogin.h"
#include "bridge/MobileAd.h"
#include "bridge/TextView.h"
#include "bridge/Webview.h"
#include "common/QtUtil.h"
#include "engine/input/EditBox.h"
#include "engine/input/Input.h"
#include "engine/system/Desktop.h"
#include "engine/system/Java.h"
#include "engine/system/NativeViews.h"
#include "tests/engine/Fixture.h"
#include "tests/engine/LogLines.h"

namespace {

using engine::JavaArguments;
using engine::JavaBytes;
using engine::JavaValue;
using engine::Ref;

std::string word(bool ok) {
  return ok ? "ok " : "failed ";
}

// Hears everything and writes it down.
class Screen : public engine::Object,
               public IKakaoLogin,
               public IFacebookLogin,
               public IGoogleSignIn,
               public IMobileAd,
               public IInAppPurchase,
               public IPhotoAlbum {
 public:
  void onCompleteKakaoLogin(bool ok, const KakaoProfile& profile, const std::string& errMsg) override {
    heard = "kakao " + word(ok) + profile.id + "," + profile.details[0] + "," + profile.details[1] + "," +
            profile.details[2] + "," + std::to_string(profile.number) + " " + errMsg;
  }
  void onCompleteUnlinkApp(bool ok, const std::string& errMsg) override {
    heard = "unlink " + word(ok) + errMsg;
  }
  void onCompleteKakaoLogout(const std::string& msg) override { heard = "logout " + msg; }
  void onCompleteFacebookLogin(bool ok, const FacebookProfile& profile, const std::string& errMsg) override {
    heard = "facebook " + word(ok) + profile.id + "," + profile.detail + errMsg;
  }
  void onCompleteGoogleSignIn(bool ok, const GoogleProfile& profile, const std::string& errMsg) override {
    heard = "google " + word(ok) + profile.playerId + "," + profile.displayName + " " + errMsg;
  }
  void onInitializationComplete(const std::string& status) override { heard = "ads " + status; }
  void onAdLoaded() override { heard = "loaded"; }
  void onAdFailedToLoad(const std::string& msg) override { heard = "not loaded " + msg; }
  void onAdShowedFullScreenContent() override { heard = "shown"; }
  void onAdFailedToShowFullScreenContent(const std::string& msg) override { heard = "not shown " + msg; }
  void onAdDismissedFullScreenContent() override { heard = "dismissed"; }
  void onUserEarnedReward(const std::string& type, int amount) override {
    heard = "reward " + type + " " + std::to_string(amount);
  }
  void onCompleteProductInfo(bool ok, const std::string& json) override {
    heard = "products " + word(ok) + json;
  }
  void onCompleteTransaction(bool ok, const StoreTransaction& t) override {
    heard =
        "bought " + word(ok) + t.transactionId + t.json + t.signature + t.orderId + t.failMsgKo + t.failMsgEn;
  }
  void photoAlbumSelected(const JavaBytes& image) override {
    heard = "photo " + std::to_string(image.size());
  }

  // Each result overwrites the one before it, so a test has to read this right after the call it
  // is about.
  std::string heard;
};

class BridgeTest : public engine::HostTest {
 protected:
  BridgeTest() : HostTest({.assets = {}, .profile = {}, .device = {{"model", "Test phone"}}}) {
    // The first makes the Java methods known that the bridges call, the second the functions that
    // Java calls back. Members are made before this body runs, so the bridges' constructors can't
    // count on either.
    defineDesktopPhone();
    exportToJava();
  }

  // The bridges keep the screen that was given last. They take nullptr as well, for a test that is
  // about the calls alone.
  void registerEverywhere(Screen* screen) {
    kakao->openSession(screen);
    facebook->openSession(screen);
    google->googleSignIn(screen);
    ads->Init(screen);
    store->Init(screen);
    JavaCalls::photoAlbum(screen);
  }

  void setVersion(const std::string& version) {
    // Defining the method again replaces the earlier definition. The version is copied into the
    // lambda, which outlives this call.
    host.java().define("com/tidewick/yoskakelpmoor2/YoskaKelpmoor2", "getVersionName", "()Ljava/lang/String;",
                       [version](const JavaArguments&) -> JavaValue { return version; });
  }

  // Declared before the bridges, so it is there first and goes last, and lines they write while
  // being made or destroyed are caught as well.
  engine::LogLines log;
  Ref<KakaoLogin> kakao = engine::make<KakaoLogin>();
  Ref<FacebookLogin> facebook = engine::make<FacebookLogin>();
  Ref<GoogleSignIn> google = engine::make<GoogleSignIn>();
  Ref<MobileAd> ads = engine::make<MobileAd>();
  Ref<InAppPurchase> store = engine::make<InAppPurchase>();
};

// One call from Java and the line that a Screen makes of it.
struct Result {
  const char* javaClass;
  const char* method;
  JavaArguments arguments;
  const char* heard;
};

const std::vector<Result>& results() {
  // The rows hold odd cases as well: a null text arrives as an empty one, the number 123 as the
  // text 123, and a sign-in with an empty id counts as failed. The photo's second argument, 99,
  // has no part in what is heard.
  static const std::vector<Result> all{
      {"KakaoLogin",
       "onCompleteKakaoLogin",
       {"secret", "b", "c", "d", 5, JavaValue()},
       "kakao ok secret,b,c,d,5 "},
      {"KakaoLogin", "onCompleteKakaoLogin", {123, "", "", "", 0, ""}, "kakao ok 123,,,,0 "},
      {"KakaoLogin", "onCompleteKakaoLogin", {"", "b", "c", "d", 5, "no"}, "kakao failed ,b,c,d,5 no"},
      {"KakaoLogin", "onCompleteUnlinkApp", {}, "unlink ok "},
      {"KakaoLogin", "onCompleteKakaoLogout", {"bye"}, "logout bye"},
      {"FacebookLogin", "onCompleteFacebookLogin", {"secret", "x"}, "facebook ok secret,x"},
      {"FacebookLogin", "onCompleteFacebookLogin", {"", ""}, "facebook failed ,"},
      {"GoogleSignIn", "onCompleteGoogleSignIn", {"secret", "Ann", ""}, "google ok secret,Ann "},
      {"GoogleSignIn", "onCompleteGoogleSignIn", {"", "", "no"}, "google failed , no"},
      {"MobileAd", "InitializationComplete", {JavaValue()}, "ads "},
      {"MobileAd", "AdLoaded", {}, "loaded"},
      {"MobileAd", "AdFailedToLoad", {"no"}, "not loaded no"},
      {"MobileAd", "AdShowedFullScreenContent", {}, "shown"},
      {"MobileAd", "AdFailedToShowFullScreenContent", {"no"}, "not shown no"},
      {"MobileAd", "AdDismissedFullScreenContent", {}, "dismissed"},
      {"MobileAd", "UserEarnedReward", {"coin", 3}, "reward coin 3"},
      {"InAppPurchaseController", "onCompleteProductInfo", {true, "{}"}, "products ok {}"},
      {"InAppPurchaseController",
       "onCompleteTransaction",
       {false, "1", "2", "3", "4", "5", "6"},
       "bought failed 123456"},
      {"YoskaKelpmoor2", "photoAlbumSelected", {JavaBytes{1, 2, 3}, 99}, "photo 3"},
  };
  return all;
}

TEST_F(BridgeTest, ResultsReachWhoAskedLast) {
  const Ref<Screen> first = engine::make<Screen>();
  const Ref<Screen> last = engine::make<Screen>();
  registerEverywhere(first);
  registerEverywhere(last);
  for (const Result& row : results()) {
    EXPECT_TRUE(host.java().callExport(row.javaClass, row.method, row.arguments)) << row.method;
    EXPECT_EQ(last->heard, row.heard);
  }
  EXPECT_EQ(first->heard, "");
  EXPECT_FALSE(log.contains("secret")) << "a sign-in id opens the account";
}

TEST_F(BridgeTest, ResultsAfterTheScreenOrItsBridgeHasGoneFindNobody) {
  const auto playAll = [this] {
    for (const Result& row : results())
      EXPECT_TRUE(host.java().callExport(row.javaClass, row.method, row.arguments));
  };
  playAll();

  // A weak pointer alone doesn't keep the screen, so it is gone after the step. The assertion also
  // proves that the bridges don't hold on to it; otherwise closed screens would live on and hear
  // results.
  const engine::Weak<Screen> closed = engine::make<Screen>();
  registerEverywhere(closed);
  step();
  ASSERT_FALSE(closed);
  playAll();

  const Ref<Screen> open = engine::make<Screen>();
  registerEverywhere(open);
  // Now the screen lives and its bridge is gone, which has to cut the way to it just the same.
  kakao = nullptr;
  step();
  EXPECT_TRUE(host.java().callExport("KakaoLogin", "onCompleteKakaoLogout", {"late"}));
  EXPECT_EQ(open->heard, "");
}

// The phone's side is found by name and signature: a slip in either would be a silent failure there.
TEST_F(BridgeTest, EveryCallFindsItsJavaMethod) {
  // Most answers matter little here. A method that isn't found leaves a line in the log, and the
  // last check looks for it, so a new call to Java belongs above that check.
  registerEverywhere(nullptr);
  kakao->Init(nullptr);
  kakao->closeSession(nullptr);
  kakao->unlinkApp(nullptr);
  kakao->invite(nullptr, "uuid");
  EXPECT_FALSE(kakao->isSessionOpen());
  EXPECT_EQ(kakao->getAccessToken(), "");
  facebook->closeSession();
  ads->loadRewardedAd("unit");
  ads->show();
  ads->launchTestSuite();
  store->startTransaction("item", "id");
  store->finishTransaction();
  EXPECT_EQ(JavaCalls::getModel(), "Test phone");
  for (const auto& get : {JavaCalls::getSdk, JavaCalls::getCarrier, JavaCalls::getLang, JavaCalls::getAdsId,
                          JavaCalls::getCountryCode, JavaCalls::getTelephone, JavaCalls::getDeviceToken}) {
    get();
  }
  // The time is in milliseconds: twenty steps make 1000, so one step is 50.
  const double before = JavaCalls::getElapsedTime();
  step(20);
  EXPECT_NEAR(JavaCalls::getElapsedTime() - before, 1000, 0.1);
  JavaCalls::copyToClipboard("code");
  EXPECT_EQ(host.desktop().clipboard(), "code");
  JavaCalls::OpenURL("https://example.com");
  EXPECT_EQ(host.desktop().opened().size(), 1);
  EXPECT_FALSE(engine::Ref<QtUtil>(engine::make<QtUtil>())->saveToPhotoAlbum("picture.png"));
  EXPECT_FALSE(log.contains("No Java method"));
}

TEST_F(BridgeTest, VersionCodeTakesThreeCharacters) {
  const std::pair<const char*, int> cases[] = {{"2.1.5", 215}, {"1.10.0", 11}, {"2.1", 21}, {"", 0}};
  // The version changes between the cases, so its code must not be remembered from an earlier
  // call. A missing third part just leaves a shorter number, 2.1 giving 21, and an empty version
  // gives 0.
  for (const auto& [version, code] : cases) {
    setVersion(version);
    EXPECT_EQ(JavaCalls::getVersionCode(), code) << version;
  }
}

TEST_F(BridgeTest, TextBoxGetsItsPlaceBeforeItsCode) {
  JavaArguments passed;
  // The signature names a text, a flag and five whole numbers. The 4 comes before the rectangle in
  // C++ but last in Java, and the rectangle loses its fractions on the way, 10.7 becoming 10 and
  // 300.9 becoming 300.
  host.java().define("com/tidewick/yoskakelpmoor2/TextView", "showTextView", "(Ljava/lang/String;ZIIIII)V",
                     [&](const JavaArguments& arguments) -> JavaValue {
                       passed = arguments;
                       return {};
                     });
  TextView().showTextView("abc", true, 4, {10.7F, 20.2F, 300.9F, 40});
  EXPECT_EQ(passed, (JavaArguments{"abc", true, 10, 20, 300, 40, 4}));
}

TEST_F(BridgeTest, NextScreenKeepsTheTextBoxThatItShowed) {
  // Held by a pointer, so that the old view can be destroyed while the next one is already showing
  // its text.
  auto closing = std::make_unique<TextView>();
  closing->showTextView("old", false, 2, {0, 0, 100, 50});
  {
    TextView next;
    next.showTextView("new", false, 2, {0, 0, 100, 50});
    // From here the box belongs to next; the end of the old view must neither remove it nor change
    // its text.
    closing.reset();
    EXPECT_EQ(next.getText(), "new");
    next.setText("newer");
    next.setVisible(false);
    EXPECT_EQ(next.getText(), "newer");
    EXPECT_FALSE(scene->children().back()->isVisible());
  }
  // The last view took the box along at the end of its block.
  EXPECT_TRUE(scene->children().empty());
}

TEST_F(BridgeTest, ThePlayerTypesSeveralLinesIntoTheTextBox) {
  TextView view;
  view.showTextView("Write a note.", true, 4, {100, 200, 300, 120});
  // The first argument is a hint and not text, so the box still counts as empty.
  EXPECT_EQ(view.getText(), "");
  // Whatever opens later lies below it.
  scene->addChild(engine::create<engine::Layer>(), 5000);
  // The box is placed from the top, but fingers are counted from the bottom of a screen 720 high.
  // So 210 from the top lies within 200 to 320, and 390 within 100 to 400.
  host.input().fingerDown(0, {390, 720 - 210});
  host.input().fingerUp(0, {390, 720 - 210});
  step();
  host.input().text("오늘도 ");
  // This syllable is still being composed when Return comes. It has to be kept and to stand before
  // the line break. Erase then takes just the exclamation mark.
  host.input().compose("힘");
  host.input().edit(engine::EditKey::Return);
  host.input().text("Good luck!");
  host.input().edit(engine::EditKey::Erase);
  step();
  EXPECT_EQ(view.getText(), "오늘도 힘\nGood luck");
  // Hiding the box ends the editing, so that keys no longer go into it, but its text stays
  // readable.
  view.setVisible(false);
  step();
  EXPECT_EQ(host.input().edited(), nullptr);
  EXPECT_EQ(view.getText(), "오늘도 힘\nGood luck");
}

TEST_F(BridgeTest, BothWebViewsShowTheirPage) {
  Webview web;
  web.showWebview("https://example.com/1", "notice", {10, 82, 1060, 628});
  web.showWebview2("https://example.com/2", "", {0, 0, 5, 5});
  // Hiding the second page must leave the first as it is; the host knows them apart as web and
  // web2.
  web.setWebviewVisibility2(false);
  const auto* first = host.nativeViews().find("web");
  ASSERT_TRUE(first);
  EXPECT_EQ(first->address, "https://example.com/1");
  EXPECT_EQ(first->text, "notice");
  EXPECT_EQ(first->rect, (engine::Rect{10, 82, 1060, 628}));
  EXPECT_TRUE(first->visible);
  web.removeWebview();
  ASSERT_EQ(host.nativeViews().views().size(), 1);
  EXPECT_FALSE(host.nativeViews().views()[0].visible);
  web.removeWebview2();
  EXPECT_TRUE(host.nativeViews().views().empty());

  // The activity has the same two.
  JavaCalls::showWebview("https://example.com/3", "", 1, 2, 3, 4);
  // The four numbers are x, y, width and height, and the second page has to get its own, not those
  // of the first.
  JavaCalls::showWebview2("https://example.com/4", "", 5, 6, 7, 8);
  JavaCalls::setWebviewVisibility(false);
  ASSERT_TRUE(host.nativeViews().find("web2"));
  EXPECT_EQ(host.nativeViews().find("web2")->rect, (engine::Rect{5, 6, 7, 8}));
  JavaCalls::setWebviewVisibility2(false);
  EXPECT_FALSE(host.nativeViews().find("web")->visible || host.nativeViews().find("web2")->visible);
  JavaCalls::removeWebview();
  JavaCalls::removeWebview2();
  EXPECT_TRUE(host.nativeViews().views().empty());
}

}  // namespace
