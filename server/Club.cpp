/*
 * Turns a club into XML text and back, and answers questions about its members and missions. For
 * each record one describe function lists the values by name: handed a Reader it fills the record
 * from a node, handed a Writer it puts the record into one, and lists of records go down into
 * child elements the same way. Totals of a run are added up from its scores at each call, so there
 * is no stored sum to keep in step.
 */
#include "server/Club.h"

#include <algorithm>
#include <cstdlib>
#include <numeric>
#include <pugixml.hpp>
#include <sstream>
#include <utility>

#include "Classes/rules/Clubs.h"

namespace server {
namespace {

// The first match wins. The pointer leads into the vector, so it must not be kept while records
// are added or removed.
template <class Record>
const Record* findIn(const std::vector<Record>& records, std::int64_t player) {
  const auto found = std::ranges::find(records, player, &Record::player);
  return found == records.end() ? nullptr : &*found;
}

// A missing attribute reads as 0, false or empty text, and this replaces the record's default. So
// a club level of 0, which Writer leaves out, comes back as 0, although a new Club starts with 1.
class Reader {
 public:
  explicit Reader(pugi::xml_node node) : m_node(node) {}

  void operator()(const char* name, std::int64_t& value) const { value = m_node.attribute(name).as_llong(); }
  void operator()(const char* name, bool& value) const { value = m_node.attribute(name).as_bool(); }
  void operator()(const char* name, Text& text) const {
    text = {m_node.attribute(name).value(), m_node.attribute((name + std::string("2")).c_str()).value()};
  }
  // Where no number follows, strtoll gives 0 and leaves end where it began, so a short text fills
  // up with zeros: "3 0 5" gives 3, 0, 5 and six more zeros.
  void operator()(const char* name, DishCounts& counts) const {
    const char* text = m_node.attribute(name).value();
    for (std::int64_t& count : counts) {
      char* end = nullptr;
      count = std::strtoll(text, &end, 10);
      text = end;
    }
  }
  // Appends to the list, so the record to be filled should be a new one. describe stands further
  // down, but is found through its Reader argument, which lives in the same unnamed namespace.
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

