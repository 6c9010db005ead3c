#pragma once
#include <cstdint>

#include "Recipe.h"

/// A layer is one wave with its own pitch, envelope and filter; a note is all layers of an instrument at one pitch.

inline constexpr double kRate = 44100;

double FromDb(double db);
double ToDb(double gain);
std::size_t ToSamples(double seconds);
/// "F#4" is 369.99 Hz; A4 is 440 Hz.
double NoteToHz(const std::string& name);

/// Its numbers follow from a name: every build gives the same sounds.
struct NamedRandom {
  std::uint32_t State = 2166136261u;
  explicit NamedRandom(const std::string& name) {
    for (unsigned char c : name) State = (State ^ c) * 16777619u;
  }
  double Next() {  // -1 to 1
    State = State * 1664525u + 1013904223u;
    return (State >> 8) / 8388608.0 - 1;
  }
};

struct Mix {
  std::vector<double> Left, Right;
  bool IsRing;  // music: what runs over the end goes on at the start

  Mix(std::size_t length, bool isRing) : Left(length), Right(length), IsRing(isRing) {}
  /// The touch is how much harder than usual it is struck, in dB: harder is brighter too.
  void AddNote(const Recipe& layers, double start, double hz, double seconds, double db, double pan,
               NamedRandom& random, double touch = 0);
  /// As loud as the amount says: a small wooden room for effects, a barn with two sides for music.
  void AddReverb(double amount);
  /// As loud as this, in LUFS, with no sample above the ceiling, in dB: music is held back only where it would pass it,
  /// an effect as a whole. Returns the loudness reached.
  double Level(double loudness, double ceiling);
  /// Gives LUFS: for music the gated mean, for effects their loudest 0.4 s.
  double Loudness() const;
  double Peak() const;

 private:
  void Add(const std::vector<double>& sound, double seconds, double gain, double pan);
  void Scale(double gain);
  void HoldPeaks(double most);
};
