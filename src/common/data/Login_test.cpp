#include "common/data/Login.h"

#include <doctest/doctest.h>

using namespace Common;

TEST_CASE("responses are told apart by what went wrong, not by its text") {
  Response banned{ResponseStatus::UserBanned, 7, "until Monday"};
  CHECK(banned == Response{ResponseStatus::UserBanned, 7, ""});
  CHECK(banned != Response{ResponseStatus::UserBanned, 8, "until Monday"});
  CHECK(banned == ResponseStatus::UserBanned);
  CHECK(banned.ToString() == "UserBanned until Monday");
  CHECK(Response::InternalError().ToString() == "InternalError ");
  CHECK(Response::ParseStatusCode("42", 7) == 42);
  CHECK(Response::ParseStatusCode("abc", 7) == 7);
  CHECK(Response::ParseStatusCode("42 ", 7) == 7);
}
