# How a folder becomes part of the build.
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
include(GoogleTest)

# The standard headers that nearly every file wants, compiled once.
add_library(standard_headers STATIC ${CMAKE_SOURCE_DIR}/cmake/standard_headers.cpp)
target_precompile_headers(standard_headers PRIVATE ${CMAKE_SOURCE_DIR}/cmake/standard_headers.h)
# It holds this folder's path, so no two copies of the project have the same. By this sum ccache still knows it again,
# and one copy takes from the cache what another one compiled.
file(SHA256 ${CMAKE_SOURCE_DIR}/cmake/standard_headers.h standard_headers_sum)
file(WRITE ${CMAKE_BINARY_DIR}/CMakeFiles/standard_headers.dir/cmake_pch.hxx.pch.sum
     "${standard_headers_sum} ${CMAKE_CXX_COMPILER_VERSION}")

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

# module(NAME LINK other modules and libraries [NEEDS private libraries] [FOLDERS folders below this one]
#        [PROCESSORS that each of its tests keeps busy])
# Builds the .cpp files of this folder, or of those named, without *_test, *_bench and main, into one library.
# All *_test.cpp become NAME_test, run by ctest; all *_bench.cpp become bin/NAME_bench, run on request.
function(module name)
  cmake_parse_arguments(PARSE_ARGV 1 arg "" "PROCESSORS" "LINK;NEEDS;FOLDERS")
  if(NOT arg_PROCESSORS)
    set(arg_PROCESSORS 1)
  endif()
  list(TRANSFORM arg_FOLDERS APPEND /)
  if(NOT arg_FOLDERS)
    set(arg_FOLDERS ./)
  endif()
  list(TRANSFORM arg_FOLDERS APPEND *.cpp OUTPUT_VARIABLE all_patterns)
  list(TRANSFORM arg_FOLDERS APPEND *_test.cpp OUTPUT_VARIABLE test_patterns)
  list(TRANSFORM arg_FOLDERS APPEND *_bench.cpp OUTPUT_VARIABLE bench_patterns)
  file(GLOB sources CONFIGURE_DEPENDS ${all_patterns})
  file(GLOB tests CONFIGURE_DEPENDS ${test_patterns})
  file(GLOB benches CONFIGURE_DEPENDS ${bench_patterns})
  list(REMOVE_ITEM sources "" ${tests} ${benches})
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  add_library(${name} STATIC ${sources})
  set_target_properties(${name} PROPERTIES OUR_MODULE ON)
  if(CMAKE_CURRENT_SOURCE_DIR MATCHES "^${CMAKE_SOURCE_DIR}/(engine|services|game)(/|$)")
    set_property(GLOBAL APPEND PROPERTY GAME_MODULES ${name})  # what the game consists of
  endif()
  common_settings(${name})
  link_modules(${name} PUBLIC ${arg_LINK})
  link_modules(${name} PRIVATE ${arg_NEEDS})
  if(tests)
    program(${name}_test SOURCES ${tests} LINK ${name} GTest::gmock GTest::gtest_main)
    gtest_discover_tests(${name}_test WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} DISCOVERY_MODE PRE_TEST
                         PROPERTIES TIMEOUT 120 PROCESSORS ${arg_PROCESSORS})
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
