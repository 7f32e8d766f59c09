namespace Corvane;

/// <summary>All configuration items of a pack. Loading the manifest loads them into the shared logic.</summary>
public sealed class ConfigManifest : AssetManifest
{
    public string activeConfigHash = "";

    public GameItemBase[] allConfigs = [];

    /// <summary>Whoever loads the pack awaits this: a set that can't be loaded ends the start with its error.</summary>
    public Task Loading { get; private set; } = Task.CompletedTask;

    public override void Initialize()
    {
        Logger.Current.Log("Initialize ConfigManifest");
        if (SharedLogicCore.Instance is { } logic)
            Loading = logic.LoadConfigs(allConfigs, activeConfigHash, initGlobalData: true);
    }
}
