#include "engine/base/Object.h"

#include <vector>

namespace engine {

namespace {

std::vector<Object*>& pool() {
  static std::vector<Object*> objects;
  return objects;
}

}  // namespace

Object::~Object() {
  if (!m_life) return;
  m_life->object = nullptr;
  if (m_life->handles == 0) delete m_life;
}

void Object::leaveToPool() {
  if (m_inPool) return;
  m_inPool = true;
  pool().push_back(this);
}

void Object::letGo() {
  if (--m_holders == 0) leaveToPool();
}

Life* Object::life() {
  if (!m_life) m_life = new Life{this, 0};
  return m_life;
}

void Pool::drain() {
  std::vector<Object*> batch;
  while (!pool().empty()) {
    batch.clear();
    batch.swap(pool());
    // An object that dies here may be the last holder of one later in the same batch, so each is asked in
    // turn.
    for (Object* object : batch) {
      object->m_inPool = false;
      if (object->m_holders == 0) delete object;
    }
  }
}

std::size_t Pool::waiting() {
  return pool().size();
}

}  // namespace engine
