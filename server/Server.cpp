/*
 * Sorts what arrives at the port by its path and gives game requests to `m_game`. `m_http` calls
 * `answer`, which deals with photos and control lines and leaves the rest to `play`. There a fault
 * that was set before may replace, refuse, delay or cut the answer. `answer` moves `m_gameTime`
 * before it plays a request, because the game may take its time from there.
 */
#include "server/Server.h"

#include <algorithm>
#include <stdexcept>

#include "server/Photos.h"
#include "server/Request.h"
#include "server/requests/Accounts.h"

namespace server {
namespace {

constexpr const char* REQUESTS = "/RA2Roderu/request.jsp";
constexpr const char* CONTROL = "/control";
constexpr const char* PHOTO = "/RA2Roderu/jsp/photo_download.jsp";
constexpr const char* NEW_PHOTO = "/RA2Roderu/jsp/photo_upload.jsp";

// Many times what a full restaurant takes. Only photos are longer.
constexpr std::size_t LONGEST_REQUEST = 2'000'000;

constexpr const char* FOREIGN_PAGE =
    "<html><head><title>Guest network</title></head><body><p>Please accept the terms of "
    "use.</p></body></html>";

HttpAnswer plain(int status, std::string text) {
  return {.status = status, .type = "text/plain", .body = std::move(text)};
}

}  // namespace

Server::Server(ServerSettings settings)
    : m_settings(std::move(settings)),
      m_http(m_settings.port, [this](const HttpRequest& request) { return answer(request); }),
      m_game([this] {
        // Changes a copy, so `m_settings` stays as given. The clock reads `m_gameTime` through
        // `this` at each call and so follows later requests.
        GameSettings game = m_settings.game;
        if (m_settings.keepsGameTime) {
          game.clock = [this] { return static_cast<double>(m_gameTime); };
          game.uptime = nullptr;
        }
        return game;
      }()) {}

std::vector<std::int64_t> Server::onlyPlayer() try {
  const std::int64_t only = server::onlyPlayer(m_game.store());
  if (only == 0) return {};
  std::vector<std::int64_t> players = everyAccount(m_game.store());
  // Only the front place is certain; `partition` may shuffle the others.
  std::ranges::partition(players, [only](std::int64_t one) { return one == only; });
  return players;
} catch (const StoreError& error) {
  // Somebody's record is damaged. All others can still play.
  if (m_settings.log) m_settings.log(error.what());
  return {};
}

HttpAnswer Server::answer(const HttpRequest& request) {
  const bool isControl = m_settings.hasControl && request.path == CONTROL;
  // Stands before the check of the method, so the rule of POST doesn't hold for it.
  if (request.path == PHOTO) return showPhoto(m_game.store(), request);
  if (request.path != REQUESTS && request.path != NEW_PHOTO && !isControl)
    return plain(404, "There is nothing here.\n");
  if (request.method != "POST") return plain(405, "Requests come by POST.\n");
  // Keeps the time from running backwards: after the dates 100 and 90 it is still 100.
  m_gameTime = std::max(m_gameTime, request.date);
  if (isControl)
    return addFault(request.body) ? plain(200, "") : plain(400, "This is no fault that can be set.\n");
  if (request.path == NEW_PHOTO) return takePhoto(m_game.store(), request);
  return play(request);
}

HttpAnswer Server::play(const HttpRequest& sent) {
  if (sent.body.size() > LONGEST_REQUEST) return plain(413, "The request is too long.\n");
  const Request request(sent.body, sent.date);
  if (!request.isValid()) return plain(400, "This is no request document.\n");

  using Kind = Faults::Fault::Kind;
  const std::optional<Faults::Fault> fault = m_faults.take(request.opcode());
  const auto has = [&](Kind kind) { return fault && fault->kind == kind; };
  // The game isn't asked at all here. Late and Cut come after `m_game.answer`, so by then the
  // request has been played.
  if (has(Kind::Foreign)) return {.type = "text/html", .body = FOREIGN_PAGE};

  const Game::Reply reply =
      m_game.answer(request, has(Kind::Refuse) ? std::optional(fault->value) : std::nullopt);
  if (m_settings.log && (reply.isWrong || !m_settings.isQuiet))
    m_settings.log(std::to_string(request.opcode()) + " " + reply.note);
  HttpAnswer answer{.body = reply.document};
  if (has(Kind::Late)) answer.delay = std::chrono::seconds(fault->value);
  answer.cut = has(Kind::Cut);
  return answer;
}

}  // namespace server
