#pragma once

#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"

namespace app {

// What a person asked for on the command line.
struct Options {
  std::optional<engine::Size> frame;
  bool headless = false;
  bool help = false;
  std::string script;
  std::string profile;
  std::string deviceFile;
  std::map<std::string, std::string> device;  // what is in that file, and over it what options say
  std::optional<double> time;
  std::optional<unsigned> seed;
};

// The program was called in a way that it doesn't understand. The text says what is wrong.
class UsageError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

Options readOptions(const std::vector<std::string>& arguments);
std::string helpText();

// What the desktop speaks, as `--lang` names it.
std::string desktopLanguage();

// Lines `name = value` of a device file; # starts a comment line.
std::map<std::string, std::string> readDevice(const std::string& path);

// The content of a file that the command line names.
std::string readNamedFile(const std::string& path);

}  // namespace app
