#include "server/requests/Clubs.h"

#include <algorithm>
#include <cctype>

#include "Classes/rules/Clubs.h"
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
#include "server/requests/Presents.h"
#include "server/requests/Upgrades.h"
#include "server/requests/Week.h"

namespace server {
namespace {

constexpr std::int64_t LONGEST_GREETING = 200;

[[noreturn]] void refuse(const char* korean, const char* english) {
  throw Refusal{NOT_POSSIBLE, {korean, english}};
}

// --- finding

std::string lowerCase(std::string text) {
  std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::tolower(letter); });
  return text;
}

bool isCalled(const Club& club, const std::string& part) {
  return lowerCase(club.name.korean).find(part) != part.npos ||
         lowerCase(club.name.english).find(part) != part.npos;
}

std::string rowOf(const Exchange& exchange, const Club& club) {
  const bool isKorean = exchange.request.isKorean();
  const Player ceo = seenBy(exchange, club.ceo().player);
  const std::pair<const char*, std::string> values[] = {
      {"frId", std::to_string(club.id)},
      {"name", isKorean ? club.name.korean : club.name.english},
      {"level", std::to_string(club.level)},
      {"exp", std::to_string(club.exp)},
      {"greeting", isKorean ? club.greeting.korean : club.greeting.english},
      {"iconBg", std::to_string(club.background)},
      {"icon", std::to_string(club.emblem)},
      {"chatLang", std::to_string(club.language)},
      {"joinType", std::to_string(club.isOpen)},
      {"minLevel", std::to_string(club.minLevel)},
      {"ceoId", std::to_string(ceo.id())},
      {"ceoNickname", ceo.text("nickName")},
      {"cnt", std::to_string(club.members.size())},
      {"maxCnt", std::to_string(club.room)},
      {"creDate", dateText(club.founded)},
  };
  std::string row;
  for (const auto& [name, value] : values) row += element(name, value);
  return row;
}

// By a part of the name. Without one, clubs that the player can join come first.
void findClubs(Exchange& exchange) {
  constexpr std::size_t most = 30;
  const std::string part = lowerCase(exchange.fields.text("search"));
  const std::int64_t level = exchange.player.number("level");
  moveNeighboursIn(exchange.game);
  std::vector<Club> clubs = exchange.game.store().clubs();
  std::erase_if(clubs, [&](const Club& club) { return !isCalled(club, part); });
  std::ranges::stable_sort(clubs, std::greater(), [&](const Club& club) {
    const bool hasRoom = std::ssize(club.members) < club.room;
    return std::tuple(hasRoom && level >= club.minLevel, club.isOpen, club.level);
  });
  std::string rows;
  for (std::size_t i = 0; i < std::min(clubs.size(), most); ++i)
    rows += "<frInfo>" + rowOf(exchange, *clubAt(exchange.game, clubs[i].id)) + "</frInfo>";
  exchange.answer.addList("frList", rows);
}

// By level, or by the best score in a mission that was completed lately.
void rankClubs(Exchange& exchange) {
  constexpr std::int64_t lately = 14 * 86400;
  constexpr std::size_t most = 50;
  const std::int64_t board = exchange.fields.amount("type");
  if (board > rules::CLUB_MISSIONS) refuseDamaged("type");
  moveNeighboursIn(exchange.game);
  const auto scoreOf = [&](const Club& club) {
    if (board == 0) return club.level * rules::expOfClubLevel(rules::HIGHEST_CLUB_LEVEL) + club.exp;
    std::int64_t best = 0;
    for (const MissionRun& run : club.missions)
      if (run.isOver && run.mission == board - 1 && run.ends > exchange.game.now() - lately)
        best = std::max(best, run.score());
    return best;
  };
  std::vector<std::pair<std::int64_t, Club>> places;
  for (const Club& known : exchange.game.store().clubs()) {
    const Club club = *clubAt(exchange.game, known.id);
    if (const std::int64_t score = scoreOf(club); score > 0) places.emplace_back(score, club);
  }
  std::ranges::stable_sort(places, std::greater(), &std::pair<std::int64_t, Club>::first);
  std::string rows;
  for (std::size_t i = 0; i < std::min(places.size(), most); ++i)
    rows += "<frInfo>" + rowOf(exchange, places[i].second) +
            element("score", std::to_string(places[i].first)) + element("rank", std::to_string(i + 1)) +
            "</frInfo>";
  exchange.answer.addList("frList", rows);
}

