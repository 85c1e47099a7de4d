#pragma once

#include <string>
#include <string_view>

namespace engine {
class Settings;
}

namespace app {

// The folder of the restaurant and all settings, which belongs to one program at a time.
class Profile {
 public:
  // Makes the folder if need be. Throws Trouble when nothing can be written there, its settings can't
  // be read, or another program has it.
  explicit Profile(const std::string& folder);
  ~Profile();
  Profile(const Profile&) = delete;
  Profile& operator=(const Profile&) = delete;

 private:
  int m_lock = -1;
};

// Every server has accounts of its own, but the game knows one place in the settings for them. Puts those of
// the server in use there, and keeps the others for their return. Settings that don't say yet whose accounts
// they hold have those of `usual`.
void chooseAccounts(engine::Settings& settings, const std::string& server, const std::string& usual);

// How accounts name a server: the game's own, or the host of an address, whatever the port.
inline constexpr const char* OWN_SERVER = "own server";
std::string hostOf(std::string_view address);

}  // namespace app
