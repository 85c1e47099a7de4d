/*
 * Parses a request; where that fails, the opcode stays at 0.
 */
#include "server/Request.h"

namespace server {

Request::Request(const std::string& text, std::int64_t date) : m_date(date) {
  if (m_document.load_buffer(text.data(), text.size())) m_opcode = header().child("opCode").text().as_int();
}

}  // namespace server
