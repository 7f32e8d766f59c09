using System.Text.Json;
using System.Text.Json.Serialization;

namespace Corvane.Network;

/// <summary>The settings of this build from <c>AppVersion.json</c>. AppVersion.Server.cs contains the choice of the server.</summary>
public sealed partial class AppVersion
{
    [Flags]
    public enum BuildFlags
    {
        Release = 1,

        /// <summary>The build contains the developers' console.</summary>
        Cheat = 2,

        /// <summary>The build may download asset bundles. The game itself doesn't use this.</summary>
        DownloadBundles = 4,

        /// <summary>The build contains all asset bundles.</summary>
        FatBuild = 8,

        /// <summary>The build is for players in China. Reports add "-cn" to its version.</summary>
        Chinese = 16,

        /// <summary>The build was published as an Android App Bundle. The game itself doesn't use this.</summary>
        AAB = 32,
        DefaultWithBundles = DownloadBundles | FatBuild,
    }

    public static AppVersion App { get; } = Read();

    /// <summary>The store that the client reports to the server at the login. Some gifts are only for one store. Desktop builds count as Google Play.</summary>
    public static StoreType Store => StoreType.GooglePlay;

    public static AppPlatform Platform => OperatingSystem.IsAndroid() ? AppPlatform.Android : OperatingSystem.IsIOS() ? AppPlatform.iOS : AppPlatform.Unknown;
    public static string AnalyticsPlatform => Platform.ToString();

    // The settings in the file. Only tests, the gallery and the developers' console change them later.

    public BuildFlags Flags { get; set; }

    /// <summary>The number of the build. Raise it for each update, so that older builds refuse farms that a newer one has saved.</summary>
    public int Pipeline { get; set; }

    /// <summary>The branch of the source code from which the game was built. Empty unless <c>AppVersion.json</c> names it.</summary>
    public string Branch { get; set; } = "";

    /// <summary>The version of the game. The game only uses servers for exactly this version, unless a developer chooses another one.</summary>
    public string Version { get; set; } = typeof(AppVersion).Assembly.GetName().Version!.ToString(3);

    /// <summary>Identifies the asset bundles that belong to this build.</summary>
    public string EmbedBundlesHash { get; set; } = "";

    /// <summary>The name of the only stand (a set of servers) that may be used. If it is empty, all stands are allowed.</summary>
    public string DevStand { get; set; } = "";

    /// <summary>The addresses of the servers from which the game can download asset bundles, without a slash at the end.</summary>
    public string[] BundlesStorageUrls { get; set; } = [];

    /// <summary>The settings for encrypting the content of links. Two builds can only read each other's links if these are equal.</summary>
    public CipherSettings? LinkCipher { get; set; }

    /// <summary>The settings for links into the game. Without a password, the game ignores them.</summary>
    public LinkSettings Links { get; set; } = new();

    /// <summary>The MD5 hash of the word that opens the developers' console in builds without <see cref="BuildFlags.Cheat"/>. Empty if none does.</summary>
    public string CheatPass { get; set; } = "";

    public ReportChatSettings ReportChat { get; set; } = new();

    /// <summary>The address of the game's page in a store, or empty if there is none.</summary>
    public string StorePage { get; set; } = "";

    /// <summary>The address of the help page for players, or empty if there is none.</summary>
    public string SupportPage { get; set; } = "";

    /// <summary>The settings of the support chat. Without a key, there is no chat.</summary>
    public SupportChatSettings SupportChat { get; set; } = new();

    /// <summary>The service that finds out which advertisement has brought a player.</summary>
    public AttributionSettings Attribution { get; set; } = new();

    public PaymentStore PaymentStore { get; set; }

    /// <summary>The clusters in which the game looks for servers. Their order only matters if several servers are equally new.</summary>
    public ClusterInfo[] Clusters { get; set; } = [];

    // The following values are derived from the settings.

    public static bool IsRelease => App.HasFlag(BuildFlags.Release);
    public bool IsCheats { get => HasFlag(BuildFlags.Cheat); set => SetFlag(BuildFlags.Cheat, value); }
    public bool IsDownloadBundles => HasFlag(BuildFlags.DownloadBundles);
    public bool IsFatBuild => HasFlag(BuildFlags.FatBuild);
    public bool IsChina => HasFlag(BuildFlags.Chinese);

    /// <summary>The version and the build number, as the game shows them to players.</summary>
    public string BuildName => $"{Version}-{Pipeline}";

    /// <summary>Returns whether the build has at least one of the flags.</summary>
    public bool HasFlag(BuildFlags flags) => (Flags & flags) != 0;

    public void SetFlag(BuildFlags flags, bool on) => Flags = on ? Flags | flags : Flags & ~flags;

    /// <summary>Returns the version of the game's built-in server.</summary>
    public SharedLogicVersion GetEmbedSLVersion() => new(Version, Branch, Pipeline, IsRelease, IsChina);

    /// <summary>Returns the addresses of a version's asset bundles. For devices without modern encryption, unencrypted addresses follow at the end.</summary>
    public string[] GetBundlesURL(string platform, string version)
    {
        string[] addresses = [.. BundlesStorageUrls.Select(storage => $"{storage}/{platform}/{version}/content/")];
        if (!DeviceUtils.UseFallbackUnsecured)
            return addresses;
        var encrypted = addresses.Where(address => address.Contains("https:"));
        return [.. addresses, .. encrypted.Select(address => address.Replace("https:", "http:"))];
    }

    static AppVersion Read()
    {
        var format = new JsonSerializerOptions
        {
            IncludeFields = true,
            AllowTrailingCommas = true,
            ReadCommentHandling = JsonCommentHandling.Skip,
            Converters = { new JsonStringEnumConverter() },
        };
        using var stream = typeof(AppVersion).Assembly.GetManifestResourceStream("AppVersion.json")!;
        return JsonSerializer.Deserialize<AppVersion>(stream, format)!;
    }
}
