#include "Synth.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <numeric>
#include <stdexcept>

static constexpr double kPi = std::numbers::pi;

double FromDb(double db) { return std::pow(10, db / 20); }
double ToDb(double gain) { return 20 * std::log10(std::max(gain, 1e-9)); }
std::size_t ToSamples(double seconds) { return std::size_t(std::max(0.0, seconds) * kRate + 0.5); }

double NoteToHz(const std::string& name) {
  static const std::string letters = "C D EF G A B";
  std::size_t key = name.empty() || name[0] == ' ' ? std::string::npos : letters.find(name[0]);
  bool isSharp = name.size() == 3 && name[1] == '#', isFlat = name.size() == 3 && name[1] == 'b';
  if (key == std::string::npos || name.size() != 2u + (isSharp || isFlat) ||
      !std::isdigit(static_cast<unsigned char>(name.back()))) {
    throw std::runtime_error("\"" + name + "\" is not a note (write C4, F#5, Bb3)");
  }
  double semitone = double(key) + isSharp - isFlat + 12 * (name.back() - '0');
  return 440 * std::pow(2, (semitone - 57) / 12);
}

namespace {

/// A state variable filter: one structure gives low, band and high pass.
struct Filter {
  double G = 0, K = 1, Low = 0, Band = 0;
  void Tune(double hz, double q) {
    G = std::tan(kPi * std::clamp(hz, 20.0, 18000.0) / kRate);
    K = 1 / q;
  }
  double Run(double in, char type) {
    double high = (in - (G + K) * Band - Low) / (1 + G * (G + K));
    double mid = Band + G * high, bottom = Low + G * mid;
    Band = mid + G * high;
    Low = bottom + G * mid;
    return type == 'l' ? bottom : type == 'b' ? mid * K : high;
  }
};

/// One period of a bent string goes round in a loop that damps it a little each time.
class PluckedString {
 public:
  PluckedString(double hz, double decay, double bright, NamedRandom& random) {
    double period = kRate / hz;
    _damping = 0.5 * (1 - bright);
    auto length = std::size_t(period - _damping - 0.1);
    double fraction = period - _damping - double(length);
    _tuning = (1 - fraction) / (1 + fraction);  // an all-pass filter delays by the missing part of a sample
    _loss = std::pow(10, -3 / (hz * decay));
    double sum = 0, pick = 0.22 * double(length);
    for (std::size_t i = 0; i < length; ++i) {
      double soft = i < pick ? i / pick : (length - i) / (length - pick), hard = i < pick ? 1 : -0.28;
      _line.push_back((1 - bright) * 1.7 * soft + bright * (1.6 * hard + 0.3 * random.Next()));
      sum += _line.back();
    }
    for (double& value : _line) value -= sum / double(length);
  }
  double Next() {
    double out = _line[_at];
    double soft = _loss * ((1 - _damping) * out + _damping * _last);
    _last = out;
    _delayed = _tuning * (soft - _delayed) + _before;
    _before = soft;
    _line[_at] = _delayed;
    _at = (_at + 1) % _line.size();
    return out;
  }

