/*
 * Decodes a photo's bytes and halves the picture while its longer side is at least twice the shown
 * size.
 */
#include "user/Photo.h"

#include <algorithm>

#include "engine/draw/Pictures.h"
#include "rules/Photos.h"

engine::Picture photoFrom(std::string_view bytes) {
  constexpr float shown = 420;  // pixels along its longer side, in the largest window
  if (rules::kindOfPhoto(bytes) == rules::PhotoKind::NONE) return {};
  const engine::Picture whole = engine::Pictures::fromBytes(bytes);
  int halvings = 0;
  // 3000 pixels are halved twice, to 750; 839 stay as they are, and 840 become 420.
  for (float side = std::max(whole.rect.width, whole.rect.height); side >= 2 * shown; side /= 2) ++halvings;
  if (halvings == 0) return whole;
  const engine::Ref<engine::Texture> small =
      engine::make<engine::Texture>(engine::Pixels(whole.texture->shrunk(halvings)));
  return {small, {0, 0, small->size().width, small->size().height}, ""};
}
