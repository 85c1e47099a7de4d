/*
 * Builds the requests to list, write and delete notes, and reads their answers. The results stay
 * in noteList and writtenNoteId, which are shared by all requests, so a caller has to take what it
 * needs before the next answer comes; Note::showAnswer copies the list into its page.
 */
#include "social/NoteManager.h"

#include "cipher/Base64.h"
#include "network/RequestFields.h"
#include "network/XmlReader.h"
#include "user/UserManager.h"

namespace {

enum OpCode { WRITE = 3002, DELETE = 3003, LIST = 3020 };

RequestFields byPlayer() {
  return RequestFields(2).add("sessionId", player().sessionId).add("userId", player().userId);
}

}  // namespace

// Secret notes are for those who can show that they are meant.
Request* NoteManager::getNoteList(int receiverId, std::int64_t firstNoteId, std::int64_t lastNoteId,
                                  int type) {
  // Besides the page wanted, the player's last seen numbers go along, for all kinds and not just
  // the one asked for.
  return sendPlain(LIST, RequestFields(2)
                             .user()
                             .add("receiverId", receiverId)
                             .add("firstNoteId", firstNoteId)
                             .add("lastNoteId", lastNoteId)
                             .add("type", type)
                             .add("lastPublicNoteId", player().lastPublicNoteId)
                             .add("lastSocialNoteId", player().lastSocialNoteId)
                             .add("lastPrivateNoteId", player().lastPrivateNoteId)
                             .add("lastLikeId", player().lastLikeId));
}

Request* NoteManager::writeNote(int receiverId, const std::string& receiverNickname,
                                const std::string& message, int type) {
  // The message is free text; as Base64 it has no characters that could be taken for markup. The
  // names go as CDATA for the same reason.
  return sendPlain(WRITE, byPlayer()
                              .cdata("nickName", player().nickName)
                              .add("receiverId", receiverId)
                              .cdata("receiverNickname", receiverNickname)
                              .add("message", cipher::base64_encode(message))
                              .add("type", type));
}

Request* NoteManager::deleteNote(const std::string& noteIds, int type) {
  return sendPlain(DELETE, byPlayer().add("type", type).add("noteIds", noteIds));
}

bool NoteManager::readAnswer(int opCode, const pugi::xml_node& body) {
  // Happens for each answer, even a failed one or one to writing or deleting, so old notes can't
  // be taken for new.
  noteList.clear();
  if (m_result != 0) return false;
  if (opCode == LIST) readList(body);
  if (opCode == WRITE) xml::read(body, "noteId", writtenNoteId);
  return opCode == LIST || opCode == WRITE || opCode == DELETE;
}

void NoteManager::readList(const pugi::xml_node& body) {
  for (const pugi::xml_node& row : body.child("noteList").children("note")) {
    const auto& note = noteList.emplace_back(engine::make<NoteInfo>());
    note->read(row);
    xml::read(row, "noteId", note->noteId);
    xml::read(row, "message", note->message, rules::NOTE);
    xml::read(row, "type", note->type);
    // The note is already in the list, hence the 1 less: the first gets 0. Counting starts again
    // with each answer.
    note->index = static_cast<int>(noteList.size()) - 1;
  }
}
