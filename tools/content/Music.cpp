/*
 * Turns a recipe's text into notes and mixes them. Score joins the parts named in the form into
 * one line of words per track, each with its start and end in beats; the harmony is such a line
 * too and tells which chord sounds when. MakeMusic then goes through the tracks, turns beats into
 * seconds, finds each note's pitch from the chord at its start, and adds it to the mix with small
 * deviations in time, pitch and loudness.
 */
#include "Music.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace {

/// One word of a bar: what sounds from one beat of the piece to another.
struct Word {
  double From = 0, To = 0;
  std::string Text;
};

// Gives at least one bar even for an empty text, which Line relies on when it divides by the
// number of bars.
std::vector<std::string> BarsOf(const std::string& text) {
  std::vector<std::string> bars;
  for (std::size_t from = 0, to = 0; to != std::string::npos; from = to + 1) {
    to = text.find('|', from);
    bars.push_back(text.substr(from, to - from));
  }
  return bars;
}

class Score {
 public:
  explicit Score(const Recipe& piece) : _piece(piece), _beats(piece.Num("beats", 4)) {
    for (auto& name : Split(piece.Str("form"))) {
      _parts.push_back(PartNamed(name));
      _bars.push_back(BarsOf(_parts.back().Str("harmony")).size());
    }
    // Needs the parts and their bar counts, so it can't move above the loop.
    _harmony = Line("harmony");
    if (_harmony.empty()) throw std::runtime_error("\"form\" names no parts with a harmony");
  }

  double Length() const { return _harmony.back().To; }

  /// The notes of the chord that sounds at this beat, from low to high.
  std::vector<std::string> ChordAt(double beat) const {
    // Beats are sums of fractions and may fall a hair short. With a chord that ends at 4, a note
    // at 3.9995 already belongs to the next one.
    auto chord = std::ranges::find_if(_harmony, [&](auto& word) { return beat < word.To - 0.001; });
    auto notes = Split(_piece.Get("chords", Recipe::Object).Str(chord->Text));
    if (notes.empty()) throw std::runtime_error("chord \"" + chord->Text + "\" is not in \"chords\"");
    return notes;
  }

  /// All that a track plays in the whole piece, without its rests.
  std::vector<Word> Line(const std::string& track) const {
    std::vector<Word> line;
    double beat = 0;
    for (std::size_t p = 0; p < _parts.size(); ++p) {
      auto bars = BarsOf(_parts[p].Str(track, "."));
      // Shorter tracks repeat: 2 bars in a part of 8 are played four times, while 3 bars are
      // refused. A track that the part lacks counts as one bar of rest.
      if (_bars[p] % bars.size()) throw std::runtime_error(track + ": its bars don't fill their part");
      for (std::size_t i = 0; i < _bars[p]; ++i, beat += _beats) AddBar(bars[i % bars.size()], beat, line);
    }
    // Rests go only now, because a "-" lengthens the word before it. Had a rest been dropped
    // earlier, the note before the rest would be held instead.
    std::erase_if(line, [](auto& word) { return word.Text == "."; });
    return line;
  }

 private:
  Recipe PartNamed(const std::string& name) const {
    auto& parts = _piece.Get("parts", Recipe::Object);
    Recipe part = parts.Get(name, Recipe::Object);
    if (part.Find("like", Recipe::Text)) {
      auto& other = parts.Get(part.Str("like"), Recipe::Object).Fields;
      // Inserting keeps the fields that are already there, so a part's own tracks win over those
      // of the part it is like.
      part.Fields.insert(other.begin(), other.end());
    }
    for (auto& [track, bars] : part.Fields) {
      if (track != "harmony" && track != "like") _piece.Get("tracks", Recipe::Object).Get(track, Recipe::Object);
    }
    return part;
  }

  void AddBar(const std::string& bar, double beat, std::vector<Word>& line) const {
    auto words = Split(bar);
    auto* figures = _piece.Find("figures", Recipe::Object);
    if (words.size() == 1 && figures && figures->Fields.contains(words[0])) words = Split(figures->Str(words[0]));
    // The words share the bar evenly: 8 words in 4 beats last half a beat each. A "-" at the start
    // of a bar holds the last word of the bar before.
    double length = _beats / double(words.size());
    for (auto& word : words) {
      if (word == "-" && !line.empty()) {
        line.back().To += length;
      } else {
        line.push_back({beat, beat + length, word});
      }
      beat += length;
    }
  }

