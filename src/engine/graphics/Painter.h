#pragma once
#include <glm/mat4x4.hpp>
#include <memory>
#include <optional>
#include <vector>

#include "engine/graphics/DrawList.h"
#include "engine/graphics/MeshBuilder.h"
#include "engine/scene/Node.h"

namespace Engine {
class Material;
class PropertyBlock;
class RenderTexture;
using glm::ivec2;

/// A view of the scene: where it is drawn and through which matrix.
struct PaintPass {
  mat4 ViewProjection{1};
  const RenderTexture* Target = nullptr;  ///< none: the window
  Rect Pixels;                            ///< the part of the target
  bool Clears = false;
  vec4 Background{0};
};

/// Brings meshes to the graphics card: it collects them as one stream of vertices, and what is painted alike becomes
/// one draw call. Nothing happens on the card before Finish.
class Painter {
 public:
  Painter();
  ~Painter();

  void Begin(PaintPass pass);
  void Paint(const MeshBuilder& mesh, const mat4& world, float alpha = 1, const Material* material = nullptr,
             const PropertyBlock* values = nullptr, const Cut* cuts = nullptr);
  void Finish();

  struct Count {
    int Calls = 0, Quads = 0;
  };
  const Count& Last() const { return _last; }  ///< of the last Finish

 private:
  struct Card;
  struct Scissor {
    ivec2 From{0}, To{0};
    bool operator==(const Scissor&) const = default;
  };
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
    Scissor Inside;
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
  struct Mask {
    const Cut* By;
    std::optional<Rect> Area;  // none: the shape of its graphic
    bool operator==(const Mask& other) const { return By == other.By && Area.has_value() == other.Area.has_value(); }
  };
  static std::optional<Scissor> Upright(const PaintPass& pass, const mat4& world, const Rect& rect);
  void Start(const Look& look);
  void Append(const MeshBuilder& mesh, const mat4& world, vec4 tint, bool glows);
  void AppendExtras(const MeshBuilder& mesh);
  void SetCuts(const Cut* cuts);
  void Draw(const Call& call);
  void DrawCoverage(const Call& call);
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
  Count _last;
};

}  // namespace Engine
