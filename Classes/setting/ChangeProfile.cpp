/*
 * Lets the player choose between photo and emblem, and change either. A new photo or emblem goes
 * to the player's record at once, while the choice between them waits in m_kind until the server
 * has accepted it. confirmClicked sends the emblem and the choice, and onChangeProfileCompleted
 * then notes both as saved. Confirming ends in closeClicked, with or without a request.
 */
#include "setting/ChangeProfile.h"

#include <string>
#include <string_view>

#include "Kelpmoor.h"
#include "bridge/JavaCalls.h"
#include "common/QtGraphics.h"
#include "common/QtUtil.h"
#include "common/Questions.h"
#include "common/Text.h"
#include "network/Request.h"
#include "rules/Photos.h"
#include "setting/ProfilePage.h"
#include "shop/StatusBar.h"
#include "user/UserManager.h"

namespace {

bool mayHavePhoto() {
  return rules::mayHavePhoto(player().photo, player().level);
}

}  // namespace

bool ChangeProfile::init(ProfilePage* page) {
  m_page = page;
  if (!read("ccb/setting/select_profile.ccbi",
            engine::Bindings()
                .selector("photoClicked", this, &ChangeProfile::photoClicked)
                .selector("logoClicked", this, &ChangeProfile::logoClicked)
                .selector("photoChangeClicked", this, &ChangeProfile::photoChangeClicked)
                .selector("logoChangeClicked", this, &ChangeProfile::logoChangeClicked)
                .selector("confirmClicked", this, &ChangeProfile::confirmClicked)))
    return false;
  // Sets the lock for the present level. The same method runs again when a new level may have
  // opened the photo.
  offersChanged();
  m_kelpmoor->qtGraphics->drawNumber(NumberType::WHITE, engine::Align::Left, 0, 0, rules::LEVEL_FOR_PHOTO,
                                     node("layerLockLevel"));
  drawLogo();
  if (player().photo) drawPhoto();
  // The mark starts on what the record holds, so confirming without a change finds m_kind equal to
  // it.
  choose(static_cast<Kind>(player().getProfile()));
  return true;
}

void ChangeProfile::offersChanged() {
  node("layerLock")->setVisible(!mayHavePhoto());
}

void ChangeProfile::drawLogo() const {
  const UserInfo& user = player();
  // A negative background stands for a player without an emblem, so there is nothing to draw.
  if (user.iconBg < 0) return;
  m_kelpmoor->qtGraphics->drawLogo(node("layerLogo"), user.iconBg, user.icon, sprite("sprLogoBg"),
                                   sprite("sprLogo"));
}

void ChangeProfile::drawPhoto() {
  // The picture is handed to the callback, which does the drawing.
  player().getPhoto({this, &ChangeProfile::onPhotoDownloadCompleted});
}

void ChangeProfile::onPhotoDownloadCompleted(const engine::Picture& photo) {
  constexpr float side = 190;
  m_kelpmoor->qtGraphics->drawPhoto(sprite("sprPhoto"), photo, side);
}

void ChangeProfile::choose(Kind kind) {
  m_kind = kind;
  // The kinds are numbered from 1, which puts the mark at 390 for the photo and at 690 for the
  // emblem.
  node("sprCheck")->setX(static_cast<float>(m_kind * 300 + 90));
}

// Leaves the record as the logo editor has made it, and shows that everywhere.
void ChangeProfile::closeClicked() {
  if (m_page) m_page->drawLogo();
  if (StatusBar* bar = statusBar()) bar->drawLogo();
  close();
}

// --- The photo ---

void ChangeProfile::photoClicked() {
  // Without a photo there is nothing to choose yet, so the press leads to the album instead.
  player().photo ? choose(PHOTO) : photoChangeClicked();
}

void ChangeProfile::photoChangeClicked() {
  if (!mayHavePhoto())
    return tell(tr("사진을 선택하려면 매장 레벨이 {} 레벨 이상이어야 합니다.",
                   "Your shop level must be {} or higher to select your photo.", rules::LEVEL_FOR_PHOTO));
  // Set before the album is called, because photoAlbumSelected ignores a picture that comes
  // without it.
  m_kelpmoor->m_bPhotoAlbum = true;
  JavaCalls::photoAlbum(this);
}

// The player still has to choose the photo and to confirm.
void ChangeProfile::photoAlbumSelected(const engine::JavaBytes& image) {
  if (!m_kelpmoor->m_bPhotoAlbum) return;
  // An empty picture means that the device has no album, so the wait for one ends here.
  if (image.empty()) {
    m_kelpmoor->m_bPhotoAlbum = false;
    return tell(tr("이 기기에는 사진 앨범이 없습니다.", "There is no photo album on this device."));
  }
  player().takePhoto({image.begin(), image.end()});
  drawPhoto();
}

// --- The emblem, and the choice between both ---

void ChangeProfile::logoChangeClicked() {
  m_kelpmoor->qtUtil->playEffect("main_sub");
  // The editor works on a copy of the emblem, and the record changes only when emblemChosen hears
  // of a new one.
  openPopup<ChangeLogo>(ChangeLogo::Logo{player().iconBg, player().icon},
                        engine::Callback<ChangeLogo::Logo>(this, &ChangeProfile::emblemChosen));
}

// The server hears of it when the player confirms the whole profile.
void ChangeProfile::emblemChosen(ChangeLogo::Logo logo) {
  player().iconBg = logo.background;
  player().icon = logo.emblem;
  drawLogo();
}

// What counts is what the server has: the emblem may have been edited before, and not confirmed.
void ChangeProfile::confirmClicked() {
  UserInfo& user = player();
  // If the server has (2, 5) and the emblem was edited to (3, 5) and left unconfirmed, savedLogo
  // still says (2, 5), so a later confirmation does ask the server. When nothing differs, the
  // request is spared.
  if (user.savedLogo == std::pair(user.iconBg, user.icon) && m_kind == user.getProfile())
    return closeClicked();
  askServer(m_kelpmoor->userManager->changeLogo(user.iconBg, user.icon, m_kind), this,
            &ChangeProfile::onChangeProfileCompleted);
}

void ChangeProfile::onChangeProfileCompleted() {
  UserInfo& user = player();
  // Noted only after the server's answer, so a request that fails leaves the difference in place
  // and can be made again.
  user.savedLogo = {user.iconBg, user.icon};
  user.profile = m_kind;
  closeClicked();
}
