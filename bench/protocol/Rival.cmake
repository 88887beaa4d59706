# What protobuf's own compiler makes of the same members, for the benchmark to run against.
if(TARGET bench_protocol)
    set(generated ${CMAKE_CURRENT_BINARY_DIR}/rival)
    add_custom_command(
        OUTPUT ${generated}/Rival.pb.cc ${generated}/Rival.pb.h
        COMMAND ${CMAKE_COMMAND} -E make_directory ${generated}
        COMMAND protoc --proto_path=${CMAKE_CURRENT_LIST_DIR} --cpp_out=${generated} Rival.proto
        DEPENDS ${CMAKE_CURRENT_LIST_DIR}/Rival.proto)
    set_source_files_properties(${generated}/Rival.pb.cc PROPERTIES COMPILE_OPTIONS -w)
    target_sources(bench_protocol PRIVATE ${generated}/Rival.pb.cc)
    target_include_directories(bench_protocol SYSTEM PRIVATE ${generated})
endif()
