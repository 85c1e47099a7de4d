/*
 * Answers the requests by which players find, rank, found, change, join and leave clubs, and works
 * out what the game is told about a club. Founding, changing, renaming and joining work on a copy
 * of the club and save it at their end; a refusal is thrown, so it leaves that copy unsaved. A
 * player is tied to a club either as a member or as an applicant. Club::find knows only members,
 * and that is how checkPlayer and both forms of tellClub tell the two apart.
 */
#include "server/requests/Clubs.h"

#include <algorithm>
#include <cctype>

#include "Classes/rules/Clubs.h"
#include "Classes/rules/Emblems.h"
#include "Classes/rules/Texts.h"
#include "Classes/rules/Week.h"
#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Request.h"
#include "server/Values.h"
#include "server/requests/Calendar.h"
#include "server/requests/ClubLife.h"
#include "server/requests/Neighbours.h"
#include "server/requests/People.h"
#include "server/requests/Premises.h"

namespace server {
namespace {

// Throws and never returns, so the lines after a call can rely on what was checked, as join does
// when it uses the club that it has looked up.
[[noreturn]] void refuse(const char* korean, const char* english) {
  throw Refusal{NOT_POSSIBLE, {korean, english}};
}

// --- finding

std::string lowerCase(std::string text) {
  // Works byte by byte. The letter is taken as unsigned char because std::tolower is undefined for
  // most negative values, and bytes of Korean text can be negative as plain char.
  std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::tolower(letter); });
  return text;
}

// The part has to be in lower case already, since only the names are converted here. An empty part
// is found in every name, so a search without text keeps all clubs.
bool isCalled(const Club& club, const std::string& part) {
  return lowerCase(club.name.korean).find(part) != part.npos ||
         lowerCase(club.name.english).find(part) != part.npos;
}

std::string rowOf(const Exchange& exchange, const Club& club) {
  const bool isKorean = exchange.request.isKorean();
  const Player ceo = seenBy(exchange, club.ceo().player);
  return elements({
      {"frId", club.id},
      {"name", isKorean ? club.name.korean : club.name.english},
      {"level", club.level},
      {"exp", club.exp},
      {"greeting", isKorean ? club.greeting.korean : club.greeting.english},
      {"iconBg", club.background},
      {"icon", club.emblem},
      {"chatLang", club.language},
      {"joinType", club.isOpen},
      {"minLevel", club.minLevel},
      {"ceoId", ceo.id()},
      {"ceoNickname", ceo.text("nickName")},
      {"cnt", club.members.size()},
      {"maxCnt", club.room},
      {"creDate", dateText(club.founded)},
  });
}

// By a part of the name. Without one, clubs that the player can join come first.
void findClubs(Exchange& exchange) {
  constexpr std::size_t most = 30;
  const std::string part = lowerCase(exchange.fields.text("search"));
  const std::int64_t level = exchange.player.number("level");
  moveNeighboursIn(exchange.game);
  std::vector<Club> clubs = exchange.game.store().clubs();
  std::erase_if(clubs, [&](const Club& club) { return !isCalled(club, part); });
  // The tuples are compared from the left and the greater comes first: clubs with a free place and
  // a low enough level, then those that are open, then the higher level. If the player could join
  // both, an open club of level 3 stands before a closed one of level 9.
  std::ranges::stable_sort(clubs, std::greater(), [&](const Club& club) {
    const bool hasRoom = std::ssize(club.members) < club.room;
    return std::tuple(hasRoom && level >= club.minLevel, club.isOpen, club.level);
  });
  std::string rows;
  // Only the first 30 are looked up again, after the sort. One that clubAt doesn't find is left
  // out and not replaced, so the list can be shorter.
  for (std::size_t i = 0; i < std::min(clubs.size(), most); ++i)
    if (const std::optional<Club> club = clubAt(exchange.game, clubs[i].id))
      rows += "<frInfo>" + rowOf(exchange, *club) + "</frInfo>";
  exchange.answer.addList("frList", rows);
}

