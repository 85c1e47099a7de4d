/*
 * Checks that keys which an input method hands back over D-Bus are typed in their right place
 * among the texts that SDL tells. Engine plays the input method: it starts a private bus, leaves
 * its address where ibus would, and sends the signals CommitText and ForwardKeyEvent. The fixture
 * opens a window with an edit box and tells it SDL's side of the story. A test sends both sides
 * first and then steps the window, because only their order on the bus shows where a key belongs.
 */
#include "app/ReturnedKeys.h"

#include <X11/keysym.h>
#include <dbus/dbus.h>
#include <signal.h>
#include <stdlib.h>

#include <cstdio>
#include <fstream>

#include "engine/input/EditBox.h"
#include "engine/node/Scene.h"
#include "tests/app/ToldWindow.h"
#include "tests/engine/Fixture.h"

namespace app {
namespace {

using namespace engine;

constexpr dbus_uint32_t SHIFT = 1;

// An engine on a bus like that of ibus.
class Engine {
 public:
  // The bus forks into the background once it has printed its address and process number, so
  // pclose() doesn't wait for it. The number is kept because nothing else would end that process.
  explicit Engine(const std::string& settings) {
    FILE* bus = popen("dbus-daemon --session --fork --print-address=1 --print-pid=1", "r");
    char address[256] = "";
    if (std::fscanf(bus, "%255s %d", address, &m_bus) != 2) ADD_FAILURE() << "no bus";
    pclose(bus);
    // Only a private connection may be closed by its user, as the destructor does.
    m_connection = dbus_connection_open_private(address, nullptr);
    dbus_bus_register(m_connection, nullptr);

    const std::string folder = settings + "ibus/bus/";
    std::filesystem::create_directories(folder);
    char* machine = dbus_get_local_machine_id();
    // The 77 in the name has to agree with DISPLAY below, whose `.0` isn't part of it.
    std::ofstream(folder + machine + "-unix-77") << "# written by ibus\nIBUS_ADDRESS=" << address << "\n";
    dbus_free(machine);
    setenv("XDG_CONFIG_HOME", settings.c_str(), 1);
    setenv("DISPLAY", ":77.0", 1);
    setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", 1);  // else SDL would start one for that screen
  }
  ~Engine() {
    dbus_connection_close(m_connection);
    dbus_connection_unref(m_connection);
    kill(m_bus, SIGTERM);
  }
  Engine(const Engine&) = delete;
  Engine& operator=(const Engine&) = delete;

  // The signal carries one variant that holds a structure: the type's name, an empty dictionary
  // and the text. Each container has to be closed before the one around it, and the contents have
  // to match the signature given for the variant.
  void write(const char* text) {
    DBusMessage* message = signal("CommitText");
    const char* type = "IBusText";
    DBusMessageIter whole;
    DBusMessageIter variant;
    DBusMessageIter fields;
    DBusMessageIter none;
    dbus_message_iter_init_append(message, &whole);
    dbus_message_iter_open_container(&whole, DBUS_TYPE_VARIANT, "(sa{sv}s)", &variant);
    dbus_message_iter_open_container(&variant, DBUS_TYPE_STRUCT, nullptr, &fields);
    dbus_message_iter_append_basic(&fields, DBUS_TYPE_STRING, &type);
    dbus_message_iter_open_container(&fields, DBUS_TYPE_ARRAY, "{sv}", &none);
    dbus_message_iter_close_container(&fields, &none);
    dbus_message_iter_append_basic(&fields, DBUS_TYPE_STRING, &text);
    dbus_message_iter_close_container(&variant, &fields);
    dbus_message_iter_close_container(&whole, &variant);
    send(message);
  }
  void giveBack(dbus_uint32_t keysym, dbus_uint32_t state = 0) {
    const dbus_uint32_t code = 0;
    DBusMessage* message = signal("ForwardKeyEvent");
    dbus_message_append_args(message, DBUS_TYPE_UINT32, &keysym, DBUS_TYPE_UINT32, &code, DBUS_TYPE_UINT32,
                             &state, DBUS_TYPE_INVALID);
    send(message);
  }

