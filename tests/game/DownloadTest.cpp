/*
 * Runs the download scene against two small local HTTP servers, one with the list of versions and
 * one with the zip packages. A test describes the versions, calls download() to start the scene,
 * and then waits either for the title or for the popup with an error. The installed files and the
 * saved contentsVersion tell how far the scene came.
 */
#include "title/Download.h"

#include <fstream>

#include "engine/node/Label.h"
#include "engine/system/Files.h"
#include "engine/system/Http.h"
#include "network/Constants.h"
#include "tests/engine/Responder.h"
#include "tests/game/Archive.h"
#include "tests/game/GameFixture.h"
#include "title/Title.h"

namespace {

class DownloadTest : public GameTest {
 protected:
  // Writes a zip with a single file and returns its bytes as the answer. The packages share one
  // path on the disk, which works because the bytes are read before the next one is written. It
  // runs while m_packages is initialised, so it must not touch m_server, which is declared later.
  engine::Responder::Reply package(const std::string& file) const {
    const std::string path = folder.path + "package.zip";
    writeArchive(path, {{file, "content"}});
    std::ifstream bytes(path, std::ios::binary);
    return {engine::Responder::answer(200, std::string(std::istreambuf_iterator<char>(bytes), {}))};
  }
  std::string version(int number, const std::string& full, const std::string& patch = "") const {
    // An empty path stays empty and gets no server address, so that a version without a patch has
    // an empty patchUrl.
    const auto url = [this](const std::string& path) { return path.empty() ? "" : m_packages.address(path); };
    return "<contentsVersion><version>" + std::to_string(number) + "</version><fullUrl>" + url(full) +
           "</fullUrl><patchUrl>" + url(patch) + "</patchUrl></contentsVersion>";
  }
  void download(const std::string& versions) {
    // A member and not a local variable, since the scene asks for the list after this method has
    // returned.
    m_server = std::make_unique<engine::Responder>(std::map<std::string, engine::Responder::Reply>{
        {"/r?lang=1",
         {engine::Responder::answer(200, "<wabri><header/><body>" + versions + "</body></wabri>")}}});
    game->constants->requestUrl = m_server->address("/r");
    host.runScene(Download::scene());
  }
  // The unpacking thread takes its own time.
  template <class Condition>
  void waitFor(Condition condition) {
    // The number of rounds is limited, so a condition that never comes true ends in a failure and
    // not in a test that hangs. With 5 ms in each round the limit is about 100 seconds.
    for (int i = 0; i < 20'000 && !condition(); ++i) {
      host.http().waitForAnswer(std::chrono::milliseconds(5));
      step();
    }
    EXPECT_TRUE(condition());
  }
  // The game finds it there under the path that it always asks for.
  bool isInstalled(const std::string& file) {
    return host.files().resolve(file) == folder.path + "assets/" + file;
  }

  engine::Responder m_packages{{{"/full2.zip", package("a.txt")},
                                {"/patch3.zip", package("b.txt")},
                                {"/bad.zip", package("../../bad.txt")}}};

 private:
  std::unique_ptr<engine::Responder> m_server;
};

TEST_F(DownloadTest, InstallsEachPackageAndGoesOnToTheTitle) {
  // No server answers for /full3.zip. Version 3 can be installed here only through its patch, on
  // top of version 2.
  download(version(2, "/full2.zip") + version(3, "/full3.zip", "/patch3.zip"));
  waitFor([&] { return game->title.get(); });
  EXPECT_TRUE(isInstalled("a.txt"));
  EXPECT_TRUE(isInstalled("b.txt"));
  EXPECT_EQ(game->option->contentsVersion, 3);
}

TEST_F(DownloadTest, SkipsAPackageThatIsntThereAfterSayingSo) {
  download(version(2, "/none.zip") + version(3, "/patch3.zip"));
  waitFor([&] { return find("btnConfirm"); });
  EXPECT_EQ(find<engine::Label>("ttf")->text(), "File download failed.");
  // The version has to stay at 1 while the message is open. Once it is closed, the scene goes on
  // to version 3 and saves that number, although version 2 was never installed.
  EXPECT_EQ(game->option->contentsVersion, 1);
  game->closePopup();
  waitFor([&] { return game->title.get(); });
  EXPECT_EQ(game->option->contentsVersion, 3);
}

TEST_F(DownloadTest, APackageThatReachesOutIsAnError) {
  // The entry in this zip is named ../../bad.txt and would land outside the folder of the assets.
  // The message differs from that of a missing package, and the version isn't raised.
  download(version(2, "/bad.zip"));
  waitFor([&] { return find("btnConfirm"); });
  EXPECT_EQ(find<engine::Label>("ttf")->text(), "contents download failed!");
  EXPECT_EQ(game->option->contentsVersion, 1);
}

}  // namespace
