/*
 * Runs an HTTP server in one `poll` loop, where each connection is a small state machine with a
 * deadline. Bytes gather in its input until head and body are complete; the handler's answer then
 * waits out its delay, is written, and what the client still sends is drained. In a round, `run`
 * lets `serve` pick each connection's step from its phase and events, drops the closed ones and
 * takes a newcomer last. When all places are taken, `roomFrom` tells when one may be freed, and
 * `makeRoom` frees it.
 */
#include "server/HttpServer.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cerrno>
#include <charconv>
#include <cstring>
#include <optional>
#include <ranges>
#include <stdexcept>
#include <string_view>
#include <system_error>
#include <tuple>
#include <vector>

namespace server {
namespace {

using namespace std::chrono_literals;

constexpr std::size_t MOST_CONNECTIONS = 64;
constexpr std::size_t LONGEST_HEAD = 16'384;
// A photo of 10 MB and the form around it.
constexpr std::size_t LONGEST_BODY = 10'500'000;
// Counted once, from `accept`: bytes that arrive renew `heard`, but not this deadline.
constexpr auto REQUEST_TIME = 20s;
constexpr auto ANSWER_TIME = 20s;
constexpr auto GOODBYE_TIME = 2s;
constexpr auto PATIENCE = 3s;  // with whoever takes nothing, while others want to come in

// Reads `errno`, so nothing may run between the system call and this check.
int checked(int result, const char* what) {
  if (result < 0) throw std::system_error(errno, std::generic_category(), what);
  return result;
}

bool equalNames(std::string_view a, std::string_view b) {
  const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c; };
  return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                    [&](char x, char y) { return lower(x) == lower(y); });
}

// Takes the part before the separator off the front of `text`. Without a separator it takes
// everything and leaves `text` empty, which is how the head's last line, whose line end is already
// gone, still gets read. The views point into the caller's text and copy nothing.
std::string_view cutAt(std::string_view& text, std::string_view separator) {
  const std::size_t at = text.find(separator);
  const std::string_view first = text.substr(0, at);
  text.remove_prefix(at == text.npos ? text.size() : at + separator.size());
  return first;
}

std::string_view trimmed(std::string_view text) {
  while (!text.empty() && (text.front() == ' ' || text.front() == '\t')) text.remove_prefix(1);
  while (!text.empty() && (text.back() == ' ' || text.back() == '\t')) text.remove_suffix(1);
  return text;
}

struct Head {
  HttpRequest request;
  std::size_t bodySize = 0;
  // The client holds its body back until it is told to go on.
  bool asksFirst = false;
};

// Nothing when the head isn't one that this server understands.
std::optional<Head> readHead(std::string_view text) {
  Head head;
  std::string_view line = cutAt(text, "\r\n");
  head.request.method = cutAt(line, " ");
  std::string_view target = cutAt(line, " ");
  // "GET /a?b=1 HTTP/1.1" leaves "GET" in the method, "/a?b=1" in `target` and "HTTP/1.1" in
  // `line`. A missing part leaves one of them empty, which fails here.
  if (head.request.method.empty() || !target.starts_with('/') || !line.starts_with("HTTP/1.")) return {};
  head.request.path = cutAt(target, "?");
  head.request.query = target;

  bool sized = false;
  while (!text.empty()) {
    std::string_view value = cutAt(text, "\r\n");
    const std::string_view name = cutAt(value, ":");
    value = trimmed(value);
    // Bodies are measured by Content-Length alone, so one sent in chunks would have no known end.
    if (equalNames(name, "Transfer-Encoding")) return {};
    if (equalNames(name, "Content-Type")) head.request.type = value;
    // A date in another format leaves 0, as if the client had told none. `timegm` reads the fields
    // as UTC, whatever the machine's time zone.
    if (equalNames(name, "Date")) {
      std::tm time{};
      if (strptime(std::string(value).c_str(), "%a, %d %b %Y %H:%M:%S GMT", &time))
        head.request.date = timegm(&time);
    }
    if (equalNames(name, "Expect")) head.asksFirst = equalNames(value, "100-continue");
    if (equalNames(name, "Content-Length")) {
      const auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), head.bodySize);
      // The number must fill the whole value: "12x", "-5" and one too large for `size_t` are
      // refused, and so is a second Content-Length, even an equal one.
      if (sized || value.empty() || error != std::errc() || end != value.data() + value.size()) return {};
      sized = true;
    }
  }
  // Other methods may leave the length out, and then have a body of 0 bytes.
  if (head.request.method == "POST" && !sized) return {};
  return head;
}

