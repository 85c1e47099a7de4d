/*
 * Carries a club's chat, in which members' words and the club's events are lines of one list. A
 * game asks again and again with the last line it knows and gets what is new, or an older page.
 * The same answer tells of waiting applicants and unread notes, and the request can store how far
 * the member has read. A player who is no longer in the club gets one made-up line about it
 * instead.
 */
#include <algorithm>
#include <limits>
#include <map>

#include "Classes/rules/Texts.h"
#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/Request.h"
#include "server/requests/ClubLife.h"
#include "server/requests/Clubs.h"
#include "server/requests/People.h"

// What members say, and what happens in the club.

namespace server {
namespace {

// The limit holds for each tab, so the first request can bring up to 60 lines.
constexpr std::int64_t LINES_ON_A_PAGE = 30;

void say(Exchange& exchange) {
  Club club = ownClub(exchange);
  const std::string text = exchange.fields.text("message");
  checkText("message", text, rules::CHAT_LINE);
  const std::int64_t player = exchange.player.id();
  // Said words are the same in both languages, unlike the club's own lines. The answer gives the
  // new line's number, or 0 when tell stores nothing.
  exchange.answer.add(
      "chatId",
      ClubHouse(exchange.game, club).tell(ClubEvent::SAID, player, exchange.game.now(), {text, text}));
  // ClubLife works on this copy of the club, so the club is saved after it has heard the words.
  ClubLife(exchange.game, club).hear(player, text);
  exchange.game.store().save(club);
}

// Their own lines, and for the CEO everybody's.
void deleteLine(Exchange& exchange) {
  const Club club = ownClub(exchange);
  Store& store = exchange.game.store();
  const std::optional<ClubLine> line = store.line(exchange.fields.amount("chatId"));
  // Line numbers aren't bound to a club, so the line's club is compared too. Events can't be
  // deleted, not even by the CEO.
  if (!line || line->club != club.id || line->event != ClubEvent::SAID)
    throw Refusal{NOT_POSSIBLE, {"글이 이제 없습니다.", "This line isn't there any more."}};
  if (line->player != exchange.player.id() && club.ceo().player != exchange.player.id())
    throw Refusal{NOT_POSSIBLE, {"권한이 없습니다.", "Your role in the franchise doesn't allow this."}};
  store.removeLine(line->id);
}

// What comes by itself is signed by the club.
void tellLines(Exchange& exchange, const Text& club, const std::vector<ClubLine>& lines) {
  const bool isKorean = exchange.request.isKorean();
  // Each player's name is looked up once, however many lines they have. Player 0 is entered
  // beforehand with the club's name, and so is never looked up.
  std::map<std::int64_t, Text> names{{0, club}};
  std::string rows;
  for (const ClubLine& line : lines) {
    const auto [name, isNew] = names.try_emplace(line.player);
    if (isNew) name->second = nameOf(exchange.game, line.player);
    rows += "<chat>" +
            elements({{"chatId", line.id},
                      {"frId", line.club},
                      {"userId", line.player},
                      {"nickname", isKorean ? name->second.korean : name->second.english},
                      {"role", line.role},
                      {"type", static_cast<int>(line.event)},
                      {"message", isKorean ? line.text.korean : line.text.english},
                      {"creTime", line.at}}) +
            "</chat>";
  }
  exchange.answer.addList("chatList", rows);
}

// The latest page of both tabs at first, then what is new in either, and older pages of the tab that asks.
std::vector<ClubLine> linesFor(const Exchange& exchange, const Club& club) {
  const Fields& fields = exchange.fields;
  Store& store = exchange.game.store();
  const std::int64_t id = fields.amount("chatId");
  // Without a known line the page ends at the newest one, since every number lies below the
  // maximum.
  const std::int64_t before = id == 0 ? std::numeric_limits<std::int64_t>::max() : id;
  std::vector<ClubLine> lines;
  // An older page belongs to one tab: chatType 0 asks for what members said, any other for the
  // events.
  if (fields.amount("recent") == 0) {
    lines = store.linesBefore(club.id, before, fields.amount("chatType") == 0, LINES_ON_A_PAGE);
  } else if (id != 0) {
    lines = store.linesAfter(club.id, id);
  } else {
    for (const bool isTalk : {false, true})
      for (ClubLine& line : store.linesBefore(club.id, before, isTalk, LINES_ON_A_PAGE))
        lines.push_back(std::move(line));
    // The two pages are each in their own order. Sorted together by number they run from the
    // newest line to the oldest.
    std::ranges::sort(lines, std::greater(), &ClubLine::id);
  }
  // Members don't see what was written before they joined. The member is certain to be found, as
  // ownClub has refused everybody else.
  const std::int64_t first = club.find(exchange.player.id())->firstLine;
  std::erase_if(lines, [&](const ClubLine& line) { return line.id < first; });
  return lines;
}

// Whose game still sees a club in which they aren't any more learns it from a line that tells so. The club
// itself, and its lines, may be gone by then.
bool tellRemoval(Exchange& exchange) {
  const std::int64_t club = exchange.fields.amount("frId");
  const std::int64_t player = exchange.player.id();
  const std::optional<Club> own = exchange.game.store().clubOf(player);
  // Being found for the club isn't enough, since applicants are found for it too. Only a member
  // goes on to the real chat.
  if (own && own->id == club && own->find(player) != nullptr) return false;
  tellLines(exchange, {},
            {{.id = exchange.fields.amount("chatId") + 1,
              .club = club,
              .event = ClubEvent::REMOVED,
              .player = player,
              .at = exchange.game.now(),
              .text = {}}});
  return true;
}

void listLines(Exchange& exchange) {
  // This has to come before ownClub, which would refuse the request of a former member.
  if (tellRemoval(exchange)) return;
  Club club = ownClub(exchange);
  // A reference into the club, so that the change to lastLine below is saved along with it.
  ClubMember& self = *club.find(exchange.player.id());
  const std::vector<ClubLine> lines = linesFor(exchange, club);
  // Plain members are told 0 however many wait.
  exchange.answer.add("requestCnt", self.role == MEMBER ? 0 : std::ssize(club.applicants));
  exchange.answer.add("mailCnt", std::ranges::count_if(club.notes, [&](const ClubNote& note) {
                        return note.id > self.lastNote;
                      }));
  tellLines(exchange, club.name, lines);
  const bool tellsLevel =
      std::ranges::any_of(lines, [](const ClubLine& line) { return line.event == ClubEvent::LEVEL; });
  // With chatId 0 the page holds old lines, in which a level reached long ago isn't news.
  if (tellsLevel && exchange.fields.amount("chatId") != 0)
    hearLevel(exchange.game, club, exchange.player.id());
  const std::int64_t read = exchange.fields.amount("lastChatId");
  if (exchange.fields.amount("save") == 0 || read <= self.lastLine) return;
  self.lastLine = read;
  exchange.game.store().save(club);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {802, Proof::Session, "say something in the club", "", "", "", say},
    {804, Proof::Session, "a club's chat", "", "", "", listLines},
    {7035, Proof::Session, "delete a line of the chat", "", "", "", deleteLine},
};

}  // namespace

const Feature features::clubChat = {.rows = ROWS};

}  // namespace server
