#include "tests/Folders.h"

const std::string SOURCE_DIR = SOURCE_FOLDER;
const std::string BINARY_DIR = BINARY_FOLDER;
