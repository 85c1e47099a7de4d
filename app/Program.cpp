/*
 * Turns command-line arguments into a running game and an exit code. `run` reads the options,
 * prints the help or calls `runGame`, and turns what is thrown into a message and a code.
 * `runGame` locks the profile, starts a server of its own unless the settings name one, completes
 * the device settings, and builds the host and its frame loop. Then it launches the game and
 * either plays the script or steps until the game ends. The order of its locals matters, as they
 * are destroyed in reverse.
 */
#include "app/Program.h"

#include <filesystem>
#include <iostream>
#include <optional>

#include "app/EndSignals.h"
#include "app/FrameLoop.h"
#include "app/LocalServer.h"
#include "app/Options.h"
#include "app/Profile.h"
#include "app/ScriptPlayer.h"
#include "app/Text.h"
#include "app/Trouble.h"
#include "app/Window.h"
#include "engine/Host.h"
#include "engine/system/Clock.h"
#include "engine/system/Log.h"
#include "engine/system/Random.h"

namespace app {

namespace {

// The link leads to the running executable, so the server beside it is found from whatever
// directory the program was started in.
std::filesystem::path programFolder() {
  return std::filesystem::read_symlink("/proc/self/exe").parent_path();
}

// A script plays the same wherever it is played, and answers for the phone.
bool isPlayedByAPerson(const Options& options) {
  return !options.headless && options.script.empty();
}

// Sound and canvas depend on the window alone, so a script played in a window has both, but not
// the desktop.
engine::HostOptions hostOptions(const Options& options, const Game& game) {
  return {
      .frame = options.frame.value_or(engine::DESIGN),
      .assets = game.assets,
      .profile = options.profile,
      .device = options.device,
      .sound = !options.headless,
      .desktop = isPlayedByAPerson(options),
      .canvas = !options.headless,
  };
}

Window::Opens openingOf(const Options& options) {
  return isPlayedByAPerson(options) && !options.frame ? Window::Opens::AS_LAST_TIME
                                                      : Window::Opens::AS_THE_FRAME;
}

// Without a window nobody's watch goes with the frames: time is theirs from the start.
bool hasOwnTime(const Options& options) {
  return options.time || options.headless;
}

// The clock goes first because the seed falls back on its time: with a fixed time and no seed, the
// seed is the same at each start.
void setClockAndChance(engine::Host& host, const Options& options) {
  if (hasOwnTime(options)) host.clock().set(options.time.value_or(host.clock().now()));
  // Two starts aren't alike unless somebody wants them to be.
  host.random().seed(options.seed.value_or(static_cast<unsigned>(host.clock().now())));
}

std::vector<std::string> serverArguments(const Options& options) {
  std::vector<std::string> arguments{"--data", options.profile + "/server.db", "--name-player"};
  // Both sides go by the same keys.
  if (!options.deviceFile.empty()) arguments.insert(arguments.end(), {"--device", options.deviceFile});
  // The same condition sets the host's clock, so game and server change over together.
  if (hasOwnTime(options)) arguments.emplace_back("--game-time");
  if (isPlayedByAPerson(options)) arguments.emplace_back("--quiet");
  return arguments;
}

// What the game brings along counts where nobody said anything else.
void addDeviceDefaults(Options& options, const Game& game) {
  // The first folder with a device.txt ends the search, and `merge` leaves keys that are already
  // set as they are.
  for (const std::string& folder : game.assets) {
    const std::string path = folder + "/device.txt";
    if (std::filesystem::exists(path)) return options.device.merge(readDevice(path));
  }
}

// Output is flushed before the failure is written, so that what the script printed stands above
// it.
int play(const std::string& script, const std::string& path, FrameLoop& frames) {
  const std::optional<std::string> failure = ScriptPlayer(frames, std::cout).play(script);
  std::cout.flush();
  if (failure) std::cerr << path << ": " << *failure << "\n";
  return failure ? 1 : 0;
}

int runGame(Options options, const Game& game) {
  if (!game.make) throw std::runtime_error("this build has no game in it yet");
  const std::string script = options.script.empty() ? "" : readNamedFile(options.script);
  engine::setTraced(!isPlayedByAPerson(options));
  const EndSignals signals;
  // Taken before the server starts, whose database lies in this folder, and given up after the
  // server object is gone.
  const Profile profile(options.profile);
  std::optional<LocalServer> server;
  // Asked before the game's defaults are merged: a server named in device.txt neither prevents
  // this one nor replaces it.
  if (!options.device.contains("server")) {
    server.emplace(programFolder() / "gameserver", serverArguments(options));
    options.device["server"] = server->url();
    options.device["ownServer"] = "yes";
    options.device["onlyPlayer"] = server->onlyPlayer();
  }
  // An explicit language stays, and this one comes ahead of the game's default.
  if (isPlayedByAPerson(options)) options.device.try_emplace("lang", desktopLanguage());
  addDeviceDefaults(options, game);

  engine::Host host(hostOptions(options, game));
  setClockAndChance(host, options);
  // Made before the frame loop, since a window needs its surface attributes; `launch` then takes
  // it over.
  std::unique_ptr<engine::Application> application = game.make();
  const std::unique_ptr<FrameLoop> frames =
      options.headless ? std::make_unique<FrameLoop>(host)
                       : std::make_unique<Window>(host, application->surfaceAttributes(), openingOf(options));
  if (server) frames->setServer(&*server);
  if (!host.launch(std::move(application))) throw std::runtime_error("the game didn't start");
  if (!options.script.empty()) return play(script, options.script, *frames);
  while (!host.hasEnded()) frames->step();
  return 0;
}

}  // namespace

int run(const std::vector<std::string>& arguments, const Game& game) {
  // Lives outside the `try` because the handlers can't see the options. Trouble while reading them
  // opens no message window.
  bool isPlayed = false;
  try {
    const Options options = readOptions(arguments);
    isPlayed = !options.headless && options.script.empty();
    if (options.help) {
      std::cout << helpText() << "\n" << ScriptPlayer::helpText();
      return 0;
    }
    return runGame(options, game);
  } catch (const UsageError& error) {
    std::cerr << "kelpmoor: " << error.what() << "; see ./run --help\n";
    return 2;
  } catch (const Trouble& trouble) {
    std::cerr << "kelpmoor: " << trouble.what() << "\n";
    if (isPlayed) showMessage(fill("{}\n\n{}", trouble.korean(), trouble.what()));
    return 1;
  } catch (const std::exception& error) {
    std::cerr << "kelpmoor: " << error.what() << "\n";
    return 1;
  }
}

}  // namespace app
