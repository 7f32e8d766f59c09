using Corvane.Network;
using Corvane.Services;

namespace Corvane.Shell;

// Loads the game's content: records, texts and assets. At first, the game uses those that came with it. A server can then replace them with newer ones.
public static partial class Initialization
{
    /// <summary>Loads the records that came with the game, or keeps those of the last run after a restart. Selects the language of the device.</summary>
    public static async Task LoadConfigs()
    {
        var core = CorvaneSharedLogic.Initialize(AppVersion.App.GetEmbedSLVersion());
        core.AllowsCheats = () => AppVersion.App.IsCheats;
        await core.Configure();
        await core.InitContext();
        await Bundler.Initialize();
        // Loading this manifest also passes the records to the shared logic.
        await Bundler.GetManifest<ConfigManifest>(nameof(ConfigManifest))!.Loading;
        SetDefaultLocale();
    }

    /// <summary>Switches to the asset bundles of the server, which may contain newer records and texts. Does nothing if the game uses only its own.</summary>
    /// <param name="singletons">Loads the settings that came with the game.</param>
    static async Task InitBundles(Task singletons, AnalyticsLoadingScope analytics)
    {
        if (CreateBundlerProvider() is not { } provider)
            return;
        analytics.SetProvider(provider);
        // Initialize closes the previous bundles. So everything that still loads from them must end first, and is loaded again afterwards.
        await singletons;
        await Bundler.Initialize(provider);
        await Task.WhenAll(Bundler.GetManifest<ConfigManifest>(nameof(ConfigManifest))!.Loading, ScriptableSingleton.LoadAllAsync(), Icons.LoadAsync());
        Icons.RefreshSprites();
        SetDefaultLocale();
    }

    /// <summary>Returns the provider that downloads bundles from the server, or null if the game uses only its own bundles.</summary>
    static BundlerProviderRegular? CreateBundlerProvider()
    {
        if (!Connection.RemoteBundles)
            return null;
        // Without a hash, the provider finds only the bundles that came with the game.
        return Connection.ServerVersion!.BundlesHash is { Length: > 0 } hash
            ? new(new DeviceProvider(), hash, AppVersion.App.GetBundlesURL(AppInformation.BundlesPlatform, Connection.ServerVersion.Version!))
            : new(new DeviceProvider(), manifestHash: null, externalPaths: null);
    }

    /// <summary>Loads assets in advance for code that can't await them.</summary>
    static async Task LoadContent(Task singletons, LabeledLog log)
    {
        await singletons;
        if (GlobalContent.instance?.configAssetsPack is not { } reference)
            return;
        var pack = await reference.Load<BundlerLoadingPack>(log);
        if (pack != null)
            await pack.Prefetch(log);
    }

    /// <summary>Selects the language of the device. After the login, the player's own choice replaces it.</summary>
    static void SetDefaultLocale()
    {
        Locale.SetPlaceholderLocale(GlobalConfigs.Instance.defaultLocale!);
        Locale.SetLocale(GlobalConfigs.Instance.GetLocale(AppInformation.GetDefaultLocaleISOCode())!);
    }
}
