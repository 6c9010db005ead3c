#pragma once

/// Marks a machine whose states may follow one another within a frame, when each answers in the frame in which it
/// begins: a long chain of states that mostly have nothing to show is over at once.
struct ManyStatesAFrame {
  static constexpr int kMostStates = 50;  // two states that lead to each other don't stop the game
  virtual ~ManyStatesAFrame() = default;
};
