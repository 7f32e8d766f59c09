namespace Engine;

/// <summary>Turns the loads that happen while something is built into one number that only grows.</summary>
sealed class LoadProgress(IProgress<float> told, List<LoadProgress> watching) : IDisposable
{
    int _begun, _done;
    float _last;

    public void Begin() => _begun++;

    public void End()
    {
        _done++;
        // What comes after the loads counts as one more.
        float now = _done / (_begun + 1f);
        if (now > _last)
            told.Report(_last = now);
    }

    public void Dispose() => watching.Remove(this);
}
