/*
 * Keeps what a character wears and owns, and puts the matching pictures on its front and back
 * skeletons. A change of costume is stored first and then dresses whichever figures exist, piece
 * by piece, with the legs following from the bust and the accessory able to alter the hair. The
 * picture names are derived from the wardrobe's entries by replacing parts of the text. Animation
 * events make the front figure blink by exchanging its face picture for a moment.
 */
#include <algorithm>

#include "Kelpmoor.h"
#include "character/CharacterInfo.h"
#include "character/CostumeManager.h"
#include "common/QtUtil.h"
#include "engine/skeleton/Skeleton.h"
#include "rules/Costumes.h"
#include "user/UserManager.h"

// How pieces of the wardrobe become pictures in a figure's slots. A piece is named after its picture from the
// front: "_f" turns into "_b" for the back, "_00" into "_01" and so on for what belongs to it, and "_m" or
// "_w" into "_x" where men and women share it.

namespace {

// Only the first match is replaced, and a name without the part comes back as it is.
// "02bust_f/wait_x_bust006_03" with "_f" and "_b" becomes "02bust_b/wait_x_bust006_03": it is the
// folder that changes.
std::string replaced(std::string name, std::string_view part, std::string_view by) {
  if (const std::size_t at = name.find(part); at != std::string::npos) name.replace(at, part.size(), by);
  return name;
}

constexpr bool isBetween(int id, int first, int last) {
  return id >= first && id <= last;
}

// --- Busts ---

constexpr int BUST_SPACE = 1007;

// A waiter's cloth over the arm.
std::string clothOf(const CostumeInfo& bust, int wearer) {
  if (isBetween(bust.id, 1000, 1005)) return "02bust_f/wait_x_bust006_03";
  // For a man, "02bust_f/wait_m_bust009_00" becomes "02bust_f/wait_x_bust009_03".
  return replaced(replaced(bust.png, wearer == MALE ? "_m" : "_w", "_x"), "_00", "_03");
}

// What hangs on the back of some busts.
std::string bowOf(CharacterKind kind, int bust, int wearer) {
  // The number in the picture's name isn't the bust's id: bust 8 of a waiter and bust 7 of a chef
  // or cashier all lead to a bust009 picture.
  if (kind == KIND_SERVER && bust == 8) {
    return wearer == MALE ? "02bust_b/wait_m_bust009_01" : "02bust_b/wait_w_bust009_01";
  }
  if (kind == KIND_CHEF && bust == 7) {
    return wearer == MALE ? "02bust_b/chef01_bust009_01" : "02bust_b/chef00_bust009_01";
  }
  return kind == KIND_CASHIER && bust == 7 ? "02bust_b/wait_w_bust009_01" : "";
}

// --- Legs ---

constexpr std::string_view LEG_SLOTS[] = {"leg_left_1", "leg_right_1", "leg_left_2", "leg_right_2"};

constexpr int ANY = -1;
// Kinds are kept as bits, one for each CharacterKind, so that one row can stand for several of
// them. OTHERS is every kind but the chefs, managers included.
constexpr unsigned CHEFS = 1 << KIND_CHEF;
constexpr unsigned MANAGERS = 1 << KIND_MANAGER;
constexpr unsigned OTHERS = ~CHEFS;
constexpr unsigned ALL = ~0U;
constexpr const char* BARE_LEGS = "cash_leg001";

// Busts that come with legs; the first row that fits counts.
constexpr struct {
  int bust;
  int gender;
  unsigned kinds;
  const char* legs;
} LEGS[] = {
    {400, FEMALE, OTHERS, "wait_w_leg001"},
    {400, MALE, OTHERS, "wait_m_leg003"},
    {400, FEMALE, CHEFS, "chef00_leg001"},
    {400, MALE, CHEFS, "chef01_leg001"},
    {BUST_SPACE, ANY, ALL, "space_leg000"},
    {11, MALE, ALL, "wait_m_leg002"},
    {12, MALE, ALL, "wait_m_leg000"},
    {1003, ANY, ALL, "wait_m_leg000"},
    {16, ANY, ALL, "wait_m_leg000"},
    {1000, MALE, ALL, "kdrama_m_leg01"},
    {1001, MALE, ALL, "kdrama_m_leg01"},
    {1002, MALE, ALL, "kdrama_m_leg03"},
    {1005, ANY, ALL, "kdrama_leg06"},
    {1004, ANY, ALL, "kdrama_leg05"},
    {200, MALE, OTHERS, "wait_m_leg001"},
    {3, ANY, ALL, BARE_LEGS},
    {7, ANY, CHEFS, BARE_LEGS},
    {8, ANY, ALL, BARE_LEGS},
    {9, ANY, OTHERS, BARE_LEGS},
    {1, FEMALE, MANAGERS, "manager_w_leg000"},
    {1, MALE, MANAGERS, "manager_m_leg000"},
};

// A chef's own trousers; on the second floor those of the first two go round.
std::string usualLegs(const CharacterInfo& who, int wearer) {
  if (who.kind == KIND_CHEF) {
    // On floor 1 a chef with id 5 gets "chef01_leg000"; on another floor id 3 gets
    // "chef03_leg000". The zero is fixed, so the names suit ids of one digit.
    return "chef0" + std::to_string(who.getFloor() == 1 ? who.getId() % 2 : who.getId()) + "_leg000";
  }
  if (wearer == MALE) return "wait_m_leg000";
  return who.kind == KIND_CASHIER ? "cash_leg000" : "wait_w_leg000";
}

std::string legsOf(const CharacterInfo& who, int bust, int wearer) {
  const auto* row = std::ranges::find_if(LEGS, [&](const auto& each) {
    // The shift moves the bit of this character's kind to the lowest place, where it is tested. A
    // woman in bust 11 matches no row, as that one is for men, and gets her usual legs.
    return each.bust == bust && (each.gender == ANY || each.gender == wearer) && (each.kinds >> who.kind & 1);
  });
  return row == std::end(LEGS) ? usualLegs(who, wearer) : row->legs;
}

// The bare legs are drawn for the others' skin.
constexpr int DARK_CHEF = 6;
constexpr engine::Color DARK_SKIN{206, 179, 134};

// --- Accessories ---

constexpr bool isMask(int acc) {
  return acc >= 14 && acc <= 17;
}
constexpr bool hidesHair(int acc) {
  return isBetween(acc, 1000, 1002) || acc == 1007;
}
// Caps, a beret and a straw hat. Hair that stands high has a second picture for under them.
constexpr bool pressesHair(int acc) {
  return acc == 1 || acc == 2 || acc == 4 || acc == 7 || acc == 13;
}
// Goes around the head: half of it is behind the hair.
constexpr bool hasTwoHalves(int acc) {
  return acc >= 1003 && acc <= 1006;
}

// The gender is passed in rather than taken from the character, since dress can be asked to show a
// costume and gender that aren't the stored ones.
const CostumeInfo* find(const CharacterInfo& who, int part, int id, int wearer) {
  return m_kelpmoor->costumeManager->getCostumeInfo(who.kind, who.getId(), part, id, wearer, who.getFloor());
}

void own(std::vector<int>& pieces, int piece) {
  if (std::ranges::find(pieces, piece) == pieces.end()) pieces.push_back(piece);
}

}  // namespace

