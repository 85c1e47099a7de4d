#pragma once

#include <string>

#include "common/ListScreen.h"

class News;

// Something in the mailbox, with its picture and a button that claims it.
class MailboxRow : public ListRow {
 public:
  // Each frame.
  virtual void process();

 protected:
  bool read(News* mailbox, const std::string& title, const std::string& content);
  // Where its picture is drawn.
  static constexpr engine::Vec2 PICTURE{66, 68};
  static constexpr float PICTURE_SIZE = 84;

  virtual void getClicked() = 0;
  virtual bool isClaimed() const = 0;
  void setClaimable(bool on) const { button("btnGet")->setEnabled(on); }
  // It is the player's; `waiting` counts those that still wait.
  void claimed(int& waiting) const;

 private:
  void buttonPressed(engine::Object* sender, engine::ButtonEvent event);

  engine::Weak<News> m_mailbox;
};
