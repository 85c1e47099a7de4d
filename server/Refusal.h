#pragma once

#include <string>

#include "Classes/rules/Results.h"

namespace server {

// The player's language chooses.
struct Text {
  std::string korean;
  std::string english;
};

using rules::Result;
using enum rules::Result;

// Thrown by whoever finds that a request can't be granted. Nothing of the request stays.
struct Refusal {
  Result result = SERVER_ERROR;
  Text text;
};

// For a value that no honest game sends.
[[noreturn]] void refuseDamaged(const std::string& field);

}  // namespace server
