#pragma once

#include "engine/base/Object.h"

// How many the player has of one decoration at one grade.
class InteriorInfo : public engine::Object {
 public:
  InteriorInfo(int groupId, int categoryId, int item) : group(groupId), category(categoryId), id(item) {}

  int group;
  int category;
  int id;
  int cnt = 1;
  int grade = 0;
  bool isNew = false;
};
