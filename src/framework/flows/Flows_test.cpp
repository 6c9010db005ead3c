/*
 * Building this checks that the core machine and request headers compile together.
 */
#include <doctest/doctest.h>

#include "framework/flows/CoreStateMachine.h"
#include "framework/flows/requests/CommonRequests.h"
#include "framework/flows/requests/MapRequests.h"
#include "framework/flows/requests/PlayfieldRequests.h"
TEST_CASE("x") {}
