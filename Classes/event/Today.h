#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "network/QtHttpClient.h"

// Of the contests, see rules/Week.h.
std::int64_t thisWeek();

// What the game offers changes by the clock, and a window may stay open for weeks: events begin and end, and
// midnight brings what the first login of a day does. A training that ends may bring a new level. The
// restaurant goes on meanwhile, and each open screen follows (IShowsOffers).
class Today : public QtHttpClient {
 public:
  Today();
  // Each frame, also during a visit.
  void process();
  // What the start has asked for is asked for anew, and what shows is drawn by it.
  void lookAgain();
  // The badges may have something new.
  void countAgain() { m_countsAgain = 0; }
  // A day has begun, and the answer brings its calendar.
  bool isDayAwaited() const { return m_isAsking && m_question == DAY; }

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  void followEvents();
  void followWeek();
  void followLevel();
  void followSeason();

  // What a new day has to ask for, one after the other; and what a new season has.
  enum Question { DAY, SEASON, QUESTS, BADGES, ACHIEVEMENTS };
  bool isDue() const;
  void ask();
  Request* question();
  void answered(const Request& answer);
  void seenAgain(const Request& answer);
  static void lookAtPopups();
  void dayBegins();
  static void seasonBegins();

  std::vector<int> m_events;     // that run, as the screens show them
  std::int64_t m_week;           // of the contests
  int m_level;                   // of the player
  std::optional<int> m_season;   // below 1 between two of them
  Question m_question = QUESTS;  // the start has asked for what comes before
  bool m_isAsking = false;
  bool m_looksAgain = false;
  bool m_isHomeOld = false;  // since a refusal during the visit
  double m_asksAgain = 0;    // not before, after an answer that was of no use
  double m_countsAgain;      // what others have written, asked and sent, at least once an hour
  int m_attended = 0;        // as the calendar showed it until then
};
