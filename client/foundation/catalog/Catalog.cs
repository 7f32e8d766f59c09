namespace Corvane;

/// <summary>Finds assets by readable names, such as <c>Singletons/SoundConfig</c>.</summary>
public static class Catalog
{
    /// <summary>The list of all assets that have a readable name. If the bundles have been unloaded, the list is loaded again.</summary>
    public static BundlerCatalog catalog => field.Alive() ?? (field = LoadList());

    /// <summary>Returns an asset, or null if its bundle can't be opened immediately.</summary>
    /// <exception cref="KeyNotFoundException">No asset has this name.</exception>
    public static T? Load<T>(string name) where T : Asset => catalog.LoadPreloadedByName<T>(name, assetFromCache: false);

    /// <summary>Returns an asset. If its bundle isn't loaded yet, loads the bundle first.</summary>
    public static Task<T?> LoadAsync<T>(string name) where T : Asset => catalog.Load<T>(name, assetFromCache: false);

    static BundlerCatalog LoadList() =>
        Bundler.GetManifest<BundlerCatalog>(nameof(BundlerCatalog)) ?? throw new InvalidOperationException($"The content has no {nameof(BundlerCatalog)}.");
}
