# The practice pack: pictures, sounds and data for a client that is played without the real ones.
find_package(Python3 3.11 REQUIRED COMPONENTS Interpreter)
file(GLOB_RECURSE pack_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/practice/pack/*)
list(FILTER pack_sources EXCLUDE REGEX "__pycache__")
set(pack ${CMAKE_BINARY_DIR}/pack)
add_custom_command(
    OUTPUT ${pack}/assets/index.txt
    COMMAND Python3::Interpreter ${CMAKE_SOURCE_DIR}/practice/pack/paint.py ${pack}
    DEPENDS ${pack_sources}
    COMMENT "Painting the practice pack")
add_custom_target(pack ALL DEPENDS ${pack}/assets/index.txt)