// By level, or by the best score in a mission that was completed lately.
void rankClubs(Exchange& exchange) {
  constexpr std::int64_t lately = 14 * 86400;
  constexpr std::size_t most = 50;
  const std::int64_t board = exchange.fields.amount("type");
  // 0 asks for the ranking by level and n for that of mission n - 1, so CLUB_MISSIONS itself is
  // still a valid board.
  if (board > rules::CLUB_MISSIONS) refuseDamaged("type");
  moveNeighboursIn(exchange.game);
  const auto scoreOf = [&](const Club& club) {
    // Level and exp become one number in which the level decides as long as exp stays below the
    // factor. If the factor were 1000, level 3 with 0 exp would give 3000 and level 2 with 999 exp
    // only 2999.
    if (board == 0) return club.level * rules::expOfClubLevel(rules::HIGHEST_CLUB_LEVEL) + club.exp;
    std::int64_t best = 0;
    // Runs that aren't over, or that ended 14 days ago or earlier, don't count. A club without any
    // other keeps 0 and gets no place.
    for (const MissionRun& run : club.missions)
      if (run.isOver && run.mission == board - 1 && run.ends > exchange.game.now() - lately)
        best = std::max(best, run.score());
    return best;
  };
  std::vector<std::pair<std::int64_t, Club>> places;
  for (const Club& known : exchange.game.store().clubs()) {
    const std::optional<Club> club = clubAt(exchange.game, known.id);
    const std::int64_t score = club ? scoreOf(*club) : 0;
    // A score above 0 also means that clubAt has found the club, so the optional can be read here.
    if (score > 0) places.emplace_back(score, *club);
  }
  std::ranges::stable_sort(places, std::greater(), &std::pair<std::int64_t, Club>::first);
  std::string rows;
  // The rank is the position in the list: clubs with equal scores get different ranks, in the
  // order in which the store gave them.
  for (std::size_t i = 0; i < std::min(places.size(), most); ++i)
    rows += "<frInfo>" + rowOf(exchange, places[i].second) +
            elements({{"score", places[i].first}, {"rank", i + 1}}) + "</frInfo>";
  exchange.answer.addList("frList", rows);
}

// --- founding

void checkPlayer(const Exchange& exchange) {
  if (exchange.player.number("level") < rules::CLUB_FROM_LEVEL ||
      Premises(exchange.player, 0).level(rules::UPGRADE_FRANCHISE_SHOP, 0) == 0)
    refuse("먼저 프랜차이즈 상점을 수리하세요.", "Repair the franchise building first.");
  // clubOf also finds a club where the player only waits. An applicant isn't among its members, so
  // they pass and may found or join another.
  const std::optional<Club> club = clubOf(exchange.game, exchange.player.id());
  if (club && club->find(exchange.player.id()) != nullptr)
    refuse("이미 프랜차이즈에 가입되어 있습니다.", "You already belong to a franchise.");
}

// Capitals make no other name, except for the club that has it already.
std::string checkedName(Exchange& exchange, std::int64_t owner = 0) {
  const std::string name = exchange.fields.text("frName");
  checkText("frName", name, rules::CLUB_NAME);
  // Both names of a club are compared because they can differ between the languages. The club that
  // renames itself is skipped, so it can change the capitals of its own name.
  for (const Club& club : exchange.game.store().clubs())
    if (club.id != owner &&
        (lowerCase(club.name.korean) == lowerCase(name) || lowerCase(club.name.english) == lowerCase(name)))
      refuse("이미 사용중인 이름입니다.", "There already is a franchise of that name.");
  return name;
}

// Allowed values lie whole steps above the least one: in a range from 10 to 50 with step 5, 15
// passes, while 12 leaves a remainder of 2 and is refused. The bounds are tested first, so the
// remainder is never taken of a negative number.
std::int64_t checkedNumber(const Fields& fields, const char* name, const rules::ClubRange& range) {
  const std::int64_t number = fields.amount(name);
  if (number < range.least || number > range.most || (number - range.least) % range.step != 0)
    refuseDamaged(name);
  return number;
}

// What an officer chooses, when the club is founded and later.
void choose(const Exchange& exchange, Club& club) {
  // Changes only the club that it is given; saving is left to the caller. A refusal halfway leaves
  // some fields changed already, so such a copy must not be saved.
  const Fields& fields = exchange.fields;
  const std::string greeting = fields.text("greeting");
  // Who saves what stands there says nothing new, in either language.
  if (greeting != club.greeting.korean && greeting != club.greeting.english) {
    checkText("greeting", greeting, rules::CLUB_GREETING);
    club.greeting = {greeting, greeting};
  }
  club.minLevel = checkedNumber(fields, "minLevel", rules::CLUB_MIN_LEVEL);
  club.room = checkedNumber(fields, "maxCnt", rules::CLUB_ROOM);
  // Shrinking a club can't put anybody out: with 20 members a room of 20 is accepted and one of 15
  // refused. Applicants don't count.
  if (club.room < std::ssize(club.members))
    refuse("회원 수보다 적게 정할 수 없습니다.", "The franchise has more members than that.");
  club.background = checkedNumber(fields, "iconBg", {0, rules::EMBLEM_BACKGROUNDS - 1, 1});
  club.emblem = checkedNumber(fields, "icon", {0, rules::EMBLEM_SIGNS - 1, 1});
  club.isOpen = checkedNumber(fields, "joinType", {0, 1, 1}) == 1;
}

