#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "server/Club.h"
#include "server/requests/ClubTalk.h"
#include "server/requests/Clubs.h"

namespace server {

class Game;

// What goes on in a club by itself: missions begin and end, neighbours take part in them, talk, come and let
// others in. It follows from the clock, so that nothing has to run meanwhile, and is the same however often
// somebody looks.
class ClubLife {
 public:
  ClubLife(Game& game, Club& club)
      : m_game(game), m_club(club), m_house(game, club), m_now(club.livedUntil) {}

  // Everything until then, in its order. Answers whether anything has happened that has to be saved; results
  // that only grow with the clock are reckoned anew each time.
  bool liveUntil(std::int64_t until);

  // --- What members do. The club has lived until now.
  void startMission(std::int64_t mission, std::int64_t seconds, std::int64_t player);
  void startSales(std::int64_t seconds, std::int64_t player);
  std::int64_t nextMission() const;  // its number
  std::int64_t nextSales() const;    // from when on there can be one
  // When a sales mission begins by itself; 0 when none does.
  std::int64_t nextSalesByItself() const;
  // A neighbour answers soon, if there is something to say.
  void hear(std::int64_t player, const std::string& said);
  void welcome(std::int64_t player);

 private:
  struct Event {
    std::int64_t at;
    void (ClubLife::*happen)();
  };
  Event nextEvent() const;

  void endMissionSoon();
  void endMission();
  void startNextMission();
  void endSalesSoon();
  void endSales();
  void settleSales();
  void startNextSales();
  void countStars();
  void answer();
  void greet();
  void letIn();
  void comeAsGuest();
  std::vector<std::int64_t> possibleGuests() const;

  bool isHeard() const;  // by a player's game
  bool isLedByNeighbour() const { return m_club.ceo().isNeighbour(); }
  std::int64_t nextMorning() const;
  std::int64_t decisionAbout(const ClubApplicant& applicant) const;
  // Any of them, but not that one.
  const ClubMember* neighbour(std::int64_t about, ClubRole least = MEMBER, std::int64_t except = 0) const;
  void speakSoon(std::int64_t topic, std::int64_t to = 0);
  void thankMembers(const MissionRun& run);
  void gainExp(std::int64_t exp);
  void tell(ClubEvent event, std::int64_t player = 0, const std::string& numbers = "");
  void countScores(MissionRun& run) const;
  void countSales(SalesRun& run) const;
  DishCounts chooseDishes() const;

  const ClubTalk& talk();

  Game& m_game;
  std::optional<ClubTalk> m_talk;  // who says nothing doesn't need it
  Club& m_club;
  ClubHouse m_house;
  std::int64_t m_now;
};

// A neighbours' club is founded as its line in neighbours/clubs.xml says, and has a past.
void foundNeighboursClubs(Game& game);

}  // namespace server
