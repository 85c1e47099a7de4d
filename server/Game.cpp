/*
 * Answers one request at a time. Game::answer finds the request's row, follows the clock, closes a
 * week that has ended, and then has grant carry the request out inside a transaction. What is
 * thrown on the way ends the request and becomes an answer with an error. Gifts for players are
 * gathered in m_posted and delivered before the commit, so they are stored together with what
 * caused them. m_failed gathers parts that went wrong without stopping the request; both lists are
 * emptied for each new one.
 */
#include "server/Game.h"

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <map>
#include <utility>

#include "Classes/cipher/Base64.h"
#include "Classes/cipher/Signature.h"
#include "Classes/rules/Week.h"
#include "server/Answer.h"
#include "server/Catalogue.h"
#include "server/Features.h"
#include "server/Fields.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/Request.h"
#include "server/Row.h"
#include "server/Words.h"
#include "server/requests/Absence.h"
#include "server/requests/Accounts.h"
#include "server/requests/ClubMissions.h"
#include "server/requests/ClubWeek.h"
#include "server/requests/Contests.h"
#include "server/requests/Decoration.h"
#include "server/requests/Dishes.h"
#include "server/requests/Earnings.h"
#include "server/requests/Layouts.h"
#include "server/requests/Presents.h"
#include "server/requests/Season.h"
#include "server/requests/Truck.h"
#include "server/requests/Tutorial.h"

