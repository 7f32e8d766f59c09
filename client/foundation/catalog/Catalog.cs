namespace Corvane;

/// <summary>Finds assets by the names that people gave them, such as <c>Singletons/SoundConfig</c>.</summary>
public static class Catalog
{
    static BundlerCatalog? s_catalog;

    /// <summary>It goes with the bundles that it came from, and is then fetched anew.</summary>
    public static BundlerCatalog catalog => s_catalog.Alive() ?? (s_catalog =
        Bundler.GetManifest<BundlerCatalog>(nameof(BundlerCatalog)) ?? throw new InvalidOperationException("The content has no catalog."));

    /// <summary>The asset, or null while its bundle isn't loaded.</summary>
    /// <exception cref="KeyNotFoundException">Nothing has that name.</exception>
    public static T? Load<T>(string name) where T : Asset => catalog.LoadPreloadedByName<T>(name, assetFromCache: false);

    public static Task<T?> LoadAsync<T>(string name) where T : Asset => catalog.Load<T>(name, assetFromCache: false);
}
