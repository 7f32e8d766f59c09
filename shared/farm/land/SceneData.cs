namespace Corvane;

/// <summary>The map of a scene.</summary>
public abstract class SceneData : GameItem
{
    public string sceneName = "";
}
