# Figures, each beside that of a peer where there is one. True ones come from the release preset.
file(GLOB_RECURSE bench_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/bench/*.cpp)
add_executable(bench ${bench_sources})
target_link_libraries(bench PRIVATE activities benchmark::benchmark_main)
