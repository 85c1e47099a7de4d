#pragma once

namespace engine {
class Node;
}

// News and amounts float over the screens, at Z_POPUP. Whether one that begins now would be missed or hide
// what is read: beneath a question, before a notice that is about to open and over it, or over the night's
// report.
bool isHeldBack(int z);
// By a popup or a question that has opened since.
bool isCovered(const engine::Node& shown);
// In the middle of this scene, where news and amounts make room for it.
bool isLevelCelebrated(const engine::Node& scene);
