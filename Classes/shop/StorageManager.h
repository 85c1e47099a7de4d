#pragma once

#include <array>
#include <string>

#include "deco/InteriorList.h"
#include "engine/base/Object.h"

// Decorations that the player owns and has put away. Staff and their places can't be.
//
// Scenery is another thing on each floor, and is looked for on the one that the player's restaurant shows.
class StorageManager : public engine::Object {
 public:
  void Init();

  // Doors, outer walls and what hangs there are found only while the second floor shows.
  InteriorInfo* getStorageInfo(DecoKind kind, int id, int grade) const;
  // For the rows of a list; these show on either floor.
  InteriorInfo* getStorageInfo(DecoKind kind, int position) const;
  int getCnt(DecoKind kind, int id, int grade) const;
  int getCnt(DecoKind kind, int id) const;
  // The highest grade of that item in the storage; -1 when there is none of it.
  int getMaxGrade(DecoKind kind, int id) const;

  void add(DecoKind kind, int id, int grade, int count = 1, bool isNew = false);
  // False, and nothing happens, when there are fewer.
  bool subtract(DecoKind kind, int id, int grade, int count);

  // The storage as the server keeps it.
  std::string storageInfoToXml2() const;
  // Replaces the storage. An empty text changes nothing; neither does one that can't be read, and the answer
  // is false.
  bool storageInfoToObj(const std::string& text);

  // What the player was given and hasn't seen yet.
  bool checkNew() const;
  bool checkNew(int group) const;
  bool checkNew2(DecoKind kind) const;

 private:
  const InteriorList& listOf(DecoKind kind) const;

  std::array<InteriorList, 16> m_lists;
};
