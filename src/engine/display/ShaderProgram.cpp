#include "engine/display/ShaderProgram.h"

#include "engine/Trace.h"
#include "engine/display/DrawingContext.h"

#include <GLES2/gl2.h>
#include <sstream>

namespace {

unsigned compile(unsigned kind, const std::string& text)
{
    const unsigned shader = glCreateShader(kind);
    const char* source = text.c_str();
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    int compiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (!compiled) {
        char message[1000] = "";
        glGetShaderInfoLog(shader, sizeof message, nullptr, message);
        trace(std::string("A shader does not compile: ") + message);
    }
    return shader;
}

} // namespace

ShaderProgram::ShaderProgram(std::string vertexShader, std::string fragmentShader, std::string attributes)
    : _vertexShader(std::move(vertexShader)), _fragmentShader(std::move(fragmentShader)),
      _attributes(std::move(attributes))
{
}

ShaderProgram::~ShaderProgram()
{
    if (_program && DrawingContext::exists() && _generation == DrawingContext::generation())
        glDeleteProgram(_program);
}

void ShaderProgram::use()
{
    if (_generation != DrawingContext::generation())
        link();
    glUseProgram(_program);
}

void ShaderProgram::link()
{
    _generation = DrawingContext::generation();
    _program = glCreateProgram();
    for (const unsigned shader :
        {compile(GL_VERTEX_SHADER, _vertexShader), compile(GL_FRAGMENT_SHADER, _fragmentShader)}) {
        glAttachShader(_program, shader);
        glDeleteShader(shader);
    }
    std::istringstream names(_attributes);
    std::string name;
    for (unsigned location = 0; names >> name; ++location)
        glBindAttribLocation(_program, location, name.c_str());
    glLinkProgram(_program);
}

int ShaderProgram::uniform(const char* name) const
{
    return glGetUniformLocation(_program, name);
}
