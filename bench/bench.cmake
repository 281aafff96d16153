# Figures, each beside that of a peer where there is one. True ones come from the release preset.
file(GLOB_RECURSE bench_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/bench/*.cpp)
add_executable(bench ${bench_sources} ${CMAKE_SOURCE_DIR}/practice/server/Fight.cpp
    ${CMAKE_SOURCE_DIR}/practice/server/World.cpp)
add_dependencies(bench pack)
target_compile_definitions(bench PRIVATE PACK="${pack}")
target_include_directories(bench PRIVATE ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/tests)
target_link_libraries(bench PRIVATE activities benchmark::benchmark_main)
