namespace Corvane;

/// <summary>All configuration items of a pack. Loading the manifest loads them into the shared logic.</summary>
public sealed class ConfigManifest(IReadOnlyList<GameItemBase> configs, string hash) : AssetManifest
{
    /// <summary>Whoever loads the pack awaits this: a set that can't be loaded ends the start with its error.</summary>
    /// <remarks>On a worker, since the check of the records takes longer than a frame.</remarks>
    public Task Loading => field ??= Task.Run(() => SharedLogicCore.Instance!.LoadConfigs(configs, hash, initGlobalData: true));

    /// <summary>Without a shared logic, the items wait until somebody asks for <see cref="Loading"/>.</summary>
    public override void Initialize()
    {
        Log.Info("Initialize ConfigManifest");
        if (SharedLogicCore.Instance != null)
            _ = Loading;
    }
}
