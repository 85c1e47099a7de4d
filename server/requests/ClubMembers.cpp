/*
 * Answers a player's game about the people in a club: who is a member, who waits, who has which
 * role, and how these change. A handler reads the fields of its request and finds the club through
 * clubAt, clubOf or ownClub, the last of which refuses askers whose role is too low. Admitting,
 * changing roles and removing go through ClubHouse on a local copy of the club, which has to be
 * saved afterwards or the change is lost. The table at the end ties the handlers to their opcodes.
 */
#include <algorithm>

#include "Classes/rules/Clubs.h"
#include "server/Answer.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/requests/Calendar.h"
#include "server/requests/Clubs.h"

// Who is in a club, who wants to be, and who decides.

namespace server {
namespace {

// Marked noreturn because subordinate goes on to use its pointer after this call, which mustn't
// happen with null.
[[noreturn]] void refuseTooLate() {
  throw Refusal{NOT_POSSIBLE, {"이제 회원이 아닙니다.", "This player isn't there any more."}};
}

// --- a club that somebody looks at

void showClub(Exchange& exchange) {
  std::optional<Club> club = clubAt(exchange.game, exchange.fields.amount("frId"));
  if (!club)
    throw Refusal{NOT_POSSIBLE, {"이 프랜차이즈는 이제 없습니다.", "This franchise isn't there any more."}};
  const std::int64_t player = exchange.player.id();
  // Null for a visitor. Anybody may look at a club, but a visitor is told 0 as their role, and
  // only officers learn how many are waiting.
  const ClubMember* self = club->find(player);
  for (const auto& [name, value] : tellClub(exchange, *club, player)) exchange.answer.add(name, value);
  exchange.answer.add("frCreDate", dateText(club->founded));
  exchange.answer.add("frRole", self == nullptr ? 0 : self->role);
  // 1 for a member, 0 for somebody who waits and -1 for anybody else.
  exchange.answer.add("frStatus", self != nullptr ? 1 : club->isWaiting(player) ? 0 : -1);
  exchange.answer.add("frRequestCnt",
                      self == nullptr || self->role == MEMBER ? 0 : std::ssize(club->applicants));

  std::vector<ClubMember> members = club->members;
  // The highest role comes first; within a role the order of the club's own list stays.
  std::ranges::stable_sort(members, std::greater(), &ClubMember::role);
  std::string rows;
  for (const ClubMember& member : members)
    rows += tellPerson(exchange, member.player,
                       {{"frId", club->id}, {"role", member.role}, {"creTime", member.since}});
  exchange.answer.addList("frUserList", rows);
}

// --- who wants to join

void listApplicants(Exchange& exchange) {
  std::string rows;
  // The loop binds directly to a member of the returned club, which keeps that club alive until
  // the last row.
  for (const ClubApplicant& one : ownClub(exchange, CO_CEO).applicants)
    rows += tellPerson(exchange, one.player, {});
  exchange.answer.addList("frUserList", rows);
}

void answerApplicant(Exchange& exchange) {
  Club club = ownClub(exchange, CO_CEO);
  const std::int64_t applicant = exchange.fields.amount("friendId");
  // Two officers can answer the same request; the second one finds nobody waiting.
  if (!club.isWaiting(applicant))
    throw Refusal{
        NOT_POSSIBLE,
        {"이미 처리되었거나 취소된 가입 요청입니다.", "This request was already answered or withdrawn."}};
  ClubHouse house(exchange.game, club);
  // Asked before the room is, so that declining also works in a full club. The refusal for want of
  // room comes before the save, so the applicant goes on waiting.
  if (exchange.fields.amount("confirm") == 0) {
    house.decline(applicant);
  } else if (std::ssize(club.members) >= club.room) {
    throw Refusal{NOT_POSSIBLE,
                  {"프랜차이즈에 자리가 없습니다.", "The franchise has no room for more members."}};
  } else {
    house.admit(applicant, exchange.game.now(), exchange.player.id());
  }
  exchange.game.store().save(club);
}

// The applicant's game asks whether somebody has let them in.
void checkAdmission(Exchange& exchange) {
  const std::int64_t player = exchange.player.id();
  std::optional<Club> club = clubOf(exchange.game, player);
  const ClubMember* self = club ? club->find(player) : nullptr;
  // clubOf also finds a club where the player still waits. They aren't among its members then and
  // get the same 0 as somebody without a club.
  if (self == nullptr) return exchange.answer.add("frId", 0);
  for (const auto& [name, value] : tellClub(exchange, *club, player)) exchange.answer.add(name, value);
  exchange.answer.add("frCreDate", dateText(club->founded));
  exchange.answer.add("frRole", self->role);
  exchange.answer.add("firstChatId", self->firstLine);
}

// --- roles

void tellRole(Exchange& exchange) {
  const Club club = ownClub(exchange);
  const ClubMember* member = club.find(exchange.fields.amount("friendId"));
  exchange.answer.add("role", member == nullptr ? -1 : member->role);
}

// Officers decide about members, the CEO about everybody else.
ClubMember& subordinate(const Exchange& exchange, Club& club) {
  ClubMember* member = club.find(exchange.fields.amount("friendId"));
  if (member == nullptr) refuseTooLate();
  // An equal role isn't enough, so officers can't decide about each other, nor anybody about
  // themselves.
  if (member->role >= club.find(exchange.player.id())->role)
    throw Refusal{NOT_POSSIBLE, {"권한이 없습니다.", "Your role in the franchise doesn't allow this."}};
  return *member;
}

// One step up, or down to a member. Whoever makes somebody CEO steps down. Another officer may have been
// quicker.
void changeRole(Exchange& exchange) {
  Club club = ownClub(exchange, CO_CEO);
  const ClubMember& member = subordinate(exchange, club);
  const std::int64_t role = exchange.fields.amount("promote");
  if (role > CEO) refuseDamaged("promote");
  // A MEMBER can become CO_CEO but not CEO in one go; a CO_CEO can become CEO or go back to
  // MEMBER. Asking for the role somebody already has is refused, which catches a second officer
  // sending the same promotion.
  if (role != member.role + 1 && (role != MEMBER || member.role == MEMBER))
    throw Refusal{NOT_POSSIBLE,
                  {"그동안 회원의 역할이 바뀌었습니다.", "This member has got another role meanwhile."}};
  ClubHouse(exchange.game, club)
      .setRole(member.player, static_cast<ClubRole>(role), exchange.game.now(), exchange.player.id());
  exchange.game.store().save(club);
}

void removeMember(Exchange& exchange) {
  Club club = ownClub(exchange, CO_CEO);
  // The number is copied because the reference from subordinate points into the list that remove
  // takes this member from.
  const std::int64_t member = subordinate(exchange, club).player;
  ClubHouse(exchange.game, club).remove(member, exchange.game.now(), exchange.player.id());
  exchange.game.store().save(club);
}

// --- the club's level

// The CEO pays for the experience that is missing; the club may have gained some since the price was shown.
// Only another level takes more.
void raiseClub(Exchange& exchange) {
  Club club = ownClub(exchange, CEO);
  if (club.level >= rules::HIGHEST_CLUB_LEVEL)
    throw Refusal{NOT_POSSIBLE, {"이미 최고 레벨입니다.", "The franchise has the highest level already."}};
  const std::int64_t shown = exchange.fields.amount("giftcard");
  if (shown < rules::giftCardsForClubLevel(static_cast<int>(club.level), static_cast<int>(club.exp)))
    throw Refusal{NOT_POSSIBLE,
                  {"그동안 프랜차이즈 레벨이 올랐습니다.", "The franchise has reached a level meanwhile."}};
  // Takes the price the player has seen, even if it has dropped since: shown 30 and now 25, it is
  // 30.
  exchange.player.pay("giftCard", shown);
  club.exp = 0;
  const std::string level = std::to_string(++club.level);
  ClubHouse(exchange.game, club)
      .tell(ClubEvent::LEVEL, exchange.player.id(), exchange.game.now(), {level, level});
  hearLevel(exchange.game, club, exchange.player.id());
}

constexpr Row ROWS[] = {
    // opcode, proof, name, earns, pays, keeps, also
    {7012, Proof::Session, "a club and its members", "", "", "", showClub},
    {7026, Proof::Session, "who wants to join", "", "", "", listApplicants},
    {7023, Proof::Session, "let somebody in", "", "", "", answerApplicant},
    {7027, Proof::Session, "whether the club has let the player in", "", "", "", checkAdmission},
    {7028, Proof::Session, "a member's role", "", "", "", tellRole},
    {7037, Proof::Session, "change a member's role", "", "", "", changeRole},
    {7049, Proof::Session, "raise the club's level", "", "", "", raiseClub},
    {7024, Proof::Session, "remove a member", "", "", "", removeMember},
};

}  // namespace

const Feature features::clubMembers = {.rows = ROWS};

}  // namespace server
