#pragma once
// The list of bundles, packed folders that the server may hold newer than the game: {"bundles": [{"name": "neon/coast",
// "version": 3}]}. The server's, the player's and the one that is shipped look the same.
#include "engine/core/Fields.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

struct BundleInfo {
    std::string name{}; // lower case; also its path below the folder of bundles
    int version = -1;
    std::string meta{}; // kept, never interpreted
    FIELDS(name, version, meta)

    std::string ToText() const;
};
using BundleInfoRef = std::shared_ptr<BundleInfo>;
using BundleList = std::vector<BundleInfoRef>;

struct BundleManifest {
    BundleList bundles;
    FIELDS(bundles)

    static constexpr std::size_t MostBytes = 1 << 20;
    // None when it is no manifest. Names that would lead out of the folder are left out.
    static std::optional<BundleList> Read(const std::string& text, std::string& fault);
    static BundleInfoRef Find(const BundleList& list, const std::string& name);
    // Those that the player lacks, or has in an older version.
    static BundleList FindNewer(const BundleList& online, const BundleList& local);
    // Notes down what came in. False when there is nothing worth writing.
    static bool Update(BundleList& local, const BundleList& downloaded);
    static BundleList ReadLocal(const std::string& name); // empty when there is none
    static void WriteLocal(const std::string& name, const BundleList& list);
    // Where the shipped bundles are.
    static std::string ShippedFolder();
    static const char* GetCurrentPlatform(); // "iOS" on the iPhone, else "Android"
};
