/*
 * Keeps the guest books: it lists, writes, deletes and reports notes, and counts the new ones.
 * Notes come from two places, the store and the player's club; notesFor puts the club's among the
 * secret ones, addressed to the player, so that the same checks and rows fit both. The highest id
 * seen on a page is a value of the player, which listing raises; countNewNotes compares with the
 * ids that come in the request. Deleting removes a note from the store, but a club's note only
 * goes on the player's hidden list.
 */
#include "server/requests/Notes.h"

#include <algorithm>
#include <charconv>
#include <map>

#include "Classes/cipher/Base64.h"
#include "Classes/rules/Friends.h"
#include "Classes/rules/Texts.h"
#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/Request.h"
#include "server/Values.h"
#include "server/Words.h"
#include "server/requests/Neighbours.h"
#include "server/requests/People.h"

// Each player's guest book: public notes, secret ones, and who has liked the restaurant.

namespace server {
namespace {

// lastSeen names both the player's value that seen raises and the request's field that
// countNewNotes reads; newOnes names the count in the answer.
struct Page {
  int kind;
  const char* lastSeen;
  const char* newOnes;
};

constexpr Page PAGES[] = {
    {PUBLIC_NOTE, "lastPublicNoteId", "publicNoteCnt"},
    {SECRET_NOTE, "lastPrivateNoteId", "privateNoteCnt"},
    {LIKE_NOTE, "lastLikeId", "likeCnt"},
};

int pageOf(const Note& note) {
  return note.kind == CLUB_NOTE ? SECRET_NOTE : note.kind;
}

void seen(Player& owner, const Note& note) {
  // Relies on PAGES having a row for the page's kind; a new kind needs one there, or find has
  // nothing to point to.
  const char* last = std::ranges::find(PAGES, pageOf(note), &Page::kind)->lastSeen;
  // Turning back to older notes mustn't lower it: after 40, reading 25 leaves 40.
  owner.set(last, std::max(owner.number(last), note.id));
}

bool maySee(const Player& player, const Note& note) {
  return note.kind == PUBLIC_NOTE || note.from == player.id() || note.to == player.id();
}

bool mayDelete(const Player& player, const Note& note) {
  return note.to == player.id() || (note.from == player.id() && note.kind != LIKE_NOTE);
}

// --- those of the player's club, which stand among the secret ones

constexpr const char* HIDDEN = "hiddenNotes";  // deleted by the player, but the club still has them

std::vector<Note> clubNotesFor(Store& store, std::int64_t player) {
  const std::optional<Club> club = store.clubOf(player);
  const ClubMember* member = club ? club->find(player) : nullptr;
  if (member == nullptr) return {};
  const std::string hidden = store.value(player, HIDDEN);
  // The words are views into hidden, which therefore has to live as long as they do.
  const std::vector<std::string_view> ids = words(hidden);
  std::vector<Note> notes;
  for (const ClubNote& note : club->notes)
    if (note.at >= member->since && std::ranges::find(ids, std::to_string(note.id)) == ids.end())
      notes.push_back({note.id, CLUB_NOTE, note.author, player, note.at, note.text});
  return notes;
}

std::vector<Note> notesFor(Store& store, std::int64_t player, int kind) {
  std::vector<Note> notes = store.notesFor(player, kind);
  if (kind != SECRET_NOTE) return notes;
  for (Note& note : clubNotesFor(store, player)) notes.push_back(std::move(note));
  // listNotes takes the first that fit on its page, so the newest have to come first after the two
  // lists are joined.
  std::ranges::sort(notes, std::greater(), &Note::id);
  return notes;
}

// --- reading

std::string rowOf(const Exchange& exchange, const Note& note, const Player& writer) {
  constexpr std::int64_t minute = 60;
  const std::string& text = exchange.request.isKorean() ? note.text.korean : note.text.english;
  return element("userId", std::to_string(writer.id())) +
         valuesOf(writer, "nickName level photo iconBg icon profile") +
         element("noteId", std::to_string(note.id)) + element("message", text) +
         element("minute", std::to_string((exchange.game.now() - note.at) / minute)) +
         element("type", std::to_string(note.kind == CLUB_NOTE ? CLUB_NOTE : 0));
}

// Those before `lastNoteId`, or the latest ones. Their owner has seen them then.
void listNotes(Exchange& exchange) {
  const Fields& fields = exchange.fields;
  Player& player = exchange.player;
  // Comes before the notes are read, because neighbours may write some in this step.
  followNeighbours(exchange.game, player);
  const std::int64_t before = fields.amount("lastNoteId");
  std::string rows;
  int count = 0;
  for (const Note& note : notesFor(exchange.game.store(), fields.amount("receiverId"),
                                   static_cast<int>(fields.amount("type")))) {
    if (count == rules::NOTES_ON_A_PAGE) break;
    // A note that is skipped here or below doesn't count, so the page fills up with ones that can
    // be shown.
    if ((before != 0 && note.id >= before) || !maySee(player, note)) continue;
    const Player writer = seenBy(exchange, note.from);
    if (writer.values().empty()) continue;
    // Only reading one's own book marks notes as seen, not looking into somebody else's.
    if (note.to == player.id()) seen(player, note);
    rows += "<note>" + rowOf(exchange, note, writer) + "</note>";
    ++count;
  }
  exchange.answer.addList("noteList", rows);
}

// --- writing

void writeNote(Exchange& exchange) {
  const Fields& fields = exchange.fields;
  Player& player = exchange.player;
  const std::int64_t kind = fields.amount("type");
  if (kind != PUBLIC_NOTE && kind != SECRET_NOTE) refuseDamaged("type");
  const Player receiver = exchange.game.store().load(fields.amount("receiverId"));
  if (receiver.values().empty() || receiver.number("deletedAt") != 0) {
    refuseUnknownPlayer();
  }
  // Decoded first, so that the check applies to the text itself and not to its longer encoded
  // form.
  const std::string text = cipher::base64_decode(fields.text("message"));
  checkText("message", text, rules::NOTE);
  Note note{.kind = static_cast<int>(kind),
            .from = player.id(),
            .to = receiver.id(),
            .at = exchange.game.now(),
            .text = {text, text}};
  note.id = exchange.game.store().add(note);
  if (note.to == player.id()) seen(player, note);
  exchange.answer.add("noteId", note.id);
}

// --- deleting and reporting

// The club still has them, so they are only hidden from the player.
void hideClubNotes(Exchange& exchange, const std::vector<std::int64_t>& ids) {
  Player& player = exchange.player;
  std::string hidden = player.text(HIDDEN);
  // clubNotesFor leaves out what is hidden already, so no id gets in twice, and ids that belong to
  // no club note are ignored. With 12 hidden, deleting 12 and 15 gives "12 15".
  for (const Note& note : clubNotesFor(exchange.game.store(), player.id()))
    if (std::ranges::find(ids, note.id) != ids.end()) hidden += " " + std::to_string(note.id);
  if (hidden != player.text(HIDDEN)) player.set(HIDDEN, hidden);
}

// One that isn't there any more was deleted by the other side.
void deleteNotes(Exchange& exchange) {
  Store& store = exchange.game.store();
  std::string ids = exchange.fields.text("noteIds");
  std::ranges::replace(ids, ',', ' ');
  const std::vector<std::string_view> wanted = words(ids);
  if (std::ssize(wanted) > rules::NOTES_AT_ONCE) refuseDamaged("noteIds");
  std::vector<std::int64_t> others;
  for (const std::string_view word : wanted) {
    std::int64_t id = 0;
    std::from_chars(word.data(), word.data() + word.size(), id);
    const std::optional<Note> note = store.note(id);
    if (note && !mayDelete(exchange.player, *note)) {
      throw Refusal{NOT_POSSIBLE, {"삭제할 수 없는 글입니다.", "You can't delete this note."}};
    }
    // What the store doesn't have may be a club note, or gone already; hideClubNotes finds out.
    if (note)
      store.removeNote(id);
    else
      others.push_back(id);
  }
  if (!others.empty()) hideClubNotes(exchange, others);
}

void reportNote(Exchange& exchange) {
  Store& store = exchange.game.store();
  const std::optional<Note> note = store.note(exchange.fields.amount("noteId"));
  // Both cases get the same refusal, so it doesn't tell that a note exists which the player may
  // not see.
  if (!note || !maySee(exchange.player, *note)) {
    throw Refusal{NOT_POSSIBLE, {"글이 이제 없습니다.", "This note isn't there any more."}};
  }
  store.reportNote(note->id);
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {3020, Proof::Session, "a guest book", "", "", "", listNotes},
    {3002, Proof::Session, "write a note", "", "", "", writeNote},
    {3003, Proof::Session, "delete notes", "", "", "", deleteNotes},
    {3022, Proof::Session, "report a note", "", "", "", reportNote},
};

}  // namespace

void countNewNotes(Exchange& exchange, std::int64_t player) {
  Store& store = exchange.game.store();
  for (const Page& page : PAGES) {
    const std::int64_t last = exchange.fields.amount(page.lastSeen);
    // Counted by writer, so that seenBy is asked once for each of them and not for each note.
    std::map<std::int64_t, std::int64_t> writers = store.notesSince(last, player, page.kind);
    if (page.kind == SECRET_NOTE)
      for (const Note& note : clubNotesFor(store, player))
        if (note.id > last) ++writers[note.from];
    std::int64_t count = 0;
    // The player's own notes and those of writers they don't get to see are left out: with 2 from
    // a visible writer, 3 of their own and 1 from a hidden one, the count is 2.
    for (const auto& [writer, notes] : writers)
      if (writer != player && !seenBy(exchange, writer).values().empty()) count += notes;
    exchange.answer.add(page.newOnes, count);
  }
}

const Feature features::notes = {
    .rows = ROWS,
    .values = "lastPublicNoteId lastSocialNoteId lastPrivateNoteId lastLikeId",
};

}  // namespace server
