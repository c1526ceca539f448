#pragma once

#include <memory>
#include <string>

#include "app/services/observable.h"
#include "match/engine/match_types.h"
#include "pvp/connection/photon_listener.h"
#include "pvp/connection/timer.h"

namespace quintara::pvp {

using match::MatchTypes::EMatchmakingAbortedReason;
using match::MatchTypes::EMatchmakingFailedReason;

// One step of the communication with the room server. While it runs, it listens to `PhotonGameObject`. It reports
// exactly one outcome.
//
//     std::make_shared<Match_RejoinTask>(type)->Execute(finished, aborted, failed);
//
// Create tasks with `make_shared`. From `Execute` until the end of the frame in which it reports, the world keeps a
// task alive, so its owner may release it at any time, even inside a callback.
class PhotonTask : public IPhotonListener, public std::enable_shared_from_this<PhotonTask> {
public:
    using Finished = engine::Callback<>;
    using Aborted = engine::Callback<EMatchmakingAbortedReason>;
    using Failed = engine::Callback<EMatchmakingFailedReason>;

    explicit PhotonTask(std::string_view className);  // for logs: engine::SimpleName<TheTask>()

    // A callback may be null. An exception in the task's own step fails it with Error. A task that has reported may be
    // executed again.
    void Execute(Finished finished, Aborted aborted, Failed failed);
    bool IsRunning() const { return isRunning; }
    static bool IsAnyRunning();

    // A request, which is ignored unless the task IsAbortable. The task reports it at its next step.
    virtual void Abort(EMatchmakingAbortedReason reason);
    bool RequestedAbort() const { return taskAbortReason != EMatchmakingAbortedReason::None; }

    void Reset();   // the task goes on, but reports to nobody
    void Cancel();  // the task ends at once without a report, and so does its inner task

    app::Observable<bool> IsAbortable;
    app::Observable<bool> SlowConnection;  // the current operation has taken longer than slowConnectionTimeout
    float slowConnectionTimeout = 1.5f;

protected:
    virtual void Execute() = 0;  // the task's own step

    // The reports. Each stops the listening, the timers below and the inner task; only the first reaches the owner.
    virtual void OnFinished();
    virtual void OnAborted(EMatchmakingAbortedReason reason);
    virtual void OnFailed(EMatchmakingFailedReason reason);
    bool AbortIfRequested();  // reports the abort and gives true, if one was requested

    void Listen();  // once, however often it is called
    void StopListener();

    void StartSlowConnectionTimer();
    void StopSlowConnectionTimer();

    // Runs a task as a part of this one. Unless a callback is given, its abort or failure becomes this task's.
    void ExecuteInner(std::shared_ptr<PhotonTask> task, Finished finished, Aborted aborted = nullptr,
                      Failed failed = nullptr);

    Timer timeout;      // of the current operation
    Timer delayedCall;  // a retry
    EMatchmakingAbortedReason taskAbortReason = EMatchmakingAbortedReason::None;

private:
    struct Callbacks {
        Finished finished;
        Aborted aborted;
        Failed failed;
    };
    Callbacks End();

    const std::string_view className;
    Callbacks callbacks;
    std::shared_ptr<PhotonTask> innerTask;
    Timer slowConnectionTimer;
    bool isRunning = false, isListening = false;
};

}