// --- founding

void checkPlayer(const Exchange& exchange) {
  if (exchange.player.number("level") < rules::CLUB_FROM_LEVEL ||
      Premises(exchange.player, 0).level(CLUBHOUSE, 0) == 0)
    refuse("먼저 프랜차이즈 상점을 수리하세요.", "Repair the franchise building first.");
  const std::optional<Club> club = exchange.game.store().clubOf(exchange.player.id());
  if (club && club->find(exchange.player.id()) != nullptr)
    refuse("이미 프랜차이즈에 가입되어 있습니다.", "You already belong to a franchise.");
}

std::string checkedName(Exchange& exchange) {
  const std::string name = exchange.fields.text("frName");
  checkClubText("frName", name, rules::LONGEST_CLUB_NAME);
  for (const Club& club : exchange.game.store().clubs())
    if (lowerCase(club.name.korean) == lowerCase(name) || lowerCase(club.name.english) == lowerCase(name))
      refuse("이미 사용중인 이름입니다.", "There already is a franchise of that name.");
  return name;
}

std::int64_t checkedNumber(const Fields& fields, const char* name, const rules::ClubRange& range) {
  const std::int64_t number = fields.amount(name);
  if (number < range.least || number > range.most || (number - range.least) % range.step != 0)
    refuseDamaged(name);
  return number;
}

// What an officer chooses, when the club is founded and later.
void choose(const Exchange& exchange, Club& club) {
  const Fields& fields = exchange.fields;
  const std::string greeting = fields.text("greeting");
  checkClubText("greeting", greeting, LONGEST_GREETING);
  // Who saves what stands there says nothing new, in either language.
  if (greeting != club.greeting.korean && greeting != club.greeting.english)
    club.greeting = {greeting, greeting};
  club.minLevel = checkedNumber(fields, "minLevel", rules::CLUB_MIN_LEVEL);
  club.room = checkedNumber(fields, "maxCnt", rules::CLUB_ROOM);
  club.background = checkedNumber(fields, "iconBg", {0, 35, 1});
  club.emblem = checkedNumber(fields, "icon", {0, 29, 1});
  club.isOpen = checkedNumber(fields, "joinType", {0, 1, 1}) == 1;
}

