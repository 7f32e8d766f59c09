namespace Corvane;

/// <summary>Reads the configuration that comes with the game. For programs without an <see cref="App"/>, such as servers and benchmarks.</summary>
public static class ShippedConfiguration
{
    /// <summary>Returns the packed configuration records, which <see cref="GamePack.Open"/> can read.</summary>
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
