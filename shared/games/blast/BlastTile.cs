namespace Corvane;

/// <summary>The contents of one cell of a puzzle board: a tile with its state, and an effect. Both can be missing.</summary>
/// <remarks>
/// The contents are packed into 16 bits: four for the tile's id, four for the effect's id and eight for the state. So ids go up
/// to 15, and an id of 0 means that the cell has no tile or no effect.
/// </remarks>
public readonly record struct BlastTile(short value)
{
    /// <summary>The position of the effect's id in <see cref="value"/>, in bits.</summary>
    public const int EffectOffset = 4;

    /// <summary>The position of the tile's state in <see cref="value"/>, in bits.</summary>
    public const int StateOffset = 8;

    /// <summary>The number of different ids that tiles can have, including 0 for no tile.</summary>
    public const int IdCount = 16;

    const int IdMask = IdCount - 1;

    public static readonly BlastTile Empty;

    public BlastTile(FileId id, FileId effectId, byte state)
        : this((short)(((int)id & IdMask) | (((int)effectId & IdMask) << EffectOffset) | (state << StateOffset)))
    {
    }

    public FileId Id => (FileId)(value & IdMask);

    public FileId EffectId => (FileId)((value >> EffectOffset) & IdMask);

    /// <summary>The remaining strength of a box, or how far a garden bed has grown.</summary>
    public byte State => (byte)(value >> StateOffset);

    public bool IsEmpty => Id == FileId.None;

    public bool HasEffect => EffectId != FileId.None;

    public BlastTile WithEffect(FileId effectId) => new(Id, effectId, State);

    public BlastTile WithState(byte state) => new(Id, EffectId, state);

    /// <summary>Returns the cell's contents with another tile. The effect stays, because it belongs to the cell.</summary>
    public BlastTile WithPiece(BlastTile piece) => new(piece.Id, EffectId, piece.State);
}

/// <summary>A cell of a puzzle board, with its contents at a certain moment.</summary>
[SharedSerializable]
public readonly record struct BlastTilePosition(Vector2Int position, short tileValue)
{
    public BlastTile Tile => new(tileValue);
}
