#include "engine/system/Http.h"

#include <curl/curl.h>
#include <signal.h>

#include <array>
#include <condition_variable>
#include <cstdlib>
#include <ctime>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

#include "engine/Host.h"
#include "engine/system/Clock.h"
#include "engine/system/Log.h"

namespace engine {

namespace {

// Several times all that the game shows, so no package of new content comes near it. An answer without an end
// would fill the memory.
constexpr std::size_t LONGEST_ANSWER = 128 << 20;

struct Job {
  unsigned id;
  std::string url;
  bool post;
  std::string body;
  std::string date;
  int connectTimeout;
  int readTimeout;
  std::shared_ptr<HttpProgress> progress;
  std::vector<HttpRequest::FormValue> form;
};

// The machine's proxy leads away from it, so it is no way to a server on this machine.
std::string addressesWithoutProxy() {
  const std::string here = "localhost,127.0.0.1,::1";
  for (const char* name : {"no_proxy", "NO_PROXY"}) {
    const char* more = std::getenv(name);
    // For libcurl a star means all addresses only where it stands alone.
    if (more) return std::string_view(more) == "*" ? more : here + "," + more;
  }
  return here;
}

// As a header line: a server for play scripts keeps the game's time.
std::string dateOf(double seconds) {
  const auto whole = static_cast<std::time_t>(seconds);
  std::tm time{};
  gmtime_r(&whole, &time);
  std::array<char, 48> text{};
  std::strftime(text.data(), text.size(), "Date: %a, %d %b %Y %H:%M:%S GMT", &time);
  return text.data();
}

// One request on its way, with everything that libcurl reads or writes meanwhile.
class Transfer {
 public:
  explicit Transfer(Job job) : m_job(std::move(job)), m_easy(curl_easy_init()) {
    if (m_easy) prepare();
  }
  ~Transfer() {
    curl_easy_cleanup(m_easy);
    curl_mime_free(m_form);
    curl_slist_free_all(m_headers);
  }
  Transfer(const Transfer&) = delete;
  Transfer& operator=(const Transfer&) = delete;

  unsigned id() const { return m_job.id; }
  CURL* easy() const { return m_easy; }

  HttpResponse response(CURLcode result) {
    HttpResponse response;
    response.isLate = result == CURLE_ABORTED_BY_CALLBACK || result == CURLE_OPERATION_TIMEDOUT;
    if (result == CURLE_ABORTED_BY_CALLBACK) {
      response.error = "no byte came for " + std::to_string(m_job.readTimeout) + " s";
      return response;
    }
    if (result == CURLE_WRITE_ERROR) {
      response.error = "the answer is longer than " + std::to_string(LONGEST_ANSWER >> 20) + " MB";
      return response;
    }
    if (result != CURLE_OK) {
      response.error = m_error[0] ? m_error.data() : curl_easy_strerror(result);
      return response;
    }
    long status = 0;
    curl_easy_getinfo(m_easy, CURLINFO_RESPONSE_CODE, &status);
    response.status = static_cast<int>(status);
    response.ok = status >= 200 && status <= 299;
    if (!response.ok) response.error = "status " + std::to_string(status);
    response.body = std::move(m_body);
    return response;
  }

 private:
  template <class Value>
  void set(CURLoption option, Value value) {
    curl_easy_setopt(m_easy, option, value);
  }

