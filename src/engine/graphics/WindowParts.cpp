/*
 * Copies changed rectangles of a kept picture into the window, pixel by pixel. That only works if
 * the window still holds the rest after it was shown, so MakeIfPossible tries this out and is the
 * only way to get an object. The constructor prepares a program and a buffer, which Copy fills
 * with two triangles for each area.
 */
#include "engine/graphics/WindowParts.h"

#include <epoxy/gl.h>

#include <vector>

#include "engine/graphics/Programs.h"
#include "engine/graphics/Texture.h"

namespace Engine {

std::unique_ptr<WindowParts> WindowParts::MakeIfPossible(const std::function<void()>& show) {
  constexpr std::uint8_t kMark = 3;
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  glEnable(GL_SCISSOR_TEST);
  // Only this corner pixel gets the mark. If it still reads 3 after `show`, the window has kept
  // its picture.
  glScissor(0, 0, 1, 1);
  glClearColor(kMark / 255.f, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  glDisable(GL_SCISSOR_TEST);
  show();
  std::uint8_t pixel[4]{};
  glReadPixels(0, 0, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel);
  return std::unique_ptr<WindowParts>(pixel[0] == kMark ? new WindowParts : nullptr);
}

WindowParts::WindowParts() {
  _program = LinkProgram(R"(#version 300 es
layout(location = 0) in vec2 corner;
uniform vec2 size;
void main() { gl_Position = vec4(corner / size * 2.0 - 1.0, 0.0, 1.0); }
)",
                         R"(#version 300 es
precision highp float;
uniform sampler2D picture;
out vec4 result;
void main() { result = texelFetch(picture, ivec2(gl_FragCoord.xy), 0); }
)");
  _size = glGetUniformLocation(_program, "size");
  glGenBuffers(1, &_corners);
  glGenVertexArrays(1, &_layout);
  glBindVertexArray(_layout);
  glBindBuffer(GL_ARRAY_BUFFER, _corners);
  glEnableVertexAttribArray(0);
  // The layout remembers the buffer, not its content, so Copy can refill it each time.
  glVertexAttribPointer(0, 2, GL_FLOAT, false, 0, nullptr);
}

WindowParts::~WindowParts() {
  glDeleteProgram(_program);
  glDeleteBuffers(1, &_corners);
  glDeleteVertexArrays(1, &_layout);
}

void WindowParts::Copy(const RenderTexture& picture, std::span<const Area> changes) const {
  std::vector<glm::vec2> corners;
  for (auto& [from, to] : changes) {
    // `to` lies just outside: from (2, 3) to (5, 4) covers columns 2 to 4 of row 3.
    glm::vec2 a(from), b(to.x, from.y), c(to), d(from.x, to.y);
    corners.insert(corners.end(), {a, b, c, c, d, a});
  }
  ivec2 size = picture.Size();
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glViewport(0, 0, size.x, size.y);
  // Blending or a left-over mask would change the copied pixels. Both stay off afterwards.
  glDisable(GL_BLEND);
  glDisable(GL_STENCIL_TEST);
  glUseProgram(_program);
  glUniform2f(_size, float(size.x), float(size.y));
  glBindTexture(GL_TEXTURE_2D, picture.Id());
  glBindVertexArray(_layout);
  glBindBuffer(GL_ARRAY_BUFFER, _corners);
  glBufferData(GL_ARRAY_BUFFER, long(corners.size() * sizeof corners[0]), corners.data(), GL_STREAM_DRAW);
  glDrawArrays(GL_TRIANGLES, 0, int(corners.size()));
}

}  // namespace Engine
