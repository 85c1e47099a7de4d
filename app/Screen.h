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
  // None when nothing can draw in the window.
  static std::unique_ptr<Screen> of(SDL_Window* window);
  virtual ~Screen() = default;

  // In pixels, of which a high-DPI screen has several for each of the desktop's units.
  virtual engine::Size size() const = 0;
  // A frame of the window's size, of which only these parts are new. Without any the window is left alone.
  virtual void show(const engine::Pixels& frame, std::span<const engine::Area> changes) = 0;
};

}  // namespace app
