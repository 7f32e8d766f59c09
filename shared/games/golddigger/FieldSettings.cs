using System.Numerics;

namespace Corvane;

/// <summary>The field in which the player digs: its cells, and the rewards below them.</summary>
public class FieldSettings : IDataValidate
{
    public const int MAX_ROW_LENGTH = 16;

    /// <summary>The cells of each row, beginning with the lowest row. Bit x is set if the row has a cell in column x.</summary>
    public int[] rowMasks = [];

    /// <summary>The rewards that the player finds, one in each cell. The order doesn't depend on where the player digs.</summary>
    /// <remarks>All rewards of the first pool are found first. All pools together must contain one reward for each cell.</remarks>
    public RewardsPool[] pools = [];

    public int AllRewardsCount => pools.Sum(pool => pool.rewards.Sum(entry => entry.repeat));

    public int CountCellsInRow(int y) => BitOperations.PopCount((uint)rowMasks.ElementAtOrDefault(y));

    public void Validate(Validation.Context context, Validation.Result result)
    {
        int cells = 0;
        for (int i = 0; i < rowMasks.Length; i++)
        {
            if (rowMasks[i] < 0)
                result.LogError($"Маска ряда под индексом {i} должна быть больше или равна нулю", Validation.Flags.Default);
            if (rowMasks[i] > ushort.MaxValue)
                result.LogError($"Маска ряда под индексом {i} должна быть меньше {ushort.MaxValue + 1}", Validation.Flags.Default);
            cells += CountCellsInRow(i);
        }
        if (cells != AllRewardsCount)
            result.LogError($"Количество клеток должно быть равно количеству наград. Клеток {cells}, наград {AllRewardsCount}", Validation.Flags.Default);
    }
}

/// <summary>Rewards that the player finds in random order.</summary>
public class RewardsPool
{
    public PoolItemStack[] rewards = [];

    /// <summary>Returns the indices of the rewards in the order in which the player will find them.</summary>
    public List<int> GetPool()
    {
        List<int> pool = [.. PoolItemUtils.GetPool(rewards)];
        pool.Shuffle();
        return pool;
    }
}
