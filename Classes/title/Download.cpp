/*
 * Updates the game's data before the title scene opens. The server's list of packages is worked
 * through one at a time: download to memory, write as an archive, unpack on a thread of its own,
 * save the version, go on. The frame update draws the progress and also notices when the thread is
 * done, so all changes of state happen outside that thread. With no packages the title scene
 * follows directly.
 */
#include "title/Download.h"

#include "Kelpmoor.h"
#include "common/Option.h"
#include "common/QtGraphics.h"
#include "common/Questions.h"
#include "engine/Host.h"
#include "engine/node/Sprite.h"
#include "engine/system/Files.h"
#include "engine/system/Http.h"
#include "engine/system/Scheduler.h"
#include "network/Request.h"
#include "title/ContentsVersionManager.h"
#include "title/Title.h"

using engine::host;

namespace {

constexpr int STATUS_TAG = 10;
// The status text is drawn as five labels with tags in a row from STATUS_TAG, 10 to 14, and
// showStatus must change each of them.
constexpr int OUTLINED_LABELS = 5;

std::string archivePath() {
  return host().files().writablePath() + "assets.zip";
}

}  // namespace

Download::Download() = default;

// The order of the members matters: m_unpacked is declared after m_unpacking and so is destroyed
// first. Its destructor blocks until the thread ends, while the data that the thread uses still
// exists.
Download::~Download() {
  // The future's end waits for the thread.
  m_unpacking.stop = true;
}

engine::Scene* Download::scene() {
  auto* scene = engine::create<engine::Scene>();
  scene->addChild(engine::create<Download>());
  return scene;
}

bool Download::init() {
  Layer::init();
  m_kelpmoor->qtGraphics->drawTitle(this);
  m_versions = engine::make<ContentsVersionManager>();
  askServer(m_versions->versionCheck(), this, &Download::onVersionsCompleted, Wait::GOING_ON);
  return true;
}

void Download::onVersionsCompleted() {
  // Without packages no tray is drawn and no updates run; startPackage then finds 0 equal to 0 and
  // leaves for the title.
  if (!m_versions->versions.empty()) {
    drawProgress();
    startUpdate();
  }
  startPackage();
}

void Download::drawProgress() {
  const QtGraphics& graphics = *m_kelpmoor->qtGraphics;
  const int middle = Kelpmoor::SCREEN_WIDTH / 2;
  if (auto* tray = graphics.drawImage("title/COM_login_pro01.png", static_cast<float>(middle), 0, this, 1, 1,
                                      {0.5F, 0})) {
    m_sprProgress = graphics.drawImage("title/COM_login_pro02.png", 0, 0, tray, 1, 1, {0, 0});
    graphics.setGauge(m_sprProgress, 0);
  }
  graphics.drawBorderedString(middle, 19, " ", this, {.tag = STATUS_TAG});
}

void Download::showStatus(const std::string& text, double share) {
  for (int label = 0; label < OUTLINED_LABELS; ++label) {
    m_kelpmoor->qtGraphics->setBorderedString(text, this, STATUS_TAG + label);
  }
  m_kelpmoor->qtGraphics->setGauge(m_sprProgress, static_cast<float>(share));
}

void Download::startPackage() {
  if (m_package == m_versions->versions.size()) {
    stopUpdate();
    // The scene is changed from the scheduler and not right here, as this may run inside the
    // callback of an answer.
    host().scheduler().after(0, engine::Callback<float>(this, &Download::nextState));
    return;
  }
  // Shared with the request, which fills it while update reads it.
  m_progress = std::make_shared<engine::HttpProgress>();
  engine::HttpRequest request;
  request.url = m_versions->versions[m_package].url();
  request.receiver = engine::Callback<const engine::HttpResponse&>(this, &Download::onPackageCompleted);
  request.progress = m_progress;
  host().http().send(std::move(request));
}

void Download::onPackageCompleted(const engine::HttpResponse& response) {
  // From here on update no longer shows the download, and looks at the unpacking instead.
  m_progress = nullptr;
  if (!response.ok) {
    skipPackage("File download failed.");
  } else if (!engine::writeWhole(archivePath(), response.body)) {
    skipPackage("File creation failed.");
  } else {
    // Both paths are worked out here and captured by value, so the thread doesn't ask the host for
    // them. Through this it reaches only m_unpacking.
    m_unpacked = std::async(std::launch::async,
                            [this, archive = archivePath(), folder = host().files().downloadPath()] {
                              return unpack(archive, folder, m_unpacking);
                            });
  }
}

void Download::update(float /*seconds*/) {
  if (m_progress) {
    const std::string text = "downloading files....(" + std::to_string(m_package + 1) + "/" +
                             std::to_string(m_versions->versions.size()) + ")";
    // The total is 0 until the size is known, and the gauge then stays empty. With 300 of 1200
    // received the share is 0.25.
    const auto total = static_cast<double>(m_progress->total);
    showStatus(text, total > 0 ? static_cast<double>(m_progress->received) / total : 0);
  } else if (m_unpacked.valid()) {
    const int unpacked = m_unpacking.unpacked;
    const int entries = m_unpacking.entries;
    showStatus("Installing files...(" + std::to_string(unpacked) + "/" + std::to_string(entries) + ")",
               entries > 0 ? static_cast<double>(unpacked) / entries : 0);
    // Waiting for zero seconds only asks whether the thread is done, so no frame is held up.
    // Calling get makes the future invalid, so each result is handled once and m_unpacked is free
    // for the next package.
    if (m_unpacked.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
      onUnpacked(m_unpacked.get());
  }
}

void Download::onUnpacked(bool ok) {
  if (!ok) {
    // Its button starts the game again, which leads to the title scene too.
    m_kelpmoor->showError(this, POPUP_CONFIRM, "contents download failed!", 0);
    return;
  }
  // Saved after each package, so an update that is broken off later needn't begin with this one
  // again.
  m_kelpmoor->option->contentsVersion = m_versions->versions[m_package].version;
  m_kelpmoor->option->saveOption();
  nextPackage();
}

void Download::nextPackage() {
  ++m_package;
  startPackage();
}

// Used when a package couldn't be fetched or written; the message leads on to the next one instead
// of ending the update.
void Download::skipPackage(const char* reason) {
  tell(reason, this, &Download::nextPackage);
}

void Download::nextState(float) {
  host().runScene(Title::scene());
}
