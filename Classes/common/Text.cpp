#include "common/Text.h"

#include "Kelpmoor.h"
#include "engine/node/Label.h"

const char* tr(const char* korean, const char* english) {
  return m_kelpmoor->isKorean() ? korean : english;
}

void setText(engine::Label* label, const char* korean, const char* english) {
  if (label) label->setText(tr(korean, english));
}
