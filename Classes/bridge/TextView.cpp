/*
 * Drives the one Java text box and keeps in s_owner which object showed it last.
 */
#include "bridge/TextView.h"

#include "bridge/JavaClass.h"

namespace {

constexpr JavaClass JAVA("TextView");

}  // namespace

TextView::~TextView() {
  // When a new screen has shown the box before the old one is destroyed, s_owner is the new view,
  // and the old one must leave the box alone.
  if (s_owner != this) return;
  s_owner = nullptr;
  JAVA.call("removeTextView");
}

void TextView::showTextView(const std::string& text, bool isHint, int code, const engine::Rect& rect) {
  s_owner = this;
  JAVA.call("showTextView", text, isHint, static_cast<int>(rect.x), static_cast<int>(rect.y),
            static_cast<int>(rect.width), static_cast<int>(rect.height), code);
}

void TextView::setVisible(bool visible) {
  JAVA.call("setVisible", visible);
}

std::string TextView::getText() const {
  return JAVA.call<std::string>("getText");
}

void TextView::setText(const std::string& text) {
  JAVA.call("setText", text);
}
