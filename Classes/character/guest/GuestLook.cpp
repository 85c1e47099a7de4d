/*
 * Rolls a guest's costume, dresses the front and back figures in it, and shows them on the map as
 * their status demands. setCostumeAndGender picks the numbers, pictureOf turns them into picture
 * names, and wear hangs these on a skeleton. On the map drawCharacter asks chooseAnimation what to
 * show and calls setSprite when the animation or the side they are seen from has changed. An empty
 * m_animation stands for a hidden guest. Anger is shown on top of this, by the face, its colour
 * and an effect that belongs to another node.
 */
#include <array>
#include <span>

#include "Kelpmoor.h"
#include "character/guest/GuestInfo.h"
#include "common/Option.h"
#include "common/QtUtil.h"
#include "engine/node/Layout.h"
#include "engine/skeleton/Skeleton.h"
#include "shop/Shop.h"
#include "shop/ShopLayer.h"

namespace {

constexpr int SPRING = 1;
constexpr int WINTER = 3;

// What people wear in a season: every number from the first to the last, or one of a few. Coats start behind
// the ten busts for mild days.
constexpr int LAST_PART = 9;
constexpr std::array WOMENS_LONG_SLEEVES{4, 5, 6, 7, 8, 9, 14};
constexpr std::array MENS_LONG_TROUSERS{0, 1, 5, 6, 7};

// MakeRand can return both its ends, so the last index is the size less one: seven sleeves give 0
// to 6. The list must not be empty.
int anyOf(std::span<const int> numbers) {
  return numbers[static_cast<std::size_t>(QtUtil::MakeRand(0, static_cast<int>(numbers.size()) - 1))];
}

// Skirts have the lower numbers. Seen from behind, they don't fit a seated figure, but bare legs do.
constexpr int LAST_SKIRT = 5;
constexpr int BARE_LEGS = 6;

// How long the last bite takes.
constexpr int CHEW = 20;

constexpr int Z_ANGER = 700;

}  // namespace

// --- Who they are this time ---

void GuestInfo::setCostumeAndGender() {
  const Option& option = *m_kelpmoor->option;
  const bool isWinter = option.season == WINTER;
  gender = QtUtil::MakeRand(MALE, FEMALE);
  costume.face = QtUtil::MakeRand(0, LAST_PART);
  if (gender == FEMALE) {
    // In winter 8 and 9 are still busts without a coat, and 10 to 14 are coats.
    costume.bust = isWinter                  ? QtUtil::MakeRand(8, 14)
                   : option.season == SPRING ? QtUtil::MakeRand(0, LAST_PART)
                                             : anyOf(WOMENS_LONG_SLEEVES);
    m_leg = QtUtil::MakeRand(0, LAST_PART);
  } else {
    costume.bust = isWinter ? QtUtil::MakeRand(6, 13) : QtUtil::MakeRand(0, LAST_PART);
    m_leg = isWinter ? anyOf(MENS_LONG_TROUSERS) : QtUtil::MakeRand(0, LAST_PART);
  }
  costume.hair = QtUtil::MakeRand(0, LAST_PART);
  // A muffler is for snow and for those without a coat: in a snowy winter a woman with bust 8 gets
  // one of the mufflers 0 to 3, one with bust 12 none.
  const bool isCold = isWinter && option.snow == 1 && costume.bust <= LAST_PART;
  m_muffler = isCold ? QtUtil::MakeRand(0, 3) : NO_MUFFLER;

  makeFigures();
  if (front.skeleton) wear(*front.skeleton, true);
  if (back.skeleton) wear(*back.skeleton, false);
}

// Copies the numbers alone. Figures that exist already keep their old pictures until they are
// dressed again.
void GuestInfo::lookLike(const GuestInfo& other) {
  gender = other.gender;
  costume = other.costume;
  m_leg = other.m_leg;
  m_muffler = other.m_muffler;
}

// Numbers are filled up to three digits: a woman's bust 8 gives "guest/02bust_f/guest_w_bust_008",
// bust 12 ends in "012". wear adds the suffix for the piece where there is one.
std::string GuestInfo::pictureOf(std::string_view folder, std::string_view part, int number) const {
  std::string picture = "guest/";
  picture.append(folder).append(gender == MALE ? "/guest_m_" : "/guest_w_").append(part);
  return picture + (number < 10 ? "00" : "0") + std::to_string(number);
}

// One digit is enough for the mufflers 0 to 3, so the zero before it is fixed: a man's muffler 2
// from the front is "guest/05acc_f/guest_m_muffler_02".
std::string GuestInfo::mufflerPicture(bool isFront) const {
  if (m_muffler == NO_MUFFLER) return "";
  const std::string who = gender == MALE ? "m" : "w";
  return (isFront ? "guest/05acc_f/guest_" : "guest/05acc_b/guest_") + who + "_muffler_0" +
         std::to_string(m_muffler);
}

void GuestInfo::wear(engine::Skeleton& figure, bool isFront) const {
  const std::string bust = pictureOf("02bust_f", "bust", costume.bust);
  const std::string leg = pictureOf("01leg_f", "leg", m_leg);
  // Arms and legs have front pictures only, which both figures use, and left and right share
  // theirs. The arms belong to the bust: "_01" and "_02" are their halves, "_00" is the trunk.
  for (const char* side : {"_left_", "_right_"}) {
    for (const char* half : {"1", "2"}) {
      figure.setAttachment("arm" + std::string(side) + half, bust + "_0" + half);
      figure.setAttachment("leg" + std::string(side) + half, leg + "_0" + half);
    }
  }
  figure.setAttachment("bust", isFront ? bust + "_00" : pictureOf("02bust_b", "bust", costume.bust) + "_00");
  figure.setAttachment("face", pictureOf(isFront ? "03face_f" : "03face_b", "face", costume.face) + "_00");
  figure.setAttachment("hair", pictureOf(isFront ? "04hair_f" : "04hair_b", "hair", costume.hair));
  figure.setAttachment("muffler", mufflerPicture(isFront));
  // Few wear something on their heads, and then it is a cashier's.
  if (costume.acc != 0)
    engine::make<CharacterInfo>(KIND_CASHIER)->setAcc(figure, costume.acc, gender, isFront);
}

