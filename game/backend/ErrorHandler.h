#pragma once
// Tells the player about a request that failed, depending on its status code: with nothing, a toast or a popup.
#include <string>

namespace OzyX {
struct Status;
}

class ErrorHandler {
public:
    static void HandleError(const OzyX::Status& status, const std::string& callingApi,
                            const std::string& callingScreen);
    static void HandleNoInternetError();
};
