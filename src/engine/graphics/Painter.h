#pragma once
#include <glm/mat4x4.hpp>
#include <memory>
#include <optional>
#include <vector>

#include "engine/graphics/DrawList.h"
#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/PictureChanges.h"
#include "engine/scene/Node.h"

namespace Engine {
class Material;
class PropertyBlock;
class RenderTexture;
struct Program;

/// A view of the scene: where it is drawn and through which matrix.
struct PaintPass {
  mat4 ViewProjection{1};
  RenderTexture* Target = nullptr;  ///< none: the window
  Rect Pixels;                      ///< the part of the target
  bool Clears = false;
  vec4 Background{0};
};

/// Brings meshes to the graphics card: it collects them as one stream of vertices, and what is painted alike becomes
/// one draw call. Nothing happens on the card before Finish. Where the window keeps its picture, only what differs from
/// the one before is painted.
class Painter {
 public:
  Painter();
  ~Painter();

  void Begin(PaintPass pass);
  void Paint(const MeshBuilder& mesh, const mat4& world, float alpha = 1, const Material* material = nullptr,
             const PropertyBlock* values = nullptr, const Cut* cuts = nullptr);
  bool Finish();                 ///< false: the window shows all of it already
  void PreparePrograms();        ///< ahead of the pictures that need them
  void Forget() { _shown = 0; }  ///< the next picture is painted whole

  struct Count {
    int Calls = 0, Quads = 0;
  };
  const Count& Last() const { return _last; }  ///< of the last Finish

 private:
  struct Card;
  enum class Step : std::uint8_t {
    Paint,
    ClearMasks,
    Mask,   // adds the shape to the stencil
    Cover,  // draws the innermost shape into the coverage, which gives its edge the softness that a stencil lacks
  };
  struct Look {
    Step What = Step::Paint;
    std::uint8_t Masks = 0;  // paints only where that many masks lie
    const Texture* Picture = nullptr;
    const Material* By = nullptr;  // none: the common one
    const PropertyBlock* Values = nullptr;
    Area Inside;
    float Cutoff = 0;
    bool IsCovered = false;  // fades with the coverage
    bool Join(const Look& other);
  };
  struct Call {
    Look How;
    int Pass;
    std::uint32_t First, Quads = 0;
    int Extras = -1;        // where its further UV sets begin
    std::uint8_t Uses = 0;  // see Programs::Common
  };
  static constexpr int kBegin = -1, kKeep = -2;
  struct Part {      // of a call, in one place of the picture
    int Pass, Call;  // kBegin: of the pass; kKeep: what was painted there goes into the backdrop
    Area Place;
    size_t FirstIndex = 0;
    int Indices = 0;
    bool Clears = false;
  };
  struct Range {  // of strokes
    size_t From = 0, To = SIZE_MAX;
  };
  struct Mask {
    const Cut* By;
    std::optional<Rect> Box;  // none: the shape of its graphic
    bool operator==(const Mask& other) const { return By == other.By && Box.has_value() == other.Box.has_value(); }
  };
  static std::optional<Area> Upright(const PaintPass& pass, const mat4& world, const Rect& rect);
  void Start(const Look& look);
  std::uint8_t Append(const MeshBuilder& mesh, const mat4& world, vec4 tint, bool glows);  // Programs::Source
  void AppendExtras(const MeshBuilder& mesh);
  void SetCuts(const Cut* cuts);
  void AddStrokes(std::uint32_t first, size_t call, const Look& look, std::uint8_t uses);
  Area Measure(const Stroke& stroke) const;
  static const Texture* FieldOfLetters();
  std::vector<Repaint> FindStale(const RenderTexture* frame);
  void Select(std::span<const Repaint> places);
  void Select(const Area& place, Range range);
  void Select(int pass, const Area& place, Range range, bool isNew);
  void TakeGround(const RenderTexture& frame, std::span<const Repaint> places);
  void KeepGround(const Area& place);
  std::uint32_t FrameOf(int pass) const;
  void Begin(const Part& part);
  void Draw(const Part& part);
  void DrawCoverage(const Part& part);
  Program& ProgramOf(const Look& look, std::uint8_t uses);
  Vertex* Room(size_t vertices);

  std::unique_ptr<Card> _card;
  std::vector<PaintPass> _passes;
  std::vector<Call> _calls;
  std::unique_ptr<Vertex[]> _vertices;
  size_t _count = 0, _capacity = 0;
  std::vector<vec4> _extras;
  Look _look;  // how the next graphic is cut
  const Cut* _cuts = nullptr;
  std::vector<Mask> _masks;  // those in the stencil, the innermost first
  std::uint64_t _masksLook = 0;
  std::vector<Part> _parts;
  std::vector<std::uint32_t> _indices;

  // These belong to a picture that the window keeps.
  std::vector<Stroke> _strokes, _strokesBefore;
  Backdrop _backdrop;
  std::uint64_t _passesBefore = 0;
  std::uint64_t _shown = 0;  // the version of the window's frame with the last picture
  Count _last;
};

}  // namespace Engine
