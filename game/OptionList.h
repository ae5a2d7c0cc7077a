#pragma once
// The command line's options. Each that the game asks for has a row here: a misspelt one would do nothing, quietly.
#include <string>

namespace engine {
struct Options;
}

std::string DescribeOptions();                           // what --help says
void RefuseUnknownOptions(const engine::Options& given); // and words for numbers: throws one clear sentence
