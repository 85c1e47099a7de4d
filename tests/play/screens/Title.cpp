/*
 * Opens the popups that belong to the title screen, one entry for each. The table is built when
 * the program starts, so title() is asked inside the lambdas, at the moment an entry is opened.
 */
#include "title/Title.h"
#include "Kelpmoor.h"
#include "common/Text.h"
#include "common/WebviewPopup.h"
#include "tests/play/screens/Screens.h"
#include "title/GetKakaoAccount.h"
#include "title/GetNickname.h"
#include "title/Login.h"
#include "title/Policy.h"
#include "title/SelectServer.h"

namespace {

Title* title() {
  return m_kelpmoor->title;
}

// The first entry does nothing, since the title screen is itself what it shows. The web page is
// opened with no parent.
const Screens TITLE(Screens::TITLE,
                    {
                        {"Title", [] {}},
                        {"Login", [] { openPopup<Login>(title()); }},
                        {"Policy", [] { openPopup<Policy>(title()); }},
                        {"GetNickname", [] { openPopup<GetNickname>(title()); }},
                        {"SelectServer", [] { openPopup<SelectServer>(title()); }},
                        {"GetKakaoAccount", [] { openPopup<GetKakaoAccount>(title()); }},
                        {"WebviewPopup", [] { openPopup<WebviewPopup>(nullptr, tr("소식", "News"), ""); }},
                    });

}  // namespace
