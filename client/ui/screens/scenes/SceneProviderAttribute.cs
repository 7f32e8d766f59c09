namespace Corvane.Gui;

/// <summary>The scene of the screen is chosen by an <see cref="ISceneProvider"/>, a new one each time.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SceneProviderAttribute(Type type) : Attribute
{
    public Type type { get; } = type;

    public Task<AssetReferenceScene?> GetSceneRef(string name) => ((ISceneProvider)Activator.CreateInstance(type)!).GetSceneRef(name);
}
