/*
 * Turns the command line into Options. OPTIONS is the one table behind both reading and help:
 * readOptions finds each argument there, fetches a value if the entry names one, and lets the
 * entry's reader check and store it in a Reading. Server and language wait in overrides until the
 * device file has been read, and are then laid over it. Wrong input ends in a UsageError. Apart
 * from this, desktopLanguage chooses a language from the environment.
 */
#include "app/Options.h"

#include <array>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <sstream>
#include <string_view>

#include "app/Text.h"

namespace app {

namespace {

// What is read before the profile and the device file are put together.
struct Reading {
  Options options;
  std::map<std::string, std::string> overrides;
};

void readSize(Reading& reading, std::string_view value) {
  constexpr int MOST = 8192;
  // 1080x720 splits at 4 into 1080 and 720; without an x the height is an empty text and the size
  // is refused.
  const std::size_t cross = value.find('x');
  const auto width = toNumber<int>(value.substr(0, cross));
  const auto height = toNumber<int>(cross == value.npos ? "" : value.substr(cross + 1));
  if (!width || !height || *width < 1 || *height < 1 || *width > MOST || *height > MOST) {
    throw UsageError(fill("wants WIDTHxHEIGHT in pixels, up to {}x{}", MOST, MOST));
  }
  reading.options.frame = engine::Size{static_cast<float>(*width), static_cast<float>(*height)};
}

void readServer(Reading& reading, std::string_view value) {
  const std::size_t host = value.starts_with("http://") ? 7 : value.starts_with("https://") ? 8 : value.npos;
  while (value.ends_with('/')) value.remove_suffix(1);
  // A path, a query or a space is refused, and so is a colon with no port behind it; an address
  // without colon and port passes.
  if (host == value.npos || host >= value.size() || value.ends_with(':') ||
      value.find_first_of(" \t/?#", host) != value.npos) {
    throw UsageError("wants an address such as http://127.0.0.1:8080");
  }
  reading.overrides["server"] = value;
}

void readLanguage(Reading& reading, std::string_view value) {
  if (value != "ko" && value != "en") throw UsageError("wants ko or en");
  reading.overrides["lang"] = value;
  reading.overrides["langAsked"] = "yes";
}

void readTime(Reading& reading, std::string_view value) {
  constexpr double YEAR_9999 = 253'402'300'799.0;
  reading.options.time = toNumber<double>(value);
  // Written as a negated range so that NaN, for which both comparisons are false, is refused too.
  if (!reading.options.time || !(*reading.options.time >= 0 && *reading.options.time <= YEAR_9999)) {
    throw UsageError("wants seconds since 1970");
  }
}

void readSeed(Reading& reading, std::string_view value) {
  reading.options.seed = toNumber<unsigned>(value);
  if (!reading.options.seed) throw UsageError("wants a whole number from 0");
}

struct Option {
  std::string_view name;
  std::string_view value;  // empty: the option stands alone
  std::string_view help;
  void (*read)(Reading&, std::string_view value);
};

constexpr std::array OPTIONS{
    Option{"--size", "WIDTHxHEIGHT", "frame size in pixels (the window as you left it, else 1080x720)",
           readSize},
    Option{"--headless", "", "no window and no sound; frames are stepped as fast as they can be",
           [](Reading& reading, std::string_view) { reading.options.headless = true; }},
    Option{"--script", "FILE", "play a script, then end",
           [](Reading& reading, std::string_view value) { reading.options.script = value; }},
    Option{"--server", "http://HOST:PORT", "game and image server; without it one is started on this machine",
           readServer},
    Option{"--profile", "DIR",
           "folder of the restaurant and all settings (~/.local/share/kelpmoor, or in $XDG_DATA_HOME)",
           [](Reading& reading, std::string_view value) { reading.options.profile = value; }},
    Option{"--lang", "ko|en", "the game's language (the one chosen last, at first the desktop's)",
           readLanguage},
    Option{"--device", "FILE",
           "answers of the phone and settings of this installation, as lines `name = value`",
           [](Reading& reading, std::string_view value) { reading.options.deviceFile = value; }},
    Option{"--time", "SECONDS", "start of the wall clock, in seconds since 1970", readTime},
    Option{"--seed", "N", "seed of the random source", readSeed},
    Option{"--help", "", "this text",
           [](Reading& reading, std::string_view) { reading.options.help = true; }},
};

const Option& findOption(std::string_view name) {
  for (const Option& option : OPTIONS) {
    // Only the whole name matches, so --lang=ko is refused: the value has to be the next argument.
    if (option.name == name) return option;
  }
  throw UsageError(fill("there is no option {}", name));
}

std::string defaultProfile() {
  // Relative paths don't count, by the rules of these variables.
  const auto folder = [](const char* variable) {
    const char* value = std::getenv(variable);
    return std::string(value && value[0] == '/' ? value : "");
  };
  if (const std::string data = folder("XDG_DATA_HOME"); !data.empty()) return data + "/kelpmoor";
  if (const std::string home = folder("HOME"); !home.empty()) return home + "/.local/share/kelpmoor";
  throw UsageError("there is no home folder for the restaurant; name one with --profile");
}

}  // namespace

Options readOptions(const std::vector<std::string>& arguments) {
  Reading reading;
  for (std::size_t i = 0; i < arguments.size(); ++i) {
    const Option& option = findOption(arguments[i]);
    std::string value;
    if (!option.value.empty()) {
      // The next argument is taken as the value even if it looks like an option; only a missing or
      // an empty one is refused here.
      if (i + 1 == arguments.size() || arguments[i + 1].empty()) {
        throw UsageError(fill("{} wants {}", option.name, option.value));
      }
      value = arguments[++i];
    }
    try {
      option.read(reading, value);
    } catch (const UsageError& error) {
      // The readers say only what they want; name and value are added here, as in: --lang wants ko
      // or en, not `fr`.
      throw UsageError(fill("{} {}, not `{}`", option.name, error.what(), value));
    }
  }

  Options& options = reading.options;
  // Help comes before the steps below that can fail, so it needs neither a home folder nor a
  // readable device file.
  if (options.help) return options;
  if (options.profile.empty()) options.profile = defaultProfile();
  if (!options.deviceFile.empty()) options.device = readDevice(options.deviceFile);
  // After the file, so the command line wins wherever --device stands among the options.
  for (const auto& [name, value] : reading.overrides) options.device[name] = value;
  return options;
}

std::string desktopLanguage() {
  for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(variable);
    // The first of the three that is set and not empty decides; the ones behind it aren't asked
    // then.
    if (!value || !*value) continue;
    // LANGUAGE has all that a person reads, the dearest first; "C" wants none of them.
    const char* several = std::string_view(value).starts_with("C") ? nullptr : std::getenv("LANGUAGE");
    // With LANG=de_DE.UTF-8 and LANGUAGE=de:ko the list is de:ko:de_DE.UTF-8, and ko is the first
    // that the game has.
    std::stringstream languages((several ? std::string(several) + ":" : "") + value);
    for (std::string each; std::getline(languages, each, ':');) {
      const std::string language = each.substr(0, each.find_first_of("_.@"));
      if (language == "ko" || language == "en") return language;
    }
    return "en";
  }
  return "en";
}

