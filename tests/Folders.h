#pragma once

#include <string>

// The project's folder, and the one that it was built in. Only Folders.cpp is compiled with them, so that
// builds in several folders share what they have compiled.
extern const std::string SOURCE_DIR, BINARY_DIR;
