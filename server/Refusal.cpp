/*
 * Turns a field's name into a thrown refusal in both languages.
 */
#include "server/Refusal.h"

namespace server {

void refuseDamaged(const std::string& field) {
  throw Refusal{
      SERVER_ERROR,
      {"요청의 '" + field + "' 값이 잘못되었습니다.", "The request's '" + field + "' can't be read."}};
}

}  // namespace server
