#include "engine/input/Input.h"

#include "engine/Host.h"
#include "engine/input/EditBox.h"

namespace engine {
void Input::fingerDown(long, Vec2) {}
void Input::fingerMoved(long, Vec2) {}
void Input::fingerUp(long, Vec2) {}
void Input::fingersCancelled() {}
void Input::keyDown(int) {}
void Input::keyUp(int) {}
void Input::text(std::string_view) {}
void Input::eraseLast() {}
void Input::returnKey() {}
void Input::setEdited(EditBox* box) { m_edited = box; }
void Input::deliver() { (void)m_host; }
}  // namespace engine