void withdrawApplication(Game& game, std::int64_t player) {
  std::optional<Club> club = game.store().clubOf(player);
  if (!club) return;
  ClubHouse(game, *club).decline(player);
  game.store().save(*club);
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
            .week = weekOf(now)};
  choose(exchange, club);
  withdrawApplication(exchange.game, player);
  exchange.game.store().save(club);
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
  const std::string name = checkedName(exchange);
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
  std::optional<Club> club = clubAt(exchange.game, exchange.fields.amount("frId"));
  if (!club) refuse("이 프랜차이즈는 이제 없습니다.", "This franchise isn't there any more.");
  if (exchange.player.number("level") < club->minLevel)
    refuse("매장 레벨이 부족합니다.", "Your shop level is too low for this franchise.");
  if (std::ssize(club->members) >= club->room)
    refuse("프랜차이즈에 자리가 없습니다.", "This franchise has no room for more members.");
  withdrawApplication(exchange.game, player);
  ClubHouse house(exchange.game, *club);
  house.decline(player);
  if (club->isOpen) {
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

// --- who is here

Text nameOf(Game& game, std::int64_t player) {
  const std::string name = game.store().value(player, "nickName");
  const std::string english = game.store().value(player, "nickName2");
  return {name, english.empty() ? name : english};
}

// Where neighbours are among themselves nobody reads it.
std::int64_t ClubHouse::tell(ClubEvent event, std::int64_t player, std::int64_t at, const Text& text) {
  if (std::ranges::all_of(m_club.members, &ClubMember::isNeighbour)) return 0;
  const ClubMember* member = m_club.find(player);
  return m_game.store().add(ClubLine{.club = m_club.id,
                                     .event = event,
                                     .player = player,
                                     .role = member == nullptr ? std::int64_t{MEMBER} : member->role,
                                     .at = at,
                                     .text = text});
}

void ClubHouse::admit(std::int64_t player, std::int64_t at, std::int64_t by) {
  decline(player);
  ClubMember& member = m_club.members.emplace_back(ClubMember{.player = player, .since = at});
  Store& store = m_game.store();
  if (!store.value(player, "neighbour").empty()) {
    member.level = std::stoll(store.value(player, "level"));
    member.bestScore = std::stoll(store.value(player, "bestScore"));
  }
  member.lastNote = m_club.notes.empty() ? 0 : m_club.notes.back().id;
  member.firstLine = tell(ClubEvent::JOINED, player, at, by == 0 ? Text{} : nameOf(m_game, by));
}

void ClubHouse::decline(std::int64_t applicant) {
  std::erase_if(m_club.applicants, [&](const ClubApplicant& one) { return one.player == applicant; });
}

void ClubHouse::drop(std::int64_t player) {
  std::erase_if(m_club.members, [&](const ClubMember& one) { return one.player == player; });
}

void ClubHouse::leave(std::int64_t player, std::int64_t at) {
  const bool isCeo = m_club.ceo().player == player;
  tell(ClubEvent::LEFT, player, at);
  drop(player);
  if (!isCeo || m_club.members.empty()) return;
  // Members stand in the order in which they came, and the first of the highest role is found.
  setRole(m_club.ceo().player, CEO, at);
}

void ClubHouse::remove(std::int64_t player, std::int64_t at, std::int64_t by) {
  tell(ClubEvent::REMOVED, player, at, nameOf(m_game, by));
  drop(player);
}

void ClubHouse::setRole(std::int64_t player, ClubRole role, std::int64_t at, std::int64_t by) {
  constexpr ClubEvent events[] = {ClubEvent::MADE_MEMBER, ClubEvent::MADE_CO_CEO, ClubEvent::MADE_CEO};
  ClubMember* former = role == CEO ? m_club.find(by) : nullptr;
  m_club.find(player)->role = role;
  tell(events[role], player, at, by == 0 ? Text{} : nameOf(m_game, by));
  if (former == nullptr) return;
  former->role = CO_CEO;
  tell(ClubEvent::STEPPED_DOWN, by, at);
}

void ClubHouse::present(int diamonds, const Text& message, Player* asker) {
  for (const ClubMember& member : m_club.members) {
    if (member.isNeighbour()) continue;
    const bool isAsker = asker != nullptr && asker->id() == member.player;
    Player other = isAsker ? Player() : m_game.store().load(member.player);
    server::present(isAsker ? *asker : other, m_game, {rules::DIAMOND, diamonds}, {.message = message});
    if (!isAsker) m_game.store().save(other);
  }
}

std::optional<Club> clubAt(Game& game, std::int64_t id) {
  std::optional<Club> club = game.store().club(id);
  if (club && ClubLife(game, *club).liveUntil(game.now())) game.store().save(*club);
  return club;
}

Club ownClub(Exchange& exchange, ClubRole least) {
  const std::int64_t player = exchange.player.id();
  std::optional<Club> club = exchange.game.store().clubOf(player);
  if (club) club = clubAt(exchange.game, club->id);
  const ClubMember* member = club ? club->find(player) : nullptr;
  if (member == nullptr) refuse("프랜차이즈 회원이 아닙니다.", "You don't belong to a franchise.");
  if (member->role < least) refuse("권한이 없습니다.", "Your role in the franchise doesn't allow this.");
  return *std::move(club);
}

void leaveClub(Game& game, std::int64_t player) {
  std::optional<Club> club = game.store().clubOf(player);
  if (!club) return;
  if (club->find(player) == nullptr) return withdrawApplication(game, player);
  ClubHouse(game, *club).leave(player, game.now());
  if (club->members.empty()) return game.store().removeClub(club->id);
  game.store().save(*club);
}

void hearLevel(Game& game, Club& club, std::int64_t player) {
  ClubMember* member = club.find(player);
  if (member == nullptr || member->clubLevel == club.level) return;
  member->clubLevel = club.level;
  game.store().save(club);
}

std::vector<std::pair<const char*, std::string>> tellClub(Exchange& exchange, Club& club,
                                                          std::int64_t player) {
  hearLevel(exchange.game, club, player);
  const bool isKorean = exchange.request.isKorean();
  const Player ceo = seenBy(exchange, club.ceo().player);
  return {
      {"frId", std::to_string(club.id)},
      {"frName", isKorean ? club.name.korean : club.name.english},
      {"frLevel", std::to_string(club.level)},
      {"frExp", std::to_string(club.exp)},
      {"frGreeting", isKorean ? club.greeting.korean : club.greeting.english},
      {"frIconBg", std::to_string(club.background)},
      {"frIcon", std::to_string(club.emblem)},
      {"frChatLang", std::to_string(club.language)},
      {"frJoinType", std::to_string(club.isOpen)},
      {"frMinLevel", std::to_string(club.minLevel)},
      {"frMaxCnt", std::to_string(club.room)},
      {"frCeoId", std::to_string(ceo.id())},
      {"frCeoNickname", ceo.text("nickName")},
      {"frAutoStart", std::to_string(club.startsMissions)},
      {"frAutoStart2", std::to_string(club.startsSales)},
  };
}

void tellClub(Exchange& exchange, Player& shown) {
  std::optional<Club> club = exchange.game.store().clubOf(shown.id());
  if (club) club = clubAt(exchange.game, club->id);
  if (!club) return;
  const ClubMember* member = club->find(shown.id());
  if (member == nullptr) return shown.set("frJoinRequest", 1);
  for (const auto& [name, value] : tellClub(exchange, *club, shown.id())) shown.set(name, value);
  shown.set("frCredate", dateText(club->founded));
  shown.set("frRole", member->role);
  shown.set("frFirstChatId", member->firstLine);
  shown.set("frLastChatId", member->lastLine);
  shown.set("frLastMailId", member->lastNote);
  shown.set("frJoinTime", member->since);
  shown.set("frCnt", std::ssize(club->members));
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

std::string tellPerson(const Exchange& exchange, std::int64_t player,
                       std::initializer_list<std::pair<const char*, std::int64_t>> more) {
  const Player person = seenBy(exchange, player);
  if (person.values().empty()) return "";
  std::string row =
      element("userId", std::to_string(player)) + element("nickname", person.text("nickName")) +
      valuesOf(person, "shopNumber level specialPoint likeCnt photo iconBg icon profile bestScore");
  for (const auto& [name, value] : more) row += element(name, std::to_string(value));
  return "<frUser>" + row + "</frUser>";
}

void checkClubText(const std::string& field, const std::string& text, std::int64_t longest) {
  const auto isControl = [](unsigned char byte) { return byte < ' ' && byte != '\n'; };
  const auto beginsCharacter = [](unsigned char byte) { return (byte & 0xC0) != 0x80; };
  if (text.empty() || std::ranges::any_of(text, isControl) ||
      std::ranges::count_if(text, beginsCharacter) > longest)
    refuseDamaged(field);
}

const Feature features::clubs = {
    .rows = ROWS,
    .values =
        "frId frName frLevel frExp frGreeting frIconBg frIcon frChatLang frJoinType frMinLevel frMaxCnt "
        "frCeoId frCeoNickname frCredate frRole frFirstChatId frLastChatId frLastMailId frJoinTime frCnt "
        "frJoinRequest frAutoStart frAutoStart2 frMissionNo frMissionId frMissionMemberCnt frMissionScore "
        "frMissionCreTime frMissionEndTime frInMission",
};

}  // namespace server
