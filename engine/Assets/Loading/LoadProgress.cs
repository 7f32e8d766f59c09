namespace Engine;

/// <summary>Combines all loads that happen while something is built into one progress value, which never decreases.</summary>
sealed class LoadProgress(IProgress<float> told, List<LoadProgress> watching) : IDisposable
{
    int _begun, _done;
    float _last;

    public void Begin() => _begun++;

    public void End()
    {
        _done++;
        // The work that follows the loads counts like one more load.
        float now = _done / (_begun + 1f);
        if (now > _last)
            told.Report(_last = now);
    }

    public void Dispose() => watching.Remove(this);
}
