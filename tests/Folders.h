#pragma once

#include <string>

// The project's folder, and the one that it was built in. Only Folders.cpp is compiled with them, so that
// builds in several folders share what they have compiled.
extern const std::string SOURCE_DIR, BINARY_DIR;

// The game server's own files, but for what a new player begins with: here they have the tutorials behind
// them, and a second chef. Tests change no file there; they copy the folder.
const std::string& serverFiles();

// A new folder whose name begins so; whoever asks for it removes it. In memory where there is room: a server
// writes whatever a player does to the disk at once, and a test would wait for that half of its time.
std::string makeFolder(const std::string& name);
