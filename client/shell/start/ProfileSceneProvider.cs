using Corvane.Shell;

namespace Corvane.Gui.Shell;

/// <summary>The base class for providers that choose a scene with the help of the profile. Waits until the player is logged in.</summary>
public abstract class ProfileSceneProvider : ISceneProvider
{
    public async Task<AssetReferenceScene?> GetSceneRef(string name)
    {
        await EventManager.Instance.Wait<Initialization.ConnectToServerSuccess>();
        return GetSceneRefInternal(name);
    }

    protected abstract AssetReferenceScene? GetSceneRefInternal(string name);
}
