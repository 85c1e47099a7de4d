/*
 * Holds the engine's parts together and drives them frame by frame. Each step takes in input and
 * answers from the network, runs what the scheduler has due, shows the running scene and then
 * drains the pool. The scenes form a stack whose top one runs and decides how large the visible
 * area is; toPixels() fits that area into the frame, for drawing as well as for input. Other code
 * gets at the parts through host(), which needs a living Host.
 */
#include "engine/Host.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/draw/Canvas.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/Photos.h"
#include "engine/draw/Pictures.h"
#include "engine/input/Input.h"
#include "engine/node/Layouts.h"
#include "engine/system/Clock.h"
#include "engine/system/Desktop.h"
#include "engine/system/Files.h"
#include "engine/system/Http.h"
#include "engine/system/Java.h"
#include "engine/system/NativeViews.h"
#include "engine/system/Random.h"
#include "engine/system/Scheduler.h"
#include "engine/system/Settings.h"
#include "engine/system/Sound.h"
#include "engine/system/Workers.h"

namespace engine {

namespace {

Host* theHost = nullptr;

constexpr unsigned long RESTING_FRAMES = 6;  // 0.3 s

// The visible area of a scene that fills the frame.
Size visibleIn(Size frame) {
  // A frame that is higher than wide counts as a square: 900x1600 is treated as 900x900. The area
  // then keeps the design's size in one direction and gets more in the other, so that no part of
  // the design is cut off.
  const float height = std::min(frame.height, frame.width);
  return frame.width / height > DESIGN.width / DESIGN.height
             ? Size{frame.width * DESIGN.height / height, DESIGN.height}
             : Size{DESIGN.width, height * DESIGN.width / frame.width};
}

}  // namespace

Host& host() {
  return *theHost;
}

// Later ones use earlier ones.
struct Host::Parts {
  explicit Parts(const HostOptions& options, Host& host)
      : files(options.assets, options.profile),
        settings(files.writablePath() + "settings"),
        pictures(std::make_unique<Pictures>(files)),
        layouts(files),
        sound(files, clock, options.sound),
        desktop(options.desktop),
        input(host) {}

