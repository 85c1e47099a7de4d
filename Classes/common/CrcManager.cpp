/*
 * Compares the built-in list of data files with enciphered checksums read from an XML list. Init
 * has to run before checkCrc, because it fills both the checksums and the key that they are
 * deciphered with.
 */
#include "common/CrcManager.h"

#include <algorithm>
#include <pugixml.hpp>

#include "Kelpmoor.h"
#include "cipher/Signature.h"
#include "common/CrcFiles.h"
#include "common/QtUtil.h"

void CrcManager::Init() {
  m_expected.clear();
  pugi::xml_document document;
  // Without a readable list no checksum is left, and checkCrc compares the counts first.
  if (!document.load_string(QtUtil::getStringFromFile("info/crc.xml").c_str())) return;
  // The list that comes with the app names its key, since an installation may have another one.
  m_key = document.child("crc").attribute("key").as_string(m_kelpmoor->qtUtil->defaultKey().c_str());
  for (const pugi::xml_node& entry : document.child("crc").children("crcinfo")) {
    m_expected.emplace_back(entry.attribute("crc").value());
  }
}

bool CrcManager::checkCrc() const {
  if (m_expected.size() != CRC_FILES.size()) return false;
  const QtUtil& util = *m_kelpmoor->qtUtil;
  // File and checksum are paired by position.
  return std::ranges::equal(CRC_FILES, m_expected, [&](const char* file, const std::string& expected) {
    return util.checkCrc(file, cipher::decodeEncCrc(expected, m_key));
  });
}
