#pragma once

#include <atomic>
#include <chrono>
#include <deque>
#include <future>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/draw/Texture.h"

namespace engine {

class Http;

// Photos of people, from the addresses where others see them. They come in any size, so they are read beside
// the frames, one at a time, and the next one is downloaded only then.
//
// Who asks hears once of the photo, or of none where there is none: at once if it is known. What nobody waits
// for any more, since the screen has closed, isn't downloaded.
class Photos {
 public:
  using Receiver = Callback<const Picture&>;
  // Makes pixels of what an address gave. It runs on another thread, and ends early once it is told to stop.
  using Reader = Pixels (*)(std::string_view bytes, const std::atomic<bool>& isStopped);

  explicit Photos(Http& http);
  ~Photos();
  Photos(const Photos&) = delete;
  Photos& operator=(const Photos&) = delete;

  void get(const std::string& address, Reader reader, Receiver receiver);
  // Who takes a new photo sees it before it is at its address. The owner hears first, and is given the bytes
  // to send them there. What is no photo leaves the old one.
  using Owner = Callback<const Picture&, std::string&>;
  void replace(const std::string& address, std::string bytes, Reader reader, Owner owner);
  void forgetAll() { m_known.clear(); }

  // Whether somebody waits for one.
  bool isAwaited() const { return m_read || m_downloaded || !m_orders.empty(); }
  bool isReading() const { return m_read; }
  // Sleeps until that is done, at most this long.
  void waitForReader(std::chrono::milliseconds atMost) const { m_pixels.wait_for(atMost); }
  // The frame loop's part: hands over the photo that has been read, and begins with the next.
  void deliver();

 private:
  class Order;
  struct Known {
    std::string address;
    Picture photo;  // none where there is none
  };

  Known* known(std::string_view address);
  void keep(const std::string& address, const Picture& photo);
  Order* ordered(std::string_view address) const;
  void begin();
  void download(Order& order);
  void read(Order& order);
  void finish();

  Http& m_http;
  std::vector<Known> m_known;  // the oldest first
  std::deque<Ref<Order>> m_orders;
  Weak<Order> m_downloaded;  // the client keeps it, until it answers or is reset
  Ref<Order> m_read;
  std::atomic<bool> m_isStopped = false;
  std::future<Pixels> m_pixels;  // last: its end waits for the thread
};

}  // namespace engine
