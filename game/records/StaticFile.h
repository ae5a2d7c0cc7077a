#pragma once
// A static data file as the content server sends it and as the game holds it: the "data" is replaced when a
// newer file arrives.
#include "ResponseStatus.h"

template <class Data>
struct StaticFile {
    bool m_containsLocalData = false;
    ApiResponse::ResponseStatus status;
    Data data;
    FIELDS(status, data)
};
