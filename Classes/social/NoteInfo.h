#pragma once

#include "social/FriendInfo.h"

// A note in a guest book, and who wrote it.
class NoteInfo : public FriendInfo {
 public:
  double noteId = 0;  // a later one has a higher number
  std::string message;
  int type = 0;        // 1 and 5 are the club's
  bool check = false;  // ticked, to be deleted
};
