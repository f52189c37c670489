# Puts the shader files into the program: assets/shader/* -> generated/ShaderFiles.cpp.
file(GLOB shader_files CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/assets/shader/*)
set(shader_rows "")
foreach(file ${shader_files})
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${file})
    get_filename_component(name ${file} NAME)
    string(REGEX REPLACE "\\.glsl$" "" name "${name}")
    file(READ ${file} text)
    string(APPEND shader_rows "    {\"${name}\", R\"GLSL(${text})GLSL\"},\n")
endforeach()
file(GENERATE OUTPUT ${CMAKE_BINARY_DIR}/generated/ShaderFiles.cpp CONTENT
"#include \"engine/draw/Painter.h\"

namespace engine {
namespace {

constexpr std::pair<std::string_view, std::string_view> FILES[] = {
${shader_rows}};

}  // namespace

std::string_view FindShaderFile(std::string_view name) {
    for (const auto& [file, text] : FILES)
        if (file == name) return text;
    return {};
}

}  // namespace engine
")
