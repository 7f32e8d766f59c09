namespace Corvane.Gui;

/// <summary>The class that chooses the scene of the screen. It must implement <see cref="ISceneProvider"/>.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SceneProviderAttribute(Type type) : Attribute
{
    public Type type { get; } = type;

    public Task<AssetReferenceScene?> GetSceneRef(string name) => ((ISceneProvider)Activator.CreateInstance(type)!).GetSceneRef(name);
}
