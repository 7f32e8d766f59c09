namespace Corvane.Tests;

/// <summary>Checks the rules of the tile puzzle on small boards.</summary>
/// <remarks>
/// Boards are texts with one letter per cell and a space between rows. 1 to 5: ordinary tiles; t: tea; x: a box; B: a box with a
/// band; s: a sprout; p: a ripe pumpkin; o: tile 1 in a bubble; d: tile 1 with a doubler; a dot: an empty cell; ?: any tile.
/// </remarks>
public sealed class BlastBoardTests : IDisposable
{
    const string Letters = "?12345txsBpod";

    static readonly short[] Values = [0, 1, 2, 3, 4, 5, 6, 7, 8, 7 + 256, 8 + 512, 1 + 16, 1 + 32];

    readonly TestPlayer _player = new();

    public void Dispose() => _player.Dispose();

    [Theory]
    [InlineData("123 234 115", 0, 2, "??3 124 235")]
    // A single tile can't be removed, and neither can an obstacle.
    [InlineData("123 231 312", 1, 1, null)]
    [InlineData("113 2x1 312", 1, 1, null)]
    // A click damages a box only once, no matter how many removed tiles touch it. The first damage only removes the box's band.
    [InlineData("112 1B3 243", 0, 0, "??2 ?x3 243")]
    // An obstacle that breaks doesn't damage the obstacles beside it.
    [InlineData("11x 23p", 0, 0, "??? 23p")]
    [InlineData("234 11p", 0, 1, "??4 23s")]
    // Empty cells below a box are filled from the sides. If both sides are equally near, tiles come from the right, unless that needs a new tile.
    [InlineData("123 4B5 213 314 512", 1, 4, "?2? 1x? 243 353 542")]
    // No tile falls past a complete row of boxes.
    [InlineData("1324 BBBB 2113 3254", 1, 2, "1324 BxxB 2..3 3254")]
    public void ClickRemovesAGroupAndTheBoardIsRefilled(string board, int x, int y, string? after)
    {
        var level = Lay(board);

        Assert.Equal(after != null, level.RemoveTile(x, y, TransactionSource.BlastBonusReward) != null);

        Assert.Equal(after != null ? 19 : 20, level.moves);
        AssertBoard(after ?? board, level);
    }

    [Theory]
    [InlineData("112 134", BlastGoalType.AnyTile, 3)]
    [InlineData("d12 134", BlastGoalType.AnyTile, 6)]
    [InlineData("d12 o34", BlastGoalType.ClearAnyEffect, 2)]
    [InlineData("11x x34", BlastGoalType.EliminateAnyObstacle, 2)]
    [InlineData("11B p34", BlastGoalType.EliminateAnyObstacle, 0)]
    [InlineData("11s p34", BlastGoalType.GrowRandomItem, 1)]
    public void RemovedTilesCountForTheirGoal(string board, BlastGoalType type, int score)
    {
        var level = Lay(board, type);
        level.RemoveTile(0, 0, TransactionSource.BlastBonusReward);
        Assert.Equal(score, Assert.Single(level.GetProgress()).score);
    }

    /// <summary>The clicked tile stays and gets a doubler, which doubles the score when its group is removed. Obstacles beside it aren't damaged.</summary>
    [Fact]
    public void GroupOfSevenTilesLeavesADoubler()
    {
        var level = Lay("1111111 234x345");
        Assert.Equal(6, level.RemoveTile(3, 0, TransactionSource.BlastBonusReward)!.removedTiles.Length);
        Assert.Equal(Values[Letters.IndexOf('d')], level.field![3, 0].value);
        AssertBoard("x", level, 3, 1);
    }

    [Fact]
    public void TeaCostsNoMoveAndGivesThreeMoves()
    {
        var level = Lay("t23 451");
        level.RemoveTile(0, 0, TransactionSource.BlastBonusReward);
        Assert.Equal(23, level.moves);
    }

