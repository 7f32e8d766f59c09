namespace Corvane.World;

/// <summary>A tile that joins its neighbours to form paths and patches. Its sprite depends on which neighbours it joins.</summary>
public sealed class DynamicTile : GameTile
{
    /// <summary>The directions to the eight neighbours, in the bit order of <see cref="TileType"/>: clockwise on the screen, from the upper right.</summary>
    static readonly Vector2Int[] deltas = [new(0, -1), new(1, -1), new(1, 0), new(1, 1), new(0, 1), new(-1, 1), new(-1, 0), new(-1, -1)];

    /// <summary>The bits of <see cref="TileType"/> that stand for the four diagonal neighbours.</summary>
    const int Diagonals = 0xAAAA;

    /// <summary>The sprite that is shown if no variant fits. Not used if the tile has a <see cref="parent"/>.</summary>
    public TileSprite def = new();

    public TileVariant[] variants = [];

    /// <summary>The group of tiles that this tile joins to form paths and patches. If it is empty, the tile only joins tiles of its own kind.</summary>
    public AssetReferenceScriptableObject joinType = new();

    /// <summary>Another dynamic tile, whose variants are used if no variant of this tile fits.</summary>
    public AssetReferenceScriptableObject parent = new();

    /// <summary>The neighbours that a sprite of the tile requires. Each neighbour has two bits.</summary>
    /// <remarks>The lower eight bits stand for neighbours that must be joined, the upper eight for neighbours that must not be joined.</remarks>
    public enum TileType
    {
        CornerExLbDown = 0x08F7,
        CornerExLuLeft = 0x02FD,
        CornerExRuUp = 0x807F,
        CornerExRbRight = 0x20DF,
        CornerInLbDown = 0x14C1,
        CornerInLuLeft = 0x0570,
        CornerInRuUp = 0x411C,
        CornerInRbRight = 0x5007,
        CornerExExVertical = 0x22DD,
        CornerExExHorizontal = 0x8877,
        EdgeBUpLeft = 0x10C7,
        EdgeLUpRight = 0x04F1,
        EdgeUBottomRight = 0x017C,
        EdgeRBottomLeft = 0x401F,
        PathEndBUpLeft = 0x5401,
        PathEndLUpRight = 0x1540,
        PathEndUBottomRight = 0x4510,
        PathEndRBottomLeft = 0x5104,
        PathEnterBUpLeft = 0x28D7,
        PathEnterLUpRight = 0x0AF5,
        PathEnterUBottomRight = 0x827D,
        PathEnterRBottomLeft = 0xA05F,
        PathHDownwards = 0x1144,
        PathVUpwards = 0x4411,
        PathTurnLbDown = 0x9441,
        PathTurnLuLeft = 0x2550,
        PathTurnRuUp = 0x4914,
        PathTurnRbRight = 0x5205,
        PathCross = 0xAA55,
        PathCrossBUpLeft = 0x2954,
        PathCrossLUpRight = 0x4A15,
        PathCrossUBottomRight = 0x9245,
        PathCrossRBottomLeft = 0xA451,
        Full = 0x00FF,
    }

    internal DynamicTile? Parent { get; set; }

    protected override IEnumerable<TileSprite> Sprites => variants.Select(variant => variant.sprite).OfType<TileSprite>().Append(def);

    public override TileSprite? GetTileData(Vector2Int position, GameTileMap map) => FindVariant(position, map);

    public override void RefreshTile(Vector2Int position, GameTileMap map) => map.RefreshTile(position, radius: 1);

    /// <summary>Returns the sprite that best fits the tile's neighbours.</summary>
    public TileSprite? FindVariant(Vector2Int position, GameTileMap map)
    {
        int joined = 0;
        for (int i = 0; i < deltas.Length; i++)
            if (map.GetTile(position + deltas[i]) is DynamicTile neighbour && IsJoined(neighbour))
                joined |= 1 << i;
        int mask = joined | (~joined & 0xFF) << 8;
        return FindVariant(mask) ?? (Parent == null ? def : Parent.FindVariant(mask));
    }

    /// <param name="mask">The state of all eight neighbours, with the bits of <see cref="TileType"/>.</param>
    /// <returns>The first variant that fits. If none does, the first that fits without regard to diagonal neighbours. Null if there is none either.</returns>
    public TileSprite? FindVariant(int mask)
    {
        TileSprite? almost = null;
        foreach (var variant in variants)
        {
            if (((int)variant.type & ~mask) == 0)
                return variant.sprite;
            if (((int)variant.type & ~(mask | Diagonals)) == 0)
                almost ??= variant.sprite;
        }
        return almost;
    }

    protected override async Task Load()
    {
        await base.Load();
        if (parent.guid.Length > 0)
            Parent = (DynamicTile)await Load(parent.guid);
    }

    bool IsJoined(DynamicTile neighbour) => neighbour == this || joinType.guid.Length > 0 && neighbour.joinType == joinType;

    public sealed class TileVariant
    {
        public required TileType type;

        /// <summary>The sprite of the variant. Null uses a variant of the <see cref="parent"/> or, without a parent, the default sprite.</summary>
        public TileSprite? sprite;
    }
}
