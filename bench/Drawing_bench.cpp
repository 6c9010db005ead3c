// Drawing beside a plain program that does the same with one buffer and one call, in the same run.
//   bench_drawing            our own cost: the driver takes every call and draws nothing
//   bench_drawing pixels     the same with pixels, by the software rasteriser
#include <SDL2/SDL.h>
#include <epoxy/gl.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <cstring>
#include <random>

#include "base/FrameLoop.h"
#include "engine/app/Application.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/Window.h"
#include "engine/scene/Scene.h"
#include "engine/text/Text.h"

using namespace Engine;

static constexpr int kSprites = 1000, kTexts = 100;
static constexpr vec2 kScreen{1080, 1920};

namespace {
// The number of missed goals. The full run returns it as the exit code, so zero means that all
// were met.
int gMissed = 0;

/// The middle of many runs, in milliseconds.
template <class F>
double TimeOf(int runs, F run) {
  // The first 20 runs are left out as a warm-up. With 300 runs the work is done 320 times, and
  // entry 150 of the sorted 300 is the result.
  std::vector<double> times;
  for (int i = 0; i < runs + 20; ++i) {
    auto start = std::chrono::steady_clock::now();
    run();
    if (i >= 20)
      times.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
  }
  std::ranges::sort(times);
  return times[times.size() / 2];
}

// RGBA bytes in which only red varies: at a side of 128 a row has 512 bytes, so red grows by 512 *
// 7 / 128 = 28 from row to row and wraps at 256. The other channels stay at 255, so the picture is
// opaque.
std::vector<std::uint8_t> Pixels(int side) {
  std::vector<std::uint8_t> pixels(size_t(side) * side * 4, 255);
  for (size_t i = 0; i < pixels.size(); i += 4) pixels[i] = std::uint8_t(i * 7 / side);
  return pixels;
}

std::uint32_t Compile(std::uint32_t kind, const char* source) {
  auto shader = glCreateShader(kind);
  glShaderSource(shader, 1, &source, nullptr);
  glCompileShader(shader);
  return shader;
}

/// What the machine allows: turning squares and letters written straight into one buffer.
struct Floor {
  struct Corner {
    float X, Y, U, V;
  };
  // A text counts as ten letters of one quad each: 1000 + 100 * 10 = 2000 quads, with 8000 corners
  // and 12,000 indices.
  static constexpr size_t kQuads = kSprites + kTexts * 10;
  std::vector<Corner> Corners = std::vector<Corner>(kQuads * 4);
  std::vector<vec4> Things;
  std::uint32_t Program, Buffers[2], Picture;

  // Needs a current GL context. What stays the same from frame to frame is made here; Frame sends
  // only the corners again.
  Floor() {
    std::mt19937 random(1);
    for (int i = 0; i < kSprites; ++i) {
      // x and y are the place, z is the angle from 0 to 6.27, and w is the step to the side in
      // each frame, from -0.5 to 0.49.
      Things.emplace_back(random() % 1080, random() % 1920, random() % 628 / 100.f, float(random() % 100) / 100 - 0.5f);
    }
    Program = glCreateProgram();
    glAttachShader(Program, Compile(GL_VERTEX_SHADER, R"(#version 300 es
      layout(location = 0) in vec2 place; layout(location = 1) in vec2 from; out vec2 uv;
      void main() { uv = from; gl_Position = vec4(place / vec2(540, 960) - 1.0, 0, 1); })"));
    glAttachShader(Program, Compile(GL_FRAGMENT_SHADER, R"(#version 300 es
      precision mediump float; in vec2 uv; uniform sampler2D picture; out vec4 result;
      void main() { result = texture(picture, uv); })"));
    glLinkProgram(Program);
    glGenTextures(1, &Picture);
    glBindTexture(GL_TEXTURE_2D, Picture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, 128, 128, 0, GL_RGBA, GL_UNSIGNED_BYTE, Pixels(128).data());
    // The default filter expects mipmaps, and only level 0 is uploaded; without this line the
    // texture would be incomplete and sampled as black.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    std::vector<std::uint32_t> indices;
    for (std::uint32_t at = 0; at < kQuads * 4; at += 4) {
      // Two triangles share the diagonal from corner 0 to corner 2. The second quad gets 4, 5, 6,
      // 6, 7, 4.
      for (auto corner : {0u, 1u, 2u, 2u, 3u, 0u}) indices.push_back(at + corner);
    }
    glGenBuffers(2, Buffers);
    glBindVertexArray(0);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, Buffers[1]);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, long(indices.size() * 4), indices.data(), GL_STATIC_DRAW);
  }

