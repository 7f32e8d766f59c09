namespace Corvane;

/// <summary>A goal that depends only on other things in the game, such as cleared obstacles or owned items.</summary>
public abstract class ENodeCondition : ExpeditionNode;
