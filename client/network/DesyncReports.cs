using Corvane.Services;

namespace Corvane.Network;

/// <summary>Reports requests for which the server's result differs from the client's prediction.</summary>
/// <remarks>The client keeps its own result, so both profiles remain different until the next login.</remarks>
sealed class DesyncReports
{
    /// <summary>The types of requests that were already reported. Each is reported once, because the same error often occurs with every click.</summary>
    readonly OrderedHashSet<string> _desyncs = [];

    public string History => string.Join(", ", _desyncs);

    public void Check(RequestBase request, SharedMessage predicted, SharedMessage reply, TimeSpan elapsed)
    {
        if (ProfileDataUtilities.CompareDiff(predicted.ProfileData!, reply.ProfileData!, "local", "remote") is not { } difference)
            return;
        // Logged as an error, so that the test in which it occurs fails.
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
