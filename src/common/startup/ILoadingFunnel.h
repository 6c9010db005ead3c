#pragma once
#include <string>

namespace Common {

/// Measures the start as a tree of steps that analytics are told of. Steps have names; an empty parent is the top.
class ILoadingFunnel {
 public:
  virtual ~ILoadingFunnel() = default;
  virtual void Start() = 0;
  /// Nothing happens before the start and after the end.
  virtual void StartNode(const std::string& nodeName, const std::string& parentNodeName) = 0;
  virtual void FinishNode(const std::string& nodeName) = 0;
  virtual void Finish() = 0;
};

namespace LoadingFunnelNodeNames {
inline constexpr const char* InitMainGameSession = "FUNNEL_INIT_MAIN_GAME_SESSION";
inline constexpr const char* InitServices = "FUNNEL_INIT_SERVICES";
inline constexpr const char* LoginProceed = "FUNNEL_LOGIN_PROCEED";
inline constexpr const char* SetupAppCenter = "FUNNEL_SETUP_APP_CENTER";
inline constexpr const char* CheckAndSendAnr = "FUNNEL_CHECK_AND_SEND_ANR";
inline constexpr const char* InitRootMapState = "FUNNEL_INIT_ROOT_MAP_STATE";
inline constexpr const char* InstallMap = "FUNNEL_INSTALL_MAP";
inline constexpr const char* LoadingMapLevelConfig = "FUNNEL_LOADING_MAP_LEVEL_CONFIG";
inline constexpr const char* UpdateProgressLevelCost = "FUNNEL_UPDATE_PROGRESS_LEVEL_COST";
inline constexpr const char* ProcessMapRequest = "FUNNEL_PROCESS_MAP_REQUEST";
inline constexpr const char* LoadingMap = "FUNNEL_LOADING_MAP";
inline constexpr const char* LoadingMapCanvas = "FUNNEL_LOADING_MAP_CANVAS";
inline constexpr const char* InitPopupPools = "FUNNEL_INIT_POPUP_POOLS";
inline constexpr const char* InitEcsMapFeatures = "FUNNEL_INIT_ECS_MAP_FEATURES";
inline constexpr const char* InitializeStateMachine = "FUNNEL_INIT_STATE_MACHINE";
inline constexpr const char* InitializationAnimalsOnMap = "FUNNEL_INITIALIZATION_ANIMALS_ON_MAP";
inline constexpr const char* InitFinanceProcessor = "FUNNEL_INIT_FINANCE_PROCESSOR";
}  // namespace LoadingFunnelNodeNames

}  // namespace Common
