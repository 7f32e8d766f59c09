/*
 * Writes small bundle files to a temporary path and reads them back, to check that one open bundle
 * serves several threads and that damaged files are refused. Each test first calls Write or stores
 * raw bytes at the path, and then opens a BundleFile on it, which must be closed before the file
 * is written again.
 */
namespace Corvane.Bundles.Tests;

public sealed class BundleFileTests : IDisposable
{
    /// <summary>
    /// GetTempFileName already creates an empty file, which the tests overwrite.
    /// </summary>
    readonly string _path = Path.GetTempFileName();

    public void Dispose() => File.Delete(_path);

    [Fact]
    public void SeveralThreadsCanReadOneBundleFile()
    {
        byte[] large = [.. Enumerable.Range(0, 100_000).Select(i => (byte)(i * 31))];
        Write(("a.txt", [1, 2, 3]), ("empty", []), ("large", large));
        using var bundle = new BundleFile(_path);
        Assert.Equal(["a.txt", "empty", "large"], bundle.Names);
        // All rounds share one bundle and read assets of different sizes, so a read position
        // shared between streams would mix up their bytes.
        Parallel.For(0, 20, _ =>
        {
            Assert.Equal(large, ReadAll(bundle.Open("large")));
            Assert.Equal([1, 2, 3], ReadAll(bundle.Open("a.txt")));
            Assert.Empty(ReadAll(bundle.Open("empty")));
        });
        Assert.Throws<FileNotFoundException>(() => bundle.Open("b.txt"));
    }

    /// <summary>Shortens and lengthens the file, and changes each bit of its header and its list of assets.</summary>
    [Fact]
    public void DamagedBundleFileIsRefused()
    {
        Write(("a", new byte[50]), ("b", new byte[70]));
        byte[] whole = File.ReadAllBytes(_path);
        // The number at offset 4 is the length of the list that follows the 8 bytes of the header,
        // so this is where the list ends.
        int list = 8 + BitConverter.ToInt32(whole, 4);
        // Starts with an empty file and ends one byte before the full length.
        for (int length = 0; length < whole.Length; length++)
            AssertRefused(whole[..length]);
        AssertRefused([.. whole, 0]);

        for (int at = 0; at < list; at++)
            for (int bit = 0; bit < 8; bit++)
            {
                // A fresh copy each time, so that exactly one bit differs from the right file.
                byte[] changed = [.. whole];
                changed[at] ^= (byte)(1 << bit);
                File.WriteAllBytes(_path, changed);
                try
                {
                    // The two assets have 50 + 70 = 120 bytes. Any exception other than
                    // InvalidDataException fails the test.
                    using var bundle = new BundleFile(_path);
                    // Damage to the name of an asset isn't noticed, so the file can be opened. All assets must then still have their full size.
                    Assert.Equal(120, bundle.Names.Sum(name => ReadAll(bundle.Open(name)).Length));
                }
                catch (InvalidDataException)
                {
                }
            }
    }

    void AssertRefused(byte[] content)
    {
        File.WriteAllBytes(_path, content);
        Assert.Throws<InvalidDataException>(() => new BundleFile(_path));
    }

    void Write(params (string, byte[])[] files)
    {
        using var stream = File.Create(_path);
        BundleFile.Write(stream, files);
    }

    static byte[] ReadAll(Stream stream)
    {
        using var memory = new MemoryStream();
        stream.CopyTo(memory);
        return memory.ToArray();
    }
}