std::map<std::string, std::string> readDevice(const std::string& path) {
  const std::string content = readNamedFile(path);
  std::map<std::string, std::string> values;
  int number = 0;
  for (const std::string_view whole : linesOf(content)) {
    // Blank lines and comments count too, so the number in an error is that of the line in the
    // file.
    ++number;
    const std::string_view line = trimmed(whole);
    if (line.empty() || line.starts_with('#')) continue;
    // The first = divides, so a value may hold more of them: a = b=c gives a the value b=c. A name
    // that comes again replaces the earlier value.
    const std::size_t equals = line.find('=');
    const std::string_view name = trimmed(line.substr(0, equals));
    if (equals == line.npos || name.empty()) {
      throw UsageError(fill("{}:{}: wants `name = value`, not `{}`", path, number, line));
    }
    values[std::string(name)] = trimmed(line.substr(equals + 1));
  }
  return values;
}

std::string readNamedFile(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  // On Linux a folder can be opened like a file and fails only when read, so it is asked about
  // separately.
  if (!file || std::filesystem::is_directory(path)) throw UsageError(fill("can't read the file {}", path));
  return {std::istreambuf_iterator<char>(file), {}};
}

std::string helpText() {
  std::string text = "Usage: ./run [options]\n\n";
  for (const Option& option : OPTIONS) {
    text += fill("  {} {}\n", padded(fill("{} {}", option.name, option.value), 27), option.help);
  }
  return text;
}

}  // namespace app
