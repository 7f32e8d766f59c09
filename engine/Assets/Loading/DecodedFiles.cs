using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Engine;

/// <summary>Decodes sounds and models. In tests, keeps the decoded contents, so that all tests of a process decode each file only once.</summary>
static class DecodedFiles
{
    /// <summary>The decoded contents by the hash of their file, or null in the game.</summary>
    /// <remarks>The path wouldn't identify a file, because several packs may contain different files with the same path.</remarks>
    static ConcurrentDictionary<string, object>? s_known;

    /// <summary>Keeps all files that are decoded from now on. The game never calls this, because it would only use more memory.</summary>
    public static void Keep() => s_known ??= new();

    /// <summary>Decodes a file, or returns its contents if they were kept. The caller must not change them, because the next test gets the same ones.</summary>
    public static T Read<T>(Stream file, Func<Stream, T> decode) where T : class
    {
        if (s_known is not { } known)
            return decode(file);
        var copy = new MemoryStream();
        file.CopyTo(copy);
        string hash = Convert.ToHexString(SHA256.HashData(copy.GetBuffer().AsSpan(0, (int)copy.Length)));
        if (known.TryGetValue(hash, out object? content))
            return (T)content;
        copy.Position = 0;
        var decoded = decode(copy);
        known[hash] = decoded;
        return decoded;
    }
}
