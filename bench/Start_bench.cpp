// The real game in a real window, beside a bare program that shows one textured square: the time until something is
// seen, and the most memory in use. It needs an empty black screen of its own:
//   xvfb-run -s "-screen 0 1280x720x24" bench_start GAME [the game's options, such as taps that lead into a level]
#include <SDL2/SDL.h>
#include <X11/Xlib.h>
#include <X11/Xutil.h>
#include <epoxy/gl.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <string>
#include <thread>
#include <vector>

using namespace std::chrono_literals;

namespace {

constexpr int kWidth = 1280, kHeight = 720, kRuns = 5;
constexpr double kTimeGoal = 1.3, kMemoryGoal = 2;

// The square covers the middle half of the window in each direction, and the window lies at the
// corner of the screen with its full size, so the pixel that IsSomethingSeen reads falls inside
// it.
int ShowBareSquare() {
  SDL_Init(SDL_INIT_VIDEO);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  auto* window = SDL_CreateWindow("", 0, 0, kWidth, kHeight, SDL_WINDOW_OPENGL);
  if (!window || !SDL_GL_CreateContext(window)) return 1;
  auto program = glCreateProgram();
  auto attach = [program](GLenum kind, const char* source) {
    auto shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
  };
  // No vertex buffer is needed: the numbers 0 to 3 give the corners (0,0), (1,0), (0,1) and (1,1),
  // which the triangle strip joins into a square from -0.5 to 0.5.
  attach(GL_VERTEX_SHADER, R"(#version 300 es
      out vec2 uv;
      void main() { uv = vec2(gl_VertexID & 1, gl_VertexID >> 1); gl_Position = vec4(uv - 0.5, 0.0, 1.0); })");
  attach(GL_FRAGMENT_SHADER, R"(#version 300 es
      precision highp float;
      uniform sampler2D picture;
      in vec2 uv;
      out vec4 result;
      void main() { result = texture(picture, uv); })");
  glLinkProgram(program);
  glUseProgram(program);
  std::vector<unsigned> pixels(64 * 64, ~0u);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 64, 64, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  // The default filter expects smaller levels of the picture. With level 0 alone the texture would
  // be incomplete and read as black, which counts as nothing seen.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glClear(GL_COLOR_BUFFER_BIT);
  glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
  SDL_GL_SwapWindow(window);
  // Keeps the picture up long enough for RunOnce, which looks about every 2 ms.
  std::this_thread::sleep_for(300ms);
  return 0;
}

// One pixel in the middle of the root window stands for the whole screen. The mask keeps the 24
// colour bits, so anything but pure black counts.
bool IsSomethingSeen(Display* display) {
  auto* image = XGetImage(display, DefaultRootWindow(display), kWidth / 2, kHeight / 2, 1, 1, AllPlanes, ZPixmap);
  bool isSeen = XGetPixel(image, 0, 0) & 0xffffff;
  XDestroyImage(image);
  return isSeen;
}

struct Cost {
  double Milliseconds = 0, Megabytes = 0;
};

Cost RunOnce(Display* display, std::vector<std::string> command) {
  // These point into the strings of command, which is this call's own copy and outlives the fork.
  // execv needs the null at the end.
  std::vector<char*> words;
  for (auto& word : command) words.push_back(word.data());
  words.push_back(nullptr);
  while (IsSomethingSeen(display)) std::this_thread::sleep_for(10ms);  // of the run before
  auto start = std::chrono::steady_clock::now();
  auto child = fork();
  // execv returns only when it fails. The child then leaves at once with _exit, without running
  // the parent's cleanup, and the loop below notices that it has ended.
  if (child == 0) _exit(execv(words[0], words.data()));
  for (; !IsSomethingSeen(display); std::this_thread::sleep_for(2ms)) {
    if (waitpid(child, nullptr, WNOHANG) == child) throw std::runtime_error(command[0] + " ended without a picture");
  }
  std::chrono::duration<double, std::milli> passed = std::chrono::steady_clock::now() - start;
  rusage used{};
  // Waits for the child's own end, since its peak memory is known only then. Linux gives ru_maxrss
  // in kilobytes.
  wait4(child, nullptr, 0, &used);
  return {passed.count(), double(used.ru_maxrss) / 1024};
}

/// Other programs on the machine only ever slow a run down.
void KeepBest(Cost& best, Cost run) {
  // Zero means no run yet. Time and memory stay together: after 900, 850 and 870 ms the cost of
  // the 850 ms run is kept, with its memory.
  if (best.Milliseconds == 0 || run.Milliseconds < best.Milliseconds) best = run;
}

}  // namespace

int main(int count, char** words) try {
  if (count == 2 && words[1] == std::string("bare")) return ShowBareSquare();
  auto* display = XOpenDisplay(nullptr);
  if (count < 2 || !display) throw std::runtime_error("give the game's program, and a display");
  auto data = std::filesystem::temp_directory_path() / ("bench_start" + std::to_string(getpid()));
  std::vector<std::string> command{words[1], "--data", data, "--seconds", "8"};
  command.insert(command.end(), words + 2, words + count);
  Cost bare, game;
  for (int run = 0; run < kRuns; ++run) {
    // This same program, started again with the one word that leads main to ShowBareSquare.
    KeepBest(bare, RunOnce(display, {"/proc/self/exe", "bare"}));
    KeepBest(game, RunOnce(display, command));
    // The next run of the game must not find what this one has stored.
    std::filesystem::remove_all(data);
  }
  double time = game.Milliseconds / bare.Milliseconds, memory = game.Megabytes / bare.Megabytes;
  std::printf("first picture: %.0f ms, bare program %.0f ms: %.2f times (goal %.1f)\n", game.Milliseconds,
              bare.Milliseconds, time, kTimeGoal);
  std::printf("most memory: %.0f MB, bare program %.0f MB: %.2f times (goal %.1f)\n", game.Megabytes, bare.Megabytes,
              memory, kMemoryGoal);
  // The exit code is 0 when both goals are met and 1 when one is missed: 1.2 times the time with
  // 2.1 times the memory gives 1. Errors give 2.
  return time > kTimeGoal || memory > kMemoryGoal;
} catch (const std::exception& error) {
  std::fprintf(stderr, "bench_start: %s\n", error.what());
  return 2;
}
