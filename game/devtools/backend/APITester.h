#pragma once
// Sends one request of each kind that the client library knows.     ./play --scene APITester
#include "Harness.h"
#include "engine/core/Fields.h"
#include "engine/interface/Elements.h"

class APITester : public Harness {
public:
    struct ScoreBody {
        int XP = 1;
        FIELDS(XP)
    };
    engine::Ref<engine::TextInput> m_accessToken; // of the social network, typed in by the tester
    FIELDS(m_accessToken)
    HANDLERS(GetMatserConfig, QueryParamTest, ArgTest, Authenticate, GetProfile, SetScore, DistributeReward, FBConnect,
             DownLoadAssets)

    void GetMatserConfig();
    void QueryParamTest();
    void ArgTest();
    void Authenticate();
    void GetProfile(); // then SetScore, if that succeeds
    void SetScore();
    void DistributeReward();
    void FBConnect();
    void DownLoadAssets() {} // there are none to download

private:
    void Begin() override { GetMatserConfig(); }
    static OzyX::Callback Log(const char* what);
};