bool CharacterInfo::setCostume(const Costume& worn, int wearer) {
  // Tells the caller whether anything changed; the same costume on the same gender leaves the
  // figures alone.
  if (worn == costume && wearer == gender) return false;
  costume = worn;
  gender = wearer;
  // Whatever is put on counts as owned from then on; own() keeps each list free of duplicates, and
  // nothing here takes a piece out again.
  own(ownedBust, worn.bust);
  own(ownedFace, worn.face);
  own(ownedHair, worn.hair);
  own(ownedAcc, worn.acc);
  // Either figure may be missing. The costume is stored all the same.
  if (front.skeleton) dress(*front.skeleton, costume, gender, true);
  if (back.skeleton) dress(*back.skeleton, costume, gender, false);
  return true;
}

int CharacterInfo::checkSpecialCostume() const {
  // The face plays no part in whether a set is complete.
  return rules::costumeSet(costume.bust, costume.hair, costume.acc);
}

bool CharacterInfo::checkGhostClothes() const {
  // Wearing the set isn't enough: it counts only while its event is on. The two checks below work
  // the same way.
  return m_kelpmoor->userManager->checkGhostEvent() && checkSpecialCostume() == rules::GHOST_SET;
}

bool CharacterInfo::checkXmasClothes() const {
  return m_kelpmoor->userManager->checkXmasEvent() && checkSpecialCostume() == rules::XMAS_SET;
}

