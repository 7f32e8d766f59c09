namespace Corvane;

/// <summary>The game-design records as they go out with the game, for programs without an app: servers and measurements.</summary>
public static class ShippedConfiguration
{
    /// <summary>What <see cref="GamePack.Open"/> takes.</summary>
    public static byte[] Read()
    {
        string folder = Path.Combine(ContentFolder.Find("content"), BundlerUtils.FolderName);
        using var bundle = new BundleFile(Directory.EnumerateFiles(folder, "config.*").Single());
        using var stream = bundle.Open(GamePack.FileName);
        var bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        return bytes;
    }
}
