namespace Corvane.Services;

/// <summary>Where there is no such service: the game's log has what it would get.</summary>
public sealed class FakeCrashController : ICrashController
{
    readonly SortedDictionary<string, string> _keys = new(StringComparer.Ordinal);

    public void Init() { }

    public Task<bool> WaitForInit() => Task.FromResult(true);

    public void SetUserId(string id) => SetCustomKey("User", id);

    public void SetCustomKey(string key, string value) => _keys[key] = value;

    public void SetCollectionEnabled(bool on) { }

    /// <summary>It comes from the log.</summary>
    public void Log(string message) { }

    public void LogException(Exception exception) =>
        Engine.Log.Warning($"{exception}\n{string.Join("; ", _keys.Where(key => key.Value != "").Select(key => $"{key.Key} = {key.Value}"))}");
}