std::string_view reason(int status) {
  switch (status) {
    case 200:
      return "OK";
    case 400:
      return "Bad Request";
    case 403:
      return "Forbidden";
    case 404:
      return "Not Found";
    case 405:
      return "Method Not Allowed";
    case 413:
      return "Content Too Large";
    default:
      return "Error";
  }
}

HttpAnswer plain(int status, std::string text) {
  return {.status = status, .type = "text/plain", .body = std::move(text)};
}

}  // namespace

HttpServer::HttpServer(int port, Handler handler)
    : m_handler(std::move(handler)),
      m_listener(checked(::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0), "socket")) {
  const int on = 1;
  // Lets a restarted server take its port again while old connections linger in the system.
  checked(::setsockopt(m_listener.get(), SOL_SOCKET, SO_REUSEADDR, &on, sizeof on), "socket option");
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(static_cast<std::uint16_t>(port));
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  if (::bind(m_listener.get(), reinterpret_cast<sockaddr*>(&address), size) != 0) {
    const char* reason = errno == EADDRINUSE ? "another program listens there" : std::strerror(errno);
    throw std::runtime_error("port " + std::to_string(port) + " can't be used: " + reason);
  }
  checked(::listen(m_listener.get(), SOMAXCONN), "listen");
  // With port 0 the system has chosen one, and only the socket knows which.
  checked(::getsockname(m_listener.get(), reinterpret_cast<sockaddr*>(&address), &size), "port");
  m_port = ntohs(address.sin_port);

  std::array<int, 2> pipe{};
  // Neither end may block: `stop` has to return even when the pipe is full.
  checked(::pipe2(pipe.data(), O_CLOEXEC | O_NONBLOCK), "pipe");
  m_wakeReader = Descriptor(pipe[0]);
  m_wakeWriter = Descriptor(pipe[1]);
}

// The byte wakes `poll` and is never read. So a `stop` before `run` counts too, and a later `run`
// returns at once.
void HttpServer::stop() {
  // A full pipe already wakes the loop.
  [[maybe_unused]] const ssize_t written = ::write(m_wakeWriter.get(), "", 1);
}

void HttpServer::run(int parent) {
  std::vector<pollfd> polled;
  while (true) {
    // While nobody may go, newcomers wait in the system's queue.
    const Clock::time_point room = roomFrom();
    const bool hasRoom = room <= Clock::now();
    // The first three places are fixed, and the connections follow in the order of their list.
    // `poll` skips a negative descriptor, so a `parent` of -1 never reports anything.
    polled = {{m_wakeReader.get(), POLLIN, 0},
              {parent, POLLIN, 0},
              {m_listener.get(), static_cast<short>(hasRoom ? POLLIN : 0), 0}};
    auto soonest = hasRoom ? Clock::time_point::max() : room;
    for (const Connection& connection : m_connections) {
      const bool writes = connection.phase == Connection::Phase::Writing;
      const bool waits = connection.phase == Connection::Phase::Waiting;
      // A waiting connection asks for no events, but `poll` reports errors and hang-ups
      // regardless, so a client that leaves is still noticed.
      polled.push_back({connection.socket.get(),
                        static_cast<short>(writes  ? POLLOUT
                                           : waits ? 0
                                                   : POLLIN),
                        0});
      soonest = std::min(soonest, connection.until);
    }
    int timeout = -1;
    if (!m_connections.empty()) {
      // Rounded up: with 0.4 ms left, rounding down would give a timeout of 0 and spin until the
      // deadline.
      const auto left = std::chrono::ceil<std::chrono::milliseconds>(soonest - Clock::now());
      timeout = static_cast<int>(std::max(left, 0ms).count());
    }
    // A signal that interrupts the wait is no failure; the round just goes on.
    if (::poll(polled.data(), polled.size(), timeout) < 0 && errno != EINTR) checked(-1, "poll");

    if (polled[0].revents != 0) return;
    if (polled[1].revents != 0) {
      std::array<char, 256> ignored{};
      // What the parent writes means nothing; only the end of its stream, or an error, ends the
      // loop.
      if (::read(parent, ignored.data(), ignored.size()) <= 0) return;
    }
    auto connection = m_connections.begin();
    // Places and list advance in step, so no connection may be added or removed before this loop
    // is done. That is why closed ones are only marked, and newcomers come last.
    for (std::size_t i = 3; i < polled.size(); ++i, ++connection) serve(*connection, polled[i].revents);
    std::erase_if(m_connections,
                  [](const Connection& one) { return one.phase == Connection::Phase::Closed; });
    if (polled[2].revents != 0) accept();
  }
}

