namespace Corvane;

/// <summary>Times the loading of bundles. Players' logs name only the slow ones.</summary>
static class BundleLog
{
    const float Slow = 3;

    public static SimpleLogProfiler Load(BundlerAssetList.Entry entry, string? message = null) =>
        new($"LoadBundle {entry}; size: {BundlerUtils.SizeToString(entry.size)}{(message == null ? "" : "; " + message)}", Bundler.verboseLog ? 0 : Slow);
}