// Anger goes before closed eyes, so an angry guest keeps the "_02" face while blinking. The back
// figure has no look to change.
void GuestInfo::showFace(bool closed) {
  if (!front.skeleton) return;
  const char* look = m_looksAngry ? "_02" : closed ? "_01" : "_00";
  front.skeleton->setAttachment("face", pictureOf("03face_f", "face", costume.face) + look);
}

// --- What they are seen doing ---

std::string_view GuestInfo::chooseAnimation() const {
  switch (status) {
    case ENTERED:
    case QUEUING:
    case PAYING:
    case AT_TRUCK:
      return "stand";
    case CALLING:
    case WAITING_FOR_DISH:
      return "sit";
    case EATING:
      // With 21 frames left they still eat, with 20 they only sit and chew.
      return m_wait > CHEW ? "eat" : "sit";
    default:
      return m_carriesBag ? "move3" : "move";
  }
}

void GuestInfo::drawCharacter() {
  // Init gives each guest a delay before they set out, and processWalking counts it down. Until it
  // is over they stand at the end of the street unseen.
  if (status == WALKING && m_wait > 0) {
    hide();
    return;
  }
  const std::string_view animation = chooseAnimation();
  // After hide() m_animation is empty and differs from any name chosen here, so setSprite also
  // brings a hidden guest back.
  if (animation != m_animation || isSeenFromBehind() != m_shownFromBehind) setSprite(animation);

  // The back of a chair hides who sits in front of it.
  const bool isBehindChair = isSeenFromBehind() && (animation == "sit" || animation == "eat");
  const engine::Vec2 foot{place.x, Kelpmoor::SHOP_HEIGHT - place.y};
  shownFigure().place(foot, isBehindChair ? m_sortIndex - 1 : m_sortIndex);
  setCharacterScale(m_press ? PRESSED_SCALE : 1);
  if (m_angryEffect) m_angryEffect->setPosition(foot);
}

void GuestInfo::setSprite(std::string_view animation) {
  // Only a view is kept, so the name must outlive it. An override of chooseAnimation should return
  // literals, as the one above does.
  m_animation = animation;
  m_shownFromBehind = isSeenFromBehind();
  showFigure(!m_shownFromBehind);
  openEyes();
  const Figure& shown = shownFigure();
  // What is shown has been noted by now, so a figure without a skeleton isn't tried again in every
  // frame.
  if (!shown.skeleton) return;
  shown.skeleton->setToSetupPose();
  play(shown, animation);

  const bool sits = animation == "sit" || animation == "eat";
  shown.skeleton->setAttachment("shadow", sits ? "" : "shadow");
  shown.skeleton->setAttachment("bag", m_carriesBag ? "bag" : "");
  shown.skeleton->setAttachment("muffler", sits ? "" : mufflerPicture(!m_shownFromBehind));
  // From behind, a woman's skirt (0 to 5) needs other thighs while she sits: leg 3 becomes
  // "guest/01leg_f/guest_w_leg_006_01". When she gets up, the same lines put her own "003_01"
  // back. The lower halves stay as wear set them.
  if (!m_shownFromBehind || gender != FEMALE || m_leg > LAST_SKIRT) return;
  const std::string thigh = pictureOf("01leg_f", "leg", sits ? BARE_LEGS : m_leg) + "_01";
  shown.skeleton->setAttachment("leg_left_1", thigh);
  shown.skeleton->setAttachment("leg_right_1", thigh);
}

void GuestInfo::hide() {
  // drawCharacter calls this in every frame of the delay; only the first call after they were seen
  // has work to do.
  if (m_animation.empty()) return;
  m_animation = {};
  for (const Figure* figure : {&front, &back}) {
    figure->setVisible(false);
    if (figure->skeleton) figure->skeleton->clearTracks();
  }
}

// --- Anger ---

void GuestInfo::setAngry() {
  // The length of the anger differs from guest to guest. The effect goes on the floor's layer, not
  // on the figure, so drawCharacter has to move it along.
  m_angryFrames = QtUtil::MakeRand(100, 150);
  showAnger(shop->shopLayer());
}

void GuestInfo::showAnger(engine::Node* over) {
  lookAngry(true);
  // One effect at a time: who is angry already keeps theirs. Without a node to hang it on, only
  // the face changes.
  if (m_angryEffect || !over) return;
  engine::Node* effect = engine::readLayout("ccb/effect/angry.ccbi");
  if (!effect) return;
  over->addChild(effect, Z_ANGER);
  m_angryEffect = effect;
}

// Takes away the signs only; m_angryFrames, which isAngry asks, is left as it is.
void GuestInfo::setRelaxed() {
  if (m_angryEffect) m_angryEffect->removeFromParent();
  lookAngry(false);
}

void GuestInfo::lookAngry(bool angry) {
  // Must be set before showFace, which chooses the picture by it.
  m_looksAngry = angry;
  showFace(false);
  for (const Figure* figure : {&front, &back}) {
    if (!figure->skeleton) continue;
    // Both figures get the tint; white gives the picture its own colours back.
    angry ? figure->skeleton->setSlotColor("face", 0.949F, 0.443F, 0.275F)
          : figure->skeleton->setSlotColor("face", 1, 1, 1);
  }
}
