#include "engine/device/DrawnAlerts.h"

#include "base/CompletionSource.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Fitters.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutGroup.h"

namespace Engine {

static constexpr vec4 kShade{0, 0, 0, 0.5f}, kPaper{0.98f, 0.97f, 0.95f, 1}, kInk{0.2f, 0.17f, 0.2f, 1},
    kButton{0.27f, 0.42f, 0.58f, 1}, kOnButton{1, 1, 1, 1};

static Node& AddFull(Node& parent, std::string name) {
  auto& node = parent.Add(std::move(name));
  node.SetAnchors({0, 0}, {1, 1});
  node.SetSizeDelta({0, 0});
  return node;
}

static void AddText(Node& parent, std::string words, float size, vec4 color) {
  if (words.empty()) return;
  auto& text = parent.Add("Text").Add<Text>();
  text.SetTags(false);
  text.SetFontSize(size);
  text.SetAlign(TextAlign::Center | TextAlign::Middle);
  text.SetColor(color);
  text.Set(std::move(words));
}

static LineLayoutGroup& Arrange(LineLayoutGroup& group, Edges padding, float spacing) {
  group.SetPadding(padding);
  group.SetSpacing(spacing);
  group.SetControlsSize(Axis::Horizontal, true);
  group.SetControlsSize(Axis::Vertical, true);
  group.SetExpands(Axis::Vertical, false);
  return group;
}

Task<AlertAnswer> DrawnAlerts::Show(AlertText text, CancellationToken token) {
  token.ThrowIfCancelled();
  constexpr int kAboveAll = 32000;
  auto& canvas = Scene::Current().Root().Add("Alert");
  canvas.Add<Canvas>().SetOrder(kAboveAll);
  auto& scaler = canvas.Add<CanvasScaler>();
  scaler.SetReferenceResolution({1280, 720});
  scaler.SetMatchMode(CanvasScaler::Match::Expand);

  CompletionSource<AlertAnswer> answer;
  std::vector<Subscription> subscriptions;
  auto answers = [&](Node& node, AlertAnswer with) {
    subscriptions.push_back(node.Add<Button>().Clicked.Subscribe([answer, with] { answer.TrySetResult(with); }));
  };

  auto& shade = AddFull(canvas, "Shade");
  shade.Add<Image>().SetColor(kShade);
  if (text.CanBeCancelled) answers(shade, AlertAnswer::Cancelled);
  subscriptions.push_back(Input::Current().KeyPressed.Subscribe([answer, cancels = text.CanBeCancelled](Key key) {
    if (key != Key::Back) return;
    Input::Current().Swallow(key);  // the screen below doesn't hear of it
    if (cancels) answer.TrySetResult(AlertAnswer::Cancelled);
  }));

  auto& window = canvas.Add("Window");
  window.SetSize({640, 0});
  window.Add<Image>().SetColor(kPaper);
  Arrange(window.Add<VerticalLayoutGroup>(), {40, 40, 36, 32}, 24);
  window.Add<ContentSizeFitter>().SetMode(Axis::Vertical, ContentSizeFitter::Mode::PreferredSize);
  AddText(window, text.Title, 36, kInk);
  AddText(window, text.Message, 26, kInk);

  auto& row = window.Add("Buttons");
  Arrange(row.Add<HorizontalLayoutGroup>(), {0, 0, 8, 0}, 16);
  struct {
    const std::string& Label;
    AlertAnswer Answer;
  } const buttons[] = {{text.Neutral, AlertAnswer::Neutral},
                       {text.Negative, AlertAnswer::Negative},
                       {text.Positive, AlertAnswer::Positive}};
  for (auto& [label, with] : buttons) {
    if (label.empty()) continue;
    auto& button = row.Add(label);
    button.Add<Image>().SetColor(kButton);
    Arrange(button.Add<HorizontalLayoutGroup>(), {16, 16, 14, 14}, 0);
    button.Add<LayoutElement>().SetWantedSize(Axis::Horizontal, {0, 0, 1});  // all alike
    AddText(button, label, 26, kOnButton);
    answers(button, with);
  }

  // However it ends, the window goes.
  struct Closer {
    Link<Node> Window;
    ~Closer() {
      if (Window && Scene::Exists()) Window->Destroy();
    }
  } closer{canvas};
  auto cancelled = token.Register([answer] { answer.TrySetCanceled(); });
  auto gone = canvas.Destroyed().Register([answer] { answer.TrySetCanceled(); });
  co_return co_await answer;
}

}  // namespace Engine
