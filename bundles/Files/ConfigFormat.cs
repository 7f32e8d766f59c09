namespace Corvane;

/// <summary>Loads the game's configuration records from the file in which the content build packs them.</summary>
sealed class ConfigFormat() : AssetFormat(GamePack.FileExtension, typeof(ConfigManifest))
{
    protected override IReadOnlyList<Asset> Read(AssetFile file, Stream stream)
    {
        var pack = GamePack.Open(stream);
        return [new ConfigManifest(pack.Load().Items, pack.ConfigHash) { Name = file.Name }];
    }
}
