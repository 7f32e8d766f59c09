namespace Corvane;

/// <summary>Logs how long bundles take to load. Without <see cref="Bundler.verboseLog"/>, only slow loads are logged.</summary>
static class BundleLog
{
    const float Slow = 3;

    public static SimpleLogProfiler Load(BundlerAssetList.Entry entry, string? message = null) =>
        new($"LoadBundle {entry}; size: {BundlerUtils.SizeToString(entry.size)}{(message == null ? "" : "; " + message)}", Bundler.verboseLog ? 0 : Slow);
}
