using System.Globalization;
using System.Security.Cryptography;
using System.Text.RegularExpressions;

namespace Corvane;

/// <summary>Constants and methods that all providers of bundles share: the names, hashes and sizes of files, and the loading of scenes.</summary>
public static partial class BundlerUtils
{
    /// <summary>The name of the folder with bundles. There is one in the game's content and one in the player's data folder.</summary>
    public const string FolderName = "b~";

    /// <summary>The path of the folder with the bundles that came with the game. Ends with a slash.</summary>
    internal static string StreamingFolder => $"{App.Assets.ContentPath}/{FolderName}/";

    /// <summary>Returns the file name of a bundle. It is the same in the game's own folder, in the cache and on servers.</summary>
    /// <exception cref="ArgumentException">The hash contains other characters than letters and digits, which could lead to other folders.</exception>
    public static string GetBundleFileName(string alias, string hash) =>
        Hash().IsMatch(hash)
            ? $"{NotInFileNames().Replace(alias.ToLowerInvariant(), "-")}.{hash.ToLowerInvariant()}.resource"
            : throw new ArgumentException($"'{hash}' can't be the hash of a bundle. A hash consists of letters and digits.");

    /// <summary>Returns the MD5 hash of the rest of the stream, in lower-case hexadecimal digits.</summary>
    public static string ComputeStreamHash(Stream stream) => Convert.ToHexStringLower(MD5.HashData(stream));

    /// <summary>Whether a file has the expected MD5 hash. The file is read on a worker thread.</summary>
    /// <param name="hash">The expected hash. It must have lower-case digits, like those that <see cref="ComputeStreamHash"/> returns.</param>
    public static Task<bool> CompareStreamHashAsync(Stream stream, string hash) => Task.Run(() => ComputeStreamHash(stream) == hash);

    /// <summary>Returns a number of bytes as text for people, such as <c>2.00Kb</c>.</summary>
    public static string SizeToString(long bytes, string format = "F2")
    {
        if (bytes < 1024)
            return $"{bytes}b";
        // Units change at 512 already: 0.50Mb is easier to read than 512.00Kb.
        const float limit = 512;
        float size = bytes / 1024f;
        if (size < limit)
            return Format("Kb");
        size /= 1024;
        if (size < limit)
            return Format("Mb");
        size /= 1024;
        return Format("Gb");

        string Format(string unit) => size.ToString(format, CultureInfo.InvariantCulture) + unit;
    }

    [GeneratedRegex("[^a-zA-Z0-9-_]")]
    private static partial Regex NotInFileNames();

    [GeneratedRegex(@"\A[a-zA-Z0-9]+\z")]
    private static partial Regex Hash();
}
