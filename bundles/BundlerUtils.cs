using System.Globalization;
using System.Security.Cryptography;
using System.Text.RegularExpressions;

namespace Corvane;

/// <summary>What both providers of bundles do alike.</summary>
public static partial class BundlerUtils
{
    /// <summary>Of the folder of bundles, both beside the game and in the player's data.</summary>
    public const string FolderName = "b~";

    /// <summary>Bundles that scenes were loaded from.</summary>
    public static readonly List<Bundle> AllSceneBundles = [];

    /// <summary>The last load of each scene, by guid.</summary>
    public static readonly Dictionary<string, SceneLoad> SceneLoadingOperations = [];

    /// <summary>The bundles that came with the game. Ends with a slash.</summary>
    internal static string StreamingFolder => $"{App.Assets.ContentPath}/{FolderName}/";

    /// <summary>The name of a bundle's file: in the game's own folder, in the cache and on servers.</summary>
    /// <exception cref="ArgumentException">The hash could lead to another folder: servers name it, and files are written and deleted by it.</exception>
    public static string GetBundleFileName(string alias, string hash) =>
        Hash().IsMatch(hash) ? $"{NotInFileNames().Replace(alias.ToLowerInvariant(), "-")}.{hash.ToLowerInvariant()}.resource" : throw new ArgumentException($"'{hash}' is no hash of a bundle.");

    /// <summary>The MD5 of what is left of the stream, in lower-case hexadecimal digits.</summary>
    public static string ComputeStreamHash(Stream stream) => Convert.ToHexStringLower(MD5.HashData(stream));

    /// <summary>Whether a file is the expected one. Reads it on a worker.</summary>
    public static Task<bool> CompareStreamHashAsync(Stream stream, string hash) => Task.Run(() => ComputeStreamHash(stream) == hash);

    /// <summary>Bytes, as people read them: <c>2.00Kb</c>.</summary>
    public static string SizeToString(long bytes, string format = "F2")
    {
        if (bytes < 1024)
            return $"{bytes}b";
        float size = bytes / 1024f;
        string unit = "Kb";
        foreach (string larger in (ReadOnlySpan<string>)["Mb", "Gb"])
            if (size >= 512)
                (size, unit) = (size / 1024, larger);
        return size.ToString(format, CultureInfo.InvariantCulture) + unit;
    }

    /// <summary>Remembers a bundle whose scenes may be in use, until the provider is replaced.</summary>
    public static void AddSceneBundle(Bundle bundle)
    {
        if (bundle.ScenePaths.Count == 0)
            throw new InvalidOperationException($"Bundle {bundle.Name} is not a scene bundle");
        if (!AllSceneBundles.Contains(bundle))
            AllSceneBundles.Add(bundle);
    }

    /// <summary>Loads the scene that a bundle holds.</summary>
    public static async Task<Scene> LoadScene(BundlerProvider provider, Bundle bundle, SceneMode mode, string guid, LabeledLog? log)
    {
        if (provider != Bundler.activeProvider)
        {
            // It was replaced while the bundle was loading: nobody else would unload it.
            bundle.Unload();
            throw new InvalidOperationException($"The bundles of {provider.GetType().Name} were given up before the scene {guid} was loaded.");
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
