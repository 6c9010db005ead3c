# What every target is built with: options, precompiled headers, and sources gathered into few units.

add_compile_options(-ffile-prefix-map=${PROJECT_SOURCE_DIR}=.)  # objects don't say which checkout made them

add_library(build_options INTERFACE)
target_compile_options(build_options INTERFACE
  -Wall -Wextra -Werror -Wno-missing-field-initializers
  -ffp-contract=off  # rules compare floats at ties: every build must round alike
  -fno-strict-aliasing)
# A function that can't be reached would be empty and share the next one's address: that one's exceptions would then
# find no handler.
target_compile_options(build_options INTERFACE
  "$<$<CONFIG:Release>:SHELL:-mllvm -trap-unreachable -mllvm -no-trap-after-noreturn>")
target_include_directories(build_options INTERFACE ${PROJECT_SOURCE_DIR}/src ${PROJECT_SOURCE_DIR})
# Needs half of the other linkers' processor time, and makes the program that starts soonest.
target_link_options(build_options INTERFACE -fuse-ld=lld
  $<$<CONFIG:Release>:-Wl,--gc-sections,--icf=safe,-z,pack-relative-relocs>)
find_package(Threads REQUIRED)
target_link_libraries(build_options INTERFACE Threads::Threads)

# A kind of target is one precompiled header with its options:
#   standard   the standard library only
#   optimised  the same, optimised a little in the test build, or whole simulations crawl
#   game       cmake/Game.h
#   game_test  the same with the test library
function(add_shared_header kind)
  add_library(header_${kind} OBJECT EXCLUDE_FROM_ALL ${PROJECT_SOURCE_DIR}/cmake/Empty.cpp)
  target_link_libraries(header_${kind} PRIVATE build_options)
  target_precompile_headers(header_${kind} PRIVATE ${ARGN})
endfunction()
add_shared_header(standard <cmake/Standard.h>)
add_shared_header(optimised <cmake/Standard.h>)
add_shared_header(game <cmake/Game.h>)
add_shared_header(game_test <cmake/Game.h> <doctest/doctest.h>)
if(BUILD_TESTS)
  target_compile_options(header_optimised PRIVATE -O1)
endif()

function(use_shared_header target kind)
  if(FILE_BY_FILE AND kind MATCHES "^game")
    set(kind standard)
  endif()
  if(kind STREQUAL optimised AND BUILD_TESTS)
    target_compile_options(${target} PRIVATE -O1)
  endif()
  target_precompile_headers(${target} REUSE_FROM header_${kind})
endfunction()

# Gives the units that compile the sources: the files of a layer together, at most UNIT_SIZE in a unit. Names in unnamed
# namespaces must therefore differ within a layer. A folder that doesn't fit into a unit begins the next one, so that a
# new file changes few of them. CMake's own unity files name their checkout, and so would not be shared through the cache.
# The units' names begin with `prefix`, which tells apart the programs of one folder.
set(UNIT_SIZE 10)
function(gather_units result prefix)
  if(FILE_BY_FILE)
    set(${result} ${ARGN} PARENT_SCOPE)
    return()
  endif()
  set(folders)
  foreach(source IN LISTS ARGN)
    get_filename_component(source ${source} ABSOLUTE)
    file(RELATIVE_PATH path ${PROJECT_SOURCE_DIR} ${source})
    get_filename_component(folder ${path} DIRECTORY)
    string(MAKE_C_IDENTIFIER ${folder} folder)
    list(APPEND folders ${folder})
    list(APPEND files_${folder} ${path})
  endforeach()
  list(REMOVE_DUPLICATES folders)
  set(units)
  set(room 0)
  foreach(folder IN LISTS folders)
    list(LENGTH files_${folder} count)
    if(count GREATER room)
      set(room 0)
    endif()
    set(number 0)
    foreach(path IN LISTS files_${folder})
      if(room EQUAL 0)
        set(unit ${CMAKE_CURRENT_BINARY_DIR}/${prefix}${folder}_${number}.cpp)
        list(APPEND units ${unit})
        math(EXPR number "${number} + 1")
        set(room ${UNIT_SIZE})
      endif()
      string(APPEND text_${unit} "#include \"${path}\"\n")
      math(EXPR room "${room} - 1")
    endforeach()
  endforeach()
  foreach(unit IN LISTS units)
    file(CONFIGURE OUTPUT ${unit} CONTENT "${text_${unit}}")
  endforeach()
  set(${result} ${units} PARENT_SCOPE)
endfunction()
