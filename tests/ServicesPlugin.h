#pragma once
#include <random>

#include "base/CompletionSource.h"
#include "base/FrameLoop.h"
#include "base/FullDisk.h"
#include "localservices/Services.h"
#include "net/http/HttpPlugin.h"
#include "net/http/Uri.h"

/// Carries a client's requests to the local services in the same process. An answer takes one to three frames; with
/// SLOW_NETWORK=10 in the environment, ten seconds after the start, 50 to 800 ms as on a phone, and now and then 3 s.
class ServicesPlugin : public Object, public Http::IHttpPlugin {
 public:
  ServicesPlugin(LocalServices::Services& services, std::function<LocalServices::Time()> now, const bool& isReachable,
                 std::minstd_rand& random)
      : _services(services), _now(std::move(now)), _isReachable(isReachable), _random(random) {}

  int ApiLevel() const override { return kLowestApiLevel; }
  void Build(const Http::BuildConfiguration&) override {}

  Task<Response> GetResponse(Request request, CancellationToken token) override {
    CompletionSource<std::optional<LocalServices::Response>> answered;
    if (!_isReachable) throw Error("There is no network.");
    {
      FullDisk::Elsewhere ofServices;
      _services.Handle(OnWire(std::move(request)), _now(), [=](auto answer) { answered.TrySetResult(answer); });
    }
    if (auto* slow = std::getenv("SLOW_NETWORK");
        slow && FrameLoop::Main().Now(Clock::Real) - _start >= std::atof(slow)) {
      co_await Delay(_random() % 50 ? 0.05 + double(_random() % 750) / 1000 : 3, token, Clock::Real);
    } else {
      co_await DelayFrames(1 + int(_random() % 3), token);
    }
    co_await WaitUntil([&] { return answered.IsDone(); }, token);
    auto answer = co_await answered;
    if (!answer) throw Error("The connection broke.");
    Response response{.StatusCode = answer->Status, .Content = std::move(answer->Body)};
    for (auto& [name, value] : answer->Headers) {
      response.HeaderKeys.push_back(name);
      response.HeaderValues.push_back(value);
    }
    co_return response;
  }

 private:
  static LocalServices::Request OnWire(Request request) {
    auto address = request.Url.substr(request.Url.find("://") + 3);
    auto host = address.substr(0, address.find('/'));
    LocalServices::Request wire{request.Method, address.substr(host.size()), {{"host", host}}};
    for (size_t i = 0; i < request.HeaderKeys.size(); ++i) {
      wire.Headers[Http::ToLowerAscii(request.HeaderKeys[i])] = request.HeaderValues[i];
    }
    if (request.Content) {
      wire.Headers["content-type"] = request.Content->ContentType();
      wire.Body = std::move(request.Content->Content);
    }
    return wire;
  }
  LocalServices::Services& _services;
  std::function<LocalServices::Time()> _now;
  const bool& _isReachable;
  std::minstd_rand& _random;
  double _start = FrameLoop::Main().Now(Clock::Real);
};