    [Fact]
    public void ShuffleMovesOnlyOrdinaryTiles()
    {
        const string board = "12x45 345o2 5123p";
        var level = Lay(board);
        Assert.False(level.CanRemoveAny);

        level.ReshuffleField();

        AssertBoard("x", level, 2, 0);
        AssertBoard("p", level, 4, 2);
        Assert.Equal((FileId)1, level.field![3, 1].EffectId);
        Assert.Equal(
            board.Replace(" ", "").Replace('o', '1').Order(),
            level.field.TilesAndPositions.Select(cell => Letter(cell.tile.WithEffect(FileId.None))).Order());
        Assert.True(level.CanRemoveAny);
        Assert.Equal("No need to reshuffle", Assert.Throws<AssertionException>(() => level.ReshuffleField()).Message);
    }

    [Fact]
    public void SuggestedMoveHelpsTheOpenGoals()
    {
        var level = Lay("1124 3x54 35x2", BlastGoalType.EliminateAnyObstacle);
        Assert.Contains(level.GetBestToRemove()!.Value, new Vector2Int[] { new(0, 0), new(1, 0), new(0, 1), new(0, 2) });
        level = Lay("1124 3B54 3512", BlastGoalType.ClearAnyEffect);
        Assert.Equal(new(0, 2), level.GetBestToRemove());
    }

    [Fact]
    public void GroupCanFillTheLargestBoard()
    {
        var field = new BlastField(255, 255);
        foreach (var (_, position) in field.TilesAndPositions)
            field[position] = new(1);
        var group = new List<Vector2Int>();
        field.CollectSameNeighbors((FileId)1, new(100, 100), group);
        Assert.Equal(255 * 255, group.Count);
    }

    /// <summary>A stored board begins with its width and height. If the number of cells is wrong, the level counts as not started.</summary>
    /// <param name="cells">The number of stored cells. The board has 2 x 2.</param>
    /// <param name="isEmpty">Whether the level counts as not started.</param>
    [Theory]
    [InlineData(3, true)]
    [InlineData(4, false)]
    public void StoredBoardWithMissingOrExtraCellsIsIgnored(int cells, bool isEmpty)
    {
        byte[] stored = [2, 0, 2, 0, .. Enumerable.Repeat((byte)0, cells * sizeof(short))];
        var document = new MongoDB.Bson.BsonDocument { { "field", stored } };
        var level = Serialization.Deserialize<EcoBlastLevel>(MongoDB.Bson.BsonExtensionMethods.ToBson(document).ToByteBuffer())!;
        Assert.Equal(isEmpty, !level.IsStarted);
    }

    static EcoBlastLevel Lay(string board, params BlastGoalType[] goals)
    {
        string[] rows = board.Split(' ');
        var level = BlastLevel.Create<EcoBlastLevel>(new BlastLevelData
        {
            tiles = ContentFiles.Get<BlastTilesData>("yardTiles"),
            effects = ContentFiles.Get<BlastEffectsData>("yardEffects"),
            obstaclesMask = -1,
            tilesCount = 5,
            movesLimit = 20,
            goals = [.. goals.Select(type => new BlastGoalData { type = type, scoreLimit = 100 })],
            field = { fieldSize = new(rows[0].Length, rows.Length) },
        });
        level.Start();
        foreach (var (_, position) in level.field!.TilesAndPositions)
            level.field[position] = new(Values[Letters.IndexOf(rows[position.y][position.x])]);
        return level;
    }

    static char Letter(BlastTile tile) => tile.IsEmpty ? '.' : Letters[Array.IndexOf(Values, tile.value)];

    static void AssertBoard(string expected, BlastLevel level, int left = 0, int top = 0) =>
        Assert.Equal(expected, string.Join(' ', expected.Split(' ').Select((row, y) => string.Concat(row.Select((cell, x) =>
            level.field![left + x, top + y] is var tile && cell == '?' && !tile.IsEmpty ? '?' : Letter(tile))))));
}
