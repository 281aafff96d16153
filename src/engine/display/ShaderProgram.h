#pragma once

#include <string>

// A small program for the graphics chip, compiled when it is first used and again after a lost
// drawing context.
class ShaderProgram {
public:
    // Attributes get their locations in the order of their names, separated by blanks.
    ShaderProgram(std::string vertexShader, std::string fragmentShader, std::string attributes);
    ~ShaderProgram();
    ShaderProgram(const ShaderProgram&) = delete;
    ShaderProgram& operator=(const ShaderProgram&) = delete;

    void use();
    int uniform(const char* name) const; // of the program in use

private:
    void link();

    std::string _vertexShader, _fragmentShader, _attributes;
    unsigned _program = 0;
    int _generation = 0;
};
