#pragma once
#include <glm/mat4x4.hpp>
#include <map>
#include <string>
#include <vector>

#include "engine/graphics/Material.h"
#include "engine/graphics/MeshBuilder.h"

namespace Engine {

/// A shader with some of its keywords on, as the graphics card has it.
struct Program {
  struct Uniform {
    PropertyId Id;
    int Location, Unit;  // Unit: of a texture
    std::uint32_t Type;
  };
  std::uint32_t Id = 0;
  int ViewProjection = -1, Cutoff = -1;
  std::vector<Uniform> Uniforms;  // those that get named values
  int LastPass = -1;              // whose matrix it has

  /// Sets the named values: the first block that has one counts.
  void Apply(std::initializer_list<const PropertyBlock*> blocks) const;
  std::uint64_t LookOf(std::initializer_list<const PropertyBlock*> blocks) const;  ///< the same for the same values
};

/// Throws what the driver says of a mistake.
std::uint32_t LinkProgram(const std::string& vertex, const std::string& fragment);

/// Compiles programs when they are needed first. Lives with the painter.
class Programs {
 public:
  Programs() = default;
  ~Programs();
  Programs(const Programs&) = delete;
  enum Source : std::uint8_t { Pictures = 1, Field = 2, Plain = 4 };
  static Source SourceOf(const Vertex& corner) {
    return !corner.Paint.IsField ? Pictures : corner.Uv == MeshBuilder::kPlainUv ? Plain : Field;
  }
  /// For what is painted from these sources: the more it looks at, the slower it is.
  Program& Common(std::uint8_t sources) {
    return Get("", sources == Pictures  ? std::set<std::string>{"ONLY_PICTURES"}
                   : sources == Plain   ? std::set<std::string>{"ONLY_PLAIN"}
                   : sources & Pictures ? std::set<std::string>()
                                        : std::set<std::string>{"ONLY_FIELD"});
  }
  /// Compiles what every screen needs, all at once: each time the driver unpacks megabytes of its own.
  void PrepareCommon();
  Program& Masking() { return Get("", {"MASKING"}); }
  /// The first draws the shape of a mask into the coverage; with the second, what is painted fades with the coverage.
  Program& Covering() { return Get("", {"COVERING"}); }
  Program& Covered(const Material* material);
  static constexpr int kCoverageUnit = 2;
  /// An unknown or broken shader is logged once and replaced by the common one.
  Program& Get(const std::string& shader, const std::set<std::string>& keywords);
  void ForgetPasses();  ///< the next frame has matrices of its own

 private:
  std::map<std::pair<std::string, std::set<std::string>>, Program> _all;
  bool _isPreparing = false;
};

}  // namespace Engine
