namespace Corvane.World;

/// <summary>Isn't seen. It only tells what can be done with the ground.</summary>
public sealed class BlockerTile : GameTile;
