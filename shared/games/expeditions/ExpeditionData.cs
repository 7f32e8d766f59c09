namespace Corvane;

/// <summary>A journey whose goals form a graph.</summary>
public class ExpeditionData : GraphContainer<ExpeditionNode>;

public abstract class ExpeditionNode : NodeComponent<ExpeditionNode>;
