namespace Corvane.Modules;

/// <summary>What the player has cleared from the ways of the expeditions.</summary>
public sealed partial class ExpeditionObstacles : Module<ExpeditionObstacles>;
