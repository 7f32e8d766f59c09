namespace Corvane;

/// <summary>A goal that is reached by actions elsewhere, such as clearing obstacles, and not by a step of its own.</summary>
public abstract class ENodeCondition : ExpeditionNode;
