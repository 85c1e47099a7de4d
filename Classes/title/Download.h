#pragma once

#include <future>
#include <memory>
#include <string>

#include "engine/node/Scene.h"
#include "title/Unpacker.h"

namespace engine {
class Sprite;
struct HttpProgress;
struct HttpResponse;
}  // namespace engine
class ContentsVersionManager;

// Brings the game's data up to date, package by package, and goes on to the title scene.
class Download : public engine::Layer {
 public:
  Download();
  ~Download() override;
  static engine::Scene* scene();
  bool init();

  void update(float seconds) override;

 private:
  void onVersionsCompleted();
  void drawProgress();
  void showStatus(const std::string& text, double share);

  void startPackage();
  void onPackageCompleted(const engine::HttpResponse& response);
  void onUnpacked(bool ok);
  void nextPackage();
  void skipPackage(const char* reason);
  void nextState(float = 0);

  engine::Ref<ContentsVersionManager> m_versions;
  std::size_t m_package = 0;                         // the one in work
  std::shared_ptr<engine::HttpProgress> m_progress;  // while it is on its way
  Unpacking m_unpacking;
  std::future<bool> m_unpacked;  // valid while a thread unpacks it
  engine::Weak<engine::Sprite> m_sprProgress;
};