  // Takes bools as well: true is written as 1, which as_bool understands, and false is left out.
  void operator()(const char* name, std::int64_t value) {
    if (value != 0) m_node.append_attribute(name).set_value(static_cast<long long>(value));
  }
  void operator()(const char* name, const Text& text) {
    m_node.append_attribute(name).set_value(text.korean.c_str());
    m_node.append_attribute((name + std::string("2")).c_str()).set_value(text.english.c_str());
  }
  // One count other than 0 is enough to have all nine written, because a count is known only by
  // its place.
  void operator()(const char* name, const DishCounts& counts) {
    if (counts == DishCounts{}) return;
    std::string text;
    for (const std::int64_t count : counts) text += std::to_string(count) + " ";
    m_node.append_attribute(name).set_value(text.c_str());
  }
  // The list can't be const, because describe also serves for reading and so wants records that it
  // may change.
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
  values("missions", member.missions);
  values("level", member.level);
  values("bestScore", member.bestScore);
  values("recipes", member.recipes);
  values("firstLine", member.firstLine);
  values("lastLine", member.lastLine);
  values("lastNote", member.lastNote);
  values("clubLevel", member.clubLevel);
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
void describe(MissionScore& score, Values values) {
  values("player", score.player);
  values("score", score.score);
  values("isPaid", score.isPaid);
}

template <class Values>
void describe(MissionRun& run, Values values) {
  values("id", run.id);
  values("mission", run.mission);
  values("began", run.began);
  values("ends", run.ends);
  values("endsSoon", run.endsSoon);
  values("isOver", run.isOver);
  // Each score is a child element of that name, and inside it "score" is an attribute, so the two
  // don't clash.
  values("score", run.scores);
}

template <class Values>
void describe(SalesScore& score, Values values) {
  values("player", score.player);
  values("sold", score.sold);
  values("served", score.served);
  values("isPaid", score.isPaid);
  values("gold", score.gold);
  values("viroru", score.viroru);
  values("diamonds", score.diamonds);
}

template <class Values>
void describe(SalesRun& run, Values values) {
  values("id", run.id);
  values("began", run.began);
  values("ends", run.ends);
  values("endsSoon", run.endsSoon);
  values("isOver", run.isOver);
  values("isSettled", run.isSettled);
  values("starsTold", run.starsTold);
  values("countsLateStars", run.countsLateStars);
  values("dishes", run.dishes);
  values("score", run.scores);
}

template <class Values>
void describe(ClubReply& reply, Values values) {
  values("at", reply.at);
  values("player", reply.player);
  values("topic", reply.topic);
  values("to", reply.to);
}

// These names are the stored format. If one is changed, what was stored under the old name reads
// as zero, empty or no records.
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
  values("mission", club.missions);
  values("sales", club.sales);
  values("startsMissions", club.startsMissions);
  values("startsSales", club.startsSales);
  values("runs", club.runs);
  values("livedUntil", club.livedUntil);
  values("week", club.week);
  values("lateSales", club.lateSales);
  values("origin", club.origin);
  values("guests", club.guests);
  values("nextGuest", club.nextGuest);
  values("reply", club.replies);
}

}  // namespace

// --- missions

const MissionScore* MissionRun::find(std::int64_t player) const {
  return findIn(scores, player);
}

std::int64_t MissionRun::score() const {
  return std::accumulate(scores.begin(), scores.end(), std::int64_t{0},
                         [](std::int64_t sum, const MissionScore& one) { return sum + one.score; });
}

std::int64_t MissionRun::scorers() const {
  return std::ranges::count_if(scores, [](const MissionScore& one) { return one.score > 0; });
}

// The targets depend on how many entries scores has, so those who have scored nothing count there
// too.
int MissionRun::levels() const {
  const auto targets = rules::missionTargets(static_cast<int>(mission), static_cast<int>(scores.size()));
  return rules::missionLevels(targets, static_cast<int>(score()));
}

// What was only served doesn't count, neither here nor in the sums, sellers and stars of the run.
std::int64_t SalesScore::sum() const {
  return std::accumulate(sold.begin(), sold.end(), std::int64_t{0});
}

const SalesScore* SalesRun::find(std::int64_t player) const {
  return findIn(scores, player);
}

std::int64_t SalesRun::sold() const {
  return std::accumulate(scores.begin(), scores.end(), std::int64_t{0},
                         [](std::int64_t sum, const SalesScore& one) { return sum + one.sum(); });
}

std::int64_t SalesRun::sellers() const {
  return std::ranges::count_if(scores, [](const SalesScore& one) { return one.sum() > 0; });
}

// Each dish is judged alone, by what all players sold of it together: 3 from one and 4 from
// another go to starsOfDish as 7. A surplus of one dish doesn't help another.
int SalesRun::stars() const {
  int stars = 0;
  for (int dish = 0; dish < SALES_DISHES; ++dish) {
    std::int64_t sold = 0;
    for (const SalesScore& one : scores) sold += one.sold.at(dish);
    stars += rules::starsOfDish(static_cast<int>(sold));
  }
  return stars;
}

// --- the club

const ClubMember* Club::find(std::int64_t player) const {
  return findIn(members, player);
}

// as_const picks the const overload; without it this one would call itself without end. The const
// may be cast away because the club itself isn't const here.
ClubMember* Club::find(std::int64_t player) {
  return const_cast<ClubMember*>(std::as_const(*this).find(player));
}

bool Club::isWaiting(std::int64_t player) const {
  return std::ranges::find(applicants, player, &ClubApplicant::player) != applicants.end();
}

// The highest role number wins, and the earliest member among equals. There must be at least one
// member, so a club from readClub whose text couldn't be read must not be asked.
const ClubMember& Club::ceo() const {
  return *std::ranges::max_element(members, {}, &ClubMember::role);
}

// describe wants a club that it may change, so it gets a copy and the caller's stays const.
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
  Club club;
  if (document.load_string(text.c_str())) describe(club, Reader(document.child("club")));
  // The text doesn't hold the id. It is set last, also when the text couldn't be parsed and all
  // else keeps its defaults.
  club.id = id;
  return club;
}

}  // namespace server
