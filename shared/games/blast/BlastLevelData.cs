namespace Corvane;

/// <summary>The configuration of one level of the tile puzzle.</summary>
public class BlastLevelData : GameItem
{
    public BlastTilesData? tiles;

    /// <summary>A bit mask of the kinds of <see cref="tiles"/> that can appear in this level.</summary>
    public int tilesMask = -1;

    /// <summary>A bit mask of the obstacles allowed in this level. Other obstacles in <see cref="field"/> are replaced by random tiles.</summary>
    public int obstaclesMask;

    public BlastEffectsData? effects;
    public int effectsMask = -1;

    /// <summary>The number of different kinds of ordinary tiles in a round.</summary>
    public int tilesCount;

    public int movesLimit;
    public BlastGoalData[] goals = [];
    public FieldPreset field = new();

    public IEnumerable<BlastTileData> GetTiles() => tiles?.GetElementsByMask(tilesMask) ?? [];

    public IEnumerable<BlastObstacleTileData> GetObstacles() => tiles?.GetElementsByMask(obstaclesMask).OfType<BlastObstacleTileData>() ?? [];

    public IEnumerable<BlastTileEffectData> GetEffects() => effects?.GetElementsByMask(effectsMask) ?? [];

    public IEnumerable<BlastBoosterData> GetBoosters() => GetEffects().OfType<BlastBoosterData>();

    public Icon? GetIcon(BlastGoal goal) => goal.Type switch
    {
        BlastGoalType.ClearAnyEffect => effects?.anyEffectIcon,
        BlastGoalType.EliminateAnyObstacle => tiles?.anyObstacleIcon,
        BlastGoalType.AnyTile => tiles?.anyTileIcon,
        _ => tiles?.GetTileIcon(goal.Id),
    };

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (tiles == null)
            result.NullRef(nameof(tiles));
        if (effects == null)
            result.NullRef(nameof(effects));
        Expect(tilesCount > 1, "Менее двух типов тайлов на уровне");
        Expect(field.fieldSize.x > 1, "Ширина поля меньше 2");
        Expect(field.fieldSize.y > 1, "Высота поля меньше 2");
        Expect(GetTiles().OfType<BlastScoreTileData>().Count() >= tilesCount, "Выбрано меньше тайлов, чем требуется");
        Expect(Count(BlastGoalType.RandomTile) <= tilesCount, "Тайлов меньше, чем целей");
        Expect(Count(BlastGoalType.AnyTile) <= 1, "Несколько целей на сбор любых тайлов");
        Expect(Count(BlastGoalType.ClearAnyEffect) <= GetEffects().Count(), "Целей на очистку эффектов больше, чем доступных эффектов");
        Expect(Count(BlastGoalType.EliminateAnyObstacle) <= GetObstacles().Count(), "Целей на уничтожение препятствий больше, чем доступых препятствий");
        Expect(Count(BlastGoalType.GrowRandomItem) <= GetObstacles().OfType<BlastGardenBedTileData>().Count(),
            "Целей на выращивание грядок больше, чем доступных грядок");

        int Count(BlastGoalType type) => goals.Count(goal => goal.type == type);

        void Expect(bool holds, string fault)
        {
            if (!holds)
                result.LogError(fault, Validation.Flags.Default);
        }
    }

    /// <summary>The board as drawn by a game designer.</summary>
    public class FieldPreset
    {
        /// <summary>The <see cref="BlastTile.value"/> of each cell, row by row from the top. 0 and missing values mean a random tile.</summary>
        public short[] cells = [];

        public Vector2Int fieldSize;

        public BlastTile this[int x, int y] => new(cells.ElementAtOrDefault(x + y * fieldSize.x));
    }
}

public class BlastGoalData
{
    public BlastGoalType type;

    /// <summary>The amount that the player must collect.</summary>
    public int scoreLimit;
}

/// <summary>A level in a pool. When the pool is used up, it is refilled with <see cref="repeat"/> copies of each level.</summary>
public class BlastLevelPoolItem
{
    public BlastLevelData? levelData;
    public int repeat;

    /// <summary>The level, with the values that the current player's A/B tests set.</summary>
    public BlastLevelData? LevelData => levelData.ToVariant();
}
