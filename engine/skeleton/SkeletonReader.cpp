/*
 * Turns the JSON text of a figure into the bones, slots and animations of its SkeletonData. read()
 * parses the text and hands the entries to readBone(), readSlot() and readAnimation() in that
 * order, since later parts look up earlier ones by name in the data. Whatever doesn't fit throws a
 * std::runtime_error, to which at() adds the place on the way out; SkeletonData::read() catches
 * and logs it. By then the data may be half filled. The order of keys and of bones that is checked
 * here is what drawing relies on.
 */
#include "engine/skeleton/SkeletonReader.h"

#include <rapidjson/error/en.h>

#include <algorithm>
#include <cmath>
#include <initializer_list>
#include <stdexcept>

#include "engine/Host.h"

namespace engine {

namespace {

using Value = rapidjson::Value;

// Ends the reading of the whole file; there is no going on with the next entry.
[[noreturn]] void fault(const std::string& text) {
  throw std::runtime_error(text);
}

// Puts where it happened before what happened: `bone "head": …`.
template <class Read>
void at(const char* kind, const std::string& name, Read read) {
  // Nested calls add up from the inside out: animation "walk": bone "head": expected a number.
  try {
    read();
  } catch (const std::runtime_error& inner) {
    fault(std::string(kind) + " \"" + name + "\": " + inner.what());
  }
}

std::string text(const Value& value) {
  if (!value.IsString()) fault("expected a name in quotes");
  return {value.GetString(), value.GetStringLength()};
}

float number(const Value& value) {
  // Holds for both signs; a greater number gets the same message as a wrong type.
  constexpr double limit = 100'000;
  if (!value.IsNumber() || std::abs(value.GetDouble()) > limit) fault("expected a number");
  return static_cast<float>(value.GetDouble());
}

// A misspelt word would otherwise be a setting that silently does nothing.
void allow(const Value& object, std::initializer_list<std::string_view> words) {
  // This check also makes member() possible afterwards, which needs an object to search.
  if (!object.IsObject()) fault("expected {…}");
  for (const auto& member : object.GetObject()) {
    const std::string word = text(member.name);
    if (std::ranges::find(words, word) == words.end()) fault("unknown word \"" + word + "\"");
  }
}

const Value* member(const Value& object, const char* word) {
  const auto found = object.FindMember(word);
  return found == object.MemberEnd() ? nullptr : &found->value;
}

float number(const Value& object, const char* word, float missing) {
  const Value* value = member(object, word);
  // The default stands in for a missing word; a value of the wrong type is still a fault.
  return value ? number(*value) : missing;
}

Vec2 pair(const Value& object, const char* word, Vec2 missing) {
  const Value* value = member(object, word);
  if (!value) return missing;
  if (!value->IsArray() || value->Size() != 2) fault("\"" + std::string(word) + "\" is a pair [X, Y]");
  return {number((*value)[0]), number((*value)[1])};
}

template <class Read>
void each(const Value& object, const char* word, Read read) {
  const Value* list = member(object, word);
  if (!list) return;
  if (!list->IsObject()) fault("\"" + std::string(word) + "\" is a list {NAME: …}");
  // Goes in the order of the file. The slots' order of drawing and the rule that parents come
  // first depend on it.
  for (const auto& entry : list->GetObject()) read(text(entry.name), entry.value);
}

const Value& array(const Value& value) {
  if (!value.IsArray()) fault("expected a list […]");
  return value;
}

// The time that opens every key and event; they stand in its order.
float time(const Value& entry, std::size_t length, float before, float seconds) {
  // The length counts the time too, so an event has 2 and a move key 3.
  if (!entry.IsArray() || entry.Size() != length) {
    fault("expected [TIME and " + std::to_string(length - 1) + (length == 2 ? " value]" : " values]"));
  }
  const float result = number(entry[0]);
  // Equal times pass: 0, 0.5, 0.5 is fine and makes a jump, 0.4 after 0.5 is not. The searches by
  // time need this order.
  if (result < before || result > seconds) fault("times go up from 0 to the animation's end");
  return result;
}

SkeletonData::Fit readFit(const std::string& pattern, const Value& value, const SkeletonData::Fit& usual) {
  // What a fit leaves out comes from the slot: one with just a "pin" keeps the slot's turn and
  // scale.
  return {pattern, pair(value, "pin", usual.pin), number(value, "turn", usual.rotation),
          pair(value, "scale", usual.scale)};
}

}  // namespace

void SkeletonReader::read(const std::string& source) {
  if (source.empty()) fault("the file is empty");
  rapidjson::Document document;
  // The iterative flag parses without recursion, so deep nesting doesn't use up the stack.
  document.Parse<rapidjson::kParseCommentsFlag | rapidjson::kParseTrailingCommasFlag |
                 rapidjson::kParseIterativeFlag>(source.data(), source.size());
  if (document.HasParseError()) {
    const auto offset = static_cast<std::ptrdiff_t>(document.GetErrorOffset());
    const auto line = 1 + std::count(source.begin(), source.begin() + offset, '\n');
    fault("line " + std::to_string(line) + ": " + rapidjson::GetParseError_En(document.GetParseError()));
  }

  allow(document, {"drawn", "bones", "slots", "animations"});
  // Read before the slots, because attachment() divides by it when a slot's first picture is
  // placed. That is also why 0 is refused.
  m_data.m_drawn = number(document, "drawn", 1);
  if (m_data.m_drawn <= 0) fault("\"drawn\" is greater than 0");
  const auto part = [this](const char* kind,
                           void (SkeletonReader::*readPart)(const std::string&, const Value&)) {
    // Captures by value, as the returned function runs after the arguments of this call are gone.
    return [=, this](const std::string& name, const Value& value) {
      at(kind, name, [&] { (this->*readPart)(name, value); });
    };
  };
  // This order holds however the file arranges its parts.
  each(document, "bones", part("bone", &SkeletonReader::readBone));
  each(document, "slots", part("slot", &SkeletonReader::readSlot));
  each(document, "animations", part("animation", &SkeletonReader::readAnimation));
  if (m_data.m_bones.empty()) fault("there are no bones");
}

void SkeletonReader::readBone(const std::string& name, const Value& value) {
  allow(value, {"in", "at", "turn", "scale"});
  if (m_data.bone(name) != SkeletonData::NONE) fault("is there twice");
  SkeletonData::Bone bone{name, SkeletonData::NONE, pair(value, "at", {}), number(value, "turn", 0),
                          pair(value, "scale", {1, 1})};
  if (const Value* parent = member(value, "in")) {
    // The bone itself isn't in the list yet, so it can't name itself or a later one. A parent's
    // index is thus lower than its child's, and Skeleton::pose() gets by with one pass and meets
    // no circles.
    bone.parent = m_data.bone(text(*parent));
    if (bone.parent == SkeletonData::NONE) fault("no bone \"" + text(*parent) + "\" above it");
  }
  m_data.m_bones.push_back(std::move(bone));
}

void SkeletonReader::readSlot(const std::string& name, const Value& value) {
  allow(value, {"on", "pin", "turn", "scale", "wears", "fits"});
  if (m_data.slot(name) != SkeletonData::NONE) fault("is there twice");
  const Value* on = member(value, "on");
  if (!on) fault("needs a bone to lie \"on\"");
  const int bone = m_data.bone(text(*on));
  if (bone == SkeletonData::NONE) fault("no bone \"" + text(*on) + "\"");

  const SkeletonData::Fit usual = readFit("*", value, {});
  SkeletonData::Slot slot{name, bone, nullptr, {}, {}};
  each(value, "fits", [&](const std::string& pattern, const Value& fit) {
    allow(fit, {"pin", "turn", "scale"});
    slot.fits.push_back(readFit(pattern, fit, usual));
  });
  // Behind the slot's own fits, since the first match counts. It matches any name, which
  // attachment() relies on.
  slot.fits.push_back(usual);
  // The slot has to be in the list before its picture is looked up: attachment() takes an index
  // and stores the place in that slot, where "first" then points. A picture that the sheet lacks
  // leaves the slot empty without a fault.
  m_data.m_slots.push_back(std::move(slot));
  if (const Value* wears = member(value, "wears")) {
    m_data.m_slots.back().first = m_data.attachment(m_data.slot(name), text(*wears));
  }
}

void SkeletonReader::readAnimation(const std::string& name, const Value& value) {
  allow(value, {"lasts", "bones", "slots", "events"});
  if (m_data.animation(name)) fault("is there twice");
  SkeletonData::Animation animation;
  animation.name = name;
  animation.seconds = number(value, "lasts", 0);
  // A missing "lasts" counts as 0 and ends here as well. Skeleton::advance() takes this length off
  // the time round by round and would not get through a loop of length 0.
  if (animation.seconds < FRAME_SECONDS) fault("\"lasts\" a frame or longer");

  each(value, "bones", [&](const std::string& bone, const Value& motion) {
    const int index = m_data.bone(bone);
    // Stays outside at(), since the message already names the bone.
    if (index == SkeletonData::NONE) fault("no bone \"" + bone + "\"");
    at("bone", bone, [&] { animation.bones.push_back(readMotion(index, motion, animation.seconds)); });
  });
  each(value, "slots", [&](const std::string& slot, const Value& motion) {
    const int index = m_data.slot(slot);
    if (index == SkeletonData::NONE) fault("no slot \"" + slot + "\"");
    at("slot", slot, [&] { animation.slots.push_back(readShows(index, motion, animation.seconds)); });
  });
  if (const Value* events = member(value, "events")) {
    // Events follow the same order as keys; advance() sends them by walking the list once per
    // round.
    float before = 0;
    for (const Value& event : array(*events).GetArray()) {
      before = time(event, 2, before, animation.seconds);
      animation.events.push_back({before, text(event[1])});
    }
  }
  // Added when all its parts are read, so a fault inside leaves no partial animation in the list.
  m_data.m_animations.push_back(std::move(animation));
}

SkeletonData::BoneMotion SkeletonReader::readMotion(int bone, const Value& value, float seconds) {
  allow(value, {"move", "turn", "scale"});
  const auto keys = [&](const char* word, std::size_t count) {
    const Value* list = member(value, word);
    // A missing list becomes an empty one, which tells pose() to leave that part of the bone
    // alone.
    return list ? readKeys(*list, count, seconds) : std::vector<Key>();
  };
  return {bone, keys("move", 2), keys("turn", 1), keys("scale", 2)};
}

std::vector<SkeletonData::Key> SkeletonReader::readKeys(const Value& value, std::size_t count,
                                                        float seconds) {
  std::vector<Key> keys;
  for (const Value& entry : array(value).GetArray()) {
    const float moment = time(entry, 1 + count, keys.empty() ? 0 : keys.back().time, seconds);
    // A single value goes to x with y at 0: a turn of [0.5, 30] becomes time 0.5 and value (30,
    // 0).
    keys.push_back({moment, {number(entry[1]), count == 2 ? number(entry[2]) : 0}});
  }
  return keys;
}

SkeletonData::SlotMotion SkeletonReader::readShows(int slot, const Value& value, float seconds) {
  allow(value, {"shows"});
  SkeletonData::SlotMotion motion{slot, {}};
  const Value* shows = member(value, "shows");
  // Without keys the slot goes on showing what it would without this animation.
  if (!shows) return motion;
  for (const Value& entry : array(*shows).GetArray()) {
    const float moment = time(entry, 2, motion.shows.empty() ? 0 : motion.shows.back().time, seconds);
    const Value& what = entry[1];
    // True sets "own"; false gives no picture and hides the slot, and so does a name that the
    // sheet lacks. Anything but a name or a truth value is a fault in text().
    motion.shows.push_back(
        {moment, what.IsTrue(), what.IsBool() ? nullptr : m_data.attachment(slot, text(what))});
  }
  return motion;
}

}  // namespace engine
