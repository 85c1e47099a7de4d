#include "shop/MyShop.h"
#include "shop/ShopLayer.h"

void MyShop::touchesBegan(std::span<const engine::Touch> touches) {
  if (touches.empty()) return;
  m_touchStarted = true;
  setScaledTouchPoint(touches.front());
  shopLayer()->beginTouch(touches);
}

void MyShop::touchesMoved(std::span<const engine::Touch> touches) {
  if (touches.empty()) return;
  setScaledTouchPoint(touches.front());
  shopLayer()->moveTouch(touches);
}

void MyShop::touchesEnded(std::span<const engine::Touch> touches) {
  if (touches.empty() || !m_touchStarted) return;
  m_touchStarted = false;
  setScaledTouchPoint(touches.front());
  shopLayer()->endTouch();
}

void MyShop::setScaledTouchPoint(const engine::Touch& touch) {
  m_touchPoint = shopLayer()->fromScreen(touch.position);
}
