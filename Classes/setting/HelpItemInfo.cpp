/*
 * Fills one row of the help list with its page's title and opens that page, with the player's id
 * and name added to its address, when the row's button is tapped.
 */
#include "setting/HelpItemInfo.h"

#include <cctype>
#include <string>
#include <string_view>

#include "Kelpmoor.h"
#include "common/QtUtil.h"
#include "common/Text.h"
#include "common/WebviewPopup.h"
#include "user/UserInfo.h"

namespace {

// For an address: every byte but ASCII letters, digits and - . _ ~ as %XX.
std::string encoded(std::string_view text) {
  constexpr std::string_view digits = "0123456789ABCDEF";
  constexpr std::string_view plain = "-._~";
  std::string result;
  for (const char letter : text) {
    // A plain char may be negative, which std::isalnum does not allow and which would spoil the
    // indexes into digits.
    const auto byte = static_cast<unsigned char>(letter);
    if (byte < 0x80 && (std::isalnum(byte) || plain.find(letter) != plain.npos)) {
      result += letter;
    } else {
      // A space, 0x20, has the halves 2 and 0 and becomes %20.
      result += {'%', digits[byte / 16], digits[byte % 16]};
    }
  }
  return result;
}

}  // namespace

bool HelpItemInfo::init(HelpInfo* page) {
  m_page = page;
  if (!readBelow(this, "ccb/setting/helpItem.ccbi",
                 engine::Bindings().selector("viewClicked", this, &HelpItemInfo::viewClicked)))
    return false;
  setSize(root()->size());
  label("labelTitle")->setText(tr(page->title.c_str(), page->title2.c_str()));
  return true;
}

void HelpItemInfo::viewClicked(engine::Object* sender, engine::ButtonEvent event) {
  if (!m_tap.hear(sender, event)) return;
  m_kelpmoor->qtUtil->playEffect("pop_out");
  // The name is encoded because an & or = in it would split the query.
  openLink(m_page->browserType, tr(m_page->title.c_str(), m_page->title2.c_str()),
           tr(m_page->url.c_str(), m_page->url2.c_str()) + ("?userId=" + itoa(player().userId)) +
               "&nickname=" + encoded(player().nickName) + "&forKakao=0");
}
