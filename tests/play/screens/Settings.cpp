/*
 * Opens the settings, their other pages and the windows for changing name, title, profile and
 * logo. One line changes the player first, and the rest open with what is there.
 */
#include "Kelpmoor.h"
#include "common/WebviewPopup.h"
#include "engine/Host.h"
#include "engine/system/Http.h"
#include "network/QtHttpQueue.h"
#include "rules/GiftCards.h"
#include "setting/ChangeLogo.h"
#include "setting/ChangeName.h"
#include "setting/ChangeProfile.h"
#include "setting/ChangeTitle.h"
#include "setting/Setting.h"
#include "tests/play/screens/Screens.h"
#include "user/UserManager.h"

namespace {

const Screens SETTINGS(
    Screens::RESTAURANT,
    {
        {"Setting", [] { openPopup<Setting>(); }},
        {"Setting of a VIP who has a new name",
         [] {
           // These values stay with the player for the lines that follow, so the plain Setting
           // line comes first.
           player().vipExp = 10 * rules::VIP_LEVEL_EXP;
           player().bestScore = 1'234'567;
           player().likeCnt = 12'345;
           // The new name is 10,000 seconds old, or 2 hours, 46 minutes and 40 seconds, counted by
           // the server's clock.
           player().changeNameTime = m_kelpmoor->userManager->getServerTimeSecs() - 10'000;
           openPopup<Setting>();
         }},
        {"SettingOptions", [] { openPopup<Setting>(Setting::OPTIONS); }},
        {"SettingHelp", [] { openPopup<Setting>(Setting::HELP); }},
        {"ChangeName", [] { openPopup<ChangeName>(nullptr); }},
        {"ChangeTitle", [] { openPopup<ChangeTitle>(nullptr); }},
        {"PreviewTitle", [] { openPopup<PreviewTitle>(7); }},
        {"ChangeProfile", [] { openPopup<ChangeProfile>(nullptr); }},
        {"ChangeLogo",
         [] {
           // The callback is empty, so a chosen logo is reported to nobody.
           openPopup<ChangeLogo>(ChangeLogo::Logo{7, 12}, engine::Callback<ChangeLogo::Logo>());
         }},
    });

}  // namespace
