/*
 * Lets a club catch up with the clock when somebody looks at it. liveUntil asks nextEvent for the
 * earliest thing due, moves m_now to that moment, runs its handler and asks again, until nothing
 * is left up to the wanted time. Handlers work on m_club, speak through m_house and have to leave
 * a state in which their own event isn't due again. What neighbours choose is drawn with chance
 * from ids and moments kept in the club, so that asking twice gives the same. foundNeighboursClubs
 * uses the same loop to give new clubs a past.
 */
#include "server/requests/ClubLife.h"

#include <algorithm>
#include <limits>

#include "Classes/rules/Clubs.h"
#include "Classes/rules/Week.h"
#include "server/Catalogue.h"
#include "server/Game.h"
#include "server/Words.h"
#include "server/requests/Calendar.h"
#include "server/requests/Chance.h"

namespace server {
namespace {

constexpr std::int64_t NEVER = std::numeric_limits<std::int64_t>::max();
constexpr std::int64_t MINUTE = 60;
constexpr std::int64_t HOUR = 3600;
constexpr std::int64_t DAY = 86400;
constexpr std::int64_t SOON = 30 * MINUTE;  // so long before its end a mission is said to end
constexpr std::int64_t CHAT_IS_KEPT = 92 * DAY;
// Rankings are about what was completed lately.
constexpr std::int64_t RANKING_TIME = 14 * DAY;
constexpr std::size_t SALES_ARE_KEPT = 20;

// What a chance is about.
enum Question : int { BEGINS, STOPS, HOW_MUCH, WHEN, WHO, WHICH };

// When neighbours come to a player's new club, in hours.
constexpr std::int64_t GUESTS_COME[] = {5, 14, 26, 40, 56, 73, 90, 107, 124, 141, 158};

// How much of `all` a neighbour has done by then. They begin a while after the start and are done before the
// end.
std::int64_t doneBy(std::int64_t now, std::int64_t began, std::int64_t ends, std::int64_t all,
                    std::initializer_list<std::int64_t> about) {
  // A run of 14400 seconds has quarters of 3600. The neighbour begins in the first and stops in
  // the last, so `to` stays above `from` and the division below can't be by zero.
  const std::int64_t quarter = (ends - began) / 4;
  // Folds the list into one number, so that BEGINS and STOPS can be put beside it and give two
  // separate draws.
  const std::int64_t mixed = chance(NEVER, about);
  const std::int64_t from = began + chance(quarter, {mixed, BEGINS});
  const std::int64_t to = ends - 1 - chance(quarter, {mixed, STOPS});
  // With from 1000, to 11000 and 40 in all, this is 0 until 1000, 20 at 6000 and 40 from 11000 on.
  return all * (std::clamp(now, from, to) - from) / (to - from);
}

// From a third to all of it.
std::int64_t share(std::int64_t all, std::initializer_list<std::int64_t> about) {
  // Rounded up: for 10 the least is 4, and a draw from 0 to 6 makes it 4 to 10.
  const std::int64_t least = (all + 2) / 3;
  return least + chance(all - least + 1, about);
}

}  // namespace

// --- What comes next

bool ClubLife::isHeard() const {
  return !std::ranges::all_of(m_club.members, &ClubMember::isNeighbour);
}

void ClubLife::tell(ClubEvent event, std::int64_t player, const std::string& numbers) {
  m_house.tell(event, player, m_now, {numbers, numbers});
}

// Weighs what could come next and changes nothing. Of two events at the same moment the one
// considered first wins, so the order of the calls matters: the old sales mission has to be
// settled before a new one starts, because settleSales works on the last run in the list.
ClubLife::Event ClubLife::nextEvent() const {
  Event next{NEVER, nullptr};
  const auto consider = [&](std::int64_t at, void (ClubLife::*happen)()) {
    if (at < next.at) next = {at, happen};
  };
  // What is overdue happens now, so that m_now doesn't go backwards from event to event.
  const auto due = [&](std::int64_t at) { return std::max(at, m_now); };

  if (!m_club.missions.empty() && !m_club.missions.back().isOver) {
    const MissionRun& run = m_club.missions.back();
    // A run has two events, told apart by endsSoon: first the warning, then the end. One that is
    // shorter than SOON gets its warning at once.
    consider(run.endsSoon ? due(run.ends) : due(run.ends - SOON),
             run.endsSoon ? &ClubLife::endMission : &ClubLife::endMissionSoon);
  } else if (isLedByNeighbour()) {
    const std::int64_t last = m_club.missions.empty() ? m_club.founded : m_club.missions.back().ends;
    consider(due(last + HOUR), &ClubLife::startNextMission);
  }

  if (!m_club.sales.empty() && !m_club.sales.back().isOver) {
    const SalesRun& run = m_club.sales.back();
    consider(run.endsSoon ? due(run.ends) : due(run.ends - SOON),
             run.endsSoon ? &ClubLife::endSales : &ClubLife::endSalesSoon);
    // The next full hour since the beginning, strictly after now: 5400 seconds in, that is 7200.
    // If it could be now, countStars would come up again without end.
    if (isHeard()) consider(run.began + ((m_now - run.began) / HOUR + 1) * HOUR, &ClubLife::countStars);
  } else {
    if (!m_club.sales.empty() && isHeard()) {
      const SalesRun& run = m_club.sales.back();
      if (run.countsLateStars && run.stars() > run.starsTold) consider(m_now, &ClubLife::countStars);
      if (!run.isSettled) consider(due(nextSales()), &ClubLife::settleSales);
    }
    if (const std::int64_t at = nextSalesByItself(); at != 0) consider(due(at), &ClubLife::startNextSales);
  }

  for (const ClubReply& reply : m_club.replies) consider(due(reply.at), &ClubLife::answer);
  for (const ClubApplicant& applicant : m_club.applicants)
    consider(decisionAbout(applicant), &ClubLife::letIn);
  if (m_club.origin == 0 && isHeard() && m_club.guests < std::ssize(GUESTS_COME))
    consider(due(std::max(m_club.founded + GUESTS_COME[m_club.guests] * HOUR, m_club.nextGuest)),
             &ClubLife::comeAsGuest);
  if (isHeard()) consider(nextMorning(), &ClubLife::greet);
  return next;
}

// Each handler sees its own moment in m_now, so what happened yesterday is written down with
// yesterday's time. Nothing here saves the club; that is left to the caller.
bool ClubLife::liveUntil(std::int64_t until) {
  bool hasHappened = false;
  for (Event next = nextEvent(); next.at <= until; next = nextEvent()) {
    m_now = next.at;
    (this->*next.happen)();
    hasHappened = true;
  }
  // The next ClubLife for this club starts from livedUntil, so that nothing up to here happens
  // twice.
  m_now = m_club.livedUntil = until;
  if (hasHappened) m_game.store().removeLinesBefore(m_club.id, m_now - CHAT_IS_KEPT);
  if (!m_club.missions.empty()) countScores(m_club.missions.back());
  if (!m_club.sales.empty()) countSales(m_club.sales.back());
  return hasHappened;
}

// --- Missions

std::int64_t ClubLife::nextMission() const {
  return m_club.missions.empty() ? 0 : (m_club.missions.back().mission + 1) % rules::CLUB_MISSIONS;
}

void ClubLife::startMission(std::int64_t mission, std::int64_t seconds, std::int64_t player) {
  // A run leaves the list only when the same mission begins again and the old one ended more than
  // RANKING_TIME ago. New runs go to the back, where the other methods look for the current one.
  std::erase_if(m_club.missions, [&](const MissionRun& run) {
    return run.mission == mission && run.ends < m_now - RANKING_TIME;
  });
  MissionRun run{.id = ++m_club.runs, .mission = mission, .began = m_now, .ends = m_now + seconds};
  for (const ClubMember& member : m_club.members) run.scores.push_back({.player = member.player});
  const auto* duration = std::ranges::find(rules::MISSION_TIMES, seconds);
  tell(ClubEvent::MISSION_BEGAN, player,
       std::to_string(mission) + "," + std::to_string(run.id) + "," +
           std::to_string(duration - rules::MISSION_TIMES.begin() + 1) + "," +
           std::to_string(run.scores.size()));
  m_club.missions.push_back(std::move(run));
}

void ClubLife::startNextMission() {
  if (isLedByNeighbour()) m_club.startsMissions = true;
  startMission(nextMission(), rules::MISSION_TIMES.front(), 0);
}

void ClubLife::countScores(MissionRun& run) const {
  if (run.isOver) return;
  const auto members = static_cast<int>(run.scores.size());
  // An equal part of the last target: with 3000 and ten members it is 300, of which share makes
  // 100 to 300. FEWEST_COUNTED keeps the part from growing too large in a small club.
  const int all = rules::missionTargets(static_cast<int>(run.mission), members).back() /
                  std::max(members, rules::FEWEST_COUNTED);
  for (MissionScore& one : run.scores) {
    const ClubMember* member = m_club.find(one.player);
    if (member == nullptr || !member->isNeighbour()) continue;
    const std::initializer_list<std::int64_t> about = {m_club.id, run.id, one.player, HOW_MUCH};
    // Other missions grow bit by bit, but a grade comes all at once at a drawn moment. With a best
    // score of 2000 and a draw of 5 it is 90 percent, 1800.
    if (run.mission != rules::GRADE_SCORE) {
      one.score = doneBy(m_now, run.began, run.ends, share(all, about), about);
    } else if (m_now >= run.began + chance(run.ends - run.began, about)) {
      // One good test, not always the best of their life.
      one.score = member->bestScore * (85 + chance(16, about)) / 100;
    }
  }
}

void ClubLife::endMissionSoon() {
  m_club.missions.back().endsSoon = true;
  tell(ClubEvent::MISSION_ENDS_SOON);
}

void ClubLife::endMission() {
  MissionRun& run = m_club.missions.back();
  // Has to come before isOver is set, as countScores leaves a finished run alone.
  countScores(run);
  run.isOver = true;
  tell(ClubEvent::MISSION_ENDED);
  const int levels = run.levels();
  if (levels > 0)
    tell(ClubEvent::MISSION_RESULT, 0, std::to_string(run.score()) + "," + std::to_string(levels));

  std::vector<MissionScore> best = run.scores;
  std::ranges::stable_sort(best, std::greater(), &MissionScore::score);
  constexpr std::size_t named = 3;
  for (std::size_t i = 0; i < std::min(best.size(), named); ++i)
    if (best[i].score > 0) tell(ClubEvent::MEMBERS_SCORE, best[i].player, std::to_string(best[i].score));

  gainExp(2 * levels);
  if (run.scorers() == 0 && m_club.startsMissions) {
    m_club.startsMissions = false;
    tell(ClubEvent::MISSIONS_BY_SELF, 0, "0");
  }
  thankMembers(run);
  speakSoon(talk().topic("result"));
  // Has to stay last: startMission erases from the list and adds to it, after which `run` may
  // refer to nothing valid.
  if (m_club.startsMissions) startNextMission();
}

// Neighbours make an officer of whoever has helped them often enough.
void ClubLife::thankMembers(const MissionRun& run) {
  constexpr std::int64_t enough = 5;
  for (const MissionScore& one : run.scores) {
    ClubMember* member = one.score > 0 ? m_club.find(one.player) : nullptr;
    if (member == nullptr || member->isNeighbour()) continue;
    ++member->missions;
    if (member->missions >= enough && member->role == MEMBER && isLedByNeighbour())
      m_house.setRole(one.player, CO_CEO, m_now, m_club.ceo().player);
  }
}

// One gain can bring several levels. If a level takes 10 and the club has 8, a gain of 6 raises it
// and leaves 4. At the highest level experience just adds up.
void ClubLife::gainExp(std::int64_t exp) {
  m_club.exp += exp;
  while (m_club.level < rules::HIGHEST_CLUB_LEVEL &&
         m_club.exp >= rules::expOfClubLevel(static_cast<int>(m_club.level))) {
    m_club.exp -= rules::expOfClubLevel(static_cast<int>(m_club.level));
    ++m_club.level;
    tell(ClubEvent::LEVEL, 0, std::to_string(m_club.level));
  }
}

// --- Sales missions

std::int64_t ClubLife::nextSales() const {
  return m_club.sales.empty() ? m_club.founded : m_club.sales.back().ends + rules::SALES_MISSION_REST;
}

// A neighbour's delay of less than half a day is drawn with the id of the last run, so it stays
// the same however often it is asked for.
std::int64_t ClubLife::nextSalesByItself() const {
  if (std::ssize(m_club.members) < rules::MEMBERS_TO_SELL) return 0;
  // Neighbours start it by hand, when they think of it.
  if (isLedByNeighbour())
    return nextSales() +
           chance(DAY / 2, {m_club.id, m_club.sales.empty() ? 0 : m_club.sales.back().id, WHEN});
  // Under a player it goes on only if startsSales is set and somebody sold in the last run. The
  // moment itself still counts, since startNextSales is due when m_now equals nextSales().
  const bool goesOn = m_club.startsSales && !m_club.sales.empty() && m_club.sales.back().sellers() > 0;
  // Who lets it pass has to start the next one by hand.
  return goesOn && nextSales() >= m_now ? nextSales() : 0;
}

void ClubLife::startSales(std::int64_t seconds, std::int64_t player) {
  // These values are set in the order written, so runs is already raised when chooseDishes draws
  // with it, and each run has a draw of its own.
  SalesRun run{.id = ++m_club.runs, .began = m_now, .ends = m_now + seconds, .dishes = chooseDishes()};
  for (const ClubMember& member : m_club.members) run.scores.push_back({.player = member.player});
  m_club.sales.push_back(std::move(run));
  if (m_club.sales.size() > SALES_ARE_KEPT) m_club.sales.erase(m_club.sales.begin());
  tell(ClubEvent::SALES_BEGAN, player);
}

void ClubLife::startNextSales() {
  if (isLedByNeighbour()) m_club.startsSales = true;
  startSales(rules::SALES_MISSION_TIMES.front(), 0);
}

// Of each line one that more than half of the members can cook, or its first.
DishCounts ClubLife::chooseDishes() const {
  std::vector<DishCounts> known;
  for (const ClubMember& member : m_club.members)
    known.push_back(member.isNeighbour() ? member.recipes : recipesOf(m_game, member.player));
  DishCounts dishes{};
  for (int line = 0; line < SALES_DISHES; ++line) {
    const auto ofLine = [line](const DishCounts& recipes) { return recipes.at(line); };
    // If five members know 9, 7, 4, 2 and 0 recipes of a line, the one at index 2 knows 4. Three
    // of the five know at least that many, and the draw is 0 to 3. Where the middle is 0, it
    // counts as 1 and gives dish 0. The club needs at least one member, as at() throws on an empty
    // list.
    std::ranges::sort(known, std::greater(), ofLine);
    const std::int64_t most = std::max<std::int64_t>(ofLine(known.at(known.size() / 2)), 1);
    dishes.at(line) = chance(most, {m_club.id, m_club.runs, line, WHICH});
  }
  return dishes;
}

// A neighbour of level 50 sells 10,000, give or take a fifth.
void ClubLife::countSales(SalesRun& run) const {
  constexpr std::int64_t ofEachLevel = 200;
  if (run.isOver) return;
  for (SalesScore& one : run.scores) {
    const ClubMember* member = m_club.find(one.player);
    if (member == nullptr || !member->isNeighbour()) continue;
    for (int line = 0; line < SALES_DISHES; ++line) {
      const std::initializer_list<std::int64_t> about = {m_club.id, run.id, one.player, line, HOW_MUCH};
      // At level 50 a draw of 10 makes 90 percent: 9000, split evenly among the lines. Each line
      // has its own draw, so the sum varies less than a single line.
      const std::int64_t all = member->level * ofEachLevel * (80 + chance(41, about)) / 100 / SALES_DISHES;
      one.sold.at(line) = doneBy(m_now, run.began, run.ends, all, about);
    }
  }
}

// After the end it's time for the experience that late reports bring.
void ClubLife::countStars() {
  SalesRun& run = m_club.sales.back();
  countSales(run);
  const int stars = run.stars();
  if (stars <= run.starsTold) return;
  // Until the end stars are only told, because endSales brings the experience for them together.
  // After it only new ones count: 3 at the end and 5 now bring 2.
  if (run.isOver) gainExp(stars - run.starsTold);
  run.starsTold = stars;
  tell(ClubEvent::STARS, 0, std::to_string(stars));
}

void ClubLife::endSalesSoon() {
  m_club.sales.back().endsSoon = true;
  tell(ClubEvent::SALES_END_SOON);
}

void ClubLife::endSales() {
  SalesRun& run = m_club.sales.back();
  countSales(run);
  run.isOver = true;
  run.starsTold = run.stars();
  run.countsLateStars = true;
  tell(ClubEvent::SALES_ENDED, 0, std::to_string(run.starsTold));
  gainExp(run.starsTold);
}

// The next one can begin now.
void ClubLife::settleSales() {
  SalesRun& run = m_club.sales.back();
  run.isSettled = true;
  for (const SalesScore& one : run.scores) {
    // Scores with 0 gold are passed over. For the others the reward is reckoned again with the
    // present sales and stars: with 500 gold noted in the score and 800 due now, 300 is posted.
    if (one.gold == 0) continue;
    const rules::SalesReward whole = rules::salesReward(static_cast<int>(one.sum()), run.stars());
    const std::pair<rules::Good, std::int64_t> rest[] = {
        {rules::GOLD, whole.gold.sum() - one.gold},
        {rules::VIRORU, whole.viroru.sum() - one.viroru},
        {rules::DIAMOND, whole.diamonds.sum() - one.diamonds}};
    for (const auto& [good, count] : rest)
      if (count > 0)
        m_game.post(
            one.player, {good, static_cast<int>(count)},
            {"요리 판매 미션 보상의 나머지입니다.", "The rest of your reward for the sales mission."});
  }
}

// --- Neighbours talk

const ClubTalk& ClubLife::talk() {
  return m_talk ? *m_talk : m_talk.emplace(m_game);
}

// The same members and the same `about` give the same neighbour, which decisionAbout and letIn
// rely on. Null when nobody fits.
const ClubMember* ClubLife::neighbour(std::int64_t about, ClubRole least, std::int64_t except) const {
  std::vector<const ClubMember*> neighbours;
  for (const ClubMember& member : m_club.members)
    if (member.isNeighbour() && member.role >= least && member.player != except)
      neighbours.push_back(&member);
  if (neighbours.empty()) return nullptr;
  return neighbours.at(static_cast<std::size_t>(chance(std::ssize(neighbours), {m_club.id, about, WHO})));
}

void ClubLife::speakSoon(std::int64_t topic, std::int64_t to) {
  const ClubMember* speaker = isHeard() ? neighbour(m_now, MEMBER, to) : nullptr;
  if (speaker == nullptr || topic == ClubTalk::NOTHING) return;
  // The reply is only noted here, for 10 to 109 seconds later; answer says it when its time comes.
  // The speaker is never the one spoken to, so a neighbour who has just come doesn't welcome
  // themselves.
  m_club.replies.push_back({.at = m_now + 10 + chance(100, {m_club.id, m_now, WHEN}),
                            .player = speaker->player,
                            .topic = topic,
                            .to = to});
}

void ClubLife::hear(std::int64_t player, const std::string& said) {
  speakSoon(talk().answerTo(said), player);
}

void ClubLife::welcome(std::int64_t player) {
  speakSoon(talk().topic("welcome"), player);
}

void ClubLife::answer() {
  const auto next = std::ranges::min_element(m_club.replies, {}, &ClubReply::at);
  const ClubReply reply = *next;
  // Taken out before the checks below, so that a reply whose speaker has left doesn't come up
  // again and again. Hence the copy above.
  m_club.replies.erase(next);
  if (m_club.find(reply.player) == nullptr) return;
  if (!m_club.missions.empty()) countScores(m_club.missions.back());
  if (!m_club.sales.empty()) countSales(m_club.sales.back());
  if (const Text text = talk().say(reply, m_club); !text.english.empty())
    m_house.tell(ClubEvent::SAID, reply.player, m_now, text);
}

// Between seven and eleven.
std::int64_t ClubLife::nextMorning() const {
  // Today's time if it is still ahead, otherwise tomorrow's. The draw depends on the midnight, so
  // each day has one fixed time, and as it must be after m_now, greet isn't due twice in a
  // morning.
  for (std::int64_t midnight = lastMidnight(m_now);; midnight = nextMidnight(midnight)) {
    const std::int64_t at = midnight + 7 * HOUR + chance(4 * HOUR, {m_club.id, midnight, WHEN});
    if (at > m_now) return at;
  }
}

void ClubLife::greet() {
  speakSoon(talk().topic("morning"));
}

// --- Neighbours come, and let others in

std::int64_t ClubLife::decisionAbout(const ClubApplicant& applicant) const {
  // Without room or an officer among the neighbours the applicant waits with no time set.
  // Otherwise it takes 2 to just under 9 minutes, and if that has passed by the time there is
  // room, they are let in at once.
  if (std::ssize(m_club.members) >= m_club.room || neighbour(applicant.at, CO_CEO) == nullptr) return NEVER;
  return std::max(
      m_now, applicant.at + 2 * MINUTE + chance(7 * MINUTE, {m_club.id, applicant.player, applicant.at}));
}

void ClubLife::letIn() {
  const ClubApplicant next = *std::ranges::min_element(
      m_club.applicants, {}, [&](const ClubApplicant& one) { return decisionAbout(one); });
  // This isn't null: decisionAbout has found the same officer with the same moment, or the time
  // would have been NEVER.
  m_house.admit(next.player, m_now, neighbour(next.at, CO_CEO)->player);
  welcome(next.player);
}

// Whoever has no club, or else is left alone in one that all players have left.
std::vector<std::int64_t> ClubLife::possibleGuests() const {
  // Neighbours without a club come first. Only if none of them fits are members of clubs with
  // nobody but neighbours asked, and not those of a club with an origin.
  Store& store = m_game.store();
  std::vector<std::int64_t> guests = store.withoutClub("neighbour");
  const auto staysAway = [&](std::int64_t one) {
    // The store hasn't heard yet of those who have just come here.
    return m_club.find(one) != nullptr || m_club.isWaiting(one) ||
           std::stoll(store.value(one, "level")) < m_club.minLevel;
  };
  std::erase_if(guests, staysAway);
  if (!guests.empty()) return guests;
  for (const Club& club : store.clubsOnlyOf("neighbour"))
    if (club.origin == 0)
      for (const ClubMember& member : club.members) guests.push_back(member.player);
  std::erase_if(guests, staysAway);
  return guests;
}

void ClubLife::comeAsGuest() {
  const bool hasRoom = std::ssize(m_club.members) < m_club.room;
  const std::vector<std::int64_t> guests = hasRoom ? possibleGuests() : std::vector<std::int64_t>();
  // Puts the next try past the game's present in whole days: 2.5 days behind makes it 3 days
  // later. Otherwise the same event would be due again at once.
  if (guests.empty()) {
    // Nor would anybody come on the days until today: the store knows only who is free by now.
    m_club.nextGuest = m_now + (1 + std::max<std::int64_t>(m_game.now() - m_now, 0) / DAY) * DAY;
    return;
  }
  m_club.nextGuest = m_now + 3 * HOUR;
  // Raised before the draw, so each guest is drawn with another number and the next one waits for
  // the next entry of GUESTS_COME.
  ++m_club.guests;
  const std::int64_t guest =
      guests.at(static_cast<std::size_t>(chance(std::ssize(guests), {m_club.id, m_club.guests, WHO})));
  leaveClub(m_game, guest);
  if (m_club.isOpen) {
    m_house.admit(guest, m_now);
    welcome(guest);
  } else {
    m_club.applicants.push_back({guest, m_now});
  }
}

// --- The neighbours' clubs

void foundNeighboursClubs(Game& game) {
  constexpr std::int64_t past = 9 * DAY;
  Store& store = game.store();
  const std::vector<Club> known = store.clubs();
  const std::map<std::string, std::int64_t> neighbours = store.playersBy("neighbour");
  const pugi::xml_document& file = dataFile(game.settings(), "neighbours/clubs.xml");
  for (const pugi::xml_node line : file.child("clubs")) {
    const std::int64_t origin = line.attribute("id").as_llong();
    if (std::ranges::find(known, origin, &Club::origin) != known.end()) continue;
    // The club's life starts nine to ten days ago and is played through by liveUntil below. The
    // founding lies `days` further back, and nothing is played for that time.
    const std::int64_t began = game.now() - past - chance(DAY, {origin, BEGINS});
    Club club{.name = {line.attribute("name").value(), line.attribute("name2").value()},
              .greeting = {line.attribute("greeting").value(), line.attribute("greeting2").value()},
              .level = line.attribute("level").as_llong(1),
              .founded = began - line.attribute("days").as_llong() * DAY,
              .isOpen = line.attribute("open").as_bool(),
              .minLevel = line.attribute("minLevel").as_llong(),
              .room = line.attribute("room").as_llong(),
              .startsMissions = true,
              .startsSales = true,
              .livedUntil = began,
              .week = rules::weekOf(game.now()),
              .origin = origin};
    club.background = numberAt(line.attribute("emblem").value(), 0);
    club.emblem = numberAt(line.attribute("emblem").value(), 1);
    store.save(club);
    ClubHouse house(game, club);
    // Whoever is admitted is erased from this list, so a neighbour named twice still comes in
    // once.
    std::vector<std::int64_t> free = store.withoutClub("neighbour");
    for (const std::string_view id : words(line.attribute("members").value()))
      if (const auto one = neighbours.find(std::string(id));
          one != neighbours.end() && std::erase(free, one->second) > 0)
        house.admit(one->second, club.founded);
    if (club.members.empty()) {  // they haven't moved in, or are in other clubs
      store.removeClub(club.id);
      continue;
    }
    // Leaves one place for the CEO: 5 officers among 4 members become 3.
    const std::int64_t officers =
        std::min<std::int64_t>(line.attribute("officers").as_llong(), std::ssize(club.members) - 1);
    // Whoever stands first in the list leads. The roles have to be set before liveUntil, because
    // much of what happens there depends on who is CEO.
    for (std::int64_t i = 0; i <= officers; ++i) club.members.at(i).role = i == 0 ? CEO : CO_CEO;
    for (const pugi::xml_node note : line.children("note"))
      club.notes.push_back({.id = store.nextNote(),
                            .author = club.members.front().player,
                            .role = CEO,
                            .at = began,
                            .text = {note.attribute("text").value(), note.attribute("text2").value()}});
    ClubLife(game, club).liveUntil(game.now());
    store.save(club);
  }
}

}  // namespace server
