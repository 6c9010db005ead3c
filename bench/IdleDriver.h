#pragma once
#include <epoxy/gl.h>

#include <cstdlib>
#include <ctime>

/// Of the main thread's own work: other programs on the machine don't count.
inline double ThreadMilliseconds() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

inline double MillisecondsOf(auto work) {
  double start = ThreadMilliseconds();
  work();
  return ThreadMilliseconds() - start;
}

/// While this lives the graphics driver does nothing, so that the time is the game's. Even then it would copy all
/// pixels and vertices, and never free them: it gets none. Made before the window.
struct IdleDriver {
  static inline int Textures = 0;           ///< that there are
  static inline std::int64_t Uploaded = 0;  ///< bytes of pictures that it was given

  IdleDriver() {
    setenv("GALLIUM_NOOP", "1", 1);
    static GLuint last = 1'000'000;
    epoxy_glGenTextures = [](GLsizei, GLuint* name) {
      *name = ++last;
      ++Textures;
    };
    epoxy_glDeleteTextures = [](GLsizei, const GLuint*) { --Textures; };
    epoxy_glBindTexture = [](auto...) {};
    epoxy_glTexStorage2D = [](auto...) {};
    epoxy_glTexSubImage2D = [](GLenum, GLint, GLint, GLint, GLsizei width, GLsizei height, GLenum channels, auto...) {
      Uploaded += std::int64_t(width) * height * (channels == GL_RED ? 1 : 4);
    };
    epoxy_glGenerateMipmap = [](auto...) {};
    epoxy_glBufferData = [](auto...) {};
    epoxy_glDrawElements = [](auto...) {};
  }
};