  const Recipe& _piece;
  double _beats;
  std::vector<Recipe> _parts;
  std::vector<std::size_t> _bars;  // of each part
  std::vector<Word> _harmony;
};

double PitchOf(const std::string& name, const std::vector<std::string>& chord) {
  if (name == "x") return 440;
  if (!std::isdigit(static_cast<unsigned char>(name[0]))) return NoteToHz(name);
  // Numbers count the chord's notes from 1. In a chord of three, "5" has index 4: its second note,
  // 4 % 3 = 1, and one octave up, 4 / 3 = 1.
  std::size_t index = std::max(1ul, std::stoul(name)) - 1;  // beyond the chord it goes on an octave higher
  return NoteToHz(chord[index % chord.size()]) * std::pow(2, index / chord.size());
}

/// How loud a word is beside the others, in dB; takes its marks away.
double TakeMarks(std::string& word) {
  double db = 0;
  // Marks add up: "!!" gives 6 dB and "!~" gives -2. They have to go before the word is split into
  // notes.
  for (; word.ends_with('!') || word.ends_with('~'); word.pop_back()) db += word.back() == '!' ? 3 : -5;
  return db;
}

}  // namespace

Mix MakeMusic(const Recipe& piece, const Recipe& instruments, NamedRandom random) {
  piece.AllowOnly("bpm beats swing loudness reverb chords tracks figures parts form use");
  const Score score(piece);
  const double beatSeconds = 60 / piece.Num("bpm", 100), swing = piece.Num("swing", 0);
  Mix mix(ToSamples(score.Length() * beatSeconds), true);
  // Whole beats stay in place. With a swing of 0.2, half a beat becomes 0.7 and a quarter becomes
  // 0.35; the rest of the beat is squeezed to fit. Swing must stay below 0.5 for time to move on.
  auto seconds = [&](double beat) {  // the second half of each beat comes later by the swing
    double whole = std::floor(beat + 0.001), part = std::max(0.0, beat - whole);
    return (whole + (part < 0.5 ? part * (1 + 2 * swing) : 1 - (1 - part) * (1 - 2 * swing))) * beatSeconds;
  };
  for (auto& [name, track] : piece.Get("tracks", Recipe::Object).Fields) {
    track.AllowOnly("instrument db pan wide octave strum");
    const Recipe& instrument = instruments.Get(track.Str("instrument", name), Recipe::List);
    const double strum = track.Num("strum", 0.006), pan = track.Num("pan", 0), wide = track.Num("wide", 0);
    for (auto& [from, to, text] : score.Line(name)) {
      const double inBeat = from - std::floor(from + 0.001);
      const bool isOnBeat = inBeat < 0.01;
      double touch = TakeMarks(text) + random.Next() - (isOnBeat ? 0 : 1.5);  // the beat leads a little
      std::ranges::replace(text, '+', ' ');
      auto notes = Split(text);
      if (!isOnBeat) std::ranges::reverse(notes);  // a hand strums down on the beat and up after it
      const double length = seconds(to) - seconds(from);
      double start = seconds(from) + 0.004 * (1 + random.Next());
      for (auto& note : notes) {
        // The chord is taken at the note's start, so a held note keeps its pitch when the harmony
        // changes.
        const double hz =
            PitchOf(note, score.ChordAt(from)) * std::pow(2, track.Num("octave", 0) + random.Next() / 600);
        // Wide spreads a track by pitch around 440 Hz: at 0.2, a note of 880 Hz moves 0.2 from the
        // track's pan and one of 220 Hz as far the other way.
        mix.AddNote(instrument, start, hz, length, track.Num("db", 0) + touch,
                    std::clamp(pan + wide * std::log2(hz / 440), -1.0, 1.0), random, touch);
        start += strum;
      }
    }
  }
  return mix;
}