void HttpServer::accept() {
  // Who was about to go may have got an answer meanwhile.
  if (roomFrom() > Clock::now()) return;
  Descriptor socket(::accept4(m_listener.get(), nullptr, nullptr, SOCK_CLOEXEC | SOCK_NONBLOCK));
  // The client may have gone again before it was accepted; the next round tries anew.
  if (socket.get() < 0) return;
  if (m_connections.size() >= MOST_CONNECTIONS) makeRoom();
  Connection& connection = m_connections.emplace_back();
  connection.socket = std::move(socket);
  connection.heard = Clock::now();
  connection.until = connection.heard + REQUEST_TIME;
}

HttpServer::Clock::time_point HttpServer::Connection::mayGoFrom() const {
  // The latest possible moment stands for "not at all", the earliest one below for "at once".
  if (phase == Phase::Waiting) return Clock::time_point::max();
  return phase == Phase::Writing ? heard + PATIENCE : Clock::time_point::min();
}

HttpServer::Clock::time_point HttpServer::roomFrom() const {
  // This also keeps the minimum below from being taken of an empty list.
  if (m_connections.size() < MOST_CONNECTIONS) return Clock::time_point::min();
  return std::ranges::min(m_connections | std::views::transform(&Connection::mayGoFrom));
}

// Needs at least one connection; `accept` calls it only when the list is full.
void HttpServer::makeRoom() {
  m_connections.erase(
      std::ranges::min_element(m_connections, {}, [now = Clock::now()](const Connection& one) {
        // The smallest tuple goes, and false sorts before true. A writer stuck for 4 s goes before
        // a reader silent for 10 s, and both go before a writer that took something 1 s ago, whose
        // 3 s aren't over.
        return std::tuple(one.mayGoFrom() > now, one.phase != Connection::Phase::Writing, one.heard);
      }));
}

// Events go before deadlines: the last branch is for a phase whose time is up, or for a hang-up
// while the answer waits.
void HttpServer::serve(Connection& connection, short events) {
  if ((events & (POLLERR | POLLNVAL)) != 0) {
    connection.phase = Connection::Phase::Closed;
  } else if (events != 0 && connection.phase == Connection::Phase::Writing) {
    write(connection);
  } else if (events != 0 && connection.phase != Connection::Phase::Waiting) {
    read(connection);
  } else if (Clock::now() >= connection.until || events != 0) {
    expire(connection);
  }
}

void HttpServer::expire(Connection& connection) {
  using Phase = Connection::Phase;
  // The end of the wait is the one deadline that leads on instead of closing.
  if (connection.phase == Phase::Waiting && Clock::now() >= connection.until) {
    connection.phase = Phase::Writing;
    connection.until = Clock::now() + ANSWER_TIME;
  } else {
    // Too slow, or gone while its answer was held back.
    connection.phase = Phase::Closed;
  }
}