  void Frame(std::uint32_t frame) {
    // Sets all the state it needs by itself, because in Moving the engine has drawn with the same
    // context before.
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glBindVertexArray(0);
    glViewport(0, 0, 1080, 1920);
    glClear(GL_COLOR_BUFFER_BIT);
    auto* to = Corners.data();
    for (auto& thing : Things) {
      thing.z += 0.01f;
      // The added 1080 keeps the operand positive, since fmod keeps the sign: 0.2 - 0.5 + 1080
      // gives 1079.7, so a square that leaves on the left comes back on the right.
      thing.x = std::fmod(thing.x + thing.w + 1080, 1080.f);
      // Half a side of 32, turned by the angle. All four corners follow from this one vector, so a
      // square needs one cosine and one sine. At angle 0 it is (32, 0), and the corners lie 32 to
      // each side of the middle.
      float x = std::cos(thing.z) * 32, y = std::sin(thing.z) * 32;
      *to++ = {thing.x - x + y, thing.y - y - x, 0, 1};
      *to++ = {thing.x + x + y, thing.y + y - x, 1, 1};
      *to++ = {thing.x + x - y, thing.y + y + x, 1, 0};
      *to++ = {thing.x - x - y, thing.y - y + x, 0, 0};
    }
    for (int i = 0; i < kTexts; ++i) {
      for (int letter = 0; letter < 10; ++letter) {
        // The same starting places as the text nodes in Moving. Text 9 starts at 970 % 900 = 70,
        // and its last letter at 70 + 9 * 13 = 187.
        float x = float((i + 1) * 97 % 900 + letter * 13), y = float((i + 1) * 53 % 1880);
        *to++ = {x, y, 0, 0.2f};
        *to++ = {x + 12, y, 0.1f, 0.2f};
        *to++ = {x + 12, y + 24, 0.1f, 0};
        *to++ = {x, y + 24, 0, 0};
      }
    }
    glUseProgram(Program);
    glEnable(GL_BLEND);
    glBindTexture(GL_TEXTURE_2D, Picture);
    glBindBuffer(GL_ARRAY_BUFFER, Buffers[0]);
    glBufferData(GL_ARRAY_BUFFER, long(Corners.size() * sizeof(Corner)), Corners.data(), GL_STREAM_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, Buffers[1]);
    glEnableVertexAttribArray(0);
    glEnableVertexAttribArray(1);
    // A Corner is four floats, so the stride is 16 bytes and U starts at byte 8. Both numbers must
    // follow any change of Corner.
    glVertexAttribPointer(0, 2, GL_FLOAT, false, 16, nullptr);
    glVertexAttribPointer(1, 2, GL_FLOAT, false, 16, reinterpret_cast<void*>(8));
    glDrawElements(GL_TRIANGLES, int(kQuads * 6), GL_UNSIGNED_INT, nullptr);
    // Waits for the drawing itself; otherwise the time would cover little more than handing over
    // the calls.
    glFinish();
  }
};

void AddCamera(Engine::Scene& scene) {
  auto& camera = scene.Root().Add("Camera").Add<Camera>();
  // The middle of the 1080 by 1920 screen; the 960 below is half its height.
  camera.Owner().SetPosition({540, 960, -1000});
  camera.SetOrthographicSize(960);
}

void LoadFont() { Fonts::Load("Dosis", "/usr/share/fonts/opentype/dosis/Dosis-ExtraBold.otf"); }

void Moving(bool hasPixels) {
  Window window({"", kScreen, true});
  Engine::Scene scene;
  Renderer renderer;
  AddCamera(scene);
  LoadFont();
  auto picture = std::make_shared<Texture>(ivec2(128), TextureOptions(), Pixels(128));
  auto sprite = Sprite::Of(picture, {64, 64});
  std::mt19937 random(1);
  std::vector<Node*> sprites;
  std::vector<Text*> texts;
  for (int i = 0; i < kSprites; ++i) {
    auto& node = scene.Root().Add("sprite");
    node.SetPosition({random() % 1080, random() % 1920, 0});
    node.Add<SpriteRenderer>().SetPicture(sprite);
    sprites.push_back(&node);
  }
  for (int i = 0; i < kTexts; ++i) {
    auto& node = scene.Root().Add("text");
    node.SetPosition({(i + 1) * 97 % 900, (i + 1) * 53 % 1880, 0});
    node.SetSize({200, 30});
    texts.push_back(&node.Add<Text>());
    texts.back()->SetFontSize(24);
  }
  int frame = 0;
  double ours = TimeOf(300, [&] {
    ++frame;
    for (auto* node : sprites) node->SetEuler({0, 0, float(frame)});
    // Each text gets a new string in each frame: text 0 reads 1007, then 1014. The number stays at
    // four digits to the end (1000 + 320 * 7 + 99 = 3339), so a text has ten characters, as many
    // as Floor draws.
    for (int i = 0; i < kTexts; ++i) texts[size_t(i)]->Set("Score " + std::to_string(1000 + frame * 7 + i));
    FrameLoop::Main().Step(1 / 60.);
    window.Present();
  });
  // Made after the engine has been measured, so its GL calls cannot disturb that time, and while
  // the window still holds the context it needs.
  Floor plain;
  double floor = TimeOf(300, [&] { plain.Frame(window.BeginPicture()); });
  // With pixels the rasteriser decides, and a fair plain program would need the same letters.
  bool missed = !hasPixels && ours > 0.25;
  gMissed += missed;
  std::printf("%d turning sprites, %d new texts, %d calls: %.3f ms a frame, plain program %.3f ms: %.1f times%s\n",
              kSprites, kTexts, renderer.Last().Calls, ours, floor, ours / floor, missed ? "  MISSED 0.25 ms" : "");
}

// Measures three cases on one scene: nothing changes, one row moves, and one node is added.
void Still() {
  Window window({"", kScreen, true});
  Engine::Scene scene;
  Renderer renderer;
  AddCamera(scene);
  LoadFont();
  auto sprite = Sprite::Of(std::make_shared<Texture>(ivec2(128), TextureOptions(), Pixels(128)), {64, 64});
  for (int i = 0; i < 200; ++i) {
    auto& row = scene.Root().Add("row");
    for (int k = 0; k < 100; ++k) {
      auto& node = row.Add("thing");
      node.SetPosition({k * 10, i * 9, 0});
      // Ten of each hundred are texts (k = 0, 10 and so on to 90): 18,000 sprites and 2,000 texts
      // in all.
      if (k % 10) {
        node.Add<SpriteRenderer>().SetPicture(sprite);
      } else {
        node.Add<Text>().Set("still");
      }
    }
  }
  // The first step has to take in the whole new scene, but it falls among the 20 runs that TimeOf
  // leaves out.
  double still = TimeOf(1000, [] { FrameLoop::Main().Step(1 / 60.); });
  auto& moved = *scene.Root().Children()[100];
  double one = TimeOf(100, [&] {
    // Only the row's own position is set; its hundred things move because they are its children.
    moved.SetPosition(moved.Position() + vec3(1, 0, 0));
    FrameLoop::Main().Step(1 / 60.);
    window.Present();
  });
  double grown = TimeOf(100, [&] {
    // Nothing is removed again, so the row has 120 more children at the end.
    moved.Add("new");
    FrameLoop::Main().Step(1 / 60.);
    window.Present();
  });
  gMissed += still > 0.005;
  std::printf("20,000 nodes: still %.4f ms a frame, 100 of them move %.2f ms, a new one comes %.2f ms%s\n", still, one,
              grown, still > 0.005 ? "  MISSED 0.005 ms" : "");
}

// ---- from the start to the first picture

void FirstPicture() {
  Window window({"", kScreen, true});
  Engine::Scene scene;
  Renderer renderer;
  AddCamera(scene);
  LoadFont();
  auto& node = scene.Root().Add("text");
  node.SetPosition({540, 960, 0});
  node.Add<Text>().Set("The quick brown fox jumps over the lazy dog 0123456789");
  FrameLoop::Main().Step(0);
  // Makes the process wait for the picture before it ends, so that RunSelf's time includes it.
  glFinish();
}

void BareFirstPicture() {
  // The hint must come before SDL_Init, which chooses the video driver, and the attributes before
  // the window and its context are made.
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  SDL_Init(SDL_INIT_VIDEO);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  auto* window = SDL_CreateWindow("", 0, 0, 1080, 1920, SDL_WINDOW_OPENGL);
  auto* context = SDL_GL_CreateContext(window);
  Floor().Frame(0);
  SDL_GL_DeleteContext(context);
  SDL_DestroyWindow(window);
  SDL_Quit();
}

struct Run {
  double Milliseconds, Megabytes;
};
// Starts this program five times with the given argument and returns the run with the median time.
// The memory is that of the same run, not a median of its own.
Run RunSelf(const char* what) {
  std::vector<Run> runs;
  for (int i = 0; i < 5; ++i) {
    auto start = std::chrono::steady_clock::now();
    auto child = fork();
    if (!child) {
      // execl returns only when it fails. _exit then ends the child without flushing the output
      // buffers it copied from the parent, which would print their text twice.
      execl("/proc/self/exe", "bench_drawing", what, nullptr);
      _exit(1);
    }
    rusage used{};
    int status = 0;
    // wait4 reports the use of this one child, where getrusage would mix all children. Linux gives
    // ru_maxrss in kilobytes, hence the division by 1024.
    wait4(child, &status, 0, &used);
    if (status) {
      std::printf("%s failed\n", what);
      ++gMissed;
    }
    auto passed = std::chrono::steady_clock::now() - start;
    runs.push_back({std::chrono::duration<double, std::milli>(passed).count(), double(used.ru_maxrss) / 1024});
  }
  std::ranges::sort(runs, {}, &Run::Milliseconds);
  return runs[2];
}

void Start() {
  auto ours = RunSelf("first"), bare = RunSelf("bare");
  bool missed = ours.Milliseconds > bare.Milliseconds * 1.5 || ours.Megabytes > bare.Megabytes * 2;
  gMissed += missed;
  std::printf(
      "start, first picture with a text, end: %.0f ms, bare program %.0f ms: %.2f times; memory %.0f MB: %.2f "
      "times%s\n",
      ours.Milliseconds, bare.Milliseconds, ours.Milliseconds / bare.Milliseconds, ours.Megabytes,
      ours.Megabytes / bare.Megabytes, missed ? "  MISSED 1.5 or 2 times" : "");
}
}  // namespace

// An argument selects one part: "first" and "bare" are what RunSelf asks of its children, "still"
// runs the quiet scene alone, and "pixels" runs only Moving, with real drawing.
int main(int count, char** arguments) {
  std::string_view what = count > 1 ? arguments[1] : "";
  if (what == "first") {
    FirstPicture();
    return 0;
  }
  if (what == "bare") {
    BareFirstPicture();
    return 0;
  }
  if (what == "still") {
    setenv("GALLIUM_NOOP", "1", 1);
    Still();
    return 0;
  }
  Engine::Application::KeepLargeBlocks();
  if (what != "pixels") {
    // Runs before the variable is set, because child processes inherit the environment and would
    // then draw nothing. The variable in turn must be set before Moving opens its window, since
    // the driver reads it when it starts.
    Start();
    setenv("GALLIUM_NOOP", "1", 1);
  }
  Moving(what == "pixels");
  if (what != "pixels") Still();
  return gMissed;
}
