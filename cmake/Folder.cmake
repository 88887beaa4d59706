# One library, one test program and one benchmark program for each folder of sources.
#
#   folder(engine/core USES engine/basics PACKAGES pugixml)
#
# makes the library engine_core from src/engine/core/, the test program test_engine_core from
# tests/engine/core/ and bench_engine_core from bench/engine/core/, whatever of them has files.
# USES names the folders whose libraries it links; PACKAGES are names that pkg-config knows.
# TESTS_USE and BENCH_USE, BENCH_PACKAGES add to the test and benchmark programs alone.

find_package(PkgConfig REQUIRED)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)

set(STANDARD_HEADERS <algorithm> <chrono> <cmath> <coroutine> <cstdint> <cstring> <functional> <map> <memory>
    <optional> <stdexcept> <string> <string_view> <type_traits> <unordered_map> <utility> <variant> <vector>)

function(link_packages target scope)
    foreach(package ${ARGN})
        if(NOT TARGET PkgConfig::${package})
            pkg_check_modules(${package} REQUIRED IMPORTED_TARGET GLOBAL ${package})
        endif()
        target_link_libraries(${target} ${scope} PkgConfig::${package})
    endforeach()
endfunction()

function(folder_target out name)
    string(REPLACE "/" "_" target ${name})
    set(${out} ${target} PARENT_SCOPE)
endfunction()

# The sources of a folder; folders below it that are libraries of their own are left out by NOT.
function(folder_sources out directory)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${directory}/*.cpp)
    set(${out} ${sources} PARENT_SCOPE)
endfunction()

function(folder name)
    cmake_parse_arguments(F "" "ROOT" "USES;PACKAGES;TESTS_USE;BENCH_USE;BENCH_PACKAGES" ${ARGN})
    if(NOT F_ROOT)
        set(F_ROOT src)
    endif()
    folder_target(target ${name})
    folder_sources(sources ${PROJECT_SOURCE_DIR}/${F_ROOT}/${name})
    list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
    if(sources)
        add_library(${target} STATIC ${sources})
        set(scope PUBLIC)
        target_precompile_headers(${target} PRIVATE ${STANDARD_HEADERS})
    else()
        add_library(${target} INTERFACE)
        set(scope INTERFACE)
    endif()
    target_include_directories(${target} ${scope} ${PROJECT_SOURCE_DIR}/src ${PROJECT_SOURCE_DIR})
    target_link_libraries(${target} ${scope} Threads::Threads)
    foreach(used ${F_USES})
        folder_target(library ${used})
        target_link_libraries(${target} ${scope} ${library})
    endforeach()
    link_packages(${target} ${scope} ${F_PACKAGES})

    folder_sources(tests ${PROJECT_SOURCE_DIR}/tests/${name})
    if(tests)
        add_executable(test_${target} ${tests} ${PROJECT_SOURCE_DIR}/tests/Main.cpp)
        target_link_libraries(test_${target} PRIVATE ${target} GTest::gmock GTest::gtest)
        target_precompile_headers(test_${target} PRIVATE ${STANDARD_HEADERS} <gtest/gtest.h>)
        foreach(used ${F_TESTS_USE})
            folder_target(library ${used})
            target_link_libraries(test_${target} PRIVATE ${library})
        endforeach()
        add_test(NAME ${name} COMMAND test_${target} WORKING_DIRECTORY ${PROJECT_SOURCE_DIR})
        set_tests_properties(${name} PROPERTIES TIMEOUT 600)
    endif()

    folder_sources(benchmarks ${PROJECT_SOURCE_DIR}/bench/${name})
    if(benchmarks)
        add_executable(bench_${target} EXCLUDE_FROM_ALL ${benchmarks})
        target_link_libraries(bench_${target} PRIVATE ${target} benchmark::benchmark_main)
        foreach(used ${F_BENCH_USE})
            folder_target(library ${used})
            target_link_libraries(bench_${target} PRIVATE ${library})
        endforeach()
        link_packages(bench_${target} PRIVATE ${F_BENCH_PACKAGES})
        set_property(GLOBAL APPEND PROPERTY BENCHMARKS bench_${target})
    endif()
endfunction()

# A program from the sources of one folder, or from one file.
#
#   program(poker FROM src/app/main.cpp USES app)
function(program name)
    cmake_parse_arguments(P "" "FROM" "USES" ${ARGN})
    set(sources ${PROJECT_SOURCE_DIR}/${P_FROM})
    if(IS_DIRECTORY ${sources})
        folder_sources(sources ${sources})
    endif()
    add_executable(${name} ${sources})
    target_precompile_headers(${name} PRIVATE ${STANDARD_HEADERS})
    foreach(used ${P_USES})
        folder_target(library ${used})
        target_link_libraries(${name} PRIVATE ${library})
    endforeach()
endfunction()
