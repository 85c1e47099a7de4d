#pragma once

#include "social/FriendInfo.h"

// A note in a guest book, and who wrote it.
class NoteInfo : public FriendInfo {
 public:
  double noteId = 0;  // a later one has a higher number
  std::string message;
  enum Type { PLAIN = 0, NOTICE = 1, OF_CLUB = 5 };
  int type = PLAIN;
  bool check = false;  // ticked, to be deleted
};
