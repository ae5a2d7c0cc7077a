#pragma once
// How loud a sound is to the ear, in dB below full scale: the loudest fifth of a second, with weights
// after ITU-R BS.1770 (presence counts more), but without the lows that small loudspeakers do not have.
#include <span>

float Loudness(std::span<const float> sound, int channels, int rate);
