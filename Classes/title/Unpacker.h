#pragma once

#include <atomic>
#include <string>

// What the thread that unpacks an archive and the screen that waits for it tell each other.
struct Unpacking {
  std::atomic<int> unpacked = 0;
  std::atomic<int> entries = 0;
  std::atomic<bool> stop = false;
};

// Writes all entries of a zip archive below `folder`. False at the first that can't be written or read, or
// whose name leads out of the folder; what was written before stays.
bool unpack(const std::string& archive, const std::string& folder, Unpacking& state);