  void prepare() {
    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_ERRORBUFFER, m_error.data());
    set(CURLOPT_WRITEFUNCTION, &Transfer::receive);
    set(CURLOPT_WRITEDATA, this);
    set(CURLOPT_URL, m_job.url.c_str());
    m_headers = curl_slist_append(nullptr, m_job.date.c_str());
    set(CURLOPT_HTTPHEADER, m_headers);
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_NOPROXY, addressesWithoutProxy().c_str());
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_CONNECTTIMEOUT, static_cast<long>(m_job.connectTimeout));
    // libcurl's own limit looks at the mean of some seconds, which a burst of bytes keeps up for as long
    // again. It is set out of reach, and only makes sure that `watch` is called once a second.
    set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    set(CURLOPT_LOW_SPEED_TIME, 1'000'000L);
    set(CURLOPT_XFERINFOFUNCTION, &Transfer::watch);
    set(CURLOPT_XFERINFODATA, this);
    set(CURLOPT_NOPROGRESS, 0L);
    // Dropping a transfer doesn't wait for a name server that is silent.
    set(CURLOPT_QUICK_EXIT, 1L);
    if (!m_job.form.empty()) {
      fillForm();
    } else if (m_job.post) {
      set(CURLOPT_POST, 1L);
      set(CURLOPT_POSTFIELDS, m_job.body.data());
      set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(m_job.body.size()));
    } else {
      return;
    }
    // When a server hangs up on a connection that has been used before, libcurl sends the request once more
    // by itself. It may have been carried out already.
    set(CURLOPT_FRESH_CONNECT, 1L);
  }

  void fillForm() {
    m_form = curl_mime_init(m_easy);
    for (const auto& [name, value] : m_job.form) {
      curl_mimepart* part = curl_mime_addpart(m_form);
      curl_mime_name(part, name.c_str());
      curl_mime_data(part, value.data(), value.size());
    }
    set(CURLOPT_MIMEPOST, m_form);
  }

  static std::size_t receive(const char* data, std::size_t size, std::size_t count, void* self) {
    std::string& body = static_cast<Transfer*>(self)->m_body;
    if (body.size() + size * count > LONGEST_ANSWER) return CURL_WRITEFUNC_ERROR;
    body.append(data, size * count);
    return size * count;
  }

  // Answers whether to give up.
  static int watch(void* self, curl_off_t total, curl_off_t received, curl_off_t, curl_off_t sent) {
    auto& transfer = *static_cast<Transfer*>(self);
    if (HttpProgress* progress = transfer.m_job.progress.get()) {
      progress->received = received;
      progress->total = total;
    }
    curl_off_t connected = 0;
    curl_easy_getinfo(transfer.m_easy, CURLINFO_PRETRANSFER_TIME_T, &connected);
    const auto now = std::chrono::steady_clock::now();
    if (connected == 0 || received + sent != transfer.m_bytes) transfer.m_lastByte = now;
    transfer.m_bytes = received + sent;
    return now - transfer.m_lastByte >= std::chrono::seconds(transfer.m_job.readTimeout);
  }

  Job m_job;
  CURL* m_easy;
  curl_slist* m_headers = nullptr;
  curl_mime* m_form = nullptr;
  curl_off_t m_bytes = 0;
  std::chrono::steady_clock::time_point m_lastByte = std::chrono::steady_clock::now();
  std::string m_body;
  std::array<char, CURL_ERROR_SIZE> m_error{};
};

}  // namespace

// The thread. It sleeps in libcurl until a socket, a time-out or the main thread wakes it.
class Http::Worker {
 public:
  Worker() : m_multi(curl_multi_init()), m_thread([this] { run(); }) {}
  ~Worker() {
    order([this] { m_stop = true; });
    m_thread.join();
    curl_multi_cleanup(m_multi);
  }
  Worker(const Worker&) = delete;
  Worker& operator=(const Worker&) = delete;

  void send(Job job) {
    order([&] { m_jobs.push_back(std::move(job)); });
  }

  void dropAll() {
    order([this] {
      m_drop = true;
      m_jobs.clear();
      m_answers.clear();
    });
  }

  std::vector<Answer> takeAnswers() {
    const std::scoped_lock lock(m_mutex);
    return std::exchange(m_answers, {});
  }

  bool waitForAnswer(std::chrono::milliseconds atMost) {
    std::unique_lock lock(m_mutex);
    return m_answered.wait_for(lock, atMost, [this] { return !m_answers.empty(); });
  }

 private:
  template <class Change>
  void order(Change change) {
    {
      const std::scoped_lock lock(m_mutex);
      change();
    }
    curl_multi_wakeup(m_multi);
  }

