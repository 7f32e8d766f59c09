namespace Corvane;

/// <summary>A story chapter with tasks of its own and a last reward.</summary>
public class TaleData : GraphContainer<TaleNodeData>
{
    /// <summary>Offered at all.</summary>
    public bool enabled;
}

public abstract class TaleNodeData : NodeComponent<TaleNodeData>;
