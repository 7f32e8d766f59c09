namespace Corvane;

/// <summary>The production of one building.</summary>
[SharedSerializable]
public abstract class RecipeHost
{
    /// <summary>The building's recipes, which also name the class of its host.</summary>
    public ItemId id { get; internal set; }

    public SceneId sceneId { get; internal set; }
}
