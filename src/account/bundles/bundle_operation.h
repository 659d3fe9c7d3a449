// How far a long work on bundles is. Its holder looks at it from a routine:
//
//     while (!work->IsDone()) co_await nextFrame();
#pragma once
#include <cstdint>
#include <memory>
#include <string_view>

namespace pelagor {

enum class BundleErrorCode {
    NotFinished = -1, Success, NotInitialized, NetworkError, ManifestParseError,
    OtherKey,  // what arrived is whole, but for games with other content
};

constexpr std::string_view NameOf(BundleErrorCode code) {
    constexpr std::string_view names[] = {
        "NotFinished", "Success", "NotInitialized", "NetworkError", "ManifestParseError", "OtherKey"};
    return names[int(code) + 1];
}

struct BundleAsyncOperation {
    BundleErrorCode ErrorCode = BundleErrorCode::NotFinished;
    int TotalCount = 0, CurrentCount = -1;        // of all bundles
    float Progress = 0;                           // of the present one
    std::int64_t CurrentSize = 0;
    bool CurrentlyLoadingFromCache = false;       // it is on this device already
    int TotalCount_UI = 0, CurrentCount_UI = -1;  // of those that come from the server
    float Progress_UI = 0;

    bool IsDone() const { return ErrorCode != BundleErrorCode::NotFinished; }
    bool Succeeded() const { return ErrorCode == BundleErrorCode::Success; }
    void Done(BundleErrorCode code) {
        if (code == BundleErrorCode::Success) {
            CurrentCount = TotalCount;
            Progress = 1;
        }
        ErrorCode = code;
    }
};

template <class T> struct BundleResult : BundleAsyncOperation { T Result{}; };
template <class T = bool> using BundleWork = std::shared_ptr<const BundleResult<T>>;

}  // namespace pelagor