  void run() {
    // Signals are for the main thread; a broken connection is an error and no signal.
    sigset_t all;
    sigfillset(&all);
    pthread_sigmask(SIG_BLOCK, &all, nullptr);
    while (takeOrders()) {
      int running = 0;
      curl_multi_perform(m_multi, &running);
      finishTransfers();
      constexpr int untilWoken = 1'000'000'000;
      curl_multi_poll(m_multi, nullptr, 0, untilWoken, nullptr);
    }
    dropTransfers();
  }

  bool takeOrders() {
    std::vector<Job> jobs;
    bool drop = false;
    {
      const std::scoped_lock lock(m_mutex);
      if (m_stop) return false;
      drop = std::exchange(m_drop, false);
      jobs.swap(m_jobs);
    }
    if (drop) dropTransfers();
    for (Job& job : jobs) {
      auto transfer = std::make_unique<Transfer>(std::move(job));
      if (curl_multi_add_handle(m_multi, transfer->easy()) == CURLM_OK) {
        m_transfers[transfer->id()] = std::move(transfer);
      } else {
        answer({transfer->id(), transfer->response(CURLE_FAILED_INIT)});
      }
    }
    return true;
  }

  void finishTransfers() {
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(m_multi, &left)) {
      if (message->msg != CURLMSG_DONE) continue;
      const CURLcode result = message->data.result;
      Transfer* transfer = nullptr;
      curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
      answer({transfer->id(), transfer->response(result)});
      curl_multi_remove_handle(m_multi, transfer->easy());
      m_transfers.erase(transfer->id());
    }
  }

  void answer(Answer answer) {
    {
      const std::scoped_lock lock(m_mutex);
      m_answers.push_back(std::move(answer));
    }
    m_answered.notify_one();
  }

  void dropTransfers() {
    for (const auto& [id, transfer] : m_transfers) curl_multi_remove_handle(m_multi, transfer->easy());
    m_transfers.clear();
  }

  std::mutex m_mutex;  // for the orders and the answers
  std::condition_variable m_answered;
  std::vector<Job> m_jobs;
  std::vector<Answer> m_answers;
  bool m_drop = false;
  bool m_stop = false;

  std::map<unsigned, std::unique_ptr<Transfer>> m_transfers;  // the thread's own
  CURLM* m_multi;
  std::thread m_thread;  // last: it starts when everything else is there
};

Http::Http() {
  static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
  if (ready != CURLE_OK) log("HTTP: %s", curl_easy_strerror(ready));
}

Http::~Http() = default;

void Http::setTimeouts(int connect, int read) {
  m_connectTimeout = connect;
  m_readTimeout = read;
}

void Http::send(HttpRequest request) {
  if (!m_worker) m_worker = std::make_unique<Worker>();
  const unsigned id = ++m_lastId;
  m_waiting[id] = {request.url.substr(0, request.url.find('?')), request.receiver, std::move(request.keeps)};
  m_worker->send({id, std::move(request.url), request.post, std::move(request.body),
                  dateOf(request.date > 0 ? request.date : host().clock().now()), m_connectTimeout,
                  m_readTimeout, std::move(request.progress), std::move(request.form)});
}

void Http::reset() {
  m_waiting.clear();
  m_arrived.clear();
  if (m_worker) m_worker->dropAll();
}

bool Http::waitForAnswer(std::chrono::milliseconds atMost) {
  return !m_arrived.empty() || (m_worker && m_worker->waitForAnswer(atMost));
}

void Http::deliver() {
  if (!m_worker || m_held) return;
  for (Answer& answer : m_worker->takeAnswers()) m_arrived.push_back(std::move(answer));
  // A receiver may reset the client or send the app to the background; the answers behind it then go or wait.
  while (!m_held && !m_arrived.empty()) {
    const Answer answer = std::move(m_arrived.front());
    m_arrived.pop_front();
    // A transfer that ended while the client was being reset has no receiver any more.
    const auto request = m_waiting.extract(answer.id);
    if (!request) continue;
    const Waiting& waiting = request.mapped();
    if (!answer.response.ok) log("HTTP: %s: %s", waiting.address.c_str(), answer.response.error.c_str());
    waiting.receiver(answer.response);
  }
}

}  // namespace engine
