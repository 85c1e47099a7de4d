#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "server/Refusal.h"

namespace server {

// As the game numbers them, and in the order of what they may do.
enum ClubRole : int { MEMBER = 0, CO_CEO = 1, CEO = 2 };

struct ClubMember {
  std::int64_t player = 0;
  std::int64_t role = MEMBER;
  std::int64_t since = 0;
  // What was said before they came isn't theirs to read: their own joining is the first line.
  std::int64_t firstLine = 0, lastLine = 0;
  std::int64_t lastNote = 0;  // the newest that they have seen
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

  const ClubMember* find(std::int64_t player) const;
  ClubMember* find(std::int64_t player);
  bool isWaiting(std::int64_t player) const;  // to be let in
  const ClubMember& ceo() const;  // every club has one
};

// What a line of the chat tells, as the game numbers it.
enum class ClubEvent : int {
  FOUNDED = 0,
  CLOSED = 1,
  SAID = 2,
  JOINED = 3,   // let in by
  LEFT = 4,     //
  REMOVED = 5,  // by
  MADE_CO_CEO = 6,
  MADE_CEO = 7,
  STEPPED_DOWN = 8,  // the CEO, for another one
  MADE_MEMBER = 9,
  CHANGED = 10,
  NOTE = 16,
  LEVEL = 17,
  DADDY_WHALE = 19,
  MOMMY_WHALE = 20,
  WEEKLY_PRIZE = 21,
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

// A club as it stands in the players' file.
std::string textOf(const Club& club);
Club readClub(std::int64_t id, const std::string& text);

}  // namespace server
