using System.Globalization;
using System.Security.Cryptography;
using System.Text.RegularExpressions;

namespace Corvane;

/// <summary>Constants and methods that all providers of bundles share.</summary>
public static partial class BundlerUtils
{
    /// <summary>The name of the folder with bundles. There is one in the game's content and one in the player's data folder.</summary>
    public const string FolderName = "b~";

    /// <summary>The bundles that contain scenes and were loaded or prefetched since the provider was installed.</summary>
    public static readonly List<Bundle> AllSceneBundles = [];

    /// <summary>The last load of each scene. The keys are the guids of the scenes.</summary>
    public static readonly Dictionary<string, SceneLoad> SceneLoadingOperations = [];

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
    public static Task<bool> CompareStreamHashAsync(Stream stream, string hash) => Task.Run(() => ComputeStreamHash(stream) == hash);

    /// <summary>Returns a number of bytes as text for people, such as <c>2.00Kb</c>.</summary>
    public static string SizeToString(long bytes, string format = "F2")
    {
        if (bytes < 1024)
            return $"{bytes}b";
        // Units change at 512 already: 0.50Mb is easier to read than 512.00Kb.
        float size = bytes / 1024f;
        string unit = "Kb";
        foreach (string larger in (ReadOnlySpan<string>)["Mb", "Gb"])
            if (size >= 512)
                (size, unit) = (size / 1024, larger);
        return size.ToString(format, CultureInfo.InvariantCulture) + unit;
    }

    /// <summary>Adds a bundle to <see cref="AllSceneBundles"/>, where it stays until the provider is replaced.</summary>
    public static void AddSceneBundle(Bundle bundle)
    {
        if (bundle.ScenePaths.Count == 0)
            throw new InvalidOperationException($"Bundle {bundle.Name} is not a scene bundle");
        if (!AllSceneBundles.Contains(bundle))
            AllSceneBundles.Add(bundle);
    }

    /// <summary>Loads the first scene of a bundle. <paramref name="guid"/> is only the key under which the load is tracked.</summary>
    public static async Task<Scene> LoadScene(BundlerProvider provider, Bundle bundle, SceneMode mode, string guid, LabeledLog? log)
    {
        if (provider != Bundler.activeProvider)
        {
            // The provider was replaced while the bundle was loading, so the bundle is no longer needed.
            bundle.Unload();
            throw new InvalidOperationException($"The provider {provider.GetType().Name} was replaced before the scene {guid} was loaded.");
        }
        AddSceneBundle(bundle);
        using (log?.LogLabel("LoadScene", $"bundle: {bundle.Name}"))
        {
            Scene[] before = [.. App.Scenes.Loaded];
            var load = SceneLoadingOperations[guid] = new();
            var scene = await App.Scenes.LoadAsync(bundle.ScenePaths[0], load);
            if (mode == SceneMode.Single)
                await Task.WhenAll(before.Where(other => other.IsLoaded).Select(other => other.UnloadAsync()));
            return scene;
        }
    }

    [GeneratedRegex("[^a-zA-Z0-9-_]")]
    private static partial Regex NotInFileNames();

    [GeneratedRegex(@"\A[a-zA-Z0-9]+\z")]
    private static partial Regex Hash();
}
