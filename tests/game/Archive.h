#pragma once

#include <minizip/zip.h>

#include <string>
#include <utility>
#include <vector>

// Writes a zip archive with these names and contents, whatever the names are.
inline void writeArchive(const std::string& path,
                         const std::vector<std::pair<std::string, std::string>>& entries) {
  const zipFile zip = zipOpen(path.c_str(), APPEND_STATUS_CREATE);
  const zip_fileinfo info{};
  for (const auto& [name, content] : entries) {
    zipOpenNewFileInZip(zip, name.c_str(), &info, nullptr, 0, nullptr, 0, nullptr, Z_DEFLATED, 6);
    zipWriteInFileInZip(zip, content.data(), static_cast<unsigned>(content.size()));
    zipCloseFileInZip(zip);
  }
  zipClose(zip, nullptr);
}