void foundClub(Exchange& exchange) {
  checkPlayer(exchange);
  moveNeighboursIn(exchange.game);
  const std::string name = checkedName(exchange);
  const std::int64_t player = exchange.player.id();
  const std::int64_t now = exchange.game.now();
  Club club{.name = {name, name},
            .language = exchange.request.isKorean() ? 0 : 1,
            .founded = now,
            .livedUntil = now,
            .week = rules::weekOf(now)};
  // Comes before the player leaves another club's queue, so that a bad choice is refused first.
  choose(exchange, club);
  leaveClub(exchange.game, player);  // where the player has waited
  // The club is stored before its house tells of the founding. The second save adds the founder
  // and the number of that first line.
  exchange.game.store().save(club);
  // The reference points into club.members, so no member may be added or removed until firstLine
  // is set.
  ClubMember& founder = club.members.emplace_back(ClubMember{.player = player, .role = CEO, .since = now});
  founder.firstLine = ClubHouse(exchange.game, club).tell(ClubEvent::FOUNDED, player, now);
  exchange.game.store().save(club);
  exchange.answer.add("frId", club.id);
  exchange.answer.add("frFirstChatId", founder.firstLine);
}

void changeClub(Exchange& exchange) {
  Club club = ownClub(exchange, CO_CEO);
  choose(exchange, club);
  ClubHouse(exchange.game, club).tell(ClubEvent::CHANGED, exchange.player.id(), exchange.game.now());
  exchange.game.store().save(club);
}

void renameClub(Exchange& exchange) {
  Club club = ownClub(exchange, CEO);
  const std::string name = checkedName(exchange, club.id);
  // Paid only once the name is accepted. The new name then stands for both languages, even if they
  // differed before.
  exchange.player.pay("gold", rules::CLUB_RENAME_PRICE);
  club.name = {name, name};
  ClubHouse(exchange.game, club).tell(ClubEvent::CHANGED, exchange.player.id(), exchange.game.now());
  exchange.game.store().save(club);
}

// --- joining and leaving

void join(Exchange& exchange) {
  checkPlayer(exchange);
  const std::int64_t player = exchange.player.id();
  const std::int64_t now = exchange.game.now();
  // Has to come before clubAt. If the player has waited in this very club, a copy loaded earlier
  // would still hold the old application, and the save at the end would bring it back.
  leaveClub(exchange.game, player);  // where the player has waited, if nothing is refused
  std::optional<Club> club = clubAt(exchange.game, exchange.fields.amount("frId"));
  if (!club) refuse("이 프랜차이즈는 이제 없습니다.", "This franchise isn't there any more.");
  if (exchange.player.number("level") < club->minLevel)
    refuse("매장 레벨이 부족합니다.", "Your shop level is too low for this franchise.");
  if (std::ssize(club->members) >= club->room)
    refuse("프랜차이즈에 자리가 없습니다.", "This franchise has no room for more members.");
  ClubHouse house(exchange.game, *club);
  if (club->isOpen) {
    // admit has to come first: it makes the player a member, and the answer reads the first line
    // from that member's entry.
    house.admit(player, now);
    ClubLife(exchange.game, *club).welcome(player);
    exchange.answer.add("frFirstChatId", club->find(player)->firstLine);
  } else {
    club->applicants.push_back({player, now});
  }
  exchange.answer.add("frStatus", club->isOpen ? 1 : 0);
  exchange.game.store().save(*club);
}

