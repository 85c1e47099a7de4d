#pragma once

#include <string>
#include <vector>

#include "engine/base/Object.h"

// Finds out whether one of the installed data files was altered.
class CrcManager : public engine::Object {
 public:
  // Reads the list of expected checksums anew.
  void Init();
  bool checkCrc() const;

 private:
  std::vector<std::string> m_expected;  // enciphered, in the order of the built-in list of files
  std::string m_key;                    // that they were enciphered with
};