bool CharacterInfo::checkSummerClothes() const {
  return m_kelpmoor->userManager->checkSummerEvent() && checkSpecialCostume() == rules::SUMMER_SET;
}

// --- Dressing a figure ---

void CharacterInfo::dress(engine::Skeleton& figure, const Costume& worn, int wearer, bool isFront) const {
  setBust(figure, worn.bust, wearer, isFront);
  setLeg(figure, worn.bust, wearer);
  setHair(figure, worn.hair, wearer, isFront);
  setFace(figure, worn.face, wearer, isFront);
  // Has to stay behind setHair, because it clears the hair or replaces its picture, and setHair
  // would undo that.
  setAcc(figure, worn.acc, wearer, isFront);
}

void CharacterInfo::setBust(engine::Skeleton& figure, int bust, int wearer, bool isFront) const {
  const CostumeInfo* piece = find(*this, PART_BUST, bust, wearer);
  // An unknown piece leaves the figure with the pictures it had, arms included. The other setters
  // that look up a piece do the same.
  if (!piece) return;
  if (isFront) {
    figure.setAttachment("bust", piece->png);
    const bool hasCloth = kind == KIND_SERVER && piece->id != BUST_SPACE;
    figure.setAttachment("arm_left_3", hasCloth ? clothOf(*piece, wearer) : "");
  } else {
    figure.setAttachment("bust", replaced(piece->png, "_f", "_b"));
    figure.setAttachment("acc_back", bowOf(kind, bust, wearer));
  }
  // A bust without arm pictures of its own has them derived from its name: "_00" becomes "_01" for
  // the upper arm and "_02" for the lower. Both sides share them, and the back figure uses the
  // same ones, since the name isn't turned to "_b" here.
  const std::string upper = piece->arm1.empty() ? replaced(piece->png, "_00", "_01") : piece->arm1;
  const std::string lower = piece->arm2.empty() ? replaced(piece->png, "_00", "_02") : piece->arm2;
  for (const char* side : {"arm_left_", "arm_right_"}) {
    figure.setAttachment(side + std::string("1"), upper);
    figure.setAttachment(side + std::string("2"), lower);
  }
  figure.clearAttachment("muffler");
  figure.clearAttachment("bag");
}

void CharacterInfo::setLeg(engine::Skeleton& figure, int bust, int wearer) const {
  const std::string legs = legsOf(*this, bust, wearer);
  const bool isTinted = kind == KIND_CHEF && id == DARK_CHEF && legs == BARE_LEGS;
  // White leaves the picture's colours as they are. It is set each time, so that the tint goes
  // away when the chef changes from bare legs to trousers.
  const engine::Color skin = isTinted ? DARK_SKIN : engine::WHITE;
  const std::string picture = "01leg_f/" + legs + "_0";
  for (const std::string_view slot : LEG_SLOTS) {
    // The slot's last character completes the name: "leg_left_1" and "leg_right_1" both take
    // "01leg_f/wait_m_leg000_01" for the legs "wait_m_leg000".
    figure.setAttachment(slot, picture + slot.back());
    figure.setSlotColor(slot, static_cast<float>(skin.r) / 255, static_cast<float>(skin.g) / 255,
                        static_cast<float>(skin.b) / 255);
  }
}

