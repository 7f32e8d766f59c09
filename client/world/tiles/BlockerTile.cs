namespace Corvane.World;

/// <summary>An invisible tile. It only determines how its cell can be used.</summary>
public sealed class BlockerTile : GameTile;
