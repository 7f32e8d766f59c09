namespace Engine;

/// <summary>Reports the total progress of all loads that happen while a scene is built. The progress never decreases.</summary>
sealed class LoadProgress(IProgress<float> told, List<LoadProgress> watching) : IDisposable
{
    int _begun, _done;
    float _last;

    public void Begin() => _begun++;

    public void End()
    {
        _done++;
        // Building the scene after the loads takes time, too, so it counts like one more load.
        float now = _done / (_begun + 1f);
        if (now > _last)
            told.Report(_last = now);
    }

    public void Dispose() => watching.Remove(this);
}
