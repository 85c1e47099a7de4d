#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "server/Refusal.h"

namespace server {

// As the game numbers them, and in the order of what they may do.
enum ClubRole : int { MEMBER = 0, CO_CEO = 1, CEO = 2 };

inline constexpr int SALES_DISHES = 9;
using DishCounts = std::array<std::int64_t, SALES_DISHES>;  // of each line of the kitchen

struct ClubMember {
  std::int64_t player = 0;
  std::int64_t role = MEMBER;
  std::int64_t since = 0;
  std::int64_t missions = 0;  // in which they have scored

  // Of a neighbour; a player with a game has neither.
  std::int64_t level = 0, bestScore = 0;
  DishCounts recipes{};  // that they can cook
  bool isNeighbour() const { return level > 0; }

  // --- What the player's game has heard
  // What was said before they came isn't theirs to read: their own joining is the first line.
  std::int64_t firstLine = 0, lastLine = 0;
  std::int64_t lastNote = 0;
  std::int64_t clubLevel = 1;  // rewards are as high as the game shows them
};

// Who waits to be let in.
struct ClubApplicant {
  std::int64_t player = 0;
  std::int64_t at = 0;
};

// What an officer has written on the notice board.
struct ClubNote {
  std::int64_t id = 0;  // counted with the notes of guest books
  std::int64_t author = 0;
  std::int64_t role = MEMBER;  // when it was written
  std::int64_t at = 0;
  Text text;
};

// What a member has reached in a mission.
struct MissionScore {
  std::int64_t player = 0;
  std::int64_t score = 0;
  bool isPaid = false;
};

// A mission from its start on. Who was a member then takes part.
struct MissionRun {
  std::int64_t id = 0;
  std::int64_t mission = 0;  // rules::ClubMission
  std::int64_t began = 0, ends = 0;
  bool endsSoon = false;  // and the members have been told
  bool isOver = false;    // its result stands
  std::vector<MissionScore> scores = {};

  const MissionScore* find(std::int64_t player) const;
  std::int64_t score() const;
  std::int64_t scorers() const;
  int levels() const;
};

struct SalesScore {
  std::int64_t player = 0;
  DishCounts sold{};
  DishCounts served{};  // left the tables, but no report has told yet that they were sold
  bool isPaid = false;
  std::int64_t gold = 0, viroru = 0, diamonds = 0;  // that they were paid

  std::int64_t sum() const;
};

// The same for a sales mission. Who was away at its end reports their sales later.
struct SalesRun {
  std::int64_t id = 0;
  std::int64_t began = 0, ends = 0;
  bool endsSoon = false, isOver = false;
  bool isSettled = false;  // who was paid before the last reports has the rest
  std::int64_t starsTold = 0;
  bool countsLateStars = false;  // the club has had its experience for those told until the end
  DishCounts dishes{};
  std::vector<SalesScore> scores = {};

  const SalesScore* find(std::int64_t player) const;
  std::int64_t sold() const;
  std::int64_t sellers() const;
  int stars() const;
};

// A neighbour is about to say something. What it is follows from the moment at which they do.
struct ClubReply {
  std::int64_t at = 0;
  std::int64_t player = 0;
  std::int64_t topic = 0;  // its place in neighbours/talk.xml
  std::int64_t to = 0;     // who is spoken to; nobody: everybody
};

// A club with all that it is, apart from its chat. Neighbours and players are members alike.
struct Club {
  std::int64_t id = 0;
  Text name = {}, greeting = {};
  std::int64_t level = 1, exp = 0;
  std::int64_t background = 0, emblem = 0;
  std::int64_t language = 0;
  std::int64_t founded = 0;

  // Who may join: everybody from that level on, or whom an officer lets in.
  bool isOpen = false;
  std::int64_t minLevel = 0, room = 0;

  std::vector<ClubMember> members = {};  // in the order in which they came
  std::vector<ClubApplicant> applicants = {};
  std::vector<ClubNote> notes = {};  // the latest last

  // The latest runs of each mission, and sales missions; the latest last. They can begin by themselves.
  std::vector<MissionRun> missions = {};
  std::vector<SalesRun> sales = {};
  bool startsMissions = false, startsSales = false;
  std::int64_t runs = 0;  // so many missions of both kinds there have been

  // --- What neighbours do in it, see requests/ClubLife.h
  std::int64_t livedUntil = 0;
  std::int64_t week = 0;       // the first one whose prizes haven't been given yet
  std::int64_t lateSales = 0;  // of missions that ended before it, but reported since
  std::int64_t origin = 0;     // of neighbours/clubs.xml; a player's own club has none
  std::int64_t guests = 0;     // neighbours who have come to a player's club by themselves
  std::int64_t nextGuest = 0;  // none comes before
  std::vector<ClubReply> replies = {};

  const ClubMember* find(std::int64_t player) const;
  ClubMember* find(std::int64_t player);
  bool isWaiting(std::int64_t player) const;  // to be let in
  const ClubMember& ceo() const;              // every club has one
};

// What a line of the chat tells, as the game numbers it.
enum class ClubEvent : int {
  FOUNDED = 0,
  CLOSED = 1,
  SAID = 2,
  JOINED = 3,  // let in by
  LEFT = 4,
  REMOVED = 5,  // by
  MADE_CO_CEO = 6,
  MADE_CEO = 7,
  STEPPED_DOWN = 8,  // the CEO, for another one
  MADE_MEMBER = 9,
  CHANGED = 10,
  MISSION_BEGAN = 11,   // mission, run, its duration counted from 1, members
  MISSION_RESULT = 12,  // score, diamonds
  MEMBERS_SCORE = 13,   // score
  MISSION_ENDS_SOON = 14,
  MISSION_ENDED = 15,
  NOTE = 16,
  LEVEL = 17,  // level
  DADDY_WHALE = 19,
  MOMMY_WHALE = 20,
  WEEKLY_PRIZE = 21,  // board, place counted from 0
  SALES_BEGAN = 24,
  STARS = 25,  // stars
  SALES_END_SOON = 26,
  SALES_ENDED = 27,       // stars
  MISSIONS_BY_SELF = 28,  // 1 on, 0 off
  SALES_BY_SELF = 29,
};

struct ClubLine {
  std::int64_t id = 0;  // a later one has a higher number
  std::int64_t club = 0;
  ClubEvent event = ClubEvent::SAID;
  std::int64_t player = 0;  // nobody for what comes by itself
  std::int64_t role = MEMBER;
  std::int64_t at = 0;
  Text text;  // what was said, who did it, or numbers with commas between them
};

// The game has a tab for what members say, and one for what happens.
constexpr bool isTalk(ClubEvent event) {
  return event == ClubEvent::SAID || event == ClubEvent::DADDY_WHALE || event == ClubEvent::MOMMY_WHALE ||
         event == ClubEvent::WEEKLY_PRIZE;
}

// A club as it stands in the players' file. One that can't be read has no members.
std::string textOf(const Club& club);
Club readClub(std::int64_t id, const std::string& text);

}  // namespace server
