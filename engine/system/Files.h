#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Finds files by the relative paths that the game uses: first what was downloaded, then what the game wrote,
// then what came with the app.
class Files {
 public:
  Files(std::vector<std::string> assets, std::string writable);

  // The full path of the first folder that has the file; empty when none has.
  std::string resolve(std::string_view path) const;
  // All of them, for what can do without a damaged download.
  std::vector<std::string> resolveAll(std::string_view path) const;
  // The whole file, zero bytes too; empty when it is missing.
  std::string read(std::string_view path) const;
  // Ends in "/".
  const std::string& writablePath() const { return m_writable; }
  // What lies here takes the place of the app's own files. Ends in "/" too.
  std::string downloadPath() const { return m_writable + "assets/"; }

 private:
  std::vector<std::string> m_folders;
  std::string m_writable;
};

// The whole file, zero bytes too; empty when it is missing or the disk can't read it.
std::string readWhole(const std::string& path);

// Writes a file, and the folder for it, so that at any moment either the old or the new content is there,
// whole. Only the user may read it: it may hold what opens an account.
bool writeWhole(const std::string& path, std::string_view content);

}  // namespace engine