void CharacterInfo::setHair(engine::Skeleton& figure, int hair, int wearer, bool isFront) const {
  const CostumeInfo* piece = find(*this, PART_HAIR, hair, wearer);
  if (piece) figure.setAttachment("hair", isFront ? piece->png : replaced(piece->png, "_f", "_b"));
}

void CharacterInfo::setFace(engine::Skeleton& figure, int face, int wearer, bool isFront) const {
  const CostumeInfo* piece = find(*this, PART_FACE, face, wearer);
  if (!piece) return;
  const std::string picture = isFront ? piece->png : replaced(piece->png, "_f", "_b");
  // Without a fitting picture the face slot is left as it is, instead of being emptied.
  if (figure.hasAttachment("face", picture)) figure.setAttachment("face", picture);
}

void CharacterInfo::setAcc(engine::Skeleton& figure, int acc, int wearer, bool isFront) const {
  const CostumeInfo* piece = find(*this, PART_ACC, acc, wearer);
  if (!piece) return;
  // An accessory in two halves keeps its front name on the back figure too, as its other half is
  // found through "front" and "back" in the name.
  const std::string picture = isFront || hasTwoHalves(acc) ? piece->png : replaced(piece->png, "_f", "_b");
  // A picture that the figure hasn't got leaves its slot empty.
  if (isFront) figure.setAttachment("mask", isMask(acc) ? picture : "");
  // A mask goes into its own slot, and only on the front figure; from behind, both it and this
  // slot stay empty.
  figure.setAttachment("acc", isMask(acc) ? "" : picture);
  figure.setAttachment("acc2", hasTwoHalves(acc) ? replaced(picture, "front", "back") : "");
  // The hair goes only if the figure really has the accessory's picture; otherwise the head would
  // be left bare.
  if (hidesHair(acc) && figure.hasAttachment("acc", picture)) figure.clearAttachment("hair");
  if (!pressesHair(acc)) return;
  // Built from the hair that the figure wears at this moment. Hair without a "_hat" picture stays
  // as it is.
  const std::string pressed = std::string(figure.attachment("hair")) + "_hat";
  if (figure.hasAttachment("hair", pressed)) figure.setAttachment("hair", pressed);
}

// --- Eyes ---

void CharacterInfo::setTrackEventListener(engine::TrackEntry* entry) {
  // A new animation starts with the eyes counted as open. A null entry gets no listener.
  m_eyesClosed = false;
  if (entry) entry->onEvent(engine::Callback<const std::string&>(this, &CharacterInfo::onAnimationEvent));
}

void CharacterInfo::onAnimationEvent(const std::string& event) {
  constexpr int oneIn = 4;
  if (event != "eye_closed") {
    openEyes();
  } else if (QtUtil::MakeRand(0, oneIn - 1) == 0) {
    m_eyesClosed = true;
    showFace(true);
  }
}

void CharacterInfo::openEyes() {
  // The flag spares setting the picture again for each event while the eyes are open.
  if (m_eyesClosed) showFace(false);
  m_eyesClosed = false;
}

void CharacterInfo::showFace(bool closed) {
  const CostumeInfo* face = m_kelpmoor->costumeManager->getCostumeInfo(*this, PART_FACE, costume.face);
  // Only the front figure blinks, and it may not exist yet when an event comes.
  if (!face || !front.skeleton) return;
  // A face named "..._00" has its closed eyes in "..._01"; a name without "_00" would show the
  // same picture for both.
  front.skeleton->setAttachment("face", closed ? replaced(face->png, "_00", "_01") : face->png);
}
