using Corvane.Shell;

namespace Corvane.Gui.Shell;

/// <summary>Chooses by the profile or the configuration, so it waits until the game is connected.</summary>
public abstract class ProfileSceneProvider : ISceneProvider
{
    public async Task<AssetReferenceScene?> GetSceneRef(string name)
    {
        await EventManager.Instance.Wait<Initialization.ConnectToServerSuccess>();
        return GetSceneRefInternal(name);
    }

    protected abstract AssetReferenceScene? GetSceneRefInternal(string name);
}
