namespace Corvane.Gui;

/// <summary>The progress of downloading some bundles. It only decreases if more data turns out to be necessary.</summary>
public sealed class BundlerLoadingProgress : ILoadingProgressSource
{
    readonly string[] guids;

    /// <summary>The number of bytes to download altogether, and the number that is still missing.</summary>
    int bytesTotal, lastBytesRemaining;

    /// <summary>Creates an instance for all bundles that are being downloaded.</summary>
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
                // Bundler returns -1 while the sizes of the bundles are unknown.
                return remaining == 0 ? 1 : 0;
            if (bytesTotal < remaining)
                bytesTotal = lastBytesRemaining = remaining;
            lastBytesRemaining = Math.Min(lastBytesRemaining, remaining);
            return 1 - Math.Clamp(lastBytesRemaining / (float)bytesTotal, 0, 1);
        }
    }

    public string? tag => null;
}