 private:
  std::vector<double> _line;
  std::size_t _at = 0;
  double _damping, _loss, _tuning, _last = 0, _before = 0, _delayed = 0;
};

enum class Wave { Sine, Triangle, Saw, Square, Noise, Pluck };

Wave WaveNamed(const std::string& name) {
  static const char* names[] = {"sine", "triangle", "saw", "square", "noise", "pluck"};
  auto found = std::ranges::find(names, name);
  if (found == std::end(names)) throw std::runtime_error("unknown wave \"" + name + "\"");
  return Wave(found - names);
}

// Rounds the jump of saw and square waves, which would otherwise ring with false tones.
double RoundJump(double phase, double step) {
  if (phase < step) return phase / step * (2 - phase / step) - 1;
  if (phase > 1 - step) return std::pow((phase - 1) / step + 1, 2);
  return 0;
}

double WaveAt(Wave wave, double phase, double step) {
  phase -= std::floor(phase);
  double half = phase < 0.5 ? phase + 0.5 : phase - 0.5;
  if (wave == Wave::Triangle) return phase < 0.25 ? 4 * phase : phase < 0.75 ? 2 - 4 * phase : 4 * phase - 4;
  if (wave == Wave::Saw) return 2 * phase - 1 - RoundJump(phase, step);
  if (wave == Wave::Square) return (phase < 0.5 ? 1 : -1) + RoundJump(phase, step) - RoundJump(half, step);
  return std::sin(2 * kPi * phase);
}

std::vector<double> MakeLayer(const Recipe& layer, double noteHz, double seconds, double touch, NamedRandom& random) {
  const Wave wave = WaveNamed(layer.Str("wave", "sine"));
  seconds = layer.Num("length", seconds);
  const double attack = layer.Num("attack", 0.004), release = layer.Num("release", 0.05);
  const double decay = layer.Num("decay", 0), glide = layer.Num("glide", seconds);
  const Recipe *fm = layer.Find("fm", Recipe::List), *vibrato = layer.Find("vibrato", Recipe::List);
  const Recipe *tremolo = layer.Find("tremolo", Recipe::List), *filter = layer.Find("filter", Recipe::List);
  double hz = layer.Num("hz", noteHz * layer.Num("ratio", 1)) * std::pow(2, layer.Num("cents", 0) / 1200);
  hz = std::clamp(hz, 20.0, 16000.0);
  const double bend = std::pow(layer.Num("to", 1), 1 / std::max(1.0, glide * kRate));  // per sample
  const double fade = decay > 0 ? std::pow(10, -3 / (decay * kRate)) : 1;              // -60 dB after "decay"
  double level = FromDb(layer.Num("db", 0)), phase = 0, bendPhase = 0, air = 0;
  double depth = Recipe::At(fm, 1, 0) / (2 * kPi), depthFade = std::pow(10, -3 / (Recipe::At(fm, 2, 10) * kRate));

  PluckedString pluck(wave == Wave::Pluck ? hz : 440, std::max(decay, 0.05), layer.Num("bright", 0.3), random);
  Filter tone;
  const double brighter = std::pow(2, touch / 10);
  const std::string filterType = filter && !filter->Items.empty() ? filter->Items[0].Words : "low";
  if (filterType != "low" && filterType != "band" && filterType != "high") {
    throw std::runtime_error("a filter is low, band or high");
  }

  std::size_t total = ToSamples(seconds + release);
  if (decay > 0) total = std::min(total, ToSamples(attack + decay * 1.2));
  std::vector<double> out(total);
  for (std::size_t i = 0; i < total; ++i) {
    const double t = double(i) / kRate;
    double now = hz;
    if (vibrato) {  // a player begins it after the note
      const double cents = Recipe::At(vibrato, 1, 0) * std::min(1.0, t / 0.4);
      now *= 1 + cents / 1731 * std::sin(2 * kPi * Recipe::At(vibrato, 0, 5) * t);
    }
    double value;
    if (wave == Wave::Noise) {
      value = air += 0.4 * (random.Next() - air);  // soft: leaves, no hiss
    } else if (wave == Wave::Pluck) {
      value = pluck.Next();
    } else {
      value = WaveAt(wave, phase + (fm ? depth * std::sin(2 * kPi * bendPhase) : 0), now / kRate);
    }
    phase += now / kRate;
    bendPhase += now * Recipe::At(fm, 0, 1) / kRate;
    depth *= depthFade;
    if (t < glide) hz *= bend;

    if (filter) {  // ["low", from Hz, to Hz, seconds, q]
      if (i % 16 == 0) {
        double from = Recipe::At(filter, 1, 1000), along = std::min(1.0, t / Recipe::At(filter, 3, seconds));
        tone.Tune(brighter * from * std::pow(Recipe::At(filter, 2, from) / from, along), Recipe::At(filter, 4, 0.7));
      }
      value = tone.Run(value, filterType[0]);
    }
    if (tremolo) {
      value *= 1 - Recipe::At(tremolo, 1, 0) * (0.5 - 0.5 * std::cos(2 * kPi * Recipe::At(tremolo, 0, 5) * t));
    }
    if (t < attack) value *= 0.5 - 0.5 * std::cos(kPi * t / attack);
    if (t > seconds) value *= 0.5 + 0.5 * std::cos(kPi * std::min(1.0, (t - seconds) / release));
    out[i] = value * level;
    if (wave != Wave::Pluck) level *= fade;  // a string damps itself
  }
  return out;
}

// Four damped echoes side by side, then two all-pass filters that blur them.
void AddRoom(std::vector<double>& sound, double amount) {
  std::vector<std::vector<double>> combs, blurs;
  for (int length : {1217, 1361, 1523, 1693}) combs.emplace_back(length);
  for (int length : {379, 131}) blurs.emplace_back(length);
  double damped[4] = {};
  Filter warm;
  warm.Tune(3500, 0.7);
  for (std::size_t i = 0; i < sound.size(); ++i) {
    const double in = warm.Run(sound[i], 'l');
    double wet = 0;
    for (std::size_t c = 0; c < 4; ++c) {
      double& cell = combs[c][i % combs[c].size()];
      wet += cell;
      damped[c] += 0.6 * (cell - damped[c]);
      cell = in + 0.74 * damped[c];
    }
    for (auto& blur : blurs) {
      double& cell = blur[i % blur.size()];
      const double old = cell;
      cell = wet + 0.5 * old;
      wet = old - 0.5 * cell;
    }
    sound[i] += amount * 0.35 * wet;
  }
}

// Eight long delays that feed each other, each damped a little: the tail is dense and differs from side to side.
void AddBarn(std::vector<double>& left, std::vector<double>& right, double amount) {
  constexpr int kLengths[] = {1423, 1637, 1907, 2153, 2411, 2689, 2953, 3251}, kFirst = 700;  // 16 ms before the walls
  constexpr double kSeconds = 1.5;                                                            // until -60 dB
  std::vector<double> lines[8];
  double keep[8], damped[8] = {};
  for (int k = 0; k < 8; ++k) {
    lines[k].resize(kLengths[k]);
    keep[k] = std::pow(10, -3 * kLengths[k] / (kSeconds * kRate));
  }
  Filter low[2], high[2];
  for (int side = 0; side < 2; ++side) {
    low[side].Tune(5000, 0.7);
    high[side].Tune(180, 0.7);  // the bass stays dry
  }
  const std::size_t length = left.size();
  std::vector<double> wet[2] = {std::vector<double>(length), std::vector<double>(length)};
  for (std::size_t i = 0; i < 2 * length; ++i) {  // twice round the ring: the first round fills the barn
    const std::size_t at = i % length, from = (at + length - kFirst % length) % length;
    const double in[] = {high[0].Run(low[0].Run(left[from], 'l'), 'h'), high[1].Run(low[1].Run(right[from], 'l'), 'h')};
    double out[8], sum = 0;
    for (int k = 0; k < 8; ++k) {
      const double cell = lines[k][i % lines[k].size()];
      damped[k] += 0.65 * (cell - damped[k]);
      out[k] = damped[k];
      sum += out[k];
    }
    for (int k = 0; k < 8; ++k) lines[k][i % lines[k].size()] = in[k % 2] + keep[k] * (out[k] - sum / 4);
    if (i < length) continue;
    wet[0][at] = out[0] - out[2] + out[4] - out[6];
    wet[1][at] = out[1] - out[3] + out[5] - out[7];
  }
  for (std::size_t i = 0; i < length; ++i) {
    left[i] += amount * 0.5 * wet[0][i];
    right[i] += amount * 0.5 * wet[1][i];
  }
}

}  // namespace

