#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <fstream>
#include <memory>
#include <string>
#include <thread>
#include <vector>

#include "Client.h"
#include "Record.h"
#include "server/Features.h"
#include "server/Server.h"
#include "tests/Folders.h"

// A folder of its own that goes away with the test.
class Folder {
 public:
  Folder() : m_path(makeFolder("gameserver")) {}
  ~Folder() { std::filesystem::remove_all(m_path); }
  std::string operator/(const std::string& name) const { return (m_path / name).string(); }
  const std::filesystem::path& path() const { return m_path; }

 private:
  std::filesystem::path m_path;
};

// A server on a free port, whose clock the test sets. The data files are a copy that it may change.
class ServerTest : public testing::Test {
 protected:
  ServerTest() {
    std::filesystem::copy(SOURCE_DIR + "/assets/info", folder.path() / "info",
                          std::filesystem::copy_options::recursive);
    start();
  }
  ~ServerTest() override { stop(); }

  void start() {
    server::ServerSettings settings;
    settings.hasControl = true;
    settings.game.data = folder / "players.db";
    settings.game.folder = serverFolder;
    settings.game.assets = folder.path().string();
    settings.game.defaultKey = Client::KEY;
    settings.game.storeKey = storeKey;
    settings.game.clock = [this] { return now.load(); };
    settings.game.uptime = [this] { return now - wasSet; };
    settings.game.firstPlayer = firstPlayer;
    settings.isQuiet = isQuiet;
    settings.log = [this](const std::string& line) { log += line + "\n"; };
    m_server = std::make_unique<server::Server>(std::move(settings));
    m_thread = std::thread([this] { m_server->run(); });
  }
  void stop() {
    if (!m_server) return;
    m_server->stop();
    m_thread.join();
    m_server.reset();
  }

  // The server starts again with that file in place of its own.
  void replaceFile(const char* name, const std::string& text) {
    stop();
    serverFolder = folder / "server";
    std::filesystem::copy(serverFiles(), serverFolder, std::filesystem::copy_options::recursive);
    std::ofstream(serverFolder + "/" + name) << text;
    start();
  }

  // The same with one of the catalogue. Whoever plays asks at the new port.
  void replaceInfo(const char* name, const std::string& text) {
    stop();
    std::ofstream(folder.path() / "info" / name) << text;
    start();
  }

  void setClock(double clock) {
    wasSet = wasSet + clock - now;
    now = clock;
  }

  int port() const { return m_server->port(); }
  Client player(const std::string& name = "Mina") {
    Client client(port());
    client.clock = now;
    client.login(client.join(name));
    return client;
  }

  // What hours of play would bring.
  void change(const Client& client, const std::map<std::string, std::string>& values) {
    changeRecord(folder / "players.db", client.user(), values);
  }

  // All that the player has, without the traces that every request leaves.
  server::Player::Values record(const Client& client) {
    server::Player::Values values = server::Store(folder / "players.db").load(client.user()).values();
    for (const char* name : {"heardAt", "returnedAt", "seenAt", "updateCnt"}) values.erase(name);
    return values;
  }

  // What the game would not ask for, and why. It is refused and changes nothing.
  struct Attempt {
    int opcode;
    const char* why;
    Client::Values fields;
  };
  void expectNothingFor(Client& client, const std::vector<Attempt>& attempts) {
    const server::Player::Values before = record(client);
    for (const auto& [opcode, why, fields] : attempts) {
      const bool isCounted = server::findRow(opcode)->proof >= server::Proof::Counted;
      const auto answer = isCounted ? client.counted(opcode, fields) : client.play(opcode, fields);
      EXPECT_NE(answer.result, 0) << why;
      EXPECT_EQ(record(client), before) << why;
    }
  }

  Folder folder;
  std::string serverFolder = serverFiles();  // from the next start on, as the next one
  std::string storeKey;
  std::int64_t firstPlayer = 1;  // 0: their numbers are drawn
  bool isQuiet = false;
  std::atomic<double> now = 1'800'000'000;
  std::atomic<double> wasSet = 0;  // what of `now` isn't time that passed
  std::string log;                 // to be read when the server has stopped

 private:
  std::unique_ptr<server::Server> m_server;
  std::thread m_thread;
};
