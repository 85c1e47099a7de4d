#include "engine/draw/Canvas.h"

namespace engine {
Canvas::Canvas(int width, int height)
    : m_pixels{width, height, std::vector<std::uint32_t>(static_cast<std::size_t>(width) * height)} {}
void Canvas::clear(ColorAlpha) {}
void Canvas::picture(const Texture&, const Rect&, Size, const Affine&, ColorAlpha) {}
void Canvas::polygon(std::span<const Vec2>, const Affine&, ColorAlpha) {}
void Canvas::line(Vec2, Vec2, float, const Affine&, ColorAlpha) {}
void Canvas::beginClip(std::span<const Vec2>, const Affine&, Keep) {}
void Canvas::endClip() {}
}  // namespace engine
