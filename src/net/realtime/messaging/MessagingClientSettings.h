#pragma once
#include "net/realtime/messaging/IMessagingClient.h"
#include "net/realtime/shared/Settings.h"
#include "net/realtime/shared/Tasks.h"

namespace Messaging {

inline constexpr int kDefaultRequestTimeoutMs = 10'000;

/// The defaults are the library's, and the game's.
struct MessagingClientSettings {
  std::optional<Corvane::ClientInfo> ClientInfo;  ///< required; its version is replaced by the library's
  Corvane::TransportType PreferredTransportType = Corvane::TransportType::WebSocket;
  Corvane::TransportType FallbackTransportType = Corvane::TransportType::HttpLongPolling;
  Corvane::TransferMode PreferredTransferMode = Corvane::TransferMode::Binary;
  Corvane::CompressionSettings CompressionSettings{};
  int ReconnectRetryDelayMs = 500;  ///< between two passes of the connect loop
  int ConfirmationRetryDelayMs = 1000;
  Corvane::DeliveryStrategyType DeliveryStrategyType = Corvane::DeliveryStrategyType::Multiple;
  int SendHeartbeatIntervalMs = 10'000;
  int ReceiveHeartbeatIntervalMs = 10'000;
  int HeartbeatCheckMs = 100;
  float HeartbeatTolerance = 0.75f;
  int HeartbeatLossToleranceCount = 0;
  int RequestTimeoutMs = kDefaultRequestTimeoutMs;  ///< of one send
  int MatchingRotationAttempts = 3;
  int MatchingRotationAttemptDelayMs = 1000;

  /// The numbers of attempts are the real-time client's own, and it waits for the network without limit.
  Corvane::CorvaneClientSettings ForCorvane() const {
    if (!ClientInfo) throw ArgumentNull("ClientInfo");
    auto info = *ClientInfo;
    info.Version = kMessagingVersion;
    return {.ClientInfo = info,
            .PreferredTransportType = PreferredTransportType,
            .FallbackTransportType = FallbackTransportType,
            .PreferredTransferMode = PreferredTransferMode,
            .CompressionSettings = CompressionSettings,
            .MaxNoInternetIntervalMs = Corvane::kInfinite,
            .DeliveryStrategyType = DeliveryStrategyType,
            .SendHeartbeatIntervalMs = SendHeartbeatIntervalMs,
            .ReceiveHeartbeatIntervalMs = ReceiveHeartbeatIntervalMs,
            .HeartbeatCheckMs = HeartbeatCheckMs,
            .HeartbeatTolerance = HeartbeatTolerance,
            .HeartbeatLossToleranceCount = HeartbeatLossToleranceCount};
  }
};

}  // namespace Messaging
