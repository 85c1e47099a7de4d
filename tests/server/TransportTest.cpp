/*
 * Tries the server from outside: raw bytes on its sockets, files that are damaged or misspelt, and
 * the program as a process of its own. The ServerTest cases talk to the fixture's server,
 * complaint() starts one in this process only to hear why it fails, and Program forks the real
 * binary and learns its port from the first line it prints. Several tests rest on what happens at
 * the same time, so they first make sure that the other side has got as far as they need.
 */
#include <fcntl.h>
#include <signal.h>
#include <sys/file.h>
#include <sys/socket.h>
#include <sys/wait.h>

#include <chrono>
#include <fstream>

#include "Fixture.h"
#include "Wire.h"
#include "server/Features.h"
#include "server/Row.h"
#include "tests/Folders.h"

namespace {

TEST_F(ServerTest, MalformedRequestsGetA400) {
  const std::string post = "POST /RA2Roderu/request.jsp HTTP/1.1\r\n";
  // Where a case has both a single valid length and a body, the two agree, as with the 15 letters
  // of the empty wabri element. So it's the content that is refused there and not the count.
  const std::string cases[] = {
      "nonsense\r\n\r\n",
      "POST request.jsp HTTP/1.1\r\n\r\n",
      post + "\r\n",
      post + "Content-Length: -1\r\n\r\n",
      post + "Content-Length: 5x\r\n\r\n12345",
      post + "Content-Length: 5\r\nContent-Length: 6\r\n\r\n12345",
      post + "Transfer-Encoding: chunked\r\n\r\n0\r\n\r\n",
      post + "Content-Length: 5\r\n\r\n<wab>",
      post + "Content-Length: 15\r\n\r\n<wabri></wabri>",
      post + "X: " + std::string(20000, 'x') + "\r\n\r\n",
  };
  for (const std::string& one : cases)
    EXPECT_EQ(readPage(sendRaw(port(), one)).status, 400) << one.substr(0, 100);
  // Only the head is sent. The refusal has to come from the announced length, before any of the
  // body arrives.
  EXPECT_EQ(readPage(sendRaw(port(), post + "Content-Length: 99999999\r\n\r\n")).status, 413);
}

TEST_F(ServerTest, IdleConnectionsMakeRoom) {
  // The descriptors own their sockets, so all 200 connections stay open until the test ends.
  std::vector<server::Descriptor> idle;
  for (int i = 0; i < 200; ++i) idle.emplace_back(connectTo(port()));
  const auto before = std::chrono::steady_clock::now();
  EXPECT_EQ(Client(port()).plain(1001, {}).result, 0);
  // Waiting for an idle connection to run out would take 20 seconds. An answer within 15 shows
  // that room was made earlier.
  EXPECT_LT(std::chrono::steady_clock::now() - before, std::chrono::seconds(15)) << "they end after 20";
}

TEST_F(ServerTest, WhoAsksForAPhotoAndReadsNothingMakesRoom) {
  const Client client = player();
  // The length of 24 is given because the text contains zero bytes, at which a string would
  // otherwise end. With the filling the picture has 9,999,024 bytes, far more than the small
  // receive buffers below take in.
  const std::string picture =
      std::string("\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0\0\1\0\0\0\1", 24) + std::string(9'999'000, 'x');
  server::Store(folder / "players.db").savePhoto(client.user(), picture);
  const std::string photo =
      "GET /RA2Roderu/jsp/photo_download.jsp?userid=" + std::to_string(client.user()) + " HTTP/1.1\r\n\r\n";
  std::vector<server::Descriptor> deaf;
  for (int i = 0; i < 64; ++i) {
    const int socket = deaf.emplace_back(connectTo(port())).get();
    const int room = 4096;  // or the system would take the whole photo for it
    ASSERT_EQ(setsockopt(socket, SOL_SOCKET, SO_RCVBUF, &room, sizeof room), 0);
  }
  for (const server::Descriptor& one : deaf)
    ASSERT_EQ(::send(one.get(), photo.data(), photo.size(), MSG_NOSIGNAL), std::ssize(photo));
  for (const server::Descriptor& one : deaf) {
    std::string begin(12, ' ');
    // Waits until each of the 64 answers has begun, so that all are under way when the newcomer
    // asks. MSG_PEEK leaves the bytes where they are: these clients still haven't read anything.
    ASSERT_EQ(::recv(one.get(), begin.data(), begin.size(), MSG_PEEK | MSG_WAITALL), std::ssize(begin));
    ASSERT_EQ(begin, "HTTP/1.1 200");
  }
  const auto before = std::chrono::steady_clock::now();
  EXPECT_EQ(Client(port()).plain(1001, {}).result, 0) << "a newcomer waits for the first one to go";
  EXPECT_LT(std::chrono::steady_clock::now() - before, std::chrono::seconds(15)) << "they end after 20";
}

TEST_F(ServerTest, ADamagedPlayersFileIsNamedToThePlayer) {
  Client client = player();
  // Opened for reading too, or the stream would empty the file first. This way the text is written
  // over its beginning, while the server is running.
  std::ofstream(folder / "players.db", std::ios::in | std::ios::out) << std::string(30'000, 'x');
  const Client::Answer answer = client.counted(1013, {{"gold", "7"}});
  EXPECT_EQ(answer.result, 7005);
  EXPECT_EQ(answer.message, folder / "players.db" + ": The file is damaged.");
}

// Why a server doesn't start with these files.
std::string complaint(const Folder& folder, const std::string& files, int port = 0) {
  // An empty answer means that the server did start; it's gone again when this returns. Port 0
  // lets the system choose a free one.
  server::ServerSettings settings;
  settings.port = port;
  settings.game.data = folder / "players.db";
  settings.game.folder = files;
  settings.game.assets = SOURCE_DIR + "/assets";
  try {
    const server::Server server(std::move(settings));
    return "";
  } catch (const std::runtime_error& error) {
    return error.what();
  }
}

TEST(Files, ASlipIsToldByItsLineWhenTheServerStarts) {
  const Folder folder;
  const std::filesystem::path files = folder / "server";
  std::filesystem::copy(serverFiles(), files, std::filesystem::copy_options::recursive);
  for (const auto& entry : std::filesystem::recursive_directory_iterator(files)) {
    const std::string file = entry.path().string();
    if (entry.path().extension() != ".xml") continue;
    // The good file waits outside the folder that is being walked and read, so neither the loop
    // nor the server comes across it.
    std::filesystem::rename(file, folder / "good.xml");
    std::ofstream(file) << "<list>\n  <entry id='1'/>\n  <entry id='2'>\n</list>\n";
    EXPECT_NE(complaint(folder, files).find(file + ", line 4: "), std::string::npos) << file;
    std::filesystem::rename(folder / "good.xml", file);
  }
  // With every file back in its place the server starts, so the complaints above came from the
  // slips alone.
  EXPECT_EQ(complaint(folder, files), "");
}

TEST_F(ServerTest, ASlipThatIsSavedMeanwhileIsToldOnceAndStopsNobody) {
  replaceFile("events.xml", "<events/>");
  Client client = player();
  const auto save = [this](const char* text) { std::ofstream(serverFolder + "/events.xml") << text; };
  save("<events>\n  <themes>\n</events>\n");
  testing::internal::CaptureStderr();
  for (int i = 0; i < 2; ++i) EXPECT_NO_THROW(client.login(client.user()));
  const std::string told = testing::internal::GetCapturedStderr();
  const std::string slip = "events.xml, line 3: ";
  EXPECT_NE(told.find(slip), told.npos) << told;
  // The first and the last place where it's found are the same, so two logins have told it once.
  EXPECT_EQ(told.find(slip), told.rfind(slip)) << told;
}

TEST(Files, AStartThatFailsSaysWhyAndLeavesNoPlayers) {
  const Folder folder;
  const std::string data = folder / "players.db";
  EXPECT_TRUE(complaint(folder, "/nowhere").starts_with("can't read /nowhere/"));
  // Holds a port that is surely taken while the next server tries to start on it.
  const server::HttpServer other(0, {});
  EXPECT_TRUE(complaint(folder, serverFiles(), other.port()).ends_with("another program listens there"));
  EXPECT_FALSE(std::filesystem::exists(data));

  const server::Store players(data, server::Store::AS_ONLY_SERVER);
  // Empty, the file looks like a new one that a starting server would fill. The second server has
  // to notice the first before it writes anything.
  std::filesystem::resize_file(data, 0);
  EXPECT_EQ(complaint(folder, serverFiles()), data + ": Another program is using it.");
  EXPECT_EQ(std::filesystem::file_size(data), 0) << "the other one works with what stands there";
  // A lock of flock() belongs to the opened file, not to the process, so this second opening would
  // be refused if the store held one.
  const server::Descriptor file(::open(data.c_str(), O_RDWR | O_CLOEXEC));
  EXPECT_EQ(::flock(file.get(), LOCK_EX | LOCK_NB), 0) << "a network drive takes this for a lock of SQLite's";
}

TEST_F(ServerTest, TellsACarefulClientToSendItsBody) {
  const std::string head = "POST / HTTP/1.1\r\nExpect: 100-continue\r\nContent-Length: 9\r\n\r\n";
  EXPECT_EQ(sendRaw(port(), head), "HTTP/1.1 100 Continue\r\n\r\n");
}

TEST_F(ServerTest, WrongAnswersOnDemand) {
  Client client = player();
  // More than the five requests for 7 gold below come to together, which is 35.
  change(client, {{"salesDue", "100"}});  // guests have eaten
  const auto set = [&](const std::string& line) { return post(port(), "/control", line).status; };
  // With x1 the order is used up by one request: the first gets 9001, the next one is answered as
  // usual.
  EXPECT_EQ(set("refuse 1013 9001 x1"), 200);
  EXPECT_EQ(client.counted(1013, {{"gold", "7"}}).result, 9001);
  EXPECT_EQ(client.counted(1013, {{"gold", "7"}}).result, 0);

  EXPECT_EQ(set("foreign any x1"), 200);
  EXPECT_EQ(client.counted(1013, {{"gold", "7"}}).result, -999);
  EXPECT_EQ(set("cut 1013"), 200);
  // The connection ends without an answer, so there is no status to read.
  EXPECT_EQ(client.counted(1013, {{"gold", "7"}}).status, 0);
  EXPECT_EQ(set("clear"), 200);

  EXPECT_EQ(set("late 1013 1 x1"), 200);
  const auto before = std::chrono::steady_clock::now();
  EXPECT_EQ(client.counted(1013, {{"gold", "7"}}).result, 0);
  EXPECT_GE(std::chrono::steady_clock::now() - before, std::chrono::seconds(1));

  // Nobody else has to wait.
  EXPECT_EQ(set("late 1001 3600 x1"), 200);
  const std::string request = "<wabri><header><opCode>1001</opCode></header></wabri>";
  // Kept in a variable so that the connection stays open and its request is still waiting while
  // the client asks for something else.
  const server::Descriptor waiting(connectAndSend(
      port(), "POST /RA2Roderu/request.jsp HTTP/1.1\r\nContent-Length: " + std::to_string(request.size()) +
                  "\r\n\r\n" + request));
  EXPECT_EQ(client.plain(1000, {}).status, 200);

  for (const char* line :
       {"", "refuse", "refuse 1013", "late 1013 -1", "cut 1013 x0", "break any", "clear 1013"})
    EXPECT_EQ(set(line), 400) << line;

  // What was carried out counts, whatever became of the answer.
  const double gold = client.number("gold");
  client.login(client.user());
  // The new login brings what the server has stored; the 21 are three times 7 gold.
  EXPECT_EQ(client.number("gold"), gold + 21);
}

TEST(Rows, EachRequestHasOne) {
  // Compares addresses, not contents. If two rows had the same opcode, findRow() could return only
  // one of them and the other would fail here.
  for (const server::Feature* feature : server::allFeatures())
    for (const server::Row& row : feature->rows) EXPECT_EQ(server::findRow(row.opcode), &row) << row.opcode;
}

// The program itself, as the game starts it.
class Program {
 public:
  Program(const std::string& data, std::vector<const char*> more = {}) {
    int input[2];
    int output[2];
    // O_CLOEXEC keeps these ends out of every program started later. If the server inherited the
    // writing end of its own input, it would never see that input end. The copies made by dup2()
    // don't have the flag and stay open.
    if (pipe2(input, O_CLOEXEC) != 0 || pipe2(output, O_CLOEXEC) != 0) throw std::runtime_error("no pipe");
    const std::string path = BINARY_DIR + "/gameserver";
    std::vector<const char*> arguments = {path.c_str(), "--port", "0", "--data", data.c_str()};
    arguments.insert(arguments.end(), more.begin(), more.end());
    arguments.push_back(nullptr);
    m_process = fork();
    if (m_process == 0) {
      dup2(input[0], STDIN_FILENO);
      dup2(output[1], STDOUT_FILENO);
      execv(path.c_str(), const_cast<char**>(arguments.data()));
      // Reached only if execv() fails. It leaves without running the test's own cleanup in the
      // child, and the parent then reads an empty line and throws.
      _exit(127);
    }
    ::close(input[0]);
    ::close(output[1]);
    m_input = input[1];
    std::string line;
    // Reads letter by letter and blocks until the line is complete or the output ends, so a
    // Program that has been constructed is already listening.
    for (char letter; read(output[0], &letter, 1) == 1 && letter != '\n';) line += letter;
    ::close(output[0]);
    if (!line.starts_with("listening on ")) throw std::runtime_error("the server says: " + line);
    m_port = std::stoi(line.substr(13));
  }
  ~Program() { kill(); }

  int port() const { return m_port; }
  void kill() {
    // The check matters: with -1, ::kill() would signal every process it may reach.
    if (m_process > 0) ::kill(m_process, SIGKILL);
    wait();
  }
  void closeInput() {
    ::close(m_input);
    m_input = -1;
  }
  // Returns the status as waitpid() gives it, or -1 if the process has been waited for already.
  // Forgetting the number afterwards lets the destructor call kill() again without hitting a
  // stranger that has got the same number since.
  int wait() {
    int status = -1;
    if (m_process > 0) waitpid(m_process, &status, 0);
    m_process = -1;
    if (m_input >= 0) closeInput();
    return status;
  }

 private:
  pid_t m_process = -1;
  int m_input = -1;
  int m_port = 0;
};

TEST(Program, KilledAtAnyMomentItKeepsWhatItConfirmed) {
  Folder folder;
  const std::string data = folder / "players.db";
  int user = 0;
  double gold = 0;
  {
    Program program(data);
    Client client(program.port());
    client.login(user = client.join("Mina"));
    gold = client.number("gold");
    changeRecord(data, user, {{"salesDue", "123"}});  // guests have eaten
    ASSERT_EQ(client.counted(1013, {{"gold", "123"}}).result, 0);
    // SIGKILL can't be caught, so nothing can be written on the way out. The gold must have been
    // in the file when the answer came.
    program.kill();
  }
  Program program(data);
  Client client(program.port());
  client.login(user);
  EXPECT_EQ(client.number("gold"), gold + 123);
  EXPECT_EQ(std::filesystem::status(data).permissions(),
            std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
}

// The game asks who plays here, for which the server reads everybody's record.
TEST(Program, SomebodysDamagedRecordDoesntEndItAtItsStart) {
  Folder folder;
  const std::string data = folder / "players.db";
  // The temporary Program lives until the end of this statement, so it serves the whole join and
  // is killed before the file is changed.
  const int user = Client(Program(data).port()).join("Mina");
  // So long a text goes on from page to page, and each begins with the number of the next.
  constexpr std::size_t page = 4096;
  changeRecord(data, user, {{"greeting", std::string(5 * page, 'x')}});
  std::fstream file(data, std::ios::in | std::ios::out | std::ios::binary);
  const std::string content(std::istreambuf_iterator<char>(file), {});
  // A page of 4096 bytes has 4092 left after the number of the next one. Only a page filled with
  // the text holds so long a run, which therefore starts at its fifth byte.
  const std::size_t inside = content.find(std::string(page - 4, 'x'));
  ASSERT_EQ(inside % page, 4U);
  // Overwrites the four bytes before the run, so that the text goes on at a page that doesn't
  // exist.
  file.seekp(static_cast<std::streamoff>(inside - 4)).write("\xff\xff\xff\xff", 4);
  file.close();

  const Program program(data, {"--name-player"});
  EXPECT_EQ(Client(program.port()).plain(1001, {}).result, 0);
}

TEST(Program, EndsWithItsParent) {
  Folder folder;
  Program program(folder / "players.db", {"--with-parent"});
  EXPECT_EQ(Client(program.port()).plain(1001, {}).result, 0);
  // The system does the same to the pipe when a parent ends, however it ends.
  program.closeInput();
  // Zero means that it has exited by itself and without an error; a signal would show in the
  // status.
  EXPECT_EQ(program.wait(), 0);
}

}  // namespace
