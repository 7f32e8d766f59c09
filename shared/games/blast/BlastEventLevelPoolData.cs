namespace Corvane;

/// <summary>The levels of an event with the tile puzzle, divided into pools by difficulty.</summary>
public class BlastEventLevelPoolData : GameItem
{
    public enum Complexity
    {
        Easy = 0,
        Medium = 1,
        Hard = 2,
    }

    /// <summary>The pools of levels: one for each <see cref="Complexity"/>, in the same order.</summary>
    public LevelPoolSettings[] levelPoolSettings = [];

    /// <summary>Reports an empty list of pools, pools without levels, and levels that occur more than once.</summary>
    /// <remarks>The errors are written for the game designers, in their language.</remarks>
    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (levelPoolSettings.Length == 0)
        {
            result.LogError("Не указаны настройки для пулов уровней", Validation.Flags.Default);
            return;
        }

        var firstUses = new Dictionary<BlastLevelData, (Complexity complexity, int index)>();
        string repeated = "";
        for (int pool = 0; pool < levelPoolSettings.Length; pool++)
        {
            var complexity = (Complexity)pool;
            var levels = levelPoolSettings[pool].levels;
            if (levels.Length == 0)
                result.LogError($"Не добавлены уровни в пул {complexity}", Validation.Flags.Default);
            for (int i = 0; i < levels.Length; i++)
            {
                if (levels[i].levelData is not { } level || firstUses.TryAdd(level, (complexity, i)))
                    continue;
                var first = firstUses[level];
                repeated += $"\n Уровень ({level.name}) повторяется: {first.complexity}, индекс {first.index}; {complexity}, индекс {i}";
            }
        }
        if (repeated != "")
            result.LogError("В настройках пулов повторяются конфиги уровней: " + repeated, Validation.Flags.Default);
    }

    public class LevelPoolSettings
    {
        /// <summary>The points for winning a level from this pool.</summary>
        public int levelScore = 50;

        /// <summary>The probability of this pool, relative to the others, when the next level is chosen.</summary>
        public int baseWeight;

        /// <summary>The factor for <see cref="baseWeight"/> after a round that was continued for diamonds or for free, and then won or interrupted.</summary>
        public int cashSpendCoef;

        /// <summary>The factors for <see cref="baseWeight"/> after one, two and more victories in a row. The last one applies to all longer streaks.</summary>
        public int[] streakWeightCoef = [];

        public BlastLevelPoolItem[] levels = [];

        /// <summary>Returns the indices of the pool's levels, each as many times as its <see cref="BlastLevelPoolItem.repeat"/> says.</summary>
        public IEnumerable<int> GetPositions() => levels.SelectMany((item, position) => Enumerable.Repeat(position, item.repeat));

        public int GetWeight(int streak, bool spentCash)
        {
            int streakCoef = streak < 1 || streakWeightCoef.Length == 0 ? 1 : streakWeightCoef[Math.Min(streak, streakWeightCoef.Length) - 1];
            return baseWeight * streakCoef * (spentCash ? cashSpendCoef : 1);
        }
    }
}
