namespace Corvane;

public static class LoadingPackExtensions
{
    /// <summary>Returns the name of the pack, or an empty string if the pack isn't an asset.</summary>
    public static string GetName(this ILoadingPack pack) => pack is Asset asset ? asset.Name : "";

    public static int GetLoadingBytesRemaining(this ILoadingPack pack) => Bundler.GetLoadingBytesRemaining(pack.Guids);

    public static int GetTotalBytes(this ILoadingPack pack) => Bundler.GetTotalBytes(pack.Guids);

    public static int Unload(this ILoadingPack pack) => Bundler.UnloadBundles(pack.Guids);

    /// <summary>Opens the bundles of all assets in the pack, and downloads missing ones first. The assets themselves aren't loaded.</summary>
    public static async Task Prefetch(this ILoadingPack pack, LabeledLog? log = null)
    {
        int size = Bundler.GetTotalBytesToLoad(pack.Guids, out int bundles);
        using (log?.LogLabel(pack.GetName(), $"external bundles: {bundles} ({BundlerUtils.SizeToString(size)})"))
            await Task.WhenAll(pack.Guids.Select(guid => Bundler.Prefetch(guid, log)));
    }

    /// <summary>Opens the bundles of all assets in several packs, and downloads missing ones first. The assets themselves aren't loaded.</summary>
    /// <remarks>In the totals that are logged, a bundle counts once for each pack that needs it.</remarks>
    public static async Task Prefetch(this IEnumerable<ILoadingPack> packs, LabeledLog? log = null)
    {
        var guids = new HashSet<string>();
        string text = "external bundles: ";
        int bundles = 0;
        long size = 0;
        foreach (var pack in packs.Where(pack => pack.Guids.Length > 0))
        {
            guids.UnionWith(pack.Guids);
            int packSize = Bundler.GetTotalBytesToLoad(pack.Guids, out int packBundles);
            text += $"{pack.GetName()}: {packBundles} ({BundlerUtils.SizeToString(packSize)}); ";
            (bundles, size) = (bundles + packBundles, size + packSize);
        }
        using (log?.LogLabel("Packs", $"{text}Total: {bundles} ({BundlerUtils.SizeToString(size)})"))
            await Task.WhenAll(guids.Select(guid => Bundler.Prefetch(guid, log)));
    }
}
