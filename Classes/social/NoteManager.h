#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "network/QtHttpClient.h"
#include "social/NoteInfo.h"

// Reads and writes guest books, a page at a time.
class NoteManager : public QtHttpClient {
 public:
  enum Kind { PUBLIC = 0, SOCIAL = 1, PRIVATE = 2, LIKE = 3 };

  // Of the last answer, the latest first.
  std::vector<engine::Ref<NoteInfo>> noteList;
  double writtenNoteId = 0;

  // What was written before the last note; the latest ones without any.
  Request* getNoteList(int receiverId, std::int64_t firstNoteId, std::int64_t lastNoteId, int type);
  Request* writeNote(int receiverId, const std::string& receiverNickname, const std::string& message,
                     int type);
  // With a comma behind each number.
  Request* deleteNote(const std::string& noteIds, int type);

 protected:
  bool readAnswer(int opCode, const pugi::xml_node& body) override;

 private:
  void readList(const pugi::xml_node& body);
};