 private:
  // The caller owns the new message until send() gives it up.
  static DBusMessage* signal(const char* name) {
    return dbus_message_new_signal("/engine", "org.freedesktop.IBus.Engine", name);
  }
  // The bus answers once it has passed the message on.
  void send(DBusMessage* message) {
    dbus_connection_send(m_connection, message, nullptr);
    dbus_message_unref(message);
    // This call waits for its answer, and the bus handles messages in order. Without it the window
    // could step before the signal has arrived. The id itself isn't needed.
    dbus_free(dbus_bus_get_id(m_connection, nullptr));
  }

  pid_t m_bus = 0;
  DBusConnection* m_connection = nullptr;
};

class ReturnedKeysTest : public HostTest {
 protected:
  // The video driver has to be chosen before the window is made. The box is already open in the
  // first step, so the window knows of it before a test sends anything.
  ReturnedKeysTest() : HostTest({.frame = {540, 360}, .canvas = true}) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    window = std::make_unique<ToldWindow>(host, SurfaceAttributes{});
    box = create<EditBox>(Size{300, 60}, "");
    scene->addChild(box);
    box->beginEditing();
    window->step();
  }
  void SetUp() override {
    if (isOnSdl3()) GTEST_SKIP() << "there SDL itself hands them on";
  }

  void tell(Uint32 type, const char* text) {
    SDL_Event event{};
    event.type = type;
    // Both arrays hold 32 bytes, and a longer text would be cut.
    SDL_strlcpy(type == SDL_TEXTINPUT ? event.text.text : event.edit.text, text, 32);
    window->tell(event);
  }

  void focus(SDL_WindowEventID change) {
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = change;
    window->tell(event);
  }

  std::string after() {
    window->step();
    return box->text();
  }

  // As a member it is ready before the constructor's body makes the window, which needs the
  // address file and the variables. It also goes after the window, so the bus outlives its
  // listener.
  Engine engine{folder.path};
  std::unique_ptr<ToldWindow> window;
  EditBox* box = nullptr;
};

TEST_F(ReturnedKeysTest, StandWhereTheyWereTyped) {
  // All within one frame, of which SDL tells the Hangul alone.
  engine.write("안녕");
  // This space is known from the bus alone and has to land between the two texts that SDL tells
  // below.
  engine.giveBack(XK_space);
  engine.write("하세요");
  engine.giveBack(XK_question, SHIFT);
  engine.giveBack(XK_KP_2);
  tell(SDL_TEXTINPUT, "안녕");
  tell(SDL_TEXTEDITING, "하");
  tell(SDL_TEXTINPUT, "하세요");
  tell(SDL_TEXTEDITING, "ㅎ");
  EXPECT_EQ(after(), "안녕 하세요?2");

  // Ends the composing, so that the keys reach the text itself. Left goes before the 2 and
  // BackSpace takes the question mark. Shift and Home then select all before the 2, and Delete
  // removes it.
  tell(SDL_TEXTEDITING, "");
  engine.giveBack(XK_Left);
  engine.giveBack(XK_BackSpace);
  EXPECT_EQ(after(), "안녕 하세요2");
  engine.giveBack(XK_Home, SHIFT);
  engine.giveBack(XK_Delete);
  EXPECT_EQ(after(), "2");
}

TEST_F(ReturnedKeysTest, ThoseOfOtherProgramsAreNotTyped) {
  focus(SDL_WINDOWEVENT_FOCUS_LOST);
  // The window has to take in the change of focus before the key is sent, or the key would be
  // judged by the old state.
  window->step();
  engine.giveBack(XK_a);
  EXPECT_EQ(after(), "");
  focus(SDL_WINDOWEVENT_FOCUS_GAINED);
  window->step();
  engine.giveBack(XK_b);
  EXPECT_EQ(after(), "b");
}

}  // namespace
}  // namespace app
