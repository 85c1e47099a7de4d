/*
 * Declares the row of a guest book that shows a note with its writer and lets the player tick or
 * report it.
 */
#pragma once

#include "social/PlayerRow.h"

class Note;
class NoteInfo;

// One note in a guest book.
class NoteItemInfo : public PlayerRow {
 public:
  bool init(Note* book, NoteInfo* note);
  // Public because Note::tickAll calls it.
  void drawCheck() const;

 private:
  void drawType() const;
  void checkClicked(engine::Object* sender, engine::ButtonEvent event);
  void reportClicked(engine::Object* sender, engine::ButtonEvent event);
  void report();
  void onReportCompleted();

  engine::Ref<NoteInfo> m_note;
  int m_kind = 0;
};
