# Figures, each beside that of a peer or the limit where there is one. True ones come from the release preset.
file(GLOB_RECURSE bench_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/bench/*.cpp)
file(GLOB play_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/drive/*.cpp)
list(REMOVE_ITEM play_sources ${CMAKE_SOURCE_DIR}/drive/main.cpp)
add_executable(bench ${bench_sources} ${play_sources} ${CMAKE_SOURCE_DIR}/practice/server/Fight.cpp
    ${CMAKE_SOURCE_DIR}/practice/server/World.cpp)
add_dependencies(bench practice_server pack)
target_compile_definitions(bench PRIVATE PACK="${pack}")
target_include_directories(bench PRIVATE ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/tests)
target_link_libraries(bench PRIVATE app benchmark::benchmark_main)

# Run for a moment with the tests, so that it can't break unseen. No figure is judged there.
if(NOT CHECKS)
    add_test(NAME bench COMMAND bench --benchmark_min_time=0.001)
    set_tests_properties(bench PROPERTIES TIMEOUT 300)
endif()