void Mix::Add(const std::vector<double>& sound, double seconds, double gain, double pan) {
  const double toLeft = gain * std::cos((pan + 1) * kPi / 4), toRight = gain * std::sin((pan + 1) * kPi / 4);
  std::size_t at = ToSamples(seconds);
  for (double value : sound) {
    if (at >= Left.size() && !IsRing) return;
    at %= Left.size();
    Left[at] += value * toLeft;
    Right[at++] += value * toRight;
  }
}

void Mix::AddNote(const Recipe& layers, double start, double hz, double seconds, double db, double pan,
                  NamedRandom& random, double touch) {
  for (const Recipe& layer : layers.Items) {
    layer.AllowOnly(
        "wave ratio hz cents to glide db at attack decay release length bright fm vibrato tremolo filter times every "
        "rise");
    for (int i = 0; i < int(layer.Num("times", 1)); ++i) {
      const double at = layer.Num("at", 0) + i * layer.Num("every", 0.1), rise = i * layer.Num("rise", 0);
      Add(MakeLayer(layer, hz * std::pow(2, rise / 12), seconds, touch, random), start + at, FromDb(db), pan);
    }
  }
}

void Mix::AddReverb(double amount) { IsRing ? AddBarn(Left, Right, amount) : AddRoom(Left, amount); }

