#pragma once

// Ids by which other services know a player. The server tells an id that isn't given from an empty one.
struct SignInIds {
  const char* facebook = nullptr;
  const char* kakao = nullptr;
  const char* apple = nullptr;
  const char* google = nullptr;
};
