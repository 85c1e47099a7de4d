#pragma once

#include <atomic>
#include <string>
#include <string_view>

#include "engine/draw/Texture.h"

namespace engine {

// For pictures from outside, which come in any size.
struct Reading {
  int side = 0;  // halved while the longer one has twice as many pixels; 0: read as it is
  const std::atomic<bool>* isStopped = nullptr;  // by another thread, which then hardly waits for it
};

// Reads PNG or JPEG bytes; empty pixels when they are no picture.
Pixels decodePicture(std::string_view bytes, const Reading& reading = {});
bool writePng(const Pixels& pixels, const std::string& path);

// The size that a PNG's head tells, without reading its pixels; none when it is no PNG or torn.
Size sizeOfPng(std::string_view bytes);

}  // namespace engine
