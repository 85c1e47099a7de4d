/*
 * Runs photo requests against a local server and looks at which viewers are told of which photo,
 * in what order and after how many downloads. A photo's text is its width, so the widths a viewer
 * has noted tell which photos it got, and 0 means none. Tests shut `isOpen` to hold the reader in
 * the middle of a photo, queue more requests, then open it and settle. Replies reach viewers while
 * the host steps, or at once if the photo is known.
 */
#include "engine/draw/Photos.h"

#include <thread>

#include "engine/node/Sprite.h"
#include "engine/system/Http.h"
#include "tests/engine/Fixture.h"
#include "tests/engine/Responder.h"

namespace engine {
namespace {

using namespace std::chrono_literals;

// While it is shut, reading a photo takes for ever.
std::atomic<bool> isOpen = true;

// As wide as its number says; "none" is no photo.
Pixels readNumber(std::string_view bytes, const std::atomic<bool>& isStopped) {
  while (!isOpen && !isStopped) std::this_thread::sleep_for(1ms);
  // Text that is no number gives 0, so "none" becomes an empty picture of 0 by 0, while "30"
  // becomes one of 30 by 1.
  const int width = std::atoi(std::string(bytes).c_str());
  return {width, width > 0 ? 1 : 0, std::vector<std::uint32_t>(width)};
}

// Notes how wide the photos are that it is told of.
class Viewer : public Object {
 public:
  void see(const Picture& photo) {
    seen.push_back(static_cast<int>(photo.rect.width));
    // Holding the picture matters: it keeps that photo in use while others are forgotten.
    last = photo;
  }
  void own(const Picture& photo, std::string& bytes) {
    see(photo);
    sent = bytes;
  }

  std::vector<int> seen;
  Picture last;
  std::string sent;
};

using Seen = std::vector<int>;

class PhotosTest : public HostTest {
 protected:
  // The flag outlives each test, and some leave it shut.
  PhotosTest() { isOpen = true; }

  void ask(const std::string& path, Viewer* by) {
    host.photos().get(server.address(path), &readNumber, {by, &Viewer::see});
  }
  void take(const std::string& path, const std::string& bytes, Viewer* by) {
    host.photos().replace(server.address(path), bytes, &readNumber, {by, &Viewer::own});
  }
  // Replies are handed out by steps, so waiting alone would not do. It must not be called while
  // `isOpen` is false and a photo is being read, as that would never end.
  void settle() {
    while (host.isAwaitingMore()) {
      host.awaitMore(1s);
      step();
    }
  }
  // Until one is read, which may not come to an end.
  void settleReading() {
    while (!host.photos().isReading()) {
      host.awaitMore(1s);
      step();
    }
  }

