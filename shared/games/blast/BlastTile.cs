namespace Corvane;

/// <summary>
/// What lies in one cell of a puzzle board, packed: four bits for the piece, four for the effect on the cell, eight for the
/// state. So the ids of pieces and effects go up to 15, and 0 is none.
/// </summary>
public readonly record struct BlastTile(short value)
{
    public const int EffectOffset = 4;
    public const int StateOffset = 8;

    const int IdMask = 15;

    public static readonly BlastTile Empty;

    public BlastTile(FileId id, FileId effectId, byte state)
        : this((short)(((int)id & IdMask) | (((int)effectId & IdMask) << EffectOffset) | (state << StateOffset)))
    {
    }

    public FileId Id => (FileId)(value & IdMask);

    public FileId EffectId => (FileId)((value >> EffectOffset) & IdMask);

    /// <summary>How strong a box is, or how far a bed has grown.</summary>
    public byte State => (byte)(value >> StateOffset);

    public bool IsEmpty => Id == FileId.None;

    public bool HasEffect => EffectId != FileId.None;

    public BlastTile WithEffect(FileId effectId) => new(Id, effectId, State);

    public BlastTile WithState(byte state) => new(Id, EffectId, state);

    /// <summary>Another piece in the same cell: the effect belongs to the cell.</summary>
    public BlastTile WithPiece(BlastTile piece) => new(piece.Id, EffectId, piece.State);
}

/// <summary>A cell, and what lay in it at some moment.</summary>
[SharedSerializable]
public readonly record struct BlastTilePosition(Vector2Int position, short tileValue)
{
    public BlastTile Tile => new(tileValue);
}
