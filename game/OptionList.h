#pragma once
// The command line's options. Every option that the game reads needs a row in OptionList.cpp: all others are refused.
#include <string>

namespace engine {
struct Options;
}

std::string DescribeOptions();                           // what --help says
void RefuseUnknownOptions(const engine::Options& given); // also text where a number belongs; throws
