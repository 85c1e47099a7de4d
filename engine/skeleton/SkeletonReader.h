#pragma once

#include <rapidjson/document.h>

#include <string>
#include <string_view>
#include <vector>

#include "engine/skeleton/SkeletonData.h"

namespace engine {

// Fills the data from its file's text. A fault is thrown as std::runtime_error, in the words of the person
// who edits the file.
class SkeletonReader {
 public:
  explicit SkeletonReader(SkeletonData& data) : m_data(data) {}
  void read(const std::string& text);

 private:
  using Value = rapidjson::Value;
  using Key = SkeletonData::Key;

  void readBone(const std::string& name, const Value& value);
  void readSlot(const std::string& name, const Value& value);
  void readAnimation(const std::string& name, const Value& value);
  SkeletonData::BoneMotion readMotion(int bone, const Value& value, float seconds);
  SkeletonData::SlotMotion readShows(int slot, const Value& value, float seconds);
  std::vector<Key> readKeys(const Value& value, std::size_t count, float seconds);

  SkeletonData& m_data;
};

}  // namespace engine
