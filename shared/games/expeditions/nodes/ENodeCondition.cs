namespace Corvane;

/// <summary>A goal that is reached by whatever the player does elsewhere.</summary>
public abstract class ENodeCondition : ExpeditionNode;
