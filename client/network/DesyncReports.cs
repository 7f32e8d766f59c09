using Corvane.Services;

namespace Corvane.Network;

/// <summary>
/// Tells the developers when a server made something else of a request than the client had predicted. The client keeps
/// its own result, so the two stay apart until the next login.
/// </summary>
sealed class DesyncReports
{
    /// <summary>Each kind of request is reported once: what goes wrong once often does so at every tap.</summary>
    readonly OrderedHashSet<string> _desyncs = [];

    public string History => string.Join(", ", _desyncs);

    public void Check(RequestBase request, SharedMessage predicted, SharedMessage reply, TimeSpan elapsed)
    {
        if (ProfileDataUtilities.CompareDiff(predicted.ProfileData!, reply.ProfileData!, "local", "remote") is not { } difference)
            return;
        // An error, so that it fails the test in which it happens.
        Log.Error($"[NET] Possible desync of {request.name} (profile)\n{difference}");
        string key = $"{request.module}.{request.name}";
        if (_desyncs.Contains(key))
            return;
        string text = $"{(_desyncs.Count == 0 ? "First " : "")}PossibleDesync {key} #{reply.Id} [{elapsed:c}]";
        _desyncs.Add(key);
        FirebaseWrapper.Desync(text);
        LogUtils.SendError(text, difference);
        AnalyticsEvent.Error("PossibleDesync", tryReconnect: false, $"{request.module}:{request.name}").ClientTrack();
    }
}
