using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Engine.Testing;

/// <summary>Keeps the decoded contents of sounds and models, so that the tests of a process decode each file only once.</summary>
static class DecodedFiles
{
    /// <summary>The decoded contents by the hash of their file. Not by its path, because packs may have different files with the same path. Null in the game.</summary>
    static ConcurrentDictionary<string, object>? s_known;

    /// <summary>Keeps all files that are decoded from now on. The game never calls this, because it needs each file only once.</summary>
    public static void Keep() => s_known ??= new();

    /// <summary>Decodes a file, or returns what is already known of it. The caller must not change the result.</summary>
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
