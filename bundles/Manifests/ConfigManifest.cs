namespace Corvane;

/// <summary>The manifest with all records of the game's configuration. When it is loaded, the records go to the shared logic.</summary>
public sealed class ConfigManifest(IReadOnlyList<GameItemBase> configs, string hash) : AssetManifest
{
    /// <summary>The task that loads the records into the shared logic. It throws if they are invalid, so await it after loading the manifest.</summary>
    /// <remarks>The task starts when this property is first read. It runs on a worker thread, because checking the records takes longer than a frame.</remarks>
    public Task Loading => field ??= Task.Run(() => SharedLogicCore.Instance!.LoadConfigs(configs, hash, initGlobalData: true));

    /// <summary>Starts to load the records if the shared logic already exists. Otherwise, they are loaded when <see cref="Loading"/> is first read.</summary>
    public override void Initialize()
    {
        Log.Info("Initialize ConfigManifest");
        if (SharedLogicCore.Instance != null)
            _ = Loading;
    }
}