void Mix::Scale(double gain) {
  for (auto* side : {&Left, &Right}) {
    for (double& value : *side) value *= gain;
  }
}

// Goes in steps of a millisecond: each holds what its loudest sample needs, and the way there and back is smooth.
void Mix::HoldPeaks(double most) {
  const std::size_t step = ToSamples(0.001), steps = (Left.size() + step - 1) / step, reach = 8;
  std::vector<double> needed(steps, 1), lowest(steps), gain(steps);
  for (std::size_t i = 0; i < Left.size(); ++i) {
    const double peak = std::max(std::abs(Left[i]), std::abs(Right[i]));
    if (peak > most) needed[i / step] = std::min(needed[i / step], most / peak);
  }
  for (std::size_t i = 0; i < steps; ++i) {
    lowest[i] = 1;
    for (std::size_t k = 0; k <= 2 * reach; ++k)
      lowest[i] = std::min(lowest[i], needed[(i + steps + k - reach) % steps]);
  }
  for (std::size_t i = 0; i < steps; ++i) {
    for (std::size_t k = 1; k < 2 * reach; ++k) gain[i] += lowest[(i + steps + k - reach) % steps];
    gain[i] /= double(2 * reach - 1);
  }
  for (std::size_t i = 0; i < Left.size(); ++i) {
    const double along = double(i % step) / double(step),
                 now = std::lerp(gain[i / step], gain[(i / step + 1) % steps], along);
    Left[i] *= now;
    Right[i] *= now;
  }
}

double Mix::Level(double loudness, double ceiling) {
  double now = Loudness();
  if (!IsRing) {
    const double gain = std::min(loudness - now, ceiling - ToDb(Peak()));
    Scale(FromDb(gain));
    return now + gain;
  }
  for (int round = 0; round < 2; ++round) {  // holding peaks takes a little loudness
    Scale(FromDb(loudness - now));
    HoldPeaks(FromDb(ceiling));
    now = Loudness();
  }
  return now;
}

// Follows ITU-R BS.1770, with its filters for 44.1 kHz.
double Mix::Loudness() const {
  const double head[] = {1.53084123005, -2.65097999515, 1.16907907992, -1.66365511326, 0.71259542807};
  const double cut[] = {1, -2, 1, -1.98916967363, 0.98919903579};
  auto run = [](const double* f, double* state, double in) {
    const double out = f[0] * in + state[0];
    state[0] = f[1] * in - f[3] * out + state[1];
    state[1] = f[2] * in - f[4] * out;
    return out;
  };
  std::vector<double> power(Left.size());
  for (const auto* side : {&Left, &Right}) {
    double a[2] = {}, b[2] = {};
    for (std::size_t i = 0; i < side->size(); ++i) power[i] += std::pow(run(cut, b, run(head, a, (*side)[i])), 2);
  }
  const std::size_t block = ToSamples(0.4), hop = block / 4;
  std::vector<double> blocks;
  for (std::size_t from = 0; from == 0 || from + block <= power.size(); from += hop) {
    const auto first = power.begin() + from, last = power.begin() + std::min(from + block, power.size());
    blocks.push_back(std::accumulate(first, last, 0.0) / double(block));
  }
  auto lufs = [](double value) { return -0.691 + 10 * std::log10(std::max(value, 1e-12)); };
  if (!IsRing) return lufs(*std::ranges::max_element(blocks));
  double gate = -70, result = 0;
  for (int round = 0; round < 2; ++round, gate = result - 10) {
    double sum = 0, count = 0;
    for (double value : blocks) {
      if (lufs(value) > gate) {
        sum += value;
        ++count;
      }
    }
    result = lufs(sum / std::max(1.0, count));
  }
  return result;
}

double Mix::Peak() const {
  double peak = 0;
  for (const auto* side : {&Left, &Right}) {
    for (double value : *side) peak = std::max(peak, std::abs(value));
  }
  return peak;
}
