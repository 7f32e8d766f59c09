using System.Globalization;

namespace Corvane;

/// <summary>What a level of the tile puzzle asks for.</summary>
/// <param name="Id">The piece or the bed that is meant, if the type names one.</param>
/// <param name="Type">What counts.</param>
[SharedSerializable]
public readonly record struct BlastGoal(FileId Id, BlastGoalType Type)
{
    const int TypeOffset = 4;
    const int IdMask = 15;

    public static readonly BlastGoal AnyTile;

    /// <summary>Effects count for it, and pieces don't.</summary>
    public bool IsEffectGoal => Type == BlastGoalType.ClearAnyEffect;

    /// <summary>Four bits each, the type in the high ones. Goals that are equal so share their score.</summary>
    public byte ToByte() => (byte)(((int)Type << TypeOffset) | ((int)Id & IdMask));

    public static BlastGoal FromByte(byte packed) => new((FileId)(packed & IdMask), (BlastGoalType)(packed >> TypeOffset));

    /// <summary>Taking that piece counts for the goal.</summary>
    public bool Is(BlastTileData? tile) => !IsEffectGoal && tile switch
    {
        BlastGardenBedTileData => Type == BlastGoalType.GrowRandomItem && Id == tile.fileId,
        BlastObstacleTileData => Type == BlastGoalType.EliminateAnyObstacle,
        _ => Type == BlastGoalType.AnyTile || tile != null && Id == tile.fileId,
    };

    /// <summary>Clearing that effect counts for the goal.</summary>
    public bool Is(BlastTileEffectData? effect) => IsEffectGoal && effect != null;
}

public enum BlastGoalType
{
    AnyTile = 0,

    /// <summary>One kind of piece, drawn when the level is chosen.</summary>
    RandomTile = 1,

    EliminateAnyObstacle = 2,
    ClearAnyEffect = 3,

    /// <summary>The harvest of one kind of bed, drawn as well.</summary>
    GrowRandomItem = 4,
}

/// <summary>What was reached for each goal, by the goal's packed form.</summary>
public sealed class BlastScoreCollection : Collection<byte, int>
{
    protected override string KeyToString(byte key) => key.ToString(CultureInfo.InvariantCulture);

    /// <remarks>No goal has the last number. What can't be read lands there, and keeps nobody out of the yard.</remarks>
    protected override byte StringToKey(string name) => byte.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out byte key) ? key : byte.MaxValue;
}