void HttpServer::read(Connection& connection) {
  std::array<char, 16'384> bytes{};
  const ssize_t count = ::recv(connection.socket.get(), bytes.data(), bytes.size(), 0);
  if (count < 0 && (errno == EAGAIN || errno == EINTR)) return;
  if (count <= 0) {
    connection.phase = Connection::Phase::Closed;
    return;
  }
  connection.heard = Clock::now();
  // These bytes are only taken off the socket; the phase ends when the client closes or its time
  // is up.
  if (connection.phase == Connection::Phase::Draining) return;

  std::string& input = connection.input;
  input.append(bytes.data(), static_cast<std::size_t>(count));
  const std::size_t end = input.find("\r\n\r\n");
  // Without an end, `end` is the largest number, so all input so far counts as head. With one,
  // only the head counts, and a long body behind it doesn't matter.
  if (std::min(end, input.size()) > LONGEST_HEAD)
    return answer(connection, plain(400, "The head is too long.\n"));
  if (end == input.npos) return;

  std::optional<Head> head = readHead(std::string_view(input).substr(0, end));
  if (!head) return answer(connection, plain(400, "This is no request that the server understands.\n"));
  if (head->bodySize > LONGEST_BODY) return answer(connection, plain(413, "The body is too long.\n"));
  const std::size_t bodyAt = end + 4;
  // The head is read afresh with each piece of the body, so nothing but the input has to be kept
  // between calls.
  if (input.size() - bodyAt < head->bodySize) {
    // Only after the check of the length, so that a body too long gets its 413 instead of an
    // invitation. The flag keeps later pieces from bringing a second one.
    if (head->asksFirst && !connection.continued) {
      constexpr std::string_view GO_ON = "HTTP/1.1 100 Continue\r\n\r\n";
      [[maybe_unused]] const ssize_t sent =
          ::send(connection.socket.get(), GO_ON.data(), GO_ON.size(), MSG_NOSIGNAL);
      connection.continued = true;
    }
    return;
  }
  // Anything behind the announced length is ignored, as a connection carries one request.
  head->request.body = input.substr(bodyAt, head->bodySize);
  answer(connection, m_handler(head->request));
}

void HttpServer::answer(Connection& connection, const HttpAnswer& answer) {
  connection.output = "HTTP/1.1 " + std::to_string(answer.status) + " " + std::string(reason(answer.status)) +
                      "\r\nContent-Type: " + answer.type +
                      "\r\nContent-Length: " + std::to_string(answer.body.size()) +
                      "\r\nConnection: close\r\n\r\n" + answer.body;
  // Content-Length still names the whole body: of 5 bytes 3 are cut, and the client waits for more
  // than the 2 it gets.
  if (answer.cut) connection.output.resize(connection.output.size() - (answer.body.size() + 1) / 2);
  connection.phase = Connection::Phase::Waiting;
  connection.until = Clock::now() + answer.delay;
  // Without a delay the wait is over already, and `expire` moves straight on to writing.
  if (answer.delay <= 0ms) expire(connection);
}

void HttpServer::write(Connection& connection) {
  std::string& output = connection.output;
  // Without MSG_NOSIGNAL, a client that has gone would end the whole process with SIGPIPE.
  const ssize_t count = ::send(connection.socket.get(), output.data(), output.size(), MSG_NOSIGNAL);
  if (count < 0 && (errno == EAGAIN || errno == EINTR)) return;
  if (count < 0) {
    connection.phase = Connection::Phase::Closed;
    return;
  }
  connection.heard = Clock::now();
  output.erase(0, static_cast<std::size_t>(count));
  // The socket took only a part; the rest goes out when `poll` finds it writable again.
  if (!output.empty()) return;
  // Closing while the client still sends would throw away the answer on its side.
  ::shutdown(connection.socket.get(), SHUT_WR);
  connection.phase = Connection::Phase::Draining;
  connection.until = Clock::now() + GOODBYE_TIME;
}

}  // namespace server
