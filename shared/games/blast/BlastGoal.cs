using System.Globalization;

namespace Corvane;

/// <summary>A goal of a puzzle level: what the player must collect.</summary>
/// <param name="Id">The kind of tile or garden bed to collect. Ignored by types of goals that count any kind.</param>
/// <param name="Type">The type of the goal.</param>
[SharedSerializable]
public readonly record struct BlastGoal(FileId Id, BlastGoalType Type)
{
    const int TypeOffset = 4;
    const int IdMask = 15;

    public static readonly BlastGoal AnyTile;

    /// <summary>Whether the goal counts effects, such as bubbles, instead of tiles.</summary>
    public bool IsEffectGoal => Type == BlastGoalType.ClearAnyEffect;

    /// <summary>Packs the goal into a byte, which is the key of its score. The type is in the upper four bits, the id in the lower four.</summary>
    public byte ToByte() => (byte)(((int)Type << TypeOffset) | ((int)Id & IdMask));

    public static BlastGoal FromByte(byte packed) => new((FileId)(packed & IdMask), (BlastGoalType)(packed >> TypeOffset));

    /// <summary>Returns whether the goal counts this kind of tile.</summary>
    public bool Is(BlastTileData? tile) => !IsEffectGoal && tile switch
    {
        BlastGardenBedTileData => Type == BlastGoalType.GrowRandomItem && Id == tile.fileId,
        BlastObstacleTileData => Type == BlastGoalType.EliminateAnyObstacle,
        _ => Type == BlastGoalType.AnyTile || tile != null && Id == tile.fileId,
    };

    /// <summary>Returns whether the goal counts this effect.</summary>
    public bool Is(BlastTileEffectData? effect) => IsEffectGoal && effect != null;
}

public enum BlastGoalType
{
    AnyTile = 0,

    /// <summary>Tiles of one kind, which is chosen at random for each level.</summary>
    RandomTile = 1,

    EliminateAnyObstacle = 2,
    ClearAnyEffect = 3,

    /// <summary>Harvests from one kind of garden bed, which is chosen at random for each level.</summary>
    GrowRandomItem = 4,
}

/// <summary>The player's score for each goal. The keys are the results of <see cref="BlastGoal.ToByte"/>.</summary>
public sealed class BlastScoreCollection : Collection<byte, int>
{
    protected override string KeyToString(byte key) => key.ToString(CultureInfo.InvariantCulture);

    /// <remarks>Unreadable names get the highest key, which no goal uses. So a damaged profile can still be loaded.</remarks>
    protected override byte StringToKey(string name) =>
        byte.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out byte key) ? key : byte.MaxValue;
}
