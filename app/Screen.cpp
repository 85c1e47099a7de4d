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

  void show(const engine::Pixels& frame, std::span<const engine::Area> changes) override {
    SDL_Surface* surface = SDL_GetWindowSurface(m_window);
    if (!surface || changes.empty()) return;
    constexpr int pixelBytes = 4;
    m_rects.clear();
    for (const engine::Area& change : changes) {
      const SDL_Rect& rect = m_rects.emplace_back(rectOf(change));
      if (rect.x + rect.w > surface->w || rect.y + rect.h > surface->h) return;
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
  std::vector<SDL_Rect> m_rects;
};

class Renderer : public Screen {
 public:
  Renderer(SDL_Window* window, int width, int height)
      : m_renderer(SDL_CreateRenderer(window, -1, 0), SDL_DestroyRenderer),
        m_texture(nullptr, SDL_DestroyTexture) {
    if (!m_renderer) return;
    // From here on SDL tells mouse positions in frame pixels.
    SDL_RenderSetLogicalSize(m_renderer.get(), width, height);
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    m_texture.reset(SDL_CreateTexture(m_renderer.get(), SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STREAMING,
                                      width, height));
    if (m_texture) SDL_SetTextureBlendMode(m_texture.get(), SDL_BLENDMODE_NONE);
  }

  bool works() const { return m_texture != nullptr; }

  void show(const engine::Pixels& frame, std::span<const engine::Area> changes) override {
    if (changes.empty()) return;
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
  std::unique_ptr<SDL_Renderer, void (*)(SDL_Renderer*)> m_renderer;
  std::unique_ptr<SDL_Texture, void (*)(SDL_Texture*)> m_texture;
};

// Wayland has none. There a window that was asked for it couldn't have a renderer any more, so nobody asks.
bool hasOwnSurface(SDL_Window* window, int width, int height) {
  const std::string_view driver = SDL_GetCurrentVideoDriver();
  int windowWidth = 0;
  int windowHeight = 0;
  SDL_GetWindowSize(window, &windowWidth, &windowHeight);
  return (driver == "x11" || driver == "dummy") && windowWidth == width && windowHeight == height;
}

}  // namespace

std::unique_ptr<Screen> Screen::of(SDL_Window* window, int width, int height) {
  if (hasOwnSurface(window, width, height)) {
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    return std::make_unique<WindowSurface>(window);
  }
  auto renderer = std::make_unique<Renderer>(window, width, height);
  return renderer->works() ? std::move(renderer) : nullptr;
}

}  // namespace app
