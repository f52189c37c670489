# Every file in benchmarks is one; all are one program, so that a build links them once: bench NAME.
file(GLOB bench_files CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/benchmarks/*.cpp)
set(bench_declarations "")
set(bench_rows "")
foreach(file ${bench_files})
    get_filename_component(name ${file} NAME_WE)
    string(APPEND bench_declarations "BENCHMARK(${name});\n")
    string(APPEND bench_rows "    if (name == \"${name}\") return Benchmark_${name}(word);\n")
endforeach()
file(GENERATE OUTPUT ${CMAKE_BINARY_DIR}/generated/Benchmarks.cpp CONTENT
"#include <cstdio>

#include \"benchmarks/Measure.h\"

${bench_declarations}
int main(int count, char** words) {
    const std::string_view name = count > 1 ? words[1] : \"\", word = count > 2 ? words[2] : \"\";
${bench_rows}    std::fprintf(stderr, \"bench NAME\\n\");
    return 1;
}
")
add_executable(bench ${bench_files} ${CMAKE_BINARY_DIR}/generated/Benchmarks.cpp)
target_link_libraries(bench harness)
