# Tables of cases for formulas, parsers and widgets; a new *Test.cpp needs no line here.
include(GoogleTest)
file(GLOB_RECURSE unit_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/unit/*.cpp)

# Battles are tested with the records that the practice server writes.
set(practice ${CMAKE_SOURCE_DIR}/practice/server)
add_executable(unit_tests ${unit_sources} ${practice}/Fight.cpp ${practice}/World.cpp)
add_dependencies(unit_tests pack)
target_compile_definitions(unit_tests PRIVATE PACK="${pack}")
target_include_directories(unit_tests PRIVATE ${CMAKE_SOURCE_DIR}/tests ${CMAKE_SOURCE_DIR})
target_link_libraries(unit_tests PRIVATE activities GTest::gtest_main)
gtest_discover_tests(unit_tests DISCOVERY_TIMEOUT 60 PROPERTIES TIMEOUT 120)

add_test(NAME include_direction
    COMMAND Python3::Interpreter ${CMAKE_SOURCE_DIR}/tools/check-includes engine ${rooms} app)
add_test(NAME entry_points COMMAND Python3::Interpreter ${CMAKE_SOURCE_DIR}/tools/check-entry-points)
add_test(NAME news COMMAND Python3::Interpreter ${CMAKE_SOURCE_DIR}/tools/check-news)
