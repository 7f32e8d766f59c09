namespace Corvane;

/// <summary>All objects of one kind on a map.</summary>
public class ExpeditionObjectGroup
{
    public ExpeditionEntityData entity = null!;

    /// <summary>The ids of the objects. <see cref="ExpeditionSceneData.GetPosition"/> returns their positions.</summary>
    public SceneId[] ids = [];
}
