# The program itself, and everything but its main() for the tests that play it.
file(GLOB app_sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/app/*.cpp)
list(REMOVE_ITEM app_sources ${CMAKE_SOURCE_DIR}/src/app/velmora.cpp)
add_library(app STATIC ${app_sources})
target_link_libraries(app PUBLIC activities)

add_executable(velmora ${CMAKE_SOURCE_DIR}/src/app/velmora.cpp)
target_link_libraries(velmora PRIVATE app)
add_dependencies(velmora pack)
