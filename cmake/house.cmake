# The rules that hold for every room of the house: one library a folder, which names what it
# builds on, and one test program a folder. Files are found by themselves; a new one needs no entry.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_AUTOMOC ON)
set(CMAKE_AUTORCC ON)

find_package(Qt6 6.4 REQUIRED COMPONENTS Core Gui Network Widgets PrintSupport)
find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CCACHE})
endif()

# A text becomes a QString only where someone says so: a plain "..." with Polish letters in it
# would otherwise depend on how a compiler reads the file.
add_compile_definitions(QT_NO_CAST_FROM_ASCII QT_NO_CAST_TO_ASCII QT_NO_KEYWORDS)

if(MSVC)
  add_compile_options(/utf-8 /W4 /permissive-)
else()
  add_compile_options(-Wall -Wextra -Wpedantic -Wshadow -Wnon-virtual-dtor)
  if(VELT_STRICT)
    add_compile_options(-Werror)
  endif()
endif()
if(VELT_SANITIZE)
  add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=all -fno-omit-frame-pointer)
  add_link_options(-fsanitize=address,undefined)
endif()

# Automoc notices changed files but not new ones. The list of files is read again only when one came
# or went, and then automoc starts afresh.
function(look_for_new_classes target)
  file(REMOVE ${CMAKE_CURRENT_BINARY_DIR}/${target}_autogen/timestamp)
endfunction()

# room(core LINKS Qt6::Core)
#   The library of the current folder, without the folders below it and without a main.cpp.
function(room name)
  cmake_parse_arguments(ARG "" "" "LINKS" ${ARGN})
  file(GLOB files CONFIGURE_DEPENDS *.cpp *.h *.qrc)
  list(FILTER files EXCLUDE REGEX "/main.cpp$")
  add_library(${name} STATIC ${files})
  set_target_properties(${name} PROPERTIES LINKER_LANGUAGE CXX)
  look_for_new_classes(${name})
  target_include_directories(${name} PUBLIC ${PROJECT_SOURCE_DIR}/src)
  target_link_libraries(${name} PUBLIC ${ARG_LINKS})
endfunction()

# room_tests(core LINKS core)            tests that need no window
# room_tests(toolkit WIDGETS LINKS toolkit)
#   One program with all test classes of the current folder; it finds its files in data/.
function(room_tests name)
  cmake_parse_arguments(ARG "WIDGETS" "" "LINKS" ${ARGN})
  file(GLOB files CONFIGURE_DEPENDS *.cpp *.h)
  add_executable(${name}_tests ${files})
  look_for_new_classes(${name}_tests)
  target_link_libraries(${name}_tests PRIVATE ${ARG_LINKS} test_harness)
  # What is checked is the program, not its tests: they need no sanitizers, and share their headers.
  if(VELT_SANITIZE)
    target_compile_options(${name}_tests PRIVATE -fno-sanitize=all)
  endif()
  target_precompile_headers(${name}_tests PRIVATE <algorithm> <functional> <map> <memory> <optional> <vector>
    <QDir> <QRegularExpression> <QStringList> <QTemporaryDir> <QTest>)
  target_compile_definitions(${name}_tests PRIVATE $<$<BOOL:${ARG_WIDGETS}>:TEST_WITH_WIDGETS>)
  # Only this file knows where the project lies, so that a compiler cache can serve all others.
  set_source_files_properties(${PROJECT_SOURCE_DIR}/tests/harness/main.cpp PROPERTIES
    COMPILE_DEFINITIONS "TEST_DATA=\"${CMAKE_CURRENT_SOURCE_DIR}/data\"")
  if(ARG_WIDGETS)
    target_link_libraries(${name}_tests PRIVATE Qt6::Widgets)
  endif()
  file(GENERATE OUTPUT ${CMAKE_CURRENT_BINARY_DIR}/classes.cmake CONTENT "
set(room ${name})
set(folder \"${CMAKE_CURRENT_SOURCE_DIR}\")
set(program \"$<TARGET_FILE:${name}_tests>\")
set(environment QT_QPA_PLATFORM=offscreen
  \"LSAN_OPTIONS=suppressions=${PROJECT_SOURCE_DIR}/tests/harness/leaks.txt:print_suppressions=0\")
include(\"${PROJECT_SOURCE_DIR}/cmake/test_classes.cmake\")
")
  set_property(DIRECTORY APPEND PROPERTY TEST_INCLUDE_FILES ${CMAKE_CURRENT_BINARY_DIR}/classes.cmake)
endfunction()

# room_benchmarks(core LINKS core)
#   One program with the benchmarks of a folder, which are named core_dates_bench.cpp.
function(room_benchmarks name)
  cmake_parse_arguments(ARG "" "" "LINKS" ${ARGN})
  file(GLOB files CONFIGURE_DEPENDS ${name}_*_bench.cpp)
  add_executable(${name}_bench ${files})
  target_link_libraries(${name}_bench PRIVATE ${ARG_LINKS} benchmark::benchmark_main)
endfunction()
