using BenchmarkDotNet.Attributes;
using Corvane.Modules;

namespace Corvane.Bench;

/// <summary>Measures the rules of the sorting yard's puzzle.</summary>
/// <remarks>The limit for removing a block is 1 ms. During an event, the limit for the whole click is 4 ms, including prediction and drawing.
/// Playing a thousand levels, always with the best move, should take a few seconds.</remarks>
[MemoryDiagnoser]
public class SortingPuzzle
{
    ClientProfile _client = null!;
    EcoBlastLevel _level = null!;
    BlastEventData _event = null!;

    [GlobalSetup]
    public async Task Load()
    {
        _client = GrownProfile.Play(await GrownProfile.Create());
        Inventory.Instance.level = 20;
        var board = GameData.All<BlastLevelData>().Single(level => level!.name == "wholeYard")!;
        _level = BlastLevel.Create<EcoBlastLevel>(board);
        _level.Start();

        _event = GameData.All<BlastEventData>().First()!;
        Promotions.Instance.progress[_event] = PromoProgress.Create(_event);
        Progress.CreateLevel(board, 0);
        Progress.blastLevel!.Start();
        Progress.FinishTime = Timestamp.Maximum;
        Console.WriteLine($"{_level.field!.FieldSize}, {Serialization.Serialize(Promotions.InstanceReadonly).ToByteArray().Length} bytes of promotions");
    }

    [Benchmark]
    public object? Tap()
    {
        var cell = FindTap(_level);
        return _level.RemoveTile(cell.x, cell.y, TransactionSource.BlastBonusReward);
    }

    [Benchmark]
    public object PredictedTap()
    {
        var cell = FindTap(Progress.blastLevel!);
        return _client.Predict(new Promotions.BlastEventRemoveTile { data = _event, x = cell.x, y = cell.y });
    }

    [Benchmark]
    public int ThousandLevels()
    {
        int won = 0;
        var levels = GameData.All<BlastLevelData>().ToArray();
        for (int i = 0; i < 1000; i++)
        {
            var level = BlastLevel.Create<EcoBlastLevel>(levels[i % levels.Length]!);
            level.Start();
            while (level.moves > 0 && !level.CanComplete)
                if (level.GetBestToRemove() is { } cell)
                    level.RemoveTile(cell.x, cell.y, TransactionSource.BlastBonusReward);
                else
                    level.ReshuffleField();
            won += level.CanComplete ? 1 : 0;
        }
        return won;
    }

    static BlastEventPromoProgress Progress => Promotions.InstanceReadonly.progress.Values.OfType<BlastEventPromoProgress>().First();

    /// <summary>Returns the position of the first tile that can be removed. Also resets the moves of the level, so that it never ends.</summary>
    static Vector2Int FindTap(BlastLevel level)
    {
        level.moves = 10;
        while (!level.CanRemoveAny)
            level.ReshuffleField();
        return level.field!.TilesAndPositions.First(cell => level.CanRemove(cell.tile, cell.position)).position;
    }
}
