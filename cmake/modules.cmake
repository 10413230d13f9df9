# How a folder becomes part of the build.
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
include(GoogleTest)

# The standard headers that nearly every file wants, compiled once.
add_library(standard_headers STATIC ${CMAKE_SOURCE_DIR}/cmake/standard_headers.cpp)
target_precompile_headers(standard_headers PRIVATE ${CMAKE_SOURCE_DIR}/cmake/standard_headers.h)

function(link_modules target scope)
  foreach(library ${ARGN})
    if(TARGET ${library})
      get_target_property(ours ${library} OUR_MODULE)
    else()
      set(ours OFF)
    endif()
    if(ours)  # whole: components register themselves, and a plain static library would drop them without a word
      target_link_libraries(${target} ${scope} $<LINK_LIBRARY:WHOLE_ARCHIVE,${library}>)
    else()
      target_link_libraries(${target} ${scope} ${library})
    endif()
  endforeach()
endfunction()

function(common_settings target)
  target_include_directories(${target} PRIVATE ${CMAKE_SOURCE_DIR})
  target_precompile_headers(${target} REUSE_FROM standard_headers)
endfunction()

# module(NAME LINK other modules and libraries [NEEDS private libraries])
# Builds the .cpp files of this folder, without *_test, *_bench and main, into one library.
# All *_test.cpp become NAME_test, run by ctest; all *_bench.cpp become bin/NAME_bench, run on request.
function(module name)
  cmake_parse_arguments(PARSE_ARGV 1 arg "" "" "LINK;NEEDS")
  file(GLOB sources CONFIGURE_DEPENDS *.cpp)
  file(GLOB tests CONFIGURE_DEPENDS *_test.cpp)
  file(GLOB benches CONFIGURE_DEPENDS *_bench.cpp)
  list(REMOVE_ITEM sources ${CMAKE_CURRENT_SOURCE_DIR}/main.cpp ${tests} ${benches})
  add_library(${name} STATIC ${sources})
  set_target_properties(${name} PROPERTIES OUR_MODULE ON)
  common_settings(${name})
  link_modules(${name} PUBLIC ${arg_LINK})
  link_modules(${name} PRIVATE ${arg_NEEDS})
  if(tests)
    program(${name}_test SOURCES ${tests} LINK ${name} GTest::gmock GTest::gtest_main)
    gtest_discover_tests(${name}_test WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} DISCOVERY_MODE PRE_TEST PROPERTIES TIMEOUT 120)
  endif()
  if(benches)
    program(${name}_bench SOURCES ${benches} LINK ${name} benchmark::benchmark_main)
  endif()
endfunction()

# program(NAME SOURCES files LINK modules and libraries): one executable in bin/.
function(program name)
  cmake_parse_arguments(PARSE_ARGV 1 arg "" "" "SOURCES;LINK")
  add_executable(${name} ${arg_SOURCES})
  common_settings(${name})
  link_modules(${name} PRIVATE ${arg_LINK})
endfunction()
