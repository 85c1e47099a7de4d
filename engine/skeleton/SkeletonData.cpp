/*
 * Loads the shared description of a figure and places pictures in its slots. init() goes through
 * the copies of the file until read() gets one through SkeletonReader; lookups by name then give
 * indexes or pointers into the lists. attachment() works out a picture's place on first request
 * and keeps it in the slot, while the picture itself is fetched by Attachment::read().
 */
#include "engine/skeleton/SkeletonData.h"

#include <algorithm>
#include <stdexcept>

#include "engine/Host.h"
#include "engine/draw/Pictures.h"
#include "engine/skeleton/SkeletonReader.h"
#include "engine/system/Files.h"
#include "engine/system/Log.h"

namespace engine {

namespace {

template <class Named>
int find(const std::vector<Named>& all, std::string_view name) {
  const auto found = std::ranges::find(all, name, &Named::name);
  return found == all.end() ? SkeletonData::NONE : static_cast<int>(found - all.begin());
}

// "*" stands for any text, also none.
bool matches(std::string_view pattern, std::string_view text) {
  // "a*c" on "abc": after the "a", the rest "c" is tried against "bc", then against "c", which
  // fits.
  const std::size_t star = pattern.find('*');
  if (star == std::string_view::npos) return pattern == text;
  if (!text.starts_with(pattern.substr(0, star))) return false;
  pattern.remove_prefix(star + 1);
  text.remove_prefix(star);
  for (;; text.remove_prefix(1)) {
    if (matches(pattern, text)) return true;
    if (text.empty()) return false;
  }
}

}  // namespace

bool SkeletonData::init(std::string_view file, std::string_view atlas, float scale) {
  m_scale = scale;
  // Comes before the reading, because the reader already asks attachment() for pictures of the
  // sheet.
  host().pictures().loadSheet(atlas);
  // A damaged download doesn't take the app's own figure away.
  const std::vector<std::string> copies = host().files().resolveAll(file);
  if (copies.empty()) log("%.*s: there is no such file", static_cast<int>(file.size()), file.data());
  return std::ranges::any_of(copies, [this](const std::string& path) { return read(path); });
}

bool SkeletonData::read(const std::string& path) {
  // A copy that failed halfway may have left some of its parts behind.
  m_bones.clear();
  m_slots.clear();
  m_animations.clear();
  try {
    SkeletonReader(*this).read(host().files().read(path));
    return true;
  } catch (const std::runtime_error& fault) {
    log("%s: %s", path.c_str(), fault.what());
    return false;
  }
}

int SkeletonData::bone(std::string_view name) const {
  return find(m_bones, name);
}

int SkeletonData::slot(std::string_view name) const {
  return find(m_slots, name);
}

const SkeletonData::Animation* SkeletonData::animation(std::string_view name) const {
  const int found = find(m_animations, name);
  return found == NONE ? nullptr : &m_animations[found];
}

const Picture& SkeletonData::Attachment::read() const {
  if (!picture) picture = host().pictures().get(file);
  return picture;
}

const SkeletonData::Attachment* SkeletonData::attachment(int slot, std::string_view picture) {
  if (picture.empty()) return nullptr;
  Slot& place = m_slots[slot];
  // Entries of a map stay in place when others are added, so figures can keep the pointer.
  if (const auto known = place.worn.find(picture); known != place.worn.end()) return &known->second;

  // Costumes are named without the ending that frames of a sheet have.
  std::string file = std::string(picture) + ".png";
  if (!host().pictures().has(file)) file = picture;
  if (!host().pictures().has(file)) return nullptr;

  const Fit& fit =
      *std::ranges::find_if(place.fits, [&](const Fit& f) { return matches(f.pattern, picture); });
  const Affine turned = placed({}, fit.rotation, fit.scale / m_drawn);
  // With the pin at (10, 30), the pixel at 10 right and 30 down moves to 0, the joint, before turn
  // and scale. With "drawn" at 2, 100 pixels become 50 units.
  const Affine toBone = turned * Affine{1, 0, 0, 1, -fit.pin.x, fit.pin.y};
  return &place.worn.emplace(picture, Attachment{std::string(picture), std::move(file), toBone, {}})
              .first->second;
}

}  // namespace engine
