/*
 * Serves players' photos from the store and takes new ones from multipart forms. `takePhoto` has
 * `keepPhoto` pick the fields out of the body with `formValue` and check session, level, size and
 * kind of picture before anything is written. `showPhoto` finds the type anew from the stored
 * bytes. In both, a `StoreError` becomes a 500 answer, so it doesn't reach the server's loop.
 */
#include "server/Photos.h"

#include <charconv>
#include <optional>
#include <string_view>

#include "Classes/rules/Photos.h"
#include "server/Store.h"

namespace server {
namespace {

constexpr std::size_t LARGEST_PHOTO = 10'000'000;

HttpAnswer plain(int status, const char* text) {
  return {.status = status, .type = "text/plain", .body = text};
}

// Gives 0 unless the whole text is a number that fits: "12" gives 12, but "12a", an empty text and
// an overflow give 0.
std::int64_t toId(std::string_view digits) {
  std::int64_t id = 0;
  const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), id);
  return error == std::errc() && end == digits.data() + digits.size() ? id : 0;
}

// What is between the first `from` and the next `to`; nothing when one of them is missing.
std::optional<std::string_view> between(std::string_view text, std::string_view from, std::string_view to) {
  const std::size_t before = text.find(from);
  if (before == text.npos) return {};
  text.remove_prefix(before + from.size());
  const std::size_t end = text.find(to);
  return end == text.npos ? std::nullopt : std::optional(text.substr(0, end));
}

// A value of a multipart form; empty when it has none of that name.
std::string_view formValue(const HttpRequest& request, const std::string& name) {
  constexpr std::string_view mark = "boundary=";
  const std::size_t at = request.type.find(mark);
  if (!request.type.starts_with("multipart/form-data") || at == request.type.npos) return {};
  // The line break before a boundary belongs to the boundary, not to the value, so binary pictures
  // come out without two bytes too many.
  const std::string next = "\r\n--" + request.type.substr(at + mark.size());
  std::string_view rest = request.body;
  // The body opens with a boundary that has no line break before it; the first "\r\n" is the end
  // of that line. Each later round starts right behind a boundary. After the last one no other
  // follows, which ends the loop.
  while (const auto part = between(rest, "\r\n", next)) {
    const std::size_t headEnd = part->find("\r\n\r\n");
    if (headEnd == part->npos) return {};
    // The result points into the request's body and is valid only as long as the request.
    if (part->substr(0, headEnd).find("name=\"" + name + "\"") != part->npos)
      return part->substr(headEnd + 4);
    rest.remove_prefix(static_cast<std::size_t>(part->data() - rest.data()) + part->size() + next.size());
  }
  return {};
}

// None for what isn't a picture that the game can show.
const char* pictureType(std::string_view bytes) {
  // Indexed by the number of the kind, so the order must match the values of `rules::kindOfPhoto`.
  constexpr const char* types[] = {nullptr, "image/png", "image/jpeg"};
  return types[static_cast<int>(rules::kindOfPhoto(bytes))];
}

HttpAnswer keepPhoto(Store& store, const HttpRequest& request) {
  Player player = store.load(toId(formValue(request, "userid")));
  const std::string& session = player.text("sessionId");
  // The test for empty comes first: a form without `sessionid` gives an empty text too, which
  // would equal that of a player without a session.
  if (session.empty() || formValue(request, "sessionid") != session)
    return plain(403, "Only who is signed in has a photo.\n");
  if (!rules::mayHavePhoto(player.number("photo") != 0, static_cast<int>(player.number("level"))))
    return plain(403, "The first photo asks for a higher level.\n");
  const std::string_view picture = formValue(request, "profile");
  if (picture.size() > LARGEST_PHOTO) return plain(413, "The photo is larger than 10 MB.\n");
  if (!pictureType(picture)) return plain(400, "This is no picture, or it has too many pixels.\n");

  // The picture and the player's "photo" value belong together, so one transaction holds both.
  Store::Transaction transaction(store);
  store.savePhoto(player.id(), picture);
  player.set("photo", 1);
  store.save(player);
  transaction.commit();
  return plain(200, "");
}

}  // namespace

HttpAnswer showPhoto(Store& store, const HttpRequest& request) try {
  if (request.method != "GET") return plain(405, "Photos are got.\n");
  constexpr std::string_view name = "userid=";
  const std::string_view query = request.query;
  // The rest of the query must be the number alone: "userid=7&a=1" counts as player 0.
  const std::string photo = query.starts_with(name) ? store.photoOf(toId(query.substr(name.size()))) : "";
  const char* type = pictureType(photo);
  return type ? HttpAnswer{.type = type, .body = photo} : plain(404, "This player has no photo.\n");
} catch (const StoreError& error) {
  return plain(500, error.what());
}

HttpAnswer takePhoto(Store& store, const HttpRequest& request) try {
  return keepPhoto(store, request);
} catch (const StoreError& error) {
  return plain(500, error.what());
}

}  // namespace server
