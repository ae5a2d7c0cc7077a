/*
 * Hands the game's calls for the social network on to FBWrapper, and joins the two outcomes of a
 * login into one callback.
 */
#include "FBHandler.h"

#include "game/backend/ozyx/HostComponent.h"

FBHandler& FBHandler::Instance() { return OzyX::FindOrMake(sInstance, "FBHandler"); }

void FBHandler::OnCreate() {
    if (ClaimInstance(sInstance)) fbWrapper = &FBWrapper::Instance();
}

void FBHandler::InitFB() { fbWrapper->InitFB(); }

void FBHandler::FBLogin(const std::function<void(bool)>& onAnswer) {
    if (_IsLoggedIn()) return;
    // Builds a callback without arguments that carries its answer along, as FBWrapper takes one
    // for each outcome.
    const auto answer = [onAnswer](bool isLoggedIn) {
        return [onAnswer, isLoggedIn] {
            if (onAnswer) onAnswer(isLoggedIn);
        };
    };
    fbWrapper->FBLogin(answer(true), answer(false));
}

void FBHandler::FBLogout() { fbWrapper->FBLogout({}); }
