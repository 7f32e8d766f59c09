using System.Security.Cryptography;
using System.Text;

namespace Corvane.Bake;

/// <summary>Caches generated pictures, models and sounds. The name of each file is a hash of everything that the item depends on.</summary>
/// <remarks>The cache is in the user's data folder, so that all copies of the project share it. Items expire if no build uses them for a month.</remarks>
sealed class ItemCache
{
    static readonly TimeSpan KeptUnused = TimeSpan.FromDays(30);
    readonly string _folder;

    /// <summary>Limits how many items the build creates at the same time: one per core, because they need much memory.</summary>
    /// <remarks>The build steps' parallel loops have no limit: the slower the processor is, the more threads .NET adds to them.</remarks>
    readonly SemaphoreSlim _freeCores = new(Environment.ProcessorCount);

    /// <summary>Whether the current code runs while an item is created. Also true on other threads that this code uses.</summary>
    readonly AsyncLocal<bool> _isCreating = new();

    public ItemCache(string artifacts)
    {
        string user = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
        _folder = Path.Combine(user.Length > 0 ? user : artifacts, "corvane-bake");
        Directory.CreateDirectory(_folder);
    }

    public static string Hash(params ReadOnlySpan<string> parts)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (string part in parts)
        {
            hash.AppendData(Encoding.UTF8.GetBytes(part));
            hash.AppendData([0]);
        }
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }

    /// <summary>Returns the item with this hash from the cache. If it isn't there, creates and stores it.</summary>
    public byte[] Get(string hash, Func<byte[]> make)
    {
        string path = Path.Combine(_folder, hash);
        if (File.Exists(path))
        {
            File.SetLastWriteTimeUtc(path, DateTime.UtcNow);
            return File.ReadAllBytes(path);
        }
        byte[] bytes = Create(make);
        // Another build may create the same item at the same time, so write a temporary file first and then rename it.
        string beside = $"{path}.{Guid.NewGuid():N}";
        File.WriteAllBytes(beside, bytes);
        SafeFile.Move(beside, path);
        return bytes;
    }

    /// <summary>Creates an item as soon as a core is free for it.</summary>
    byte[] Create(Func<byte[]> make)
    {
        // An item that another item needs can't wait for a core: all cores may be used by items that wait for such parts.
        if (_isCreating.Value)
            return make();
        _freeCores.Wait();
        try
        {
            _isCreating.Value = true;
            return make();
        }
        finally
        {
            _isCreating.Value = false;
            _freeCores.Release();
        }
    }

    public void DropUnused()
    {
        foreach (var file in new DirectoryInfo(_folder).EnumerateFiles())
            if (DateTime.UtcNow - file.LastWriteTimeUtc > KeptUnused)
                file.Delete();
    }
}
