/*
 * Times the steps of the start and sends them to analytics. Start opens the tree and a new id,
 * StartNode and FinishNode add and close steps on the timer's clock, and Finish closes the root
 * and sends the summary. Outside the span from Start to Finish, steps are ignored. The
 * configuration is read at each report, so a change takes effect during the start.
 */
#include "app/funnel/LoadingFunnel.h"

#include "app/funnel/LoadingFunnelTimer.h"
#include "common/analytics/EventExtensions.h"
#include "common/configurations/SegmentedOptionProvider.h"
#include "common/texts/UpperCaseGuid.h"

namespace Common {
namespace Names = LoadingFunnelEventFields;

void FunnelConfig::Describe(Fields<FunnelConfig>& f) {
  f("logLevel", &FunnelConfig::LogLevel);
  f("testSegment", &FunnelConfig::TestSegment);
  f("nodeNames", &FunnelConfig::NodeNames);
}

static double ToSeconds(std::int64_t ticks) { return double(ticks) / 1e7; }

Task<> LoadingFunnel::Initialize() {
  _rootNode = {};
  return {};
}

void LoadingFunnel::Start() {
  _pauses = _use.Lifecycle->ApplicationPauses.Subscribe(this, &LoadingFunnel::OnPaused);
  // The root begins at the timer's reading, not at 0, as the timer may have been running before;
  // its steps are measured on the same scale.
  _rootNode.Start = LoadingFunnelTimer::GetElapsedTicks();
  _isActive = true;
  _funnelID = NewUpperCaseGuid();
}

void LoadingFunnel::OnPaused(bool isPaused) {
  LoadingFunnelTimer::OnPaused(isPaused);
  // Holds the latest state only: after a return from the background it is false again.
  _wasGamePaused = isPaused;
}

void LoadingFunnel::StartNode(const std::string& nodeName, const std::string& parentNodeName) {
  if (!_isActive) return;
  auto* parent = parentNodeName.empty() ? &_rootNode : _rootNode.Find(parentNodeName);
  if (!parent) return _logger->Warning("LoadingFunnel: Parent node " + parentNodeName + "  not found");
  parent->Add(nodeName, LoadingFunnelTimer::GetElapsedTicks());
}

void LoadingFunnel::FinishNode(const std::string& nodeName) {
  if (!_isActive) return;
  // Two searches tell an unknown name, which is warned of, from a repeated step with no run open,
  // which is passed over in silence.
  if (!_rootNode.Find(nodeName)) return _logger->Warning("LoadingFunnel: Node " + nodeName + " not found");
  auto* node = _rootNode.FindOpen(nodeName);
  if (!node) return;
  node->Duration = LoadingFunnelTimer::GetElapsedTicks() - node->Start;
  // The plain name is compared, not the node's: a listed A also reports its repeat 0_A.
  if (!IsReported(*node, nodeName)) return;
  _use.Stream->SendAsync(
      AddFunnelData(_use.Events->Create(Names::LoadingFunnel).With(Names::Duration, ToSeconds(node->Duration)))
          .With(Names::NodeName, node->NodeName)
          .With(Names::StartTime, ToSeconds(node->Start))
          .With(Names::ParentNodeName, node->ParentNodeName),
      false);
}

bool LoadingFunnel::IsReported(const FunnelNode& node, const std::string& name) const {
  auto config = _use.Config->CurrentValue();
  switch (config->LogLevel) {
    case FunnelLogLevel::FULL: return true;
    case FunnelLogLevel::ONLY_LISTED: return std::ranges::count(config->NodeNames, name) > 0;
    // Steps directly below the root have no parent's name. A repeat has that of its first run, so
    // it is left out here.
    default: return node.ParentNodeName.empty();
  }
}

EventStream::Event LoadingFunnel::AddFunnelData(EventStream::Event event) const {
  return AddLoadingFunnelDataEvent(std::move(event), _use.Unsynced->Get()->LaunchCounter, _use.Device->Texts(),
                                   _funnelID);
}

void LoadingFunnel::Finish() {
  if (!_isActive) return;
  _rootNode.Duration = LoadingFunnelTimer::GetElapsedTicks() - _rootNode.Start;
  _isActive = false;
  _pauses.Dispose();
  SendFinished();
  // Cleared only after the sending, which still reads it.
  _firstLaunch = false;
}

/// Writes at most six decimals, and no zeros at the end.
static std::string ToShortText(double seconds) {
  char text[32];
  std::snprintf(text, sizeof text, "%.6f", seconds);
  std::string_view shortened(text);
  // The search stops at the decimal point at the latest: 1.500000 becomes 1.5, and 10.000000
  // becomes "10." and then 10, never 1.
  shortened.remove_suffix(shortened.size() - shortened.find_last_not_of('0') - 1);
  if (shortened.ends_with('.')) shortened.remove_suffix(1);
  return std::string(shortened);
}

void LoadingFunnel::SendFinished() {
  // The first time counts from the start of the timer, which takes in what ran before the funnel;
  // later ones count from the root's own start.
  auto duration = _firstLaunch ? LoadingFunnelTimer::GetElapsedTicks() : _rootNode.Duration;
  constexpr std::int64_t kTicksInMillisecond = 10'000;
  auto event = AddFunnelData(_use.Events->Create(Names::LoadingFinished))
                   .With(Names::GapsTimeRoot, std::int32_t(_rootNode.RootGaps() / kTicksInMillisecond))
                   .With(Names::GapsTimeAccumulted, std::int32_t(_rootNode.AllGaps() / kTicksInMillisecond))
                   .With(Names::Duration, ToShortText(ToSeconds(duration)))
                   .With(Names::LoginMode, _use.Unsynced->Get()->CredentialType)
                   .With(Names::TestSegment, _use.Config->CurrentValue()->TestSegment)
                   .With(Names::WasGamePaused, _wasGamePaused);
  event.Fields[Names::Data] = {_rootNode.ToJson()};
  _use.Stream->SendAuthorized(std::move(event));
  _use.Stream->Flush();
}

void InstallLoadingFunnel(Container& container) {
  container.Bind<LoadingFunnel>().As<ILoadingFunnel, IBootstrapInitialize>().Single();
  container.Bind<SegmentedOptionProvider<FunnelConfig>>().As<IOptionsRegistrator>().Single();
}

}  // namespace Common
