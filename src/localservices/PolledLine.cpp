#include "localservices/PolledLine.h"

namespace LocalServices {

// A body is a row of frames: a type and a length, four bytes each and the highest first, then the bytes.
constexpr std::uint32_t kClosingFrame = 0, kDataFrame = 1;

static std::string PolledFrame(std::uint32_t type, const std::string& bytes) {
  std::string frame;
  for (std::uint32_t field : {type, std::uint32_t(bytes.size())}) {
    for (int shift : {24, 16, 8, 0}) frame += char(field >> shift);
  }
  return frame + bytes;
}

static std::string_view TakeBytes(std::string_view& body, size_t count) {
  if (body.size() < count) throw Refusal::Complaint("a frame that isn't whole");
  return std::exchange(body, body.substr(count)).substr(0, count);
}

static std::uint32_t TakeField(std::string_view& body) {
  std::uint32_t field = 0;
  for (unsigned char byte : TakeBytes(body, 4)) field = field * 256 + byte;
  return field;
}

LineEnd PolledLine::End() {
  return {.Send = [this](const std::string& message) { _unsent += PolledFrame(kDataFrame, message); },
          .Close =
              [this](LineEnd::How how) {
                _isCut = how != LineEnd::How::Clean;
                _unsent += PolledFrame(kClosingFrame, "closed");
              }};
}

void PolledLine::Poll(const std::string& requestId, Time now, Reply reply) {
  if (auto givenUp = std::exchange(_waiting, std::move(reply))) givenUp(std::nullopt);
  if (_requestId.empty()) {
    _answer = "";  // the first answer tells the client that the line stands
  } else if (requestId != _requestId) {
    _answer.reset();
  }
  _requestId = requestId;
  _polledAt = now;
}

int PolledLine::Post(std::string_view body, Time now) {
  constexpr int kGone = 410;
  if (Session->IsEnded()) return kGone;
  while (!body.empty()) {
    if (TakeField(body) != kDataFrame) throw Refusal::Complaint("a frame of another type");
    auto length = TakeField(body);
    Session->Receive(TakeBytes(body, length), now);
  }
  return 200;
}

void PolledLine::Flush(Time now) {
  if (!_waiting || Session->IsSilent) return;
  if (_isCut) return std::exchange(_waiting, nullptr)(std::nullopt);
  if (!_answer && (!_unsent.empty() || now - _polledAt >= kPollTimeout * 3 / 4)) _answer = std::exchange(_unsent, {});
  if (_answer) std::exchange(_waiting, nullptr)({{200, {{"Content-Type", "application/octet-stream"}}, *_answer}});
}

}  // namespace LocalServices
