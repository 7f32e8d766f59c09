namespace Corvane.Gui;

/// <summary>How much of some bundles has been downloaded. It never goes back, unless more turns out to be needed.</summary>
public sealed class BundlerLoadingProgress : ILoadingProgressSource
{
    readonly string[] guids;

    /// <summary>The most that there was to do, and the least that was left.</summary>
    int bytesTotal, lastBytesRemaining;

    /// <summary>Whatever is being downloaded.</summary>
    public BundlerLoadingProgress() => guids = [];

    public BundlerLoadingProgress(params IEnumerable<ILoadingPack> packs)
    {
        guids = [.. packs.SelectMany(pack => pack.Guids).Distinct()];
        bytesTotal = lastBytesRemaining = Bundler.GetTotalBytes(guids);
    }

    public float progress
    {
        get
        {
            int remaining = Bundler.GetLoadingBytesRemaining(guids);
            if (remaining < 1)
                // Less than nothing: nobody knows yet.
                return remaining == 0 ? 1 : 0;
            if (bytesTotal < remaining)
                bytesTotal = lastBytesRemaining = remaining;
            lastBytesRemaining = Math.Min(lastBytesRemaining, remaining);
            return 1 - Math.Clamp(lastBytesRemaining / (float)bytesTotal, 0, 1);
        }
    }

    public string? tag => null;
}
