namespace Corvane;

/// <summary>Lets <see cref="App.Assets"/> find assets in bundles that aren't open yet.</summary>
sealed class BundlePacks : IPackFinder
{
    public bool Has(string name) => Bundler.provider.Contains(name);

    public async Task<AssetPack?> FindAsync(string name) => (await Bundler.provider.FindBundle(name))?.Pack;

    public void MarkUsed(string name) => Bundler.provider.MarkUsed(name);
}
