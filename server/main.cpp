/*
 * Starts the server from its command line and stays in it until run returns. Options fill a
 * Command, the device lines are merged into its settings, and these are moved into the Server, so
 * they have to be complete by then. Faults are added before the port is announced, so a bad one
 * ends the program without that line. The exit code is 0 after a normal end or the help, 2 for
 * wrong usage and 1 for other exceptions.
 */
#include <unistd.h>

#include <charconv>
#include <csignal>
#include <ctime>
#include <fstream>
#include <iostream>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "server/Server.h"

namespace {

constexpr const char* HELP =
    "The game server for one machine. It listens on 127.0.0.1 only.\n"
    "  --port N        the port; 0 takes a free one (8796)\n"
    "  --data FILE     the SQLite file that holds the players; made if it isn't there, and always needed\n"
    "  --files DIR     what can be changed by hand: starter/, news.xml and so on (server/)\n"
    "  --device FILE   `name = value` lines that go before the installation's; defaultKey is the game's\n"
    "  --name-player   tells behind the port who plays here alone, and who else ever did; for the game that "
    "starts it\n"
    "  --quiet         tells nothing of requests, only of what is wrong\n"
    "  --with-parent   ends when its standard input closes\n"
    "  --game-time     goes by the game's clock, for play scripts that let hours pass\n"
    "  --fault LINE    answers wrongly on purpose, see server/README.md; can be repeated\n"
    "  --control       lets POST /control set faults while it runs\n"
    "  --help          this text\n";

struct UsageError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// The whole text has to be a number: `80x` stops before the x. An empty or overflowing one leaves
// port at -1, which the range check refuses.
int toPort(std::string_view text) {
  int port = -1;
  const auto read = std::from_chars(text.data(), text.data() + text.size(), port);
  if (read.ptr != text.data() + text.size() || port < 0 || port > 65535) {
    throw UsageError("--port wants a number from 0 to 65535, not `" + std::string(text) + "`");
  }
  return port;
}

// Answers a view into the caller's text, which has to outlive it. With two blanks before `a b` and
// one after it, first is 2 and the last place 4, so 3 characters stay. The \r goes too, for files
// with Windows line ends.
std::string_view trimmed(std::string_view text) {
  const std::size_t first = text.find_first_not_of(" \t\r");
  return first == text.npos ? "" : text.substr(first, text.find_last_not_of(" \t\r") - first + 1);
}

using DeviceLines = std::map<std::string, std::string, std::less<>>;

// Those that are known already stay.
void addDeviceLines(const std::string& path, DeviceLines& lines) {
  std::ifstream file(path);
  if (!file) throw UsageError("can't read " + path);
  for (std::string line; std::getline(file, line);) {
    const std::size_t equals = line.find('=');
    // A # marks a comment only as the very first character. The split is at the first equals sign,
    // so a value may contain more of them.
    if (equals == line.npos || line.starts_with('#')) continue;
    // emplace keeps an existing entry, so the first line with a name wins, within one file as well
    // as between two.
    lines.emplace(trimmed(std::string_view(line).substr(0, equals)),
                  trimmed(std::string_view(line).substr(equals + 1)));
  }
}

// The settings go to the Server; main itself acts on the other fields, which stay usable after the
// settings have been moved away.
struct Command {
  server::ServerSettings settings;
  std::string device;
  std::vector<std::string> faults;
  bool namesPlayer = false;
  bool hasParent = false;
  bool help = false;
};

Command readCommand(int count, char** arguments) {
  Command command;
  // Defaults come first, so that options replace them. A repeated option overrides the earlier
  // one, except for --fault, which collects.
  command.settings.port = 8796;
  command.settings.game.folder = SERVER_DIR;
  command.settings.game.assets = ASSET_DIR;
  for (int i = 1; i < count; ++i) {
    const std::string_view name = arguments[i];
    // Moves i on, so the loop doesn't read the value as an option. Whatever comes next is taken,
    // even if it begins with two dashes.
    const auto value = [&] {
      if (i + 1 == count) throw UsageError(std::string(name) + " wants a value");
      return std::string(arguments[++i]);
    };
    if (name == "--port")
      command.settings.port = toPort(value());
    else if (name == "--data")
      command.settings.game.data = value();
    else if (name == "--files")
      command.settings.game.folder = value();
    else if (name == "--device")
      command.device = value();
    else if (name == "--name-player")
      command.namesPlayer = true;
    else if (name == "--quiet")
      command.settings.isQuiet = true;
    else if (name == "--with-parent")
      command.hasParent = true;
    else if (name == "--game-time")
      command.settings.keepsGameTime = true;
    else if (name == "--fault")
      command.faults.push_back(value());
    else if (name == "--control")
      command.settings.hasControl = true;
    else if (name == "--help")
      command.help = true;
    else
      throw UsageError("unknown option " + std::string(name));
  }
  // An empty value for --data counts as missing too. With --help it isn't needed, but a wrong
  // option is still refused.
  if (!command.help && command.settings.game.data.empty()) throw UsageError("--data is missing");
  return command;
}

// Whoever started the server reads the first line of its output: this instead of the port, and then the same
// in Korean.
void tellWhy(const server::Text& reason) {
  std::cout << reason.english << "\n" << reason.korean << std::endl;
}

// Only the first number gets the longer lead: 3 and 7 print ` for 3 7`, and an empty list prints
// nothing.
void tellPlayers(const std::vector<std::int64_t>& players) {
  const char* before = " for ";
  for (const std::int64_t player : players) std::cout << std::exchange(before, " ") << player;
}

double secondsOf(clockid_t clock) {
  timespec time{};
  clock_gettime(clock, &time);
  // The nanoseconds become the fraction: 5 seconds and 250,000,000 nanoseconds make 5.25.
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

}  // namespace

int main(int count, char** arguments) {
  // Players stay when nobody reads the log any more.
  std::signal(SIGPIPE, SIG_IGN);
  try {
    Command command = readCommand(count, arguments);
    if (command.help) {
      std::cout << HELP;
      return 0;
    }
    DeviceLines device;
    if (!command.device.empty()) addDeviceLines(command.device, device);
    // Has to come after the file from --device, because lines read earlier stay. This file is
    // required: when it can't be read, the program ends with 2.
    addDeviceLines(ASSET_DIR "/device.txt", device);
    // A name that stands in neither file gives an empty string here.
    command.settings.game.defaultKey = device["defaultKey"];
    command.settings.game.storeKey = device["storeKey"];
    command.settings.game.clock = [] { return secondsOf(CLOCK_REALTIME); };
    // The one that also counts while the machine sleeps.
    command.settings.game.uptime = [] { return secondsOf(CLOCK_BOOTTIME); };
    command.settings.log = [](const std::string& line) { std::clog << line << std::endl; };

    server::Server server(std::move(command.settings));
    for (const std::string& fault : command.faults) {
      if (!server.addFault(fault)) throw UsageError("--fault can't read `" + fault + "`");
    }
    // Asks the server for the port instead of using the option, because 0 there means that a free
    // one was taken.
    std::cout << "listening on " << server.port();
    if (command.namesPlayer) tellPlayers(server.onlyPlayer());
    // Ends the line and flushes it, so that a reader on a pipe gets it before run starts.
    std::cout << std::endl;
    server.run(command.hasParent ? STDIN_FILENO : -1);
    return 0;
  } catch (const UsageError& error) {
    // This handler and the next have to stand before the one for std::exception, which would catch
    // their types as well.
    std::cerr << "gameserver: " << error.what() << "\nTry --help.\n";
    return 2;
  } catch (const server::StoreError& error) {
    tellWhy(error.text());
    return 1;
  } catch (const std::exception& error) {
    // Such an exception has one message only, so it fills both languages and the reader still gets
    // two texts.
    tellWhy({error.what(), error.what()});
    return 1;
  }
}
