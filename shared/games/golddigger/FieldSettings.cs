using System.Numerics;

namespace Corvane;

/// <summary>The field of a dig: which places it has, and what lies below them.</summary>
public class FieldSettings : IDataValidate
{
    public const int MAX_ROW_LENGTH = 16;

    /// <summary>A row each, the lowest first. Bit x is the place in column x.</summary>
    public int[] rowMasks = [];

    /// <summary>What is found first comes from the first pool. Together they hold one thing for each place.</summary>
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

/// <summary>Things that lie below a part of the places, each as often as it is there.</summary>
public class RewardsPool
{
    public PoolItemStack[] rewards = [];

    /// <summary>The positions of the rewards, in the order in which they will be found.</summary>
    public List<int> GetPool()
    {
        List<int> pool = [.. PoolItemUtils.GetPool(rewards)];
        pool.Shuffle();
        return pool;
    }
}
