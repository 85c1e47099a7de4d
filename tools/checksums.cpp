// Writes the list by which the game knows its data files again.
//
// Usage: checksums ASSETS OUTPUT

#include <fstream>
#include <iostream>
#include <sstream>
#include <stdexcept>
#include <string>

#include "Classes/cipher/Signature.h"
#include "Classes/cipher/XmlText.h"
#include "Classes/common/CrcFiles.h"

namespace {

std::string read(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  std::ostringstream text;
  if (!file || !(text << file.rdbuf())) throw std::runtime_error("can't read " + path);
  return text.str();
}

std::string defaultKey(const std::string& device) {
  std::istringstream lines(read(device));
  for (std::string line, name, equals, key; std::getline(lines, line);) {
    if (std::istringstream(line) >> name >> equals >> key && name == "defaultKey" && equals == "=")
      return key;
  }
  throw std::runtime_error(device + " has no defaultKey");
}

void writeChecksums(const std::string& assets, const std::string& output) {
  const std::string key = defaultKey(assets + "/device.txt");
  std::ostringstream list;
  list << "<crc key=\"" << cipher::xmlAttribute(key) << "\">\n";
  for (const char* file : CRC_FILES)
    list << "  <crcinfo crc=\"" << cipher::getEncCrc(read(assets + "/" + file), key) << "\"/>\n";
  list << "</crc>\n";
  std::ofstream out(output, std::ios::binary);
  if (!(out << list.str() << std::flush)) throw std::runtime_error("can't write " + output);
}

}  // namespace

int main(int count, char** words) {
  try {
    if (count != 3) throw std::runtime_error("usage: checksums ASSETS OUTPUT");
    writeChecksums(words[1], words[2]);
  } catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
  }
}
