/*
 * Lists, writes, changes and deletes the notes that are stored within a club. They stand oldest
 * first: new ones are added at the back, pages are read from the back, and what is too old is cut
 * off at the front. Each member also carries the id of the last note they have seen, which listing
 * and writing move on. A change lasts only through the save of the whole club.
 */
#include <algorithm>

#include "Classes/rules/Texts.h"
#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/Request.h"
#include "server/requests/Clubs.h"
#include "server/requests/People.h"

// The notice board of a club. Officers write, everybody reads.

namespace server {
namespace {

constexpr std::size_t NOTES_ON_A_PAGE = 25;
// The newest ones. Whoever asks for anything of a club waits until all of it was read.
constexpr std::ptrdiff_t NOTES_ARE_KEPT = 100;

// The reference points into club.notes and is good only until notes are added or removed.
ClubNote& noteOf(Exchange& exchange, Club& club) {
  const auto found = std::ranges::find(club.notes, exchange.fields.amount("mailId"), &ClubNote::id);
  if (found == club.notes.end())
    throw Refusal{NOT_POSSIBLE, {"공지사항이 이제 없습니다.", "This note isn't there any more."}};
  return *found;
}

void checkAuthor(const Exchange& exchange, const ClubNote& note) {
  if (note.author != exchange.player.id())
    throw Refusal{NOT_POSSIBLE, {"다른 회원의 공지사항입니다.", "Somebody else has written this note."}};
}

// Those before `firstMailId`, or the latest ones, which the player has seen then.
void listNotes(Exchange& exchange) {
  constexpr std::int64_t minute = 60;
  Club club = ownClub(exchange);
  const std::int64_t before = exchange.fields.amount("firstMailId");
  const bool isKorean = exchange.request.isKorean();
  std::string rows;
  std::size_t count = 0;
  for (auto note = club.notes.rbegin(); note != club.notes.rend() && count < NOTES_ON_A_PAGE; ++note) {
    // Skipped notes don't count towards the page. With ids 1 to 60 the first page has 60 to 36,
    // and asking for those before 36 gives 35 to 11.
    if (before != 0 && note->id >= before) continue;
    const Text author = nameOf(exchange.game, note->author);
    rows += "<mail>" +
            elements({{"mailId", note->id},
                      {"userId", note->author},
                      {"role", note->role},
                      {"nickname", isKorean ? author.korean : author.english},
                      {"message", isKorean ? note->text.korean : note->text.english},
                      {"minute", (exchange.game.now() - note->at) / minute}}) +
            "</mail>";
    ++count;
  }
  exchange.answer.addList("mailList", rows);
  // Without notes there is no back() to take an id from, and nothing to save.
  if (club.notes.empty()) return;
  // The newest id is remembered whichever page was asked for.
  club.find(exchange.player.id())->lastNote = club.notes.back().id;
  exchange.game.store().save(club);
}

// A new one, or other words for one's own.
void writeNote(Exchange& exchange) {
  Club club = ownClub(exchange, CO_CEO);
  const std::string text = exchange.fields.text("message");
  checkText("message", text, rules::CLUB_NOTE);
  // An id of 0 asks for a new note. Changing one keeps its id, author, time and place in the list,
  // and the members aren't told again.
  if (exchange.fields.amount("mailId") != 0) {
    ClubNote& note = noteOf(exchange, club);
    checkAuthor(exchange, note);
    note.text = {text, text};
  } else {
    const std::int64_t player = exchange.player.id();
    const std::int64_t now = exchange.game.now();
    ClubMember* author = club.find(player);
    // The new id also becomes the author's last seen note, so their own words don't count as
    // unread.
    author->lastNote = exchange.game.store().nextNote();
    club.notes.push_back({author->lastNote, player, author->role, now, {text, text}});
    // With 101 notes this is 1 and the first one goes. Up to 100 it would be negative or 0, and
    // max makes it 0, so that the range to erase is empty.
    const std::ptrdiff_t oldest = std::max<std::ptrdiff_t>(std::ssize(club.notes) - NOTES_ARE_KEPT, 0);
    club.notes.erase(club.notes.begin(), club.notes.begin() + oldest);
    ClubHouse(exchange.game, club).tell(ClubEvent::NOTE, player, now);
  }
  exchange.game.store().save(club);
}

// The CEO may delete everybody's.
void deleteNote(Exchange& exchange) {
  Club club = ownClub(exchange, CO_CEO);
  const ClubNote& note = noteOf(exchange, club);
  if (club.ceo().player != exchange.player.id()) checkAuthor(exchange, note);
  // The id is copied into the lambda because note refers to an element of the list, and erase_if
  // moves the elements while it is still comparing.
  std::erase_if(club.notes, [id = note.id](const ClubNote& one) { return one.id == id; });
  exchange.game.store().save(club);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {7030, Proof::Session, "a club's notes", "", "", "", listNotes},
    {7029, Proof::Session, "write a club's note", "", "", "", writeNote},
    {7036, Proof::Session, "delete a club's note", "", "", "", deleteNote},
};

}  // namespace

const Feature features::clubNotes = {.rows = ROWS};

}  // namespace server
