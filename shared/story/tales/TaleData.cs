namespace Corvane;

/// <summary>A story chapter with tasks of its own and a last reward.</summary>
public class TaleData : GraphContainer<TaleNodeData>
{
    /// <summary>Offered at all.</summary>
    public bool enabled;
}

public abstract class TaleNodeData : NodeComponent<TaleNodeData>;

/// <summary>Something that the player does for a tale.</summary>
public class TaleActionData : TaleNodeData;

/// <summary>Something that stands in the world while a tale is told.</summary>
public class TaleEntityData : TaleNodeData
{
    public AssetReferenceGameObject view = new();
}
