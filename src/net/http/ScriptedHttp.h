#pragma once
#include <deque>

#include "base/FrameLoop.h"
#include "net/http/HttpService.h"

namespace Http {

/// For tests of a client: answers a frame later with what was written down, the last answer again and again. The status
/// 0 stands for no answer.
struct ScriptedHttp : Object, IHttpService {
  std::deque<HttpResponse> Answers = {{200, {}, "{}"}};
  std::vector<HttpRequest> Requests;

  Task<HttpResponse> SendRequestAsync(HttpRequest request, CancellationToken token) override {
    Requests.push_back(std::move(request));
    auto answer = Answers.front();
    if (Answers.size() > 1) Answers.pop_front();
    co_await NextFrame(token);
    if (!answer.StatusCode) throw NoResponseException("Failed to send http request.");
    co_return answer;
  }
};

}  // namespace Http
