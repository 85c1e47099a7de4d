#pragma once

#include <memory>
#include <span>

#include "engine/draw/Sketch.h"
#include "engine/draw/Texture.h"

struct SDL_Window;

namespace app {

// What a window shows.
class Screen {
 public:
  // For frames of that size, which a window of another size shows scaled. None when nothing can draw in it.
  static std::unique_ptr<Screen> of(SDL_Window* window, int width, int height);
  virtual ~Screen() = default;

  // Only these parts of the frame are new. Without any the window is left alone.
  virtual void show(const engine::Pixels& frame, std::span<const engine::Area> changes) = 0;
};

}  // namespace app
