/*
 * Changes who belongs to a club and in which role, and writes a chat line about it. Chat lines are
 * stored at once, but changes to members stay in the club that the caller holds until the caller
 * saves it. The functions at the end load a club, bring it up to the present and, for leaving and
 * handing over, do the saving as well. As long as a club has members, one of them is to be its
 * CEO, so leaving and deleted accounts lead to an heir.
 */
#include "server/requests/ClubHouse.h"

#include <algorithm>

#include "Classes/rules/Recipes.h"
#include "server/Game.h"
#include "server/Refusal.h"
#include "server/Row.h"
#include "server/requests/ClubLife.h"
#include "server/requests/Premises.h"

namespace server {

// The Korean name is the one that counts: without it the account is taken for gone, while a
// missing English name is replaced by it.
Text nameOf(Game& game, std::int64_t player) {
  const std::string name = game.store().value(player, "nickName");
  // The chat still tells of accounts that are gone for good.
  if (name.empty()) return {"탈퇴한 매니저", "A former manager"};
  const std::string english = game.store().value(player, "nickName2");
  return {name, english.empty() ? name : english};
}

DishCounts recipesOf(Game& game, std::int64_t player) {
  Player::Values values;
  for (const char* name : {"decoInfo", "upgradeInfo"}) values.emplace(name, game.store().value(player, name));
  // A makeshift player with just the two values that Premises is asked about here, so that the
  // whole record needn't be loaded.
  const Premises kitchen(Player(player, std::move(values)), 0);
  DishCounts recipes{};
  for (int line = 0; line < SALES_DISHES; ++line)
    if (kitchen.hasItem("ov", line))
      recipes.at(line) =
          std::min(rules::recipesOfChef(static_cast<int>(kitchen.level(rules::UPGRADE_CHEF, line))),
                   rules::LEGEND_RECIPE);
  return recipes;
}

// Where neighbours are among themselves nobody reads it.
std::int64_t ClubHouse::tell(ClubEvent event, std::int64_t player, std::int64_t at, const Text& text) {
  // Nothing is stored then, and the 0 stands in for a line's number.
  if (std::ranges::all_of(m_club.members, &ClubMember::isNeighbour)) return 0;
  const ClubMember* member = m_club.find(player);
  // The role is the one held at this moment. Who isn't a member, or isn't one any more, is written
  // down as a plain member.
  return m_game.store().add(ClubLine{.club = m_club.id,
                                     .event = event,
                                     .player = player,
                                     .role = member == nullptr ? std::int64_t{MEMBER} : member->role,
                                     .at = at,
                                     .text = text});
}

void ClubHouse::admit(std::int64_t player, std::int64_t at, std::int64_t by) {
  // The application goes first, so that nobody is both an applicant and a member.
  decline(player);
  ClubMember& member = m_club.members.emplace_back(ClubMember{.player = player, .since = at});
  Store& store = m_game.store();
  // A neighbour's level, best score and recipes are copied into the club on joining. Both numbers
  // have to be stored, since stoll throws on an empty text.
  if (!store.value(player, "neighbour").empty()) {
    member.level = std::stoll(store.value(player, "level"));
    member.bestScore = std::stoll(store.value(player, "bestScore"));
    member.recipes = recipesOf(m_game, player);
  }
  // Notes from before the joining count as read, so the mail count starts at 0.
  member.lastNote = m_club.notes.empty() ? 0 : m_club.notes.back().id;
  // The line about the joining is the first that the new member sees. Without a line this is 0,
  // which hides nothing.
  member.firstLine = tell(ClubEvent::JOINED, player, at, by == 0 ? Text{} : nameOf(m_game, by));
  // Who was alone here when the account was deleted had nobody to hand over to.
  if (const std::int64_t ceo = m_club.ceo().player; isDeleted(ceo)) handOver(ceo, at);
}

void ClubHouse::decline(std::int64_t applicant) {
  std::erase_if(m_club.applicants, [&](const ClubApplicant& one) { return one.player == applicant; });
}

void ClubHouse::drop(std::int64_t player) {
  std::erase_if(m_club.members, [&](const ClubMember& one) { return one.player == player; });
}

bool ClubHouse::isDeleted(std::int64_t player) const {
  const std::string deleted = m_game.store().value(player, "deletedAt");
  return !deleted.empty() && deleted != "0";
}

// Members stand in the order in which they came, and the first of the highest role is found. Whose account is
// deleted comes last.
std::int64_t ClubHouse::heirOf(std::int64_t ceo) const {
  // Pairs compare their first part first, so an existing account outranks any role. A plain member
  // is chosen before a co-CEO whose account is deleted, and a co-CEO before a plain member if both
  // exist.
  const auto rankOf = [this](const ClubMember& one) { return std::pair(!isDeleted(one.player), one.role); };
  std::vector<ClubMember> others = m_club.members;
  std::erase_if(others, [ceo](const ClubMember& one) { return one.player == ceo; });
  return others.empty() ? 0 : std::ranges::max_element(others, {}, rankOf)->player;
}

void ClubHouse::leave(std::int64_t player, std::int64_t at) {
  // An applicant only withdraws: no line is written and no heir is needed.
  if (m_club.isWaiting(player)) return decline(player);
  // The heir is chosen while the CEO is still in the list, as ceo() is asked for. The line about
  // leaving also comes before the drop, to keep the role that was held.
  const std::int64_t heir = m_club.ceo().player == player ? heirOf(player) : 0;
  tell(ClubEvent::LEFT, player, at);
  drop(player);
  if (heir != 0) setRole(heir, CEO, at);
}

void ClubHouse::handOver(std::int64_t ceo, std::int64_t at) {
  if (const std::int64_t heir = heirOf(ceo); heir != 0) setRole(heir, CEO, at, ceo);
}

void ClubHouse::remove(std::int64_t player, std::int64_t at, std::int64_t by) {
  tell(ClubEvent::REMOVED, player, at, nameOf(m_game, by));
  drop(player);
}

void ClubHouse::setRole(std::int64_t player, ClubRole role, std::int64_t at, std::int64_t by) {
  // Indexed by the role, so the order has to match ClubRole: member, co-CEO, CEO.
  constexpr ClubEvent events[] = {ClubEvent::MADE_MEMBER, ClubEvent::MADE_CO_CEO, ClubEvent::MADE_CEO};
  // Only a handover of the top role has a former CEO to step down, and only if that one is still a
  // member. They become a co-CEO, which leaves the club with one CEO.
  ClubMember* former = role == CEO ? m_club.find(by) : nullptr;
  m_club.find(player)->role = role;
  tell(events[role], player, at, by == 0 ? Text{} : nameOf(m_game, by));
  if (former == nullptr) return;
  former->role = CO_CEO;
  tell(ClubEvent::STEPPED_DOWN, by, at);
}

void ClubHouse::present(int diamonds, const Text& message) {
  for (const ClubMember& member : m_club.members)
    if (!member.isNeighbour()) m_game.post(member.player, {rules::DIAMOND, diamonds}, message);
}

std::optional<Club> clubAt(Game& game, std::int64_t id) {
  std::optional<Club> club = game.store().club(id);
  // A club is brought up to the present whenever it is loaded here, and saved only if liveUntil
  // reports true.
  if (club && ClubLife(game, *club).liveUntil(game.now())) game.store().save(*club);
  return club;
}

std::optional<Club> clubOf(Game& game, std::int64_t player) {
  // This first club only serves for its number. clubAt loads it again and brings it up to date.
  const std::optional<Club> club = game.store().clubOf(player);
  return club ? clubAt(game, club->id) : std::nullopt;
}

// Gives a copy of the club to a member of at least the asked role, and refuses everybody else.
// Whoever changes the copy has to save it. An applicant isn't found among the members and is
// refused as well.
Club ownClub(Exchange& exchange, ClubRole least) {
  std::optional<Club> club = clubOf(exchange.game, exchange.player.id());
  const ClubMember* member = club ? club->find(exchange.player.id()) : nullptr;
  if (member == nullptr)
    throw Refusal{NOT_IN_CLUB, {"프랜차이즈 회원이 아닙니다.", "You don't belong to a franchise."}};
  if (member->role < least)
    throw Refusal{NOT_POSSIBLE, {"권한이 없습니다.", "Your role in the franchise doesn't allow this."}};
  return *std::move(club);
}

void leaveClub(Game& game, std::int64_t player) {
  std::optional<Club> club = clubOf(game, player);
  if (!club) return;
  ClubHouse(game, *club).leave(player, game.now());
  // When the last member leaves, the club is removed and not saved, or it would live on without a
  // CEO.
  if (club->members.empty()) return game.store().removeClub(club->id);
  game.store().save(*club);
}

void handOverClub(Game& game, std::int64_t player) {
  std::optional<Club> club = clubOf(game, player);
  // Only a CEO has something to hand over. Without an heir the club stays as it is, and admit
  // makes up for it when somebody joins.
  if (!club || club->ceo().player != player) return;
  ClubHouse(game, *club).handOver(player, game.now());
  game.store().save(*club);
}

}  // namespace server
