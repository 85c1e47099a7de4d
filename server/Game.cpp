#include "server/Game.h"

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <fstream>
#include <stdexcept>

#include "Classes/cipher/Base64.h"
#include "Classes/cipher/Signature.h"
#include "server/Answer.h"
#include "server/Fields.h"
#include "server/Records.h"
#include "server/Refusal.h"
#include "server/Request.h"
#include "server/Row.h"
#include "server/Words.h"
#include "server/requests/Rows.h"
#include "server/requests/Season.h"

namespace server {
namespace {

constexpr std::int64_t MOST_KINDS = 10;  // of coupons and parts, which are numbered from 1

void loadFile(pugi::xml_document& document, const std::string& path) {
  const pugi::xml_parse_result result = document.load_file(path.c_str());
  if (result) return;
  std::string before(static_cast<std::size_t>(result.offset), ' ');
  std::ifstream(path).read(before.data(), result.offset);
  const auto line = 1 + std::ranges::count(before, '\n');
  throw std::runtime_error(path + ", line " + std::to_string(line) + ": " + result.description());
}

// player.xml holds the plain values; every other file is the state text of its name.
Player::Values readStarter(const std::string& folder) {
  Player::Values values;
  for (const auto& file : std::filesystem::directory_iterator(folder)) {
    if (file.path().extension() != ".xml") continue;
    pugi::xml_document document;
    loadFile(document, file.path().string());
    const std::string name = file.path().stem().string();
    if (name != "player") {
      values[name] = encodeState(document);
      continue;
    }
    for (const pugi::xml_node value : document.document_element()) values[value.name()] = value.child_value();
  }
  return values;
}

// Calls `use` with the player's value and the request's field for each entry of a row's column.
template <class Use>
void eachEntry(std::string_view column, const Fields& fields, Use use) {
  for (const std::string_view entry : words(column)) {
    std::string value(entry.substr(0, entry.find('=')));
    const bool isRenamed = value.size() < entry.size();
    const bool ofFloor = value.starts_with('@');
    const std::string source(isRenamed ? entry.substr(value.size() + 1) : entry.substr(ofFloor ? 1 : 0));
    if (ofFloor) value.erase(0, 1);
    if (ofFloor && fields.number("floor") == 1) value.insert(0, "cafe.");
    use(value, source);
  }
}

std::int64_t amountOf(const std::string& source, const Fields& fields) {
  std::int64_t fixed = 0;
  const auto read = std::from_chars(source.data(), source.data() + source.size(), fixed);
  return read.ec == std::errc() ? fixed : fields.amount(source);
}

void earn(Player& player, std::string_view column, const Fields& fields) {
  eachEntry(column, fields, [&](std::string& value, const std::string& source) {
    const std::int64_t amount = amountOf(source, fields);
    if (value.back() != '#') return player.earn(value, amount);
    if (amount > MOST_KINDS) refuseDamaged(source);
    value.pop_back();
    if (amount > 0) player.earn(value + std::to_string(amount), 1);
  });
}

void pay(Player& player, std::string_view column, const Fields& fields) {
  eachEntry(column, fields, [&](const std::string& balance, const std::string& source) {
    player.pay(balance, amountOf(source, fields));
  });
}

void keep(Player& player, std::string_view column, const Fields& fields) {
  eachEntry(column, fields, [&](const std::string& value, const std::string& source) {
    if (value.ends_with("Info")) {
      replaceState(player, value, fields.text(source));
    } else if (fields.has(source)) {
      player.set(value, fields.text(source));
    }
  });
}

void checkSession(const Player& player, const Fields& fields) {
  if (player.values().empty() || player.number("deletedAt") != 0) {
    throw Refusal{UNKNOWN_ACCOUNT, {"존재하지 않는 계정입니다.", "There is no such account."}};
  }
  const std::string& session = player.text("sessionId");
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
  if (number <= player.number("updateCnt")) {
    throw Refusal{REPEATED, {"이미 처리된 요청입니다.", "This request has already been carried out."}};
  }
  player.set("updateCnt", number);
}

}  // namespace

Game::Game(GameSettings settings)
    : m_settings(std::move(settings)),
      m_store(m_settings.data),
      m_starter(readStarter(m_settings.folder + "/starter")) {
  loadFile(m_version, m_settings.folder + "/version.xml");
  // These are read when a player asks for them. A slip is told here, before it closes a restaurant.
  for (const char* file : {"quests.xml", "season.xml", "news.xml", "steps.xml"}) {
    pugi::xml_document document;
    loadFile(document, m_settings.folder + "/" + file);
  }
}

Game::Reply Game::answer(const Request& request, std::optional<int> refusal) {
  const Row* row = findRow(request.opcode());
  std::string note = row == nullptr ? "unknown" : std::string(row->name);
  Answer answer;
  const auto refuse = [&](const Refusal& reason) {
    answer.add("errMsg", request.isKorean() ? reason.text.korean : reason.text.english);
    note += ": refused with " + std::to_string(reason.result);
    return Reply{answer.document(request.opcode(), reason.result), note};
  };
  try {
    if (refusal)
      throw Refusal{static_cast<Result>(*refusal), {"시험을 위해 거절했습니다.", "Refused for a test."}};
    if (row == nullptr) {
      const std::string number = std::to_string(request.opcode());
      throw Refusal{
          UNKNOWN_REQUEST,
          {"서버가 모르는 요청입니다. (" + number + ")", "The server doesn't know request " + number + "."}};
    }
    Store::Transaction transaction(m_store);
    grant(*row, request, answer);
    transaction.commit();
  } catch (const Refusal& reason) {
    return refuse(reason);
  } catch (const StoreError& error) {
    note += std::string(", ") + error.what();
    return refuse({SERVER_ERROR, error.text()});
  } catch (const std::exception& error) {
    // The player learns that nothing was saved, the log why.
    note += std::string(", ") + error.what();
    return refuse({SERVER_ERROR, {"서버 오류입니다.", "Server Error"}});
  }
  return {answer.document(request.opcode(), SUCCESS), note};
}

void Game::grant(const Row& row, const Request& request, Answer& answer) {
  const pugi::xml_node body = request.body();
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
  if (row.proof >= Proof::Session) {
    player = m_store.load(fields.amount("userId"));
    checkSession(player, fields);
    player.set("seenAt", now());
  }
  if (hasBlock) {
    const std::string& key = player.id() == 0 ? m_settings.defaultKey : player.text("sessionId");
    if (!cipher::checkEncCrc(body.child_value("encCrc"), cipher::getCrc32(block), key)) refuseTampered();
  }
  if (row.proof >= Proof::Counted) count(player, fields);
  if (row.proof == Proof::Reported) {
    earn(player, "gold", fields);
    keep(player, "foodInfo cafe.foodInfo=foodInfo2 @foodStorageInfo", fields);
  }
  earn(player, row.earns, fields);
  pay(player, row.pays, fields);
  keep(player, row.keeps, fields);

  Exchange exchange{*this, request, fields, player, answer};
  if (row.also != nullptr) row.also(exchange);
  followSeason(exchange);
  if (player.id() != 0) m_store.save(player);
}

}  // namespace server
