// Which parts of a picture are painted, and what of it there.
#include "engine/content/BundleFormat.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Programs.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/Window.h"

namespace Engine {

// Two strokes with the same look paint the same: it comes from all that the card is given for them.
void Painter::AddStrokes(std::uint32_t first, size_t call, const Look& look, std::uint8_t uses) {
  auto version = [](const Texture* texture) { return texture ? texture->Version() : 0; };
  std::uint64_t all[]{std::uint64_t(_passes.size()) << 32 | look.Masks,
                      _masksLook,
                      HashBytes(&look.Inside, sizeof look.Inside),
                      look.By || uses & Programs::Pictures ? version(look.Picture) : 0,
                      look.By || uses & Programs::Field ? version(FieldOfLetters()) : 0,
                      0,
                      0,
                      0};
  if (look.By) {
    all[5] = ProgramOf(look, uses).LookOf({look.Values, &look.By->Values, &Material::Globals()});
    all[6] = std::uint64_t(look.By->Mode) << 1 | std::uint64_t(look.By->HasDepth);
    if (int extras = _calls.back().Extras; extras >= 0) {
      all[7] = HashBytes(&_extras[size_t(extras)], (_extras.size() - size_t(extras)) * sizeof(vec4));
    }
  }
  std::uint64_t both[]{HashBytes(all, sizeof all), 0};
  for (; first < _count / 4; ++first) {
    while (first >= _calls[call].First + _calls[call].Quads) ++call;
    both[1] = HashBytes(&_vertices[first * 4], 4 * sizeof(Vertex));
    _strokes.push_back({HashBytes(both, sizeof both), first, int(call)});
  }
}

Area Painter::Measure(const Stroke& stroke) const {
  auto& call = _calls[size_t(stroke.Call)];
  auto& pass = _passes[size_t(call.Pass)];
  auto& inside = call.How.Inside;
  if (call.How.By && call.How.By->PlacesVertices()) return inside;
  vec2 least(inside.To), most(inside.From);
  for (auto& corner : std::span(&_vertices[stroke.Quad * 4], 4)) {
    vec4 seen = pass.ViewProjection * vec4(corner.Position, 1);
    if (seen.w <= 0) return inside;
    vec2 pixel = pass.Pixels.Min + (vec2(seen) / seen.w + 1.f) / 2.f * pass.Pixels.Size();
    least = glm::min(least, pixel);
    most = glm::max(most, pixel);
  }
  least = glm::max(least, vec2(inside.From));
  most = glm::min(most, vec2(inside.To));
  return Area{ivec2(glm::floor(least)), ivec2(glm::ceil(most))}.Within(inside);
}

/// Where the window's picture has to be painted.
std::vector<Repaint> Painter::FindStale(const RenderTexture* frame) {
  Area all{ivec2(0), ivec2(Screen::Size())};
  if (!frame) return {{all}};
  std::uint64_t passes = 0;
  for (auto& pass : _passes) {
    if (pass.Target) continue;
    std::uint64_t parts[]{passes, HashBytes(&pass.ViewProjection, sizeof pass.ViewProjection),
                          HashBytes(&pass.Pixels, sizeof pass.Pixels),
                          pass.Clears ? HashBytes(&pass.Background, sizeof pass.Background) : 0};
    passes = HashBytes(parts, sizeof parts);
  }
  bool isKept = _shown == frame->Version() && _passesBefore == passes;
  _passesBefore = passes;
  if (!isKept) {
    _strokesBefore.clear();
    _backdrop.Forget();
  }
  auto changed = FindChanges(_strokesBefore, _strokes, [this](auto& stroke) { return Measure(stroke); });
  return isKept ? _backdrop.Plan(_strokes, changed, all.To) : std::vector<Repaint>{{all}};
}

/// Adds what these strokes paint in one place. The window's passes before theirs are done.
void Painter::Select(const Area& place, Range range) {
  auto passOf = [this](size_t stroke) { return _calls[size_t(_strokes[stroke].Call)].Pass; };
  int first = range.From > 0 ? passOf(range.From - 1) : 0;
  int last = range.To < _strokes.size() ? passOf(range.To - 1) : int(_passes.size()) - 1;
  for (int pass = first; pass <= last; ++pass) {
    bool goesOn = range.From > 0 && pass == first;
    if (!_passes[size_t(pass)].Target) Select(pass, place, range, !goesOn);
  }
}

void Painter::Select(int pass, const Area& place, Range range, bool isNew) {
  auto add = [this](Part& part, std::uint32_t first, std::uint32_t quads) {
    auto& call = _calls[size_t(part.Call)];
    if (call.Extras >= 0) first -= call.First;
    for (auto at = first * 4, end = at + quads * 4; at < end; at += 4) {
      _indices.insert(_indices.end(), {at, at + 1, at + 2, at + 2, at + 3, at});
    }
    part.Indices += int(quads * 6);
  };
  auto calls = std::ranges::equal_range(_calls, pass, {}, &Call::Pass);
  auto selected = std::span(_strokes).first(std::min(range.To, _strokes.size())).subspan(range.From);
  auto first = _parts.size();
  bool hasStrokes = !_passes[size_t(pass)].Target && Window::Current()->IsPaintedByProcessors();
  bool isMasked = false;  // something that comes later
  for (auto call = calls.end(); call != calls.begin();) {
    --call;
    Part part{pass, int(call - _calls.begin()), place.Within(call->How.Inside), _indices.size()};
    if (part.Place.IsEmpty()) continue;
    if (call->How.What != Step::Paint) {
      if (!isMasked) continue;
      isMasked = call->How.What != Step::ClearMasks;
      add(part, call->First, call->Quads);
    } else if (!hasStrokes) {
      add(part, call->First, call->Quads);
    } else {
      for (auto& stroke : std::ranges::equal_range(selected, part.Call, {}, &Stroke::Call)) {
        if (stroke.Place.Meets(place)) add(part, stroke.Quad, 1);
      }
      if (part.Indices == 0) continue;
    }
    isMasked |= call->How.Masks > 0;
    _parts.push_back(part);
  }
  _parts.push_back({.Pass = pass, .Call = kBegin, .Place = place, .Clears = isNew && _passes[size_t(pass)].Clears});
  std::reverse(_parts.begin() + long(first), _parts.end());
}

void Painter::Select(std::span<const Repaint> places) {
  for (int pass = 0; pass < int(_passes.size()); ++pass) {
    auto& pixels = _passes[size_t(pass)].Pixels;
    if (_passes[size_t(pass)].Target) Select(pass, {ivec2(pixels.Min), ivec2(pixels.Max)}, {}, true);
  }
  for (auto& place : places) {
    if (place.Below == Repaint::Ground::Painted) {
      Select(place.Place, {0, place.First});
      _parts.push_back({.Pass = -1, .Call = kKeep, .Place = place.Place});
    }
    Select(place.Place, {place.First});
  }
}

}  // namespace Engine
