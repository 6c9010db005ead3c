# What every target is built with, and the one way to declare a layer.

add_library(build_options INTERFACE)
target_compile_options(build_options INTERFACE
  -Wall -Wextra -Werror -Wno-missing-field-initializers
  -ffp-contract=off  # rules compare floats at ties: every build must round alike
  -fno-strict-aliasing)
target_include_directories(build_options INTERFACE ${PROJECT_SOURCE_DIR}/src)
target_link_options(build_options INTERFACE -fuse-ld=mold)
find_package(Threads REQUIRED)
target_link_libraries(build_options INTERFACE Threads::Threads)

# In the test build these layers are optimised a little, or whole simulations crawl.
set(OPTIMISED_LAYERS base engine ecs)

# Two precompiled headers serve all: one for each set of compile flags.
function(add_shared_header name)
  add_library(${name} OBJECT ${PROJECT_SOURCE_DIR}/cmake/Empty.cpp)
  target_link_libraries(${name} PRIVATE build_options)
  target_precompile_headers(${name} PRIVATE ${PROJECT_SOURCE_DIR}/cmake/Standard.h)
endfunction()
add_shared_header(standard_header)
add_shared_header(standard_header_optimised)
if(BUILD_TESTS)
  target_compile_options(standard_header_optimised PRIVATE -O1)
endif()

function(use_shared_header target layer)
  if(layer IN_LIST OPTIMISED_LAYERS AND BUILD_TESTS)
    target_compile_options(${target} PRIVATE -O1)
    target_precompile_headers(${target} REUSE_FROM standard_header_optimised)
  else()
    target_precompile_headers(${target} REUSE_FROM standard_header)
  endif()
endfunction()

# add_layer(NAME SOURCES ... [USES lower layers ...] [LIBRARIES packages ...] [TESTS ...])
# Makes the library NAME and, in the test build, the program NAME_tests with one CTest entry for each file.
function(add_layer name)
  cmake_parse_arguments(PARSE_ARGV 1 L "" "" "SOURCES;USES;LIBRARIES;TESTS")
  add_library(${name} STATIC ${L_SOURCES})
  target_link_libraries(${name} PUBLIC build_options ${L_USES} PRIVATE ${L_LIBRARIES})
  use_shared_header(${name} ${name})
  file(RELATIVE_PATH folder ${PROJECT_SOURCE_DIR}/src ${CMAKE_CURRENT_SOURCE_DIR})
  string(REPLACE ";" " " uses "${L_USES}")
  set_property(GLOBAL APPEND_STRING PROPERTY LAYERS "${name} ${folder} ${uses}\n")
  if(BUILD_TESTS AND L_TESTS)
    add_test_program(${name}_tests ${name} SOURCES ${L_TESTS} USES ${name} ${L_LIBRARIES})
  endif()
endfunction()

function(add_test_program program layer)
  cmake_parse_arguments(PARSE_ARGV 2 T "" "" "SOURCES;USES")
  add_executable(${program} ${T_SOURCES} ${PROJECT_SOURCE_DIR}/tests/Main.cpp
                            ${PROJECT_SOURCE_DIR}/tests/Sanitizers.cpp)
  target_link_libraries(${program} PRIVATE build_options ${T_USES})
  use_shared_header(${program} ${layer})
  foreach(file IN LISTS T_SOURCES)
    get_filename_component(unit ${file} NAME_WE)
    add_test(NAME ${layer}.${unit} COMMAND ${program} --source-file=*/${unit}.cpp --no-intro
             WORKING_DIRECTORY ${PROJECT_SOURCE_DIR})
    set_tests_properties(${layer}.${unit} PROPERTIES TIMEOUT 600)
  endforeach()
endfunction()

# For the test that no include points up the layers: a line each, "name folder used layers...".
function(write_layer_list)
  get_property(layers GLOBAL PROPERTY LAYERS)
  file(WRITE ${PROJECT_BINARY_DIR}/layers.txt "${layers}")
endfunction()
