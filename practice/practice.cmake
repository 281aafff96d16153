# The practice pack: pictures, sounds and data for a client that is played without the real ones.
find_package(Python3 3.11 REQUIRED COMPONENTS Interpreter)
file(GLOB_RECURSE pack_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/practice/pack/*)
list(FILTER pack_sources EXCLUDE REGEX "__pycache__")
set(pack ${CMAKE_BINARY_DIR}/pack)
add_custom_command(
    OUTPUT ${pack}/assets/index.txt
    COMMAND Python3::Interpreter ${CMAKE_SOURCE_DIR}/practice/pack/paint.py ${pack}
    DEPENDS ${pack_sources}
    COMMENT "Painting the practice pack"
    USES_TERMINAL) # it tells how far it is
add_custom_target(pack ALL DEPENDS ${pack}/assets/index.txt)

# The server to play against. It knows the loose values of the client, and nothing else of it.
file(GLOB server_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/practice/server/*.cpp)
add_executable(practice_server ${server_sources})
target_link_libraries(practice_server PRIVATE data)

add_test(NAME practice_pack COMMAND Python3::Interpreter ${CMAKE_SOURCE_DIR}/practice/pack/paint.py check)
add_test(NAME practice_tables COMMAND Python3::Interpreter ${CMAKE_SOURCE_DIR}/practice/pack/tables/make.py check)
add_test(NAME practice_server
    COMMAND Python3::Interpreter ${CMAKE_SOURCE_DIR}/tests/practice_server.py $<TARGET_FILE:practice_server>)