  Responder server{{{"/3", {Responder::answer(200, "3")}},
                    {"/4", {Responder::answer(200, "4")}},
                    {"/5", {Responder::answer(200, "5")}},
                    {"/none", {Responder::answer(200, "none")}},
                    {"/busy", {Responder::answer(500, "")}},
                    {"/torn", {.bytes = "HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\n3", .hangUp = true}}}};
  Ref<Viewer> viewer = make<Viewer>();
  Ref<Viewer> other = make<Viewer>();
};

TEST_F(PhotosTest, OneIsReadBesideTheFramesBeforeTheNextIsDownloaded) {
  isOpen = false;
  for (const char* path : {"/3", "/4", "/none", "/nowhere"}) ask(path, viewer);
  ask("/3", other);
  settleReading();
  step(20);
  // With the reader held at "/3", none of the others may have been asked for, even after 20 steps.
  EXPECT_EQ(server.requests(), std::vector<std::string>{"GET /3 "});
  EXPECT_EQ(viewer->seen, Seen{});
  isOpen = true;
  settle();
  // Both "/none", which can't be read, and "/nowhere", which the server answers with 404, are told
  // as 0.
  EXPECT_EQ(viewer->seen, (Seen{3, 4, 0, 0}));
  EXPECT_EQ(other->seen, Seen{3});
  ask("/4", other);
  ask("/none", other);
  // No step lies between asking and looking: known photos are told within `get`, and so is the
  // failure of "/none". The requests stay at the 4 different paths.
  EXPECT_EQ(other->seen, (Seen{3, 4, 0})) << "known by now";
  EXPECT_EQ(server.requests().size(), 4U);
}

TEST_F(PhotosTest, WhatNobodyWaitsForAnyMoreIsntDownloaded) {
  ask("/3", viewer);
  ask("/4", other);
  ask("/5", viewer);
  // This leaves "/4" without a viewer before its download has begun, so just "/3" and "/5" are
  // requested.
  other = nullptr;
  Pool::drain();
  settle();
  EXPECT_EQ(viewer->seen, (Seen{3, 5}));
  EXPECT_EQ(server.requests().size(), 2U);
}

TEST_F(PhotosTest, ANewOneComesFirstAndStays) {
  isOpen = false;
  ask("/4", viewer);
  ask("/3", other);
  settleReading();
  take("/3", "30", viewer);
  take("/4", "40", viewer);  // whose old one is being read
  ask("/4", other);
  isOpen = true;
  settle();
  // The 4 was already being read and still arrives. Then the replacement given last is read first,
  // so 40 comes before 30.
  EXPECT_EQ(viewer->seen, (Seen{4, 40, 30}));
  EXPECT_EQ(viewer->sent, "30");
  // It asked for "/3" before there was a replacement, yet gets 30 and not the server's 3. For "/4"
  // it isn't given the old 4 that was being read.
  EXPECT_EQ(other->seen, (Seen{40, 30}));

  take("/3", "none", viewer);
  ask("/3", other);
  settle();
  EXPECT_EQ(viewer->seen.back(), 0);
  EXPECT_EQ(other->seen.back(), 30) << "the old one is left";
}

TEST_F(PhotosTest, OfManyThoseInSightAreKept) {
  take("/3", "3", viewer);
  settle();
  for (int i = 1; i <= 60; ++i) take("/new" + std::to_string(i), "1", other);
  settle();
  ask("/3", viewer);
  ask("/new2", viewer);  // which was read last
  // The viewer's `last` still holds "/3", so sixty newer photos don't push it out. "/new1" was
  // read first of those and is held by nobody, so it goes.
  EXPECT_EQ(viewer->seen, (Seen{3, 3, 1}));
  EXPECT_EQ(server.requests().size(), 0U);
  ask("/new1", viewer);
  settle();
  EXPECT_EQ(server.requests().size(), 1U) << "forgotten";
}

// A connection that fails for a moment doesn't take people's faces until the next start.
TEST_F(PhotosTest, WhatDidntArriveIsAskedForAgain) {
  for (int time = 0; time < 2; ++time) {
    for (const char* path : {"/torn", "/busy", "/nowhere", "/none"}) ask(path, viewer);
    settle();
  }
  // These are eight zeros, one for each request in both rounds, not a single 8.
  EXPECT_EQ(viewer->seen, Seen(8));
  // Four in the first round, then "/torn" and "/busy" again. A 404 and an unreadable photo are
  // remembered as final, a broken connection and a 500 are not.
  EXPECT_EQ(server.requests().size(), 6U);
}

TEST_F(PhotosTest, TheyGoOnAfterTheClientWasReset) {
  ask("/3", viewer);
  host.http().reset();
  step();
  ask("/4", viewer);
  settle();
  // The request for "/3" is dropped by the reset and its viewer hears nothing of it, but later
  // requests work.
  EXPECT_EQ(viewer->seen, Seen{4});
}

TEST_F(PhotosTest, TheEndWaitsForNoReader) {
  isOpen = false;
  take("/3", "3", viewer);
  // The test ends with the reader still held, so its loop can end just through `isStopped`.
  EXPECT_TRUE(host.photos().isReading());
}

}  // namespace
}  // namespace engine
