#include "engine/graphics/Programs.h"

#include <epoxy/gl.h>

#include <glm/gtc/type_ptr.hpp>

#include "base/Log.h"
#include "engine/content/BundleFormat.h"
#include "engine/graphics/MeshBuilder.h"
#include "engine/graphics/Texture.h"

namespace Engine {

static const char* const kVertexHead = R"(
layout(location = 0) in vec3 a_position;
layout(location = 1) in vec2 a_uv;
layout(location = 2) in vec4 a_color;
layout(location = 3) in vec4 a_paint;
layout(location = 4) in vec4 a_uv1;
layout(location = 5) in vec4 a_uv2;
layout(location = 6) in vec4 a_uv3;
uniform mat4 _ViewProjection;
out vec2 uv;
out vec4 color;
out vec4 paint;
#ifdef CUSTOM
out vec4 uv1;
out vec4 uv2;
out vec4 uv3;
#endif
)";

static const char* const kPlace = "vec4 Place(vec3 world) { return _ViewProjection * vec4(world, 1.0); }";

static const char* const kVertexMain = R"(
void main() {
  gl_Position = Place(a_position);
  uv = a_uv;
  color = vec4(a_color.rgb * a_color.a, a_color.a * (1.0 - a_paint.w));
  paint = a_paint;
#ifdef CUSTOM
  uv1 = a_uv1;
  uv2 = a_uv2;
  uv3 = a_uv3;
#endif
}
)";

// The edge of a distance field is as soft as a pixel is wide. So are the edges of a picture that is turned: upright
// ones lie side by side without a seam.
static const char* const kFragmentShader = R"(
precision highp float;
precision highp int;
uniform sampler2D _MainTex;
uniform sampler2D _Field;
in vec2 uv;
in vec4 color;
in vec4 paint;
out vec4 result;
#ifdef CUSTOM
in vec4 uv1;
in vec4 uv2;
in vec4 uv3;
vec4 FromSprite(sampler2D page, vec4 place, vec4 drawn, vec2 share) {
  vec2 inside = (share - drawn.xy) / (drawn.zw - drawn.xy);
  return inside == clamp(inside, 0.0, 1.0) ? textureLod(page, mix(place.xy, place.zw, inside), 0.0) : vec4(0.0);
}
#endif
vec4 FromPicture() {
  vec2 across = dFdx(paint.yz), along = dFdy(paint.yz);
  vec2 pixels = min(paint.yz, 1.0 - paint.yz) * inversesqrt(across * across + along * along + 1e-12);
  vec2 isTurned = step(0.002, min(abs(across), abs(along)) / (max(abs(across), abs(along)) + 1e-9));
  vec2 cover = mix(vec2(1.0), min(pixels, 1.0), isTurned);
  return texture(_MainTex, uv) * color * (cover.x * cover.y);
}
vec4 FromField() {
  float texels = length(vec2(dFdx(uv.x), dFdy(uv.x))) * float(textureSize(_Field, 0).x);
  float width = max(texels * FIELD_SLOPE + paint.z, 0.0001);
  return color * clamp((texture(_Field, uv).r - paint.y) / width + 0.5, 0.0, 1.0);
}
vec4 Common() {
#if defined(ONLY_PICTURES)
  return FromPicture();
#elif defined(ONLY_FIELD)
  return FromField();
#elif defined(ONLY_PLAIN)
  return color;
#else
  return paint.x < 0.5 ? FromPicture() : FromField();
#endif
}
)";

static const char* const kCommonMain = R"(
#ifdef MASKING
uniform float _Cutoff;
#endif
void main() {
  result = Common();
#ifdef MASKING
  if (result.a <= _Cutoff) discard;
#elif defined(COVERING)
  result = vec4(result.a / max(color.a, 0.001));
#endif
}
)";

// Goes around a shader's own main.
static const char* const kCoveredHead = "\n#define main Paint\n";
static const char* const kCoveredMain = R"(
#undef main
uniform sampler2D _Coverage;
void main() {
  Paint();
  result *= texelFetch(_Coverage, ivec2(gl_FragCoord.xy), 0).r;
}
)";

static std::uint32_t Compile(std::uint32_t kind, const std::string& source) {
  auto shader = glCreateShader(kind);
  const char* text = source.c_str();
  glShaderSource(shader, 1, &text, nullptr);
  glCompileShader(shader);
  int worked = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &worked);
  if (worked) return shader;
  char message[1000] = "";
  glGetShaderInfoLog(shader, sizeof message, nullptr, message);
  glDeleteShader(shader);
  throw Error(message);
}

std::uint32_t LinkProgram(const std::string& vertex, const std::string& fragment) {
  auto id = glCreateProgram();
  for (auto shader : {Compile(GL_VERTEX_SHADER, vertex), Compile(GL_FRAGMENT_SHADER, fragment)}) {
    glAttachShader(id, shader);
    glDeleteShader(shader);
  }
  glLinkProgram(id);
  int worked = 0;
  glGetProgramiv(id, GL_LINK_STATUS, &worked);
  if (worked) return id;
  char message[1000] = "";
  glGetProgramInfoLog(id, sizeof message, nullptr, message);
  glDeleteProgram(id);
  throw Error(message);
}

