#pragma once

#include <string>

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

}  // namespace app
