# The program that plays the client: build/dev/drive tests/plays/start.play
file(GLOB_RECURSE drive_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/drive/*.cpp)
add_executable(drive ${drive_sources} ${CMAKE_SOURCE_DIR}/tests/unit/Leaks.cpp)
target_include_directories(drive PRIVATE ${CMAKE_SOURCE_DIR})
target_link_libraries(drive PRIVATE app)
add_dependencies(drive practice_server pack)

file(GLOB plays CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/plays/*.play)
foreach(play ${plays})
    get_filename_component(name ${play} NAME_WE)
    add_test(NAME play_${name} COMMAND drive ${play})
    set_tests_properties(play_${name} PROPERTIES TIMEOUT 300)
endforeach()
