# Tables of cases for formulas, parsers and widgets; a new *Test.cpp needs no line here.
include(GoogleTest)
file(GLOB_RECURSE unit_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/unit/*.cpp)
if(unit_sources)
    add_executable(unit_tests ${unit_sources})
    target_include_directories(unit_tests PRIVATE ${CMAKE_SOURCE_DIR}/tests)
    target_link_libraries(unit_tests PRIVATE activities GTest::gtest_main)
    gtest_discover_tests(unit_tests DISCOVERY_TIMEOUT 60 PROPERTIES TIMEOUT 120)
endif()

add_test(NAME include_direction
    COMMAND Python3::Interpreter ${CMAKE_SOURCE_DIR}/tools/check-includes engine ${rooms} app)
