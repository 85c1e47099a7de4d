/*
 * Forwards the Kakao calls to the Java class named below. The calls that take a listener register
 * it before Java is called, so that it is in place by the time an answer comes. The two questions
 * at the end take none: they return Java's value straight to the caller.
 */
#include "bridge/KakaoLogin.h"

#include "bridge/JavaClass.h"
#include "engine/system/Log.h"

namespace {

constexpr JavaClass JAVA("KakaoLogin");

}  // namespace

void KakaoLogin::Init(const engine::Listener<IKakaoLogin>& handler) {
  registerListener(handler);
  JAVA.call("Init");
}

void KakaoLogin::openSession(const engine::Listener<IKakaoLogin>& handler) {
  registerListener(handler);
  JAVA.call("openSession");
}

void KakaoLogin::closeSession(const engine::Listener<IKakaoLogin>& handler) {
  registerListener(handler);
  JAVA.call("closeSession");
}

void KakaoLogin::unlinkApp(const engine::Listener<IKakaoLogin>& handler) {
  registerListener(handler);
  JAVA.call("unlinkApp");
}

void KakaoLogin::invite(const engine::Listener<IKakaoLogin>& handler, const std::string& uuid) {
  engine::trace("yoskakelpmoor2: KakaoLogin::invite. uuid:%s", uuid.c_str());
  registerListener(handler);
  JAVA.call("invite", uuid);
}

bool KakaoLogin::isSessionOpen() const {
  // The template argument is the type that the Java method's result is read as.
  return JAVA.call<bool>("isSessionOpen");
}

std::string KakaoLogin::getAccessToken() const {
  return JAVA.call<std::string>("getAccessToken");
}
