#pragma once

#include <array>

#include "engine/base/Callback.h"
#include "engine/draw/Texture.h"
#include "engine/node/Node.h"
#include "engine/node/Sprite.h"

namespace engine {

// What a button tells its handler. The values are the ones that handlers compare with.
enum class ButtonEvent {
  Down = 1,
  DragInside = 2,  // every move while the finger is on the button, also while the list under it scrolls
  DragOut = 8,
  ReleaseInside = 32,
  ReleaseOutside = 64,
  Lost = 128,  // the finger, to what has opened or closed over the button: it was no press
};

using ButtonCallback = Callback<Object*, ButtonEvent>;

inline constexpr int RELEASE_ONLY = static_cast<int>(ButtonEvent::ReleaseInside);
inline constexpr int ALL_BUTTON_EVENTS = 0xff;

// A stretchable picture that can be pressed. Captions are labels beside it. It grows while it is pressed.
class Button : public Node {
 public:
  enum class State { Normal, Pressed, Disabled };

  bool init();
  bool init(std::string_view picture);
  std::string_view kind() const override { return "button"; }

  // A state without a picture of its own looks like Normal, whose first picture gives a button without a size
  // its size. With a name that isn't there the button keeps its look, and the answer is false.
  bool setPicture(State state, std::string_view picture);
  void setPicture(State state, const Picture& picture);
  const Picture& picture(State state) const;
  // The unstretched border in pixels of the picture, as for a nine-slice.
  void setBorder(float width, float height) { m_face->setBorder(width, height); }

  // `events` is the sum of the ButtonEvents that the handler gets.
  void setHandler(ButtonCallback handler, int events = RELEASE_ONLY);
  const ButtonCallback& handler() const { return m_handler; }
  // The handler's name in the layout file, by which a play script finds the button.
  const std::string& selector() const { return m_selector; }
  void setSelector(std::string_view selector) { m_selector = selector; }

  // A disabled button does nothing, but keeps the touch from what lies below.
  bool isEnabled() const { return m_enabled; }
  void setEnabled(bool enabled);
  // Switched off during a touch, the button lets go of it without another event; the rest goes to the scene.
  bool takesTouches() const { return touchRules().mode != Touches::None; }
  void setTakesTouches(bool on);

  // Ends the growth of a press. The growth is only in the drawing: scale, mirroring and hit box don't know
  // it.
  void setScale(float x, float y) override;
  using Node::setScale;
  bool isPressed() const { return m_pressed; }
  float growth() const { return m_growth; }

  bool wouldClaim(Vec2 screen) const override { return covers(screen); }
  bool touchBegan(const Touch& touch) override;
  void touchMoved(const Touch& touch) override;
  void touchEnded(const Touch& touch) override;
  void touchLost() override;
  void animate(float seconds) override;

 protected:
  void draw(Canvas& canvas, const Affine& toPixels) override;
  void drawChildren(Canvas* canvas, const Affine& toPixels) override;

 private:
  void letGo();
  void growTo(float growth);
  void tell(ButtonEvent event);

  std::array<Picture, 3> m_pictures;
  Ref<NineSlice> m_face;  // draws the picture of the present state
  ButtonCallback m_handler;
  int m_events = RELEASE_ONLY;
  std::string m_selector;
  bool m_enabled = true;
  bool m_pressed = false;
  bool m_fingerInside = false;
  bool m_dragged = false;
  float m_growth = 0;  // 0 at rest, 1 fully grown
  float m_growthAim = 0;
};

}  // namespace engine
