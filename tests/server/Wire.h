#pragma once

#include <string>

// Sockets to that port of this machine, which the caller closes.
int connectTo(int port);
int connectAndSend(int port, const std::string& bytes);

// Sends these bytes to a port of this machine and gives all that comes back until the other side hangs up.
std::string sendRaw(int port, const std::string& bytes);

struct Page {
  int status = 0;  // 0: the connection ended before a whole answer was there
  std::string body;
};

// Each of the headers ends its line.
Page post(int port, const std::string& path, const std::string& body, const std::string& headers = "");
Page readPage(const std::string& answer);
