#pragma once

namespace engine {

class Node;

// Whether both say and offer the same: their texts, pictures, colours, and what can be pressed. Where they
// stand doesn't count, nor which moment of its movement each is in.
bool areAlike(const Node& one, const Node& other);

}  // namespace engine
