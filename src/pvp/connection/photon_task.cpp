/*
 * Runs a task from Execute to its single report. Execute stores the callbacks, enters the task in
 * RunningTasks, which holds it alive, and starts listening before the derived step runs. Each
 * report goes through End, which undoes all this and hands back the callbacks, so the owner is
 * called only after the task has been cleaned up.
 */
#include "pvp/connection/photon_task.h"

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/leftovers.h"
#include "pvp/connection/photon_plugin.h"

namespace quintara::pvp {

namespace {

struct RunningTasks {
    // Callbacks may hold the task's owner, so they are dropped when the game ends during a task.
    ~RunningTasks() {
        for (const auto& task : tasks) task->Reset();
    }
    std::vector<std::shared_ptr<PhotonTask>> tasks;
};

}

PhotonTask::PhotonTask(std::string_view className)
    : IsAbortable("PT-" + std::string(className) + "-IsAbortable", true),
      SlowConnection("PT-" + std::string(className) + "-SlowConnection", true),
      className(className) {}

void PhotonTask::Execute(Finished finished, Aborted aborted, Failed failed) {
    callbacks = {std::move(finished), std::move(aborted), std::move(failed)};
    // A task that is executed again while running gets new callbacks but no second entry in the
    // list.
    if (!std::exchange(isRunning, true)) engine::The<RunningTasks>().tasks.push_back(shared_from_this());
    Listen();
    core::Logger<PhotonTask>().LogInfo("ExecutingTask: {0}", className);
    try {
        Execute();
    } catch (const std::exception& exception) {
        core::Logger<PhotonTask>().LogException("Failed while executing Photon Task!", exception);
        OnFailed(EMatchmakingFailedReason::Error);
    }
}

bool PhotonTask::IsAnyRunning() { return !engine::The<RunningTasks>().tasks.empty(); }

void PhotonTask::Abort(EMatchmakingAbortedReason reason) {
    if (IsAbortable.Value()) taskAbortReason = reason;
}

bool PhotonTask::AbortIfRequested() {
    if (!RequestedAbort()) return false;
    OnAborted(taskAbortReason);
    return true;
}

void PhotonTask::Reset() { callbacks = {}; }
void PhotonTask::Cancel() { End(); }
// End runs before the callback, so the callback may execute this task again. A second report finds
// the callbacks already emptied.
void PhotonTask::OnFinished() { End().finished(); }
void PhotonTask::OnAborted(EMatchmakingAbortedReason reason) { End().aborted(reason); }
void PhotonTask::OnFailed(EMatchmakingFailedReason reason) { End().failed(reason); }

PhotonTask::Callbacks PhotonTask::End() {
    if (std::exchange(isRunning, false)) {
        const auto self = shared_from_this();
        // Leaving the list may drop the last owner, so the task is first kept elsewhere; its
        // members are still used below.
        engine::The<engine::Leftovers>().Keep(self);
        std::erase(engine::The<RunningTasks>().tasks, self);
    }
    timeout.Stop();
    delayedCall.Stop();
    StopSlowConnectionTimer();
    StopListener();
    // An inner task that has just reported is no longer running, so it is released without a
    // Cancel.
    if (const auto inner = std::exchange(innerTask, nullptr); inner && inner->IsRunning()) inner->Cancel();
    return std::exchange(callbacks, {});
}

void PhotonTask::Listen() {
    if (!std::exchange(isListening, true)) PhotonGameObject::Instance().AddListener(*this);
}

void PhotonTask::StopListener() {
    const bool hasWrapper = core::GlobalContext::Services().HasBinding<PhotonPlugin>();  // false while the game ends
    if (std::exchange(isListening, false) && hasWrapper) PhotonGameObject::Instance().RemoveListener(*this);
}

void PhotonTask::StartSlowConnectionTimer() {
    slowConnectionTimer.Start(slowConnectionTimeout, [this] { SlowConnection.SetValue(true); });
}

void PhotonTask::StopSlowConnectionTimer() {
    slowConnectionTimer.Stop();
    SlowConnection.SetValue(false);
}

void PhotonTask::ExecuteInner(std::shared_ptr<PhotonTask> task, Finished finished, Aborted aborted, Failed failed) {
    innerTask = task;
    // If the inner task fails with Error and no failed callback was given, this task's
    // OnFailed(Error) runs and ends it too.
    task->Execute(std::move(finished), aborted ? aborted : Aborted(engine::Bind<&PhotonTask::OnAborted>(this)),
                  failed ? failed : Failed(engine::Bind<&PhotonTask::OnFailed>(this)));
}

}
