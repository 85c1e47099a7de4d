/*
 * Gets photos by address and shares them among those who ask. `get` answers at once from
 * `m_known`, or places an order; `replace` puts an owner's new bytes at the front of the queue.
 * `begin` takes up one order at a time: it is downloaded if need be, then decoded on another
 * thread. `deliver` has to be called again and again, since it notices the end of decoding, has
 * `finish` hand out the result and starts the next order.
 */
#include "engine/draw/Photos.h"

#include <algorithm>
#include <utility>

#include "engine/system/Http.h"

namespace engine {

namespace {

constexpr int DOWNLOAD_SECONDS = 5;
constexpr std::size_t MOST_KNOWN = 50;

Picture pictureOf(Pixels pixels) {
  // No pixels mean that decoding failed, and the picture is empty.
  if (pixels.data.empty()) return {};
  const Ref<Texture> texture = make<Texture>(std::move(pixels));
  return {texture, {0, 0, texture->size().width, texture->size().height}, ""};
}

}  // namespace

class Photos::Order : public Object {
 public:
  Order(Photos& photos, std::string from, Reader readBy)
      : address(std::move(from)), reader(readBy), m_photos(photos) {}

  static std::string_view addressOf(const Ref<Order>& order) { return order->address; }

  bool isAwaited() const { return owner || std::ranges::any_of(receivers, &Receiver::operator bool); }

  void downloaded(const HttpResponse& response) {
    constexpr int inTrouble = 500;
    // An answer such as 404 is final, and `finish` remembers that there is no photo. After 503 or
    // no answer at all nothing is remembered, so a later `get` tries again.
    isAnswered = response.status != 0 && response.status < inTrouble;
    if (response.ok) bytes = response.body;
    // Goes on even without bytes, because receivers are told in `finish`.
    m_photos.read(*this);
  }

  const std::string address;
  const Reader reader;
  std::string bytes;
  bool isAnswered = false;  // else there may be a photo all the same
  std::vector<Receiver> receivers;
  Owner owner;  // of a new photo

 private:
  Photos& m_photos;
};

Photos::Photos(Http& http) : m_http(http) {}

Photos::~Photos() {
  // The future's destructor waits for the decoding thread, which was handed this flag to learn
  // that it may stop.
  m_isStopped = true;
}

void Photos::get(const std::string& address, Reader reader, Receiver receiver) {
  // Orders come before known photos, so whoever asks during a replacement gets its outcome. A
  // known photo, even an empty one, reaches the receiver before this returns.
  if (Order* order = ordered(address)) {
    order->receivers.push_back(receiver);
  } else if (const Known* old = known(address)) {
    receiver(Picture(old->photo));
  } else {
    m_orders.emplace_back(make<Order>(*this, address, reader))->receivers.push_back(receiver);
    begin();
  }
}

void Photos::replace(const std::string& address, std::string bytes, Reader reader, Owner owner) {
  const Ref<Order> order = make<Order>(*this, address, reader);
  order->bytes = std::move(bytes);
  order->owner = owner;
  if (const auto old = std::ranges::find(m_orders, address, &Order::addressOf); old != m_orders.end()) {
    // Those who wait for a queued download get the new photo instead. An order already under way
    // is left to finish.
    order->receivers = (*old)->receivers;
    m_orders.erase(old);
  }
  m_orders.push_front(order);
  begin();
}

void Photos::deliver() {
  if (m_http.isHeld()) return;
  // Asks without waiting, so the caller isn't held up by decoding.
  if (m_read && m_pixels.wait_for(std::chrono::seconds(0)) == std::future_status::ready) finish();
  begin();
}

void Photos::begin() {
  // Orders that nobody awaits any more are dropped here without a download.
  while (!m_read && !m_downloaded && !m_orders.empty()) {
    const Ref<Order> next = std::move(m_orders.front());
    m_orders.pop_front();
    if (next->owner) {
      read(*next);
    } else if (next->isAwaited()) {
      download(*next);
    }
  }
}

void Photos::download(Order& order) {
  m_downloaded = &order;
  HttpRequest request;
  request.url = order.address;
  request.receiver = {&order, &Order::downloaded};
  request.keeps = &order;
  m_http.setTimeouts(DOWNLOAD_SECONDS, DOWNLOAD_SECONDS);
  m_http.send(std::move(request));
}

void Photos::read(Order& order) {
  m_downloaded = nullptr;
  m_read = &order;
  // The thread reads `order.bytes` in place. `m_read` holds the order, and the bytes must not
  // change until the future is ready.
  m_pixels =
      std::async(std::launch::async, order.reader, std::string_view(order.bytes), std::cref(m_isStopped));
}

void Photos::finish() {
  // Cleared before anyone is called, so a receiver that calls `get` can start the next order. The
  // local reference keeps this one alive until the end.
  const Ref<Order> order = std::exchange(m_read, nullptr);
  // An owner's photo replaces the known one only if it could be decoded. A downloaded one never
  // replaces what is known.
  const Picture photo = pictureOf(m_pixels.get());
  // The owner may have taken a new one while others' were on their way.
  if (order->owner ? bool(photo) : order->isAnswered && !known(order->address)) keep(order->address, photo);
  if (order->owner) order->owner(photo, order->bytes);
  // Receivers get what is known now, which after a failed replacement is the earlier photo.
  const Known* now = known(order->address);
  const Picture shown = now ? now->photo : Picture();
  for (const Receiver& receiver : order->receivers) receiver(shown);
}

Photos::Known* Photos::known(std::string_view address) {
  const auto found = std::ranges::find(m_known, address, &Known::address);
  return found == m_known.end() ? nullptr : &*found;
}

// For a new one goes the oldest that isn't in sight.
void Photos::keep(const std::string& address, const Picture& photo) {
  if (Known* old = known(address)) {
    // The entry keeps its place, so a replaced photo counts as old as before.
    old->photo = photo;
    return;
  }
  if (m_known.size() == MOST_KNOWN) {
    // One holder means that only this list still has the texture. Empty entries may go too, and if
    // all are in use, the first one goes.
    const auto isHidden = [](const Known& one) { return !one.photo || one.photo.texture->holders() == 1; };
    const auto hidden = std::ranges::find_if(m_known, isHidden);
    m_known.erase(hidden == m_known.end() ? m_known.begin() : hidden);
  }
  m_known.push_back({address, photo});
}

Photos::Order* Photos::ordered(std::string_view address) const {
  // The newest one counts, which may still wait.
  const auto waiting = std::ranges::find(m_orders, address, &Order::addressOf);
  if (waiting != m_orders.end()) return *waiting;
  for (Order* order : {m_read.get(), m_downloaded.get()})
    if (order && order->address == address) return order;
  return nullptr;
}

}  // namespace engine
