#pragma once
#include <functional>

#include "net/realtime/shared/ConnectionEndpoint.h"

namespace Corvane {

enum class TransportType { WebSocket, HttpLongPolling };
enum class TransferMode { Binary = 1, Text };
/// When a sent message counts as delivered: once written, with its own receipt, or with that of any later one too.
enum class DeliveryStrategyType { Auto, Individual, Multiple };

/// Whether to compress an outgoing message.
using CompressionPolicy = std::function<bool(std::string_view bytes)>;

class CompressionSettings {
 public:
  static constexpr size_t DefaultCompressionMinSizeBoundary = 1536;

  /// Without a policy, messages beyond the boundary are compressed.
  explicit CompressionSettings(bool enabled = false, CompressionPolicy policy = nullptr)
      : Enabled(enabled), Policy(std::move(policy)) {
    if (enabled && Policy) return;
    Policy = [enabled](std::string_view bytes) { return enabled && bytes.size() > DefaultCompressionMinSizeBoundary; };
  }
  bool Enabled;
  CompressionPolicy Policy;
};

struct CorvaneClientSettings {
  std::optional<Corvane::ClientInfo> ClientInfo;  ///< required
  TransportType PreferredTransportType = TransportType::WebSocket;
  TransportType FallbackTransportType = TransportType::HttpLongPolling;
  int TransportConnectRetryCount = 3;  ///< attempts, the first included
  int FallbackTransportConnectRetryCount = 1;
  int ConnectRetryDelayMilliseconds = 500;
  TransferMode PreferredTransferMode = TransferMode::Binary;
  Corvane::CompressionSettings CompressionSettings{};
  int MaxNoInternetIntervalMs = 3000;  ///< how long a connect waits for the network
  Corvane::DeliveryStrategyType DeliveryStrategyType = Corvane::DeliveryStrategyType::Multiple;
  int SendHeartbeatIntervalMs = 0;  ///< 0: none
  int ReceiveHeartbeatIntervalMs = 0;
  int HeartbeatCheckMs = 100;
  float HeartbeatTolerance = 0.75f;     ///< the share of the agreed interval after which a heartbeat is sent
  int HeartbeatLossToleranceCount = 0;  ///< losses before a reconnect
};

/// What one attempt to connect needs.
struct ConnectionRequest {
  ConnectionEndpoint Endpoint;
  Corvane::CompressionSettings CompressionSettings{};
  TransportType PreferredTransportType = TransportType::WebSocket;
  TransferMode PreferredTransferMode = TransferMode::Binary;
  std::vector<TransportSettings> TransportsSettings = {};
  int HandshakeFrameTimeoutMs = 5000;
  std::string ConnectionId = CreateConnectionId();

  /// "1", "2" and so on, through all clients of the process.
  static std::string CreateConnectionId() {
    static int counter = 0;
    return std::to_string(++counter);
  }
};

}  // namespace Corvane
