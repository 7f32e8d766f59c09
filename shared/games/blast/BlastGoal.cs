namespace Corvane;

/// <summary>What a level of the tile puzzle asks for.</summary>
public readonly struct BlastGoal(BlastGoalType type, FileId id)
{
    public FileId Id { get; } = id;
    public BlastGoalType Type { get; } = type;

    /// <summary>Four bits each, the type in the high ones.</summary>
    public byte ToByte() => (byte)(((int)Type << 4) | ((int)Id & 15));

    public static BlastGoal FromByte(byte packed) => new((BlastGoalType)(packed >> 4), (FileId)(packed & 15));
}

public enum BlastGoalType
{
    AnyTile = 0,
    RandomTile = 1,
    EliminateAnyObstacle = 2,
    ClearAnyEffect = 3,
    GrowRandomItem = 4,
}
