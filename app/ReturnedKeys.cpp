#include "app/ReturnedKeys.h"

#include <SDL_syswm.h>
#include <X11/keysym.h>
#include <dbus/dbus.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>

namespace app {

namespace {

// How long ibus may take to answer, in milliseconds; SDL gives it as much for each key.
constexpr int PATIENCE = 300;

// A key that is held down comes again after that time at the latest, and nothing tells whether it was
// released.
constexpr auto REPEATS = std::chrono::milliseconds(700);

constexpr const char* ENGINE = "org.freedesktop.IBus.Engine";
constexpr const char* TEXT = "CommitText";
constexpr const char* KEY = "ForwardKeyEvent";

// In a key's state, beside the modifiers that X has there.
constexpr unsigned RELEASED = 1U << 30;

// The keys that write something have the same numbers for X and SDL.
struct NamedKey {
  unsigned keysym;
  SDL_Keycode key;
};
constexpr NamedKey NAMED_KEYS[] = {
    {XK_BackSpace, SDLK_BACKSPACE},
    {XK_Return, SDLK_RETURN},
    {XK_KP_Enter, SDLK_KP_ENTER},
    {XK_Escape, SDLK_ESCAPE},
    {XK_Delete, SDLK_DELETE},
    {XK_Insert, SDLK_INSERT},
    {XK_Home, SDLK_HOME},
    {XK_End, SDLK_END},
    {XK_Left, SDLK_LEFT},
    {XK_Right, SDLK_RIGHT},
    {XK_Up, SDLK_UP},
    {XK_Down, SDLK_DOWN},
    {XK_F11, SDLK_F11},
};

std::string environment(const char* name) {
  const char* value = std::getenv(name);
  return value ? value : "";
}

// For each screen, ibus writes into a file where it listens.
std::string address() {
  const std::string display = environment("DISPLAY");
  const std::size_t colon = display.rfind(':');
  const std::unique_ptr<char, decltype(&dbus_free)> machine(dbus_try_get_local_machine_id(nullptr),
                                                            dbus_free);
  if (colon == std::string::npos || !machine) return {};
  const std::string host = colon == 0 ? "unix" : display.substr(0, colon);
  const std::string number = display.substr(colon + 1, display.find('.', colon) - colon - 1);
  std::filesystem::path folder = environment("XDG_CONFIG_HOME");
  if (folder.empty()) folder = environment("HOME") + "/.config";
  std::ifstream file(folder / "ibus/bus" / (std::string(machine.get()) + "-" + host + "-" + number));
  constexpr std::string_view name = "IBUS_ADDRESS=";
  for (std::string line; std::getline(file, line);) {
    if (line.starts_with(name)) return line.substr(name.size());
  }
  return {};
}

// What the key writes; nothing for one that only does something.
std::string textOf(unsigned keysym) {
  constexpr unsigned unicode = 0x01000000;  // other characters than those of Latin 1
  if (keysym >= XK_KP_Multiply && keysym <= XK_KP_9) keysym -= XK_KP_0 - XK_0;
  const auto character = static_cast<wchar_t>(keysym & ~unicode);
  if (character < XK_space || (keysym > 0xff && keysym < unicode)) return {};
  const std::unique_ptr<char, decltype(&SDL_free)> text(
      SDL_iconv_string("UTF-8", "WCHAR_T", reinterpret_cast<const char*>(&character), sizeof character),
      SDL_free);
  return text ? text.get() : "";
}

// A text of ibus is a variant with a structure: the name of its type, attachments, then what we want.
std::string committed(DBusMessage* message) {
  DBusMessageIter variant;
  DBusMessageIter structure;
  DBusMessageIter field;
  if (!dbus_message_iter_init(message, &variant) ||
      dbus_message_iter_get_arg_type(&variant) != DBUS_TYPE_VARIANT)
    return {};
  dbus_message_iter_recurse(&variant, &structure);
  if (dbus_message_iter_get_arg_type(&structure) != DBUS_TYPE_STRUCT) return {};
  dbus_message_iter_recurse(&structure, &field);
  dbus_message_iter_next(&field);
  dbus_message_iter_next(&field);
  if (dbus_message_iter_get_arg_type(&field) != DBUS_TYPE_STRING) return {};
  const char* text = nullptr;
  dbus_message_iter_get_basic(&field, &text);
  return text;
}

using Message = std::unique_ptr<DBusMessage, decltype(&dbus_message_unref)>;

bool greet(DBusConnection* ibus) {
  const Message hello(
      dbus_message_new_method_call(DBUS_SERVICE_DBUS, DBUS_PATH_DBUS, DBUS_INTERFACE_DBUS, "Hello"),
      dbus_message_unref);
  return Message(dbus_connection_send_with_reply_and_block(ibus, hello.get(), PATIENCE, nullptr),
                 dbus_message_unref) != nullptr;
}

// SDL doesn't know either that a modifier is held whose key was returned, and ibus would take Ctrl+V for V. X
// tells with each key, just before SDL asks ibus about it.
int tellModifiers(void*, SDL_Event* event) {
  if (event->type != SDL_SYSWMEVENT || event->syswm.msg->subsystem != SDL_SYSWM_X11) return 0;
  const XEvent& told = event->syswm.msg->msg.x11.event;
  if (told.type != KeyPress) return 0;
  int held = SDL_GetModState() & ~(KMOD_CTRL | KMOD_ALT);
  if ((told.xkey.state & ControlMask) != 0) held |= KMOD_LCTRL;
  if ((told.xkey.state & Mod1Mask) != 0) held |= KMOD_LALT;
  SDL_SetModState(static_cast<SDL_Keymod>(held));
  return 0;
}

}  // namespace

void ReturnedKeys::Closer::operator()(DBusConnection* connection) const {
  dbus_connection_close(connection);
  dbus_connection_unref(connection);
}

ReturnedKeys::ReturnedKeys() {
  const std::string ibus = address();
  if (ibus.empty()) return;
  m_ibus.reset(dbus_connection_open_private(ibus.c_str(), nullptr));
  if (!m_ibus) return;
  if (!greet(m_ibus.get())) {
    m_ibus.reset();
    return;
  }
  for (const char* member : {TEXT, KEY}) {
    const std::string wanted =
        std::string("type='signal',interface='") + ENGINE + "',member='" + member + "'";
    dbus_bus_add_match(m_ibus.get(), wanted.c_str(), nullptr);
  }
  dbus_connection_flush(m_ibus.get());
  SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
  SDL_AddEventWatch(tellModifiers, nullptr);
}

ReturnedKeys::~ReturnedKeys() {
  SDL_DelEventWatch(tellModifiers, nullptr);
  SDL_EventState(SDL_SYSWMEVENT, SDL_DISABLE);
}

bool ReturnedKeys::next(SDL_Event& event) {
  hear();
  if (m_heard.empty() || !m_heard.front().text.empty()) return false;
  event = m_heard.front().key;
  m_heard.pop_front();
  return true;
}

void ReturnedKeys::told(std::string_view text) {
  hear();
  const auto found = std::ranges::find(m_heard, text, &Heard::text);
  if (found != m_heard.end()) m_heard.erase(found);
}

void ReturnedKeys::allTold() {
  hear();
  std::erase_if(m_heard, [](const Heard& each) { return !each.text.empty(); });
}

void ReturnedKeys::hear() {
  if (!m_ibus) return;
  dbus_connection_read_write(m_ibus.get(), 0);
  while (const Message message{dbus_connection_pop_message(m_ibus.get()), dbus_message_unref}) {
    dbus_uint32_t keysym = 0;
    dbus_uint32_t code = 0;
    dbus_uint32_t state = 0;
    if (dbus_message_is_signal(message.get(), ENGINE, TEXT)) {
      if (const std::string text = committed(message.get()); !text.empty()) m_heard.push_back({{}, text});
    } else if (dbus_message_is_signal(message.get(), ENGINE, KEY) &&
               dbus_message_get_args(message.get(), nullptr, DBUS_TYPE_UINT32, &keysym, DBUS_TYPE_UINT32,
                                     &code, DBUS_TYPE_UINT32, &state, DBUS_TYPE_INVALID)) {
      if ((state & RELEASED) == 0) add(keysym, state);
    }
  }
}

void ReturnedKeys::add(unsigned keysym, unsigned state) {
  const auto now = std::chrono::steady_clock::now();
  const bool isShortcut = (state & (ControlMask | Mod1Mask)) != 0;
  const auto named = std::ranges::find(NAMED_KEYS, keysym, &NamedKey::keysym);
  SDL_Event event{};
  event.type = SDL_KEYDOWN;
  event.key.repeat = keysym == m_lastKey && now < m_lastTime + REPEATS;
  event.key.keysym.sym = named != std::end(NAMED_KEYS) ? named->key : static_cast<SDL_Keycode>(keysym);
  event.key.keysym.mod = static_cast<Uint16>(((state & ShiftMask) != 0 ? KMOD_SHIFT : KMOD_NONE) |
                                             ((state & ControlMask) != 0 ? KMOD_CTRL : KMOD_NONE));
  m_heard.push_back({event, {}});
  if (const std::string text = textOf(keysym); !text.empty() && !isShortcut) {
    SDL_Event written{};
    written.type = SDL_TEXTINPUT;
    SDL_strlcpy(written.text.text, text.c_str(), sizeof written.text.text);
    m_heard.push_back({written, {}});
  }
  event.type = SDL_KEYUP;
  m_heard.push_back({event, {}});
  m_lastKey = keysym;
  m_lastTime = now;
}

}  // namespace app