static Program Build(const Shaders::Source* source, const std::set<std::string>& keywords) {
  std::string head = "#version 300 es\n#define FIELD_SLOPE " + std::to_string(kFieldSlope) + "\n";
  for (auto& keyword : keywords) head += "#define " + keyword + "\n";
  if (source) head += "#define CUSTOM\n";
  std::string place = source && !source->Vertex.empty() ? source->Vertex : kPlace;
  std::string paint = source ? source->Fragment : kCommonMain;
  if (keywords.contains("COVERED")) paint = kCoveredHead + paint + kCoveredMain;

  Program program;
  program.Id = LinkProgram(head + kVertexHead + place + kVertexMain, head + kFragmentShader + paint);
  glUseProgram(program.Id);
  int uniforms = 0, unit = Programs::kCoverageUnit + 1;
  glGetProgramiv(program.Id, GL_ACTIVE_UNIFORMS, &uniforms);
  for (int i = 0; i < uniforms; ++i) {
    char name[100];
    int size;
    std::uint32_t type;
    glGetActiveUniform(program.Id, std::uint32_t(i), sizeof name, nullptr, &size, &type, name);
    int location = glGetUniformLocation(program.Id, name);
    if (name == std::string_view("_ViewProjection")) {
      program.ViewProjection = location;
    } else if (name == std::string_view("_Cutoff")) {
      program.Cutoff = location;
    } else if (name == std::string_view("_Coverage")) {
      glUniform1i(location, Programs::kCoverageUnit);
    } else if (name == std::string_view("_MainTex") || name == std::string_view("_Field")) {
      glUniform1i(location, name[1] == 'M' ? 0 : 1);
    } else {
      if (type == GL_SAMPLER_2D) glUniform1i(location, unit);
      program.Uniforms.push_back({PropertyId(name), location, type == GL_SAMPLER_2D ? unit++ : 0, type});
    }
  }
  return program;
}

Programs::~Programs() {
  for (auto& [key, program] : _all) glDeleteProgram(program.Id);
}

Program& Programs::Get(const std::string& shader, const std::set<std::string>& keywords) {
  auto [found, isNew] = _all.try_emplace({shader, keywords});
  if (!isNew) return found->second;
  auto* source = Shaders::Find(shader);
  try {
    if (!source && !shader.empty()) throw Error("There is no such shader.");
    found->second = Build(source, keywords);
  } catch (const Error& error) {
    GetLogger("Engine.Shaders")->Error("\"" + shader + "\": " + error.what());
    found->second = Build(nullptr, {});
  }
  if (!_isPreparing) glReleaseShaderCompiler();  // it would keep megabytes for the next program, and that comes rarely
  return found->second;
}

void Programs::PrepareCommon() {
  _isPreparing = true;
  for (int sources : {int(Pictures), int(Field), int(Plain), Pictures | Plain}) Common(std::uint8_t(sources));
  _isPreparing = false;
  glReleaseShaderCompiler();
}

Program& Programs::Covered(const Material* material) {
  auto keywords = material ? material->Keywords() : std::set<std::string>();
  keywords.insert("COVERED");
  return Get(material ? material->ShaderName() : "", keywords);
}

void Programs::ForgetPasses() {
  for (auto& [key, program] : _all) program.LastPass = -1;
}

using Blocks = std::initializer_list<const PropertyBlock*>;
template <class T>
static const T* Find(Blocks blocks, const T* (PropertyBlock::*in)(PropertyId) const, PropertyId id) {
  for (auto* block : blocks) {
    if (auto* value = block ? (block->*in)(id) : nullptr) return value;
  }
  return nullptr;
}

std::uint64_t Program::LookOf(Blocks blocks) const {
  std::uint64_t look = Id;
  auto add = [&look](const auto* value) {
    std::uint64_t both[]{look, value ? HashBytes(value, sizeof *value) : 0};
    look = HashBytes(both, sizeof both);
  };
  for (auto& uniform : Uniforms) {
    if (uniform.Type == GL_SAMPLER_2D) {
      auto* texture = Find(blocks, &PropertyBlock::FindTexture, uniform.Id);
      auto version = texture && *texture ? (*texture)->Version() : 0;
      add(&version);
    } else if (uniform.Type == GL_FLOAT_MAT4) {
      add(Find(blocks, &PropertyBlock::FindMatrix, uniform.Id));
    } else {
      add(Find(blocks, &PropertyBlock::FindVector, uniform.Id));
    }
  }
  return look;
}

void Program::Apply(Blocks blocks) const {
  for (auto& uniform : Uniforms) {
    if (uniform.Type == GL_SAMPLER_2D) {
      auto* texture = Find(blocks, &PropertyBlock::FindTexture, uniform.Id);
      glActiveTexture(GL_TEXTURE0 + std::uint32_t(uniform.Unit));
      glBindTexture(GL_TEXTURE_2D, texture && *texture ? (*texture)->Id() : 0);
      glActiveTexture(GL_TEXTURE0);
    } else if (uniform.Type == GL_FLOAT_MAT4) {
      auto* matrix = Find(blocks, &PropertyBlock::FindMatrix, uniform.Id);
      glUniformMatrix4fv(uniform.Location, 1, false, glm::value_ptr(matrix ? *matrix : mat4(1)));
    } else {
      auto* vector = Find(blocks, &PropertyBlock::FindVector, uniform.Id);
      vec4 value = vector ? *vector : vec4(0);
      switch (uniform.Type) {
        case GL_FLOAT: glUniform1f(uniform.Location, value.x); break;
        case GL_FLOAT_VEC2: glUniform2fv(uniform.Location, 1, &value.x); break;
        case GL_FLOAT_VEC3: glUniform3fv(uniform.Location, 1, &value.x); break;
        case GL_FLOAT_VEC4: glUniform4fv(uniform.Location, 1, &value.x); break;
        default: glUniform1i(uniform.Location, int(value.x));
      }
    }
  }
}

}  // namespace Engine
