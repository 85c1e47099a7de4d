#include "server/Club.h"

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>
#include <utility>

namespace server {
namespace {

class Reader {
 public:
  explicit Reader(pugi::xml_node node) : m_node(node) {}

  void operator()(const char* name, std::int64_t& value) const { value = m_node.attribute(name).as_llong(); }
  void operator()(const char* name, bool& value) const { value = m_node.attribute(name).as_bool(); }
  void operator()(const char* name, Text& text) const {
    text = {m_node.attribute(name).value(), m_node.attribute((name + std::string("2")).c_str()).value()};
  }
  template <class Record>
  void operator()(const char* name, std::vector<Record>& records) const {
    for (const pugi::xml_node node : m_node.children(name)) describe(records.emplace_back(), Reader(node));
  }

 private:
  pugi::xml_node m_node;
};

// Leaves out what is zero or empty.
class Writer {
 public:
  explicit Writer(pugi::xml_node node) : m_node(node) {}

  void operator()(const char* name, std::int64_t value) {
    if (value != 0) m_node.append_attribute(name).set_value(static_cast<long long>(value));
  }
  void operator()(const char* name, const Text& text) {
    m_node.append_attribute(name).set_value(text.korean.c_str());
    m_node.append_attribute((name + std::string("2")).c_str()).set_value(text.english.c_str());
  }
  template <class Record>
  void operator()(const char* name, std::vector<Record>& records) {
    for (Record& record : records) describe(record, Writer(m_node.append_child(name)));
  }

 private:
  pugi::xml_node m_node;
};

// Each record names its values once, for reading and for writing.

template <class Values>
void describe(ClubMember& member, Values values) {
  values("player", member.player);
  values("role", member.role);
  values("since", member.since);
  values("firstLine", member.firstLine);
  values("lastLine", member.lastLine);
  values("lastNote", member.lastNote);
}

template <class Values>
void describe(ClubApplicant& applicant, Values values) {
  values("player", applicant.player);
  values("at", applicant.at);
}

template <class Values>
void describe(ClubNote& note, Values values) {
  values("id", note.id);
  values("author", note.author);
  values("role", note.role);
  values("at", note.at);
  values("text", note.text);
}

template <class Values>
void describe(Club& club, Values values) {
  values("name", club.name);
  values("greeting", club.greeting);
  values("level", club.level);
  values("exp", club.exp);
  values("background", club.background);
  values("emblem", club.emblem);
  values("language", club.language);
  values("founded", club.founded);
  values("isOpen", club.isOpen);
  values("minLevel", club.minLevel);
  values("room", club.room);
  values("member", club.members);
  values("applicant", club.applicants);
  values("note", club.notes);
}

}  // namespace

const ClubMember* Club::find(std::int64_t player) const {
  const auto found = std::ranges::find(members, player, &ClubMember::player);
  return found == members.end() ? nullptr : &*found;
}

ClubMember* Club::find(std::int64_t player) {
  return const_cast<ClubMember*>(std::as_const(*this).find(player));
}

bool Club::isWaiting(std::int64_t player) const {
  return std::ranges::find(applicants, player, &ClubApplicant::player) != applicants.end();
}

const ClubMember& Club::ceo() const {
  return *std::ranges::max_element(members, {}, &ClubMember::role);
}

std::string textOf(const Club& club) {
  pugi::xml_document document;
  Club copy = club;
  describe(copy, Writer(document.append_child("club")));
  std::ostringstream text;
  document.print(text, "", pugi::format_raw);
  return text.str();
}

Club readClub(std::int64_t id, const std::string& text) {
  pugi::xml_document document;
  if (!document.load_string(text.c_str()))
    throw std::runtime_error("club " + std::to_string(id) + " can't be read");
  Club club;
  describe(club, Reader(document.child("club")));
  club.id = id;
  return club;
}

}  // namespace server