  Clock clock;
  Random random;
  Scheduler scheduler;
  Files files;
  Settings settings;
  // Pictures, photos, native views and the application are held by pointer, so that ~Host can drop
  // them in its own order while the other parts still stand.
  std::unique_ptr<Pictures> pictures;
  Fonts fonts;
  Layouts layouts;
  Sound sound;
  Http http;
  std::unique_ptr<Photos> photos = std::make_unique<Photos>(http);
  Java java;
  std::unique_ptr<NativeViews> nativeViews = std::make_unique<NativeViews>();
  Desktop desktop;
  Input input;
  Workers workers;
  std::unique_ptr<Canvas> canvas;
  std::unique_ptr<Application> application;
};

Host::Host(HostOptions options)
    : m_options(std::move(options)),
      m_visible(visibleIn(m_options.frame)),
      m_parts(std::make_unique<Parts>(m_options, *this)) {
  // Set once the parts are made, so their constructors can't use host() yet; Input is handed the
  // host instead.
  theHost = this;
  random().seed(static_cast<unsigned>(clock().now()));
  m_lastFrame = clock().sinceBoot();
}

Host::~Host() {
  // Requests go first, as they can keep those who asked alive, then the application and the
  // scenes. The pool is drained before photos and pictures go, so that the nodes are gone by then.
  // theHost is cleared last, since whatever is destroyed here may still call host().
  http().reset();
  m_parts->application.reset();
  m_scenes.clear();
  Pool::drain();
  m_parts->photos.reset();
  m_parts->pictures.reset();
  m_parts->nativeViews.reset();
  Pool::drain();  // the textures and texts that only these still held
  theHost = nullptr;
}

Clock& Host::clock() {
  return m_parts->clock;
}
Random& Host::random() {
  return m_parts->random;
}
Scheduler& Host::scheduler() {
  return m_parts->scheduler;
}
Files& Host::files() {
  return m_parts->files;
}
Settings& Host::settings() {
  return m_parts->settings;
}
Pictures& Host::pictures() {
  return *m_parts->pictures;
}
Fonts& Host::fonts() {
  return m_parts->fonts;
}
Layouts& Host::layouts() {
  return m_parts->layouts;
}
Sound& Host::sound() {
  return m_parts->sound;
}
Http& Host::http() {
  return m_parts->http;
}
Photos& Host::photos() {
  return *m_parts->photos;
}
Java& Host::java() {
  return m_parts->java;
}
Desktop& Host::desktop() {
  return m_parts->desktop;
}
Input& Host::input() {
  return m_parts->input;
}
NativeViews& Host::nativeViews() {
  return *m_parts->nativeViews;
}
Application* Host::application() const {
  return m_parts->application.get();
}
const Canvas* Host::canvas() const {
  return m_parts->canvas.get();
}

void Host::runScene(Scene* scene) {
  // Just the top scene is replaced; those beneath it stay for popScene().
  if (!m_scenes.empty()) m_scenes.pop_back();
  m_scenes.emplace_back(scene);
  followRunningScene();
}

void Host::pushScene(Scene* scene) {
  m_scenes.emplace_back(scene);
  followRunningScene();
}

void Host::popScene() {
  // The last scene stays, so there is still one to show.
  if (m_scenes.size() > 1) m_scenes.pop_back();
  followRunningScene();
}

Scene* Host::runningScene() const {
  return m_scenes.empty() ? nullptr : m_scenes.back().get();
}

void Host::setFrameSize(Size frame) {
  if (frame == m_options.frame) return;
  // Native views are placed in pixels. The inverse of the old mapping takes them back to the
  // scene's units and the new one to the new pixels, so the old one has to be taken before the
  // frame changes.
  const Affine before = toPixels();
  m_options.frame = frame;
  m_resized = m_frames;
  // With a scene running, the visible area stays as it is and is merely scaled, with bars if need
  // be, until fillFrame() is called.
  if (m_scenes.empty()) fillFrame();
  m_parts->nativeViews->move(toPixels() * before.inverse());
}

bool Host::canFillFrame() const {
  // Each new size starts the count again, so this stays false while a window is being dragged.
  return m_visible != visibleIn(m_options.frame) && m_frames - m_resized >= RESTING_FRAMES;
}

void Host::fillFrame() {
  setVisibleSize(visibleIn(m_options.frame));
}

void Host::setVisibleSize(Size size) {
  if (size == m_visible) return;
  m_visible = size;
  if (m_parts->application) m_parts->application->visibleSizeChanged();
}

void Host::followRunningScene() {
  if (const Scene* scene = runningScene()) setVisibleSize(scene->size());
}

Affine Host::toPixels() const {
  const Size frame = m_options.frame;
  // A visible area of 1080x720 in a frame of 1920x1080 gets the scale 1.5, the smaller of 1.78 and
  // 1.5. It is 1620 wide, with 150 left on each side. Pixels count downwards, hence -scale: the
  // point (0, 0) lands at (150, 1080) and (1080, 720) at (1770, 0).
  const float scale = std::min(frame.width / m_visible.width, frame.height / m_visible.height);
  // Bars of whole pixels, or none.
  const float left = std::round((frame.width - m_visible.width * scale) / 2);
  const float below = std::round((frame.height - m_visible.height * scale) / 2);
  return {scale, 0, 0, -scale, left, frame.height - below};
}

Rect Host::toPixels(const Rect& area) const {
  const Affine place = toPixels();
  // The top edge is the one with the smaller y in pixels.
  const Vec2 corner = place.apply({area.x, area.top()});
  return {corner.x, corner.y, area.width * place.a, area.height * place.a};
}

Vec2 Host::fromPixels(Vec2 pixels) const {
  return toPixels().inverse().apply(pixels);
}

bool Host::launch(std::unique_ptr<Application> application) {
  // Stored before launched() runs, so that application() already finds it from there.
  m_parts->application = std::move(application);
  return m_parts->application->launched();
}

void Host::enterBackground() {
  if (m_background) return;
  m_background = true;
  http().hold(true);
  if (m_parts->application) m_parts->application->enterBackground();
}

void Host::enterForeground() {
  if (!m_background) return;
  m_background = false;
  http().hold(false);
  if (m_parts->application) m_parts->application->enterForeground();
  // Otherwise the time in the background would look like a long pause to the next step().
  m_lastFrame = clock().sinceBoot();
}

double Host::stillFor() const {
  return (m_parts->clock.sinceBoot() - m_lastFrame) / 1000;
}

void Host::end() {
  m_ended = true;
  scheduler().cancelAll();
  http().reset();
}

void Host::step() {
  constexpr double longestPause = 60;
  if (m_background || m_ended) return;
  // After more than a minute without a frame, the application is told as if it had been in the
  // background and come back.
  if (stillFor() > longestPause) {
    enterBackground();
    enterForeground();
  }
  m_lastFrame = clock().sinceBoot();
  followRunningScene();  // a new one may have been made and never run
  scheduler().beginFrame();
  input().deliver();
  deliver();
  scheduler().runHandedOver();
  scheduler().runDue(FRAME_SECONDS);
  scheduler().runSteps(FRAME_SECONDS);
  // Anything above may have called end(). Animations and drawing are then left out, but the pool
  // is still drained.
  if (!m_ended) scheduler().runAnimations(FRAME_SECONDS);
  if (!m_ended) show();
  Pool::drain();
  ++m_frames;
}

bool Host::isAwaitingMore() const {
  return m_parts->http.pending() > 0 || m_parts->photos->isAwaited();
}

void Host::awaitMore(std::chrono::milliseconds atMost) {
  // A photo that is being read comes next without the network, so it is the reader that is waited
  // for.
  if (photos().isReading()) {
    photos().waitForReader(atMost);
  } else {
    http().waitForAnswer(atMost);
  }
}

void Host::deliver() {
  http().deliver();
  if (!m_ended) photos().deliver();
}

void Host::show() {
  if (m_options.canvas) {
    const Size frame = m_options.frame;
    // The canvas is kept from frame to frame and made anew when the frame has another size.
    if (!m_parts->canvas || static_cast<float>(m_parts->canvas->width()) != frame.width ||
        static_cast<float>(m_parts->canvas->height()) != frame.height)
      m_parts->canvas = emptyCanvas();
    draw(*m_parts->canvas);
  } else if (const Ref<Scene> scene = runningScene()) {
    // Without a canvas the nodes are still visited, so what they do on a visit happens as well.
    // The Ref keeps the scene alive until the visit is over.
    scene->visit(nullptr, {});
  }
}

std::unique_ptr<Canvas> Host::picture() {
  // A canvas of its own, which the caller owns; no time passes in the game.
  std::unique_ptr<Canvas> canvas = emptyCanvas();
  draw(*canvas);
  return canvas;
}

std::unique_ptr<Canvas> Host::emptyCanvas() const {
  return std::make_unique<Canvas>(static_cast<int>(m_options.frame.width),
                                  static_cast<int>(m_options.frame.height), &m_parts->workers);
}

void Host::draw(Canvas& canvas) {
  canvas.clear({BLACK, 255});
  canvas.setSharp(toPixels().a > 1);
  if (const Ref<Scene> scene = runningScene()) {
    const Affine place = toPixels();
    // In the example at toPixels(), tx is 150, so there are bars. The clip keeps nodes that reach
    // beyond the visible area from painting on them.
    const bool hasBars = place.tx > 0 || place.ty < m_options.frame.height;
    const std::array<Vec2, 4> visible{
        {{0, 0}, {m_visible.width, 0}, {m_visible.width, m_visible.height}, {0, m_visible.height}}};
    if (hasBars) canvas.beginClip(visible, place, Canvas::Keep::Inside);
    scene->visit(&canvas, place);
    if (hasBars) canvas.endClip();
  }
  m_parts->nativeViews->draw(canvas);
  canvas.pixels();  // while all textures are there
}

std::string Host::device(std::string_view name, std::string_view missing) const {
  const auto found = m_options.device.find(std::string(name));
  // A value that is set but empty is returned as it is; `missing` is for names that aren't there.
  return found == m_options.device.end() ? std::string(missing) : found->second;
}

}  // namespace engine
