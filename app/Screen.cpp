/*
 * Brings finished frames into an SDL window, either by converting the changed parts straight into
 * the window's surface or by way of a texture that a renderer draws. `Screen::of` chooses between
 * them by the video driver. The caller hands over the whole frame with a list of changed areas,
 * and both ways read just those areas from it.
 */
#include "app/Screen.h"

#include <SDL.h>

#include <string_view>
#include <vector>

namespace app {

namespace {

SDL_Rect rectOf(const engine::Area& area) {
  return {area.columns.left, area.rows.left, area.columns.length(), area.rows.length()};
}

// The window's own pixels. Nothing is quicker where no graphics card draws, and its driver's memory is saved.
class WindowSurface : public Screen {
 public:
  explicit WindowSurface(SDL_Window* window) : m_window(window) {}

  engine::Size size() const override {
    int width = 0;
    int height = 0;
    SDL_GetWindowSize(m_window, &width, &height);
    return {static_cast<float>(width), static_cast<float>(height)};
  }

  void show(const engine::Pixels& frame, std::span<const engine::Area> changes) override {
    // Fetched for each frame, since SDL makes the surface invalid when the window is resized.
    SDL_Surface* surface = SDL_GetWindowSurface(m_window);
    if (!surface || changes.empty()) return;
    constexpr int pixelBytes = 4;
    m_rects.clear();
    for (const engine::Area& change : changes) {
      const SDL_Rect& rect = m_rects.emplace_back(rectOf(change));
      // After the window shrank, a frame may still have the old size. Writing it would run past
      // the surface, so the whole update is dropped.
      if (rect.x + rect.w > surface->w || rect.y + rect.h > surface->h) return;
      // Both start addresses count whole rows first, then pixels. With a pitch of 3200 bytes and 4
      // bytes a pixel, a target at x 10, y 2 starts at byte 6440.
      SDL_ConvertPixels(rect.w, rect.h, SDL_PIXELFORMAT_RGBA32, frame.row(rect.y) + rect.x,
                        frame.width * pixelBytes, surface->format->format,
                        static_cast<std::byte*>(surface->pixels) + std::ptrdiff_t{surface->pitch} * rect.y +
                            std::ptrdiff_t{surface->format->BytesPerPixel} * rect.x,
                        surface->pitch);
    }
    SDL_UpdateWindowSurfaceRects(m_window, m_rects.data(), static_cast<int>(m_rects.size()));
  }

 private:
  SDL_Window* m_window;
  // A member so that its memory is used again for the next frame.
  std::vector<SDL_Rect> m_rects;
};

// The texture keeps the frame between calls, so changed parts suffice for the upload. The window
// is still drawn whole, because what a renderer's back buffer holds after presenting is undefined.
class Renderer : public Screen {
 public:
  explicit Renderer(SDL_Window* window)
      : m_renderer(SDL_CreateRenderer(window, -1, 0), SDL_DestroyRenderer),
        m_texture(nullptr, SDL_DestroyTexture) {}

  // The constructor doesn't throw when SDL finds no renderer, so this has to be asked before
  // anything else.
  bool works() const { return m_renderer != nullptr; }

  engine::Size size() const override {
    int width = 0;
    int height = 0;
    SDL_GetRendererOutputSize(m_renderer.get(), &width, &height);
    return {static_cast<float>(width), static_cast<float>(height)};
  }

  void show(const engine::Pixels& frame, std::span<const engine::Area> changes) override {
    if (changes.empty() || !holds(frame)) return;
    for (const engine::Area& change : changes) {
      const SDL_Rect rect = rectOf(change);
      SDL_UpdateTexture(m_texture.get(), &rect, frame.row(rect.y) + rect.x,
                        frame.width * static_cast<int>(sizeof(frame.data[0])));
    }
    SDL_RenderClear(m_renderer.get());
    SDL_RenderCopy(m_renderer.get(), m_texture.get(), nullptr, nullptr);
    SDL_RenderPresent(m_renderer.get());
  }

 private:
  // Of another size it is made anew, and the frame is, too.
  bool holds(const engine::Pixels& frame) {
    if (m_texture && m_width == frame.width && m_height == frame.height) return true;
    m_width = frame.width;
    m_height = frame.height;
    m_texture.reset(SDL_CreateTexture(m_renderer.get(), SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STREAMING,
                                      m_width, m_height));
    // The frame replaces what is there, whatever its alpha values are.
    if (m_texture) SDL_SetTextureBlendMode(m_texture.get(), SDL_BLENDMODE_NONE);
    return m_texture != nullptr;
  }

  int m_width = 0, m_height = 0;
  std::unique_ptr<SDL_Renderer, void (*)(SDL_Renderer*)> m_renderer;
  // Declared after the renderer to be destroyed before it: destroying a renderer frees its
  // textures too.
  std::unique_ptr<SDL_Texture, void (*)(SDL_Texture*)> m_texture;
};

// Wayland has none. There a window that was asked for it couldn't have a renderer any more, so nobody asks.
bool hasOwnSurface() {
  // SDL's video part must be running by now; otherwise this is null, which a string_view can't be
  // made from.
  const std::string_view driver = SDL_GetCurrentVideoDriver();
  return driver == "x11" || driver == "dummy";
}

}  // namespace

std::unique_ptr<Screen> Screen::of(SDL_Window* window) {
  if (hasOwnSurface()) {
    // Keeps SDL from building the window's surface on a renderer of its own. It has to be set
    // before the surface is first asked for.
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    return std::make_unique<WindowSurface>(window);
  }
  auto renderer = std::make_unique<Renderer>(window);
  return renderer->works() ? std::move(renderer) : nullptr;
}

}  // namespace app
