namespace Corvane.Gui;

/// <summary>Names the class that chooses the scene of a screen. This class must implement <see cref="ISceneProvider"/>.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SceneProviderAttribute(Type type) : Attribute
{
    public Type type { get; } = type;

    public Task<AssetReferenceScene?> GetSceneRef(string name) => ((ISceneProvider)Activator.CreateInstance(type)!).GetSceneRef(name);
}