void leave(Exchange& exchange) {
  // The returned club isn't used, the call stands here as a check. leaveClub finds its way by the
  // player's id.
  ownClub(exchange);
  leaveClub(exchange.game, exchange.player.id());
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {7011, Proof::Session, "find a club", "", "", "", findClubs},
    {7013, Proof::Session, "rankings of clubs", "", "", "", rankClubs},
    {7003, Proof::Session, "found a club", "", "", "", foundClub},
    {7002, Proof::Session, "change a club", "", "", "", changeClub},
    {7038, Proof::Session, "rename a club", "", "", "", renameClub},
    {7021, Proof::Session, "join a club", "", "", "", join},
    {7022, Proof::Session, "leave the club", "", "", "", leave},
};

}  // namespace

// Saves the whole club as it was passed, with whatever else the caller has changed in it, but only
// if the level is news to the member. For somebody who isn't a member nothing happens.
void hearLevel(Game& game, Club& club, std::int64_t player) {
  ClubMember* member = club.find(player);
  if (member == nullptr || member->clubLevel == club.level) return;
  member->clubLevel = club.level;
  game.store().save(club);
}

std::vector<Value> tellClub(Exchange& exchange, Club& club, std::int64_t player) {
  // Telling a club to a member also marks its level as heard. A member who knew level 4 of a club
  // that is now at level 5 is set to 5 and saved; the next call writes nothing.
  hearLevel(exchange.game, club, player);
  const bool isKorean = exchange.request.isKorean();
  const Player ceo = seenBy(exchange, club.ceo().player);
  return {
      {"frId", club.id},
      {"frName", isKorean ? club.name.korean : club.name.english},
      {"frLevel", club.level},
      {"frExp", club.exp},
      {"frGreeting", isKorean ? club.greeting.korean : club.greeting.english},
      {"frIconBg", club.background},
      {"frIcon", club.emblem},
      {"frChatLang", club.language},
      {"frJoinType", club.isOpen},
      {"frMinLevel", club.minLevel},
      {"frMaxCnt", club.room},
      {"frCeoId", ceo.id()},
      {"frCeoNickname", ceo.text("nickName")},
      {"frAutoStart", club.startsMissions},
      {"frAutoStart2", club.startsSales},
  };
}

void tellClub(Exchange& exchange, Player& shown) {
  std::optional<Club> club = clubOf(exchange.game, shown.id());
  if (!club) return;
  const ClubMember* member = club->find(shown.id());
  // An applicant hears only that the request is waiting, and none of the club's values.
  if (member == nullptr) return shown.set("frJoinRequest", 1);
  for (const auto& [name, value] : tellClub(exchange, *club, shown.id())) shown.set(name, value);
  shown.set("frCredate", dateText(club->founded));
  shown.set("frRole", member->role);
  shown.set("frFirstChatId", member->firstLine);
  shown.set("frLastChatId", member->lastLine);
  shown.set("frLastMailId", member->lastNote);
  shown.set("frJoinTime", member->since);
  shown.set("frCnt", std::ssize(club->members));
  // Only the last run is looked at. If it is over, or there was none, the mission's values aren't
  // set at all.
  if (club->missions.empty() || club->missions.back().isOver) return;
  const MissionRun& run = club->missions.back();
  shown.set("frMissionNo", run.mission);
  shown.set("frMissionId", run.id);
  shown.set("frMissionMemberCnt", std::ssize(run.scores));
  shown.set("frMissionScore", run.score());
  shown.set("frMissionCreTime", run.began);
  shown.set("frMissionEndTime", run.ends);
  shown.set("frInMission", run.find(shown.id()) != nullptr);
}

std::string tellPerson(const Exchange& exchange, std::int64_t player, const std::vector<Value>& more) {
  const Player person = seenBy(exchange, player);
  if (person.values().empty()) return "";
  return "<frUser>" + elements({{"userId", player}, {"nickname", person.text("nickName")}}) +
         valuesOf(person, "shopNumber level specialPoint likeCnt photo iconBg icon profile bestScore") +
         elements(more) + "</frUser>";
}

// The values are the same names that tellClub sets at a login, so a name that is added in one
// place belongs in the other too.
const Feature features::clubs = {
    .rows = ROWS,
    .values =
        "frId frName frLevel frExp frGreeting frIconBg frIcon frChatLang frJoinType frMinLevel frMaxCnt "
        "frCeoId frCeoNickname frCredate frRole frFirstChatId frLastChatId frLastMailId frJoinTime frCnt "
        "frJoinRequest frAutoStart frAutoStart2 frMissionNo frMissionId frMissionMemberCnt frMissionScore "
        "frMissionCreTime frMissionEndTime frInMission",
};

}  // namespace server