namespace server {
namespace {

GameSettings withReadableFiles(GameSettings settings) {
  if (!settings.files) readDataFiles(settings);
  return settings;
}

// Columns and rows together, as a restaurant's size is known.
std::string sidesOf(const pugi::xml_document& layout) {
  const pugi::xml_node floor = layout.document_element();
  // With h="10" and v="8" this is "18". An attribute that is missing counts as 0.
  return std::to_string(floor.attribute("h").as_int() + floor.attribute("v").as_int());
}

// player.xml holds the plain values; every other file is the state text of its name.
Player::Values readStarter(const std::string& folder, const std::string& floor) {
  Player::Values values;
  for (const auto& file : std::filesystem::directory_iterator(folder + "/" + floor)) {
    if (file.path().extension() != ".xml") continue;
    const pugi::xml_document document = loadFile(folder, floor + "/" + file.path().filename().string());
    const std::string name = file.path().stem().string();
    if (name != "player") {
      values[name] = encodeState(document);
      // Files come in no fixed order. This assignment replaces what player.xml may have given, and
      // the emplace below leaves it alone, so the size comes from the layout either way.
      if (name == "decoInfo") values["sizeIndex"] = sidesOf(document);
      continue;
    }
    for (const pugi::xml_node value : document.document_element())
      values.emplace(value.name(), value.child_value());
  }
  return values;
}

// Calls `use` with name and value of each entry of a row's column.
template <class Use>
void eachEntry(std::string_view column, Use use) {
  for (const std::string_view entry : words(column)) {
    // "gold=5" gives "gold" and "5"; an entry without = gives its name and an empty text.
    const std::size_t equals = entry.find('=');
    use(entry.substr(0, equals), equals == entry.npos ? "" : entry.substr(equals + 1));
  }
}

std::int64_t toNumber(std::string_view digits) {
  // Stays 0 when the entry has no amount.
  std::int64_t number = 0;
  std::from_chars(digits.data(), digits.data() + digits.size(), number);
  return number;
}

void earn(Player& player, const Amounts& amounts) {
  eachEntry(amounts.text(), [&](std::string_view balance, std::string_view amount) {
    player.earn(balance, toNumber(amount));
  });
}

void pay(Player& player, const Amounts& amounts) {
  eachEntry(amounts.text(), [&](std::string_view balance, std::string_view amount) {
    player.pay(balance, toNumber(amount));
  });
}

// An entry names what is kept, and after = the field it comes from if that has another name. An @
// in front means the floor that the request speaks of: with floor 1, "@foodStorageInfo" goes from
// the field foodStorageInfo to cafe.foodStorageInfo.
void keep(Player& player, const Wishes& wishes, const Fields& fields) {
  eachEntry(wishes.text(), [&](std::string_view entry, std::string_view field) {
    const bool ofFloor = entry.starts_with('@');
    std::string name(entry.substr(ofFloor ? 1 : 0));
    // Settled before "cafe." is put in front, since the field in the request has no such prefix.
    const std::string source = field.empty() ? name : std::string(field);
    if (ofFloor && fields.number("floor") == 1) name.insert(0, "cafe.");
    // The end of the name decides how a value is kept. Plain values are left as they were when the
    // request doesn't send them.
    if (name.ends_with("Info")) {
      replaceState(player, name, fields.text(source));
    } else if (name.ends_with("tutorial")) {
      raiseStep(player, name, fields.number(source));
    } else if (fields.has(source)) {
      constexpr std::size_t longest = 1000;  // far above what any has
      if (fields.text(source).size() > longest) refuseDamaged(source);
      player.set(name, fields.text(source));
    }
  });
}

void checkSession(const Player& player, const Fields& fields) {
  if (player.values().empty() || player.number("deletedAt") != 0) {
    throw Refusal{UNKNOWN_ACCOUNT, {"존재하지 않는 계정입니다.", "There is no such account."}};
  }
  const std::string& session = player.text("sessionId");
  // A missing field reads as an empty text, so without the first test a request without a session
  // would match an account that has none.
  if (session.empty() || fields.text("sessionId") != session) {
    throw Refusal{SIGNED_IN_ELSEWHERE,
                  {"다른 기기에서 로그인되었습니다.", "The account was signed in on another device."}};
  }
}

[[noreturn]] void refuseTampered() {
  throw Refusal{TAMPERED, {"사용자 정보에 오류가 있습니다.", "User data was corrupted."}};
}

// Numbers that went missing on the way leave a gap, which is fine; one that comes again is no new request.
void count(Player& player, const Fields& fields) {
  const std::int64_t number = fields.amount("updateCnt");
  // After 7, a 9 is taken, and an 8 that comes later is refused. The new number is saved with the
  // player at the end of grant, so a refused request doesn't use it up.
  if (number <= player.number("updateCnt")) {
    throw Refusal{REPEATED, {"이미 처리된 요청입니다.", "This request has already been carried out."}};
  }
  player.set("updateCnt", number);
}

}  // namespace

Game::Game(GameSettings settings)
    : m_settings(withReadableFiles(std::move(settings))),
      m_starter(readStarter(m_settings.folder, "starter")),
      m_cafeStarter(readStarter(m_settings.folder, "starter/cafe")),
      m_store(m_settings.data, Store::AS_ONLY_SERVER),
      m_time({.firstCame = static_cast<double>(m_store.lowest("neighboursSince")),
              .heard = static_cast<double>(
                  std::max(m_store.highest("heardAt"), rules::startOfWeek(m_store.week()))),
              .daysAhead = m_store.daysAhead()}) {}

void Game::readClock() {
  const double clock = m_settings.clock();
  m_time.follow(clock, m_settings.uptime ? m_settings.uptime() : clock);
  // Written before the request's transaction opens, so it stays even if the request is refused.
  // Comparing first saves a write for each request.
  if (m_time.daysAhead() != m_store.daysAhead()) m_store.setDaysAhead(m_time.daysAhead());
}

Game::Reply Game::answer(const Request& request, std::optional<int> refusal) {
  const Row* row = findRow(request.opcode());
  std::string note = row == nullptr ? "unknown" : std::string(row->name);
  Answer answer;
  // Ends the request with an error in the player's language. The last value of the Reply is set
  // for server errors and for parts that failed, not for ordinary refusals.
  const auto refuse = [&](const Refusal& reason) {
    answer.add("errMsg", request.isKorean() ? reason.text.korean : reason.text.english);
    note += ": refused with " + std::to_string(reason.result);
    return Reply{answer.document(request.opcode(), reason.result), note + m_failed,
                 reason.result == SERVER_ERROR || !m_failed.empty()};
  };
  m_failed.clear();
  try {
    readClock();
    // Comes before the week and the transaction, so a refusal for a test changes nothing but the
    // clock.
    if (refusal)
      throw Refusal{static_cast<Result>(*refusal), {"시험을 위해 거절했습니다.", "Refused for a test."}};
    if (row == nullptr) {
      const std::string number = std::to_string(request.opcode());
      throw Refusal{
          UNKNOWN_REQUEST,
          {"서버가 모르는 요청입니다. (" + number + ")", "The server doesn't know request " + number + "."}};
    }
    m_posted.clear();  // what was refused has posted nothing
    followWeek();
    Store::Transaction transaction(m_store);
    grant(*row, request, answer);
    // Has to follow grant: the request's player may get a gift, too, and saving that player
    // afterwards would overwrite it.
    deliver();
    transaction.commit();
  } catch (const Refusal& reason) {
    if (reason.result == SERVER_ERROR) note += ", " + reason.text.english;  // which field was wrong
    return refuse(reason);
  } catch (const StoreError& error) {
    note += std::string(", ") + error.what();
    return refuse({SERVER_ERROR, error.text()});
  } catch (const std::exception& error) {
    // The player learns that nothing was saved, the log why.
    note += std::string(", ") + error.what();
    return refuse({SERVER_ERROR, {"서버 오류입니다.", "Server Error"}});
  }
  return {answer.document(request.opcode(), SUCCESS), note + m_failed, !m_failed.empty()};
}

// By itself: what is refused afterwards doesn't bring the old week back.
void Game::followWeek() {
  const std::int64_t week = rules::weekOf(now());
  // Most requests end here, without touching the store.
  if (week == m_week) return;
  Store::Transaction transaction(m_store);
  // Clubs first, by what their members have reached until now. If it fails, the next start makes up for it.
  attempt([this] { endClubWeeks(*this); });
  endWeeks(*this);
  deliver();
  transaction.commit();
  // Set last, so if anything above throws, the next request tries the week again.
  m_week = week;
}

// Runs a part whose failure shall not stop the request. It has a transaction of its own, and a
// failure is only added to the note for the log.
void Game::attempt(const std::function<void()>& part) {
  const std::size_t posted = m_posted.size();
  try {
    Store::Transaction transaction(m_store);
    part();
    transaction.commit();
  } catch (const StoreError&) {
    throw;  // nor could anything else be stored
  } catch (const std::exception& failure) {
    // The transaction covers the store, not this list, so parcels of the failed part are dropped
    // by hand. Those posted before it stay.
    m_posted.resize(posted);
    m_failed += std::string("; failed: ") + failure.what();
  }
}

// Only puts the gift on the list; the mailbox isn't touched before deliver.
void Game::post(std::int64_t receiver, const rules::Amount& amount, const Text& message) {
  m_posted.push_back({receiver, amount, message});
}

// Each mailbox is opened once: a clock that was put right may bring the prizes of a thousand weeks.
void Game::deliver() {
  std::map<std::int64_t, std::vector<Gift>> mail;
  // The list is emptied at once, so no parcel is delivered a second time by a later call.
  for (const Parcel& parcel : std::exchange(m_posted, {}))
    mail[parcel.receiver].push_back({parcel.amount, {.message = parcel.message}});
  for (const auto& [id, gifts] : mail) {
    Player receiver = m_store.load(id);
    // An account that is gone loads without values, and its gifts are dropped.
    if (receiver.values().empty()) continue;
    present(receiver, *this, gifts);
    m_store.save(receiver);
  }
}

// Carries out one request in a fixed order: read the fields, find out who asks, check the proof,
// apply the columns of the row, then run its own function and the checks. The player is changed in
// memory and saved at the end, so a refusal at any step leaves the stored one as it was.
void Game::grant(const Row& row, const Request& request, Answer& answer) {
  const pugi::xml_node body = request.body();
  // Stands out here because `fields` points into it until the end.
  pugi::xml_document inner;
  Fields fields(body);
  std::string block;
  const bool hasBlock = row.proof != Proof::None && row.proof != Proof::Session;
  if (hasBlock) {
    const pugi::xml_node carrier = body.child(body.child("registerInfo") ? "registerInfo" : "userInfo");
    block = carrier.child_value();
    const std::string xml = cipher::base64_decode(block);
    if (!inner.load_buffer(xml.data(), xml.size())) refuseTampered();
    fields = Fields(inner.child(carrier.name()));
  }

  Player player;
  std::int64_t heardBefore = 0;
  // Relies on the order of Proof: all from Session on need a player who is signed in.
  if (row.proof >= Proof::Session) {
    forgetDeletedAccount(*this);
    player = m_store.load(fields.amount("userId"));
    checkSession(player, fields);
    // Taken before recallPresence, so it is the time in the store. With the recalled time the
    // minute in save would begin anew with each request and never pass.
    heardBefore = player.number("heardAt");
    recallPresence(player);
    if (!isOut(fields)) followRestaurant(player, *this, request);
    beginWeek(player, *this);
    // Set after the calls above, which still find the time of the player's last request.
    player.set("heardAt", now());
  }
  if (hasBlock) {
    // Needs the player loaded, as the session is the key. Who has no account yet uses the default
    // key. The checksum is taken from the block as it was sent, before decoding.
    const std::string& key = player.id() == 0 ? m_settings.defaultKey : player.text("sessionId");
    if (!cipher::checkEncCrc(body.child_value("encCrc"), cipher::getCrc32(block), key)) refuseTampered();
  }
  if (row.proof >= Proof::Counted) count(player, fields);

  followLayout(player, row, fields);
  // Copied after followLayout, so a change of layout doesn't count as something the request did.
  // The checks and followers below compare the player with this.
  const Player before = player;
  Ledger things(before, player);
  const bool isReport = row.proof == Proof::Reported;
  if (isReport) keep(player, "foodInfo cafe.foodInfo=foodInfo2 @foodStorageInfo", fields);
  earn(player, row.earns);
  pay(player, row.pays);
  keep(player, row.keeps, fields);

  Exchange exchange{*this, request, fields, player, answer, things};
  if (isReport) countTruckSales(exchange);
  if (row.also != nullptr) row.also(exchange);
  // After the row's own function, so that what it did is settled, too.
  things.settle();
  checkGround(exchange, before);
  if (hasBlock) checkRoom(exchange, before);  // others only choose one of the player's layouts
  countSales(exchange);
  if (isReport) payEarnings(exchange);
  // If the club's part fails, the request still counts. The season and the contests have no such
  // cover: a failure there refuses everything.
  attempt([&] { followClub(exchange, before); });
  followSeason(exchange, before);
  followContests(exchange, before);
  if (player.id() != 0) save(player, heardBefore);
}

// An open game asks for its club's chat every five seconds. That its player is still there is written down
// once a minute, or the disk would have no rest.
void Game::save(const Player& player, std::int64_t heardBefore) {
  constexpr std::int64_t minute = 60;
  const std::int64_t heardAt = player.number("heardAt");
  const auto isTime = [](const std::string& name) { return name == "heardAt" || name == "seenAt"; };
  // Anything but the two times is saved at once. With 1000 in the store, requests until 1059 are
  // only remembered, and the one at 1060 is written.
  if (heardAt >= heardBefore + minute || !std::ranges::all_of(player.changed(), isTime))
    m_store.save(player);
  else
    m_presence[player.id()] = {heardAt, player.number("seenAt")};
}

void Game::recallPresence(Player& player) const {
  const auto last = m_presence.find(player.id());
  // The remembered time isn't removed when the player is saved, so it counts only while it is
  // later than the stored one.
  if (last == m_presence.end() || last->second.heardAt <= player.number("heardAt")) return;
  player.set("heardAt", last->second.heardAt);
  player.set("seenAt", last->second.seenAt);
}

}  // namespace server
