namespace Engine;

/// <summary>Reports the progress of all loads to everything that watches it.</summary>
sealed class LoadWatch
{
    readonly List<LoadProgress> _watching = [];

    /// <summary>Reports the progress of all loads that begin before the returned object is disposed.</summary>
    public IDisposable Watch(IProgress<float> progress)
    {
        var watch = new LoadProgress(progress, _watching);
        _watching.Add(watch);
        return watch;
    }

    /// <summary>Reports a load to everything that watches the progress now.</summary>
    public async Task Track(Task load)
    {
        LoadProgress[] watching = [.. _watching];
        foreach (var watch in watching)
            watch.Begin();
        try
        {
            await load;
        }
        finally
        {
            foreach (var watch in watching)
                watch.End();
        }
    }
}
