namespace Corvane;

/// <summary>A goal whose progress is calculated from the rest of the game, such as cleared obstacles or owned items, instead of being stored.</summary>
public abstract class ENodeCondition : ExpeditionNode;
