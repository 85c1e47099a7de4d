/*
 * Hands web addresses and text to SDL when the desktop is reachable, and records them either way.
 * Without a desktop `paste` reads that record, so copying and pasting still works within the
 * program.
 */
#include "engine/system/Desktop.h"

#include <SDL.h>

#include <algorithm>
#include <cctype>
#include <memory>

#include "engine/system/Log.h"

namespace engine {

namespace {

bool isWebAddress(std::string_view address) {
  const auto beginsWith = [address](std::string_view scheme) {
    return address.size() > scheme.size() &&
           std::ranges::equal(scheme, address.substr(0, scheme.size()), {}, {},
                              [](unsigned char c) { return std::tolower(c); });
  };
  return beginsWith("http://") || beginsWith("https://");
}

}  // namespace

void Desktop::open(std::string_view address) {
  if (!isWebAddress(address)) {
    log("Not opened, as it is no web address: %.*s", static_cast<int>(address.size()), address.data());
    return;
  }
  const std::string& opened = m_opened.emplace_back(address);
  // SDL starts the machine's own opener with the address as its one argument, without a shell.
  if (m_reachable && SDL_OpenURL(opened.c_str()) != 0) log("%s: %s", opened.c_str(), SDL_GetError());
}

void Desktop::copy(std::string_view text) {
  m_clipboard = text;
  if (m_reachable && SDL_SetClipboardText(m_clipboard.c_str()) != 0) log("Clipboard: %s", SDL_GetError());
}

std::string Desktop::paste() const {
  if (!m_reachable) return m_clipboard;
  // SDL allocates this text for the caller, so `SDL_free` has to release it.
  const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
  return text ? text.get() : "";
}

}  // namespace engine
