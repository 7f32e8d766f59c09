namespace Corvane;

/// <summary>The levels of an event, by how hard they are.</summary>
public class BlastEventLevelPoolData : GameItem
{
    public enum Complexity
    {
        Easy = 0,
        Medium = 1,
        Hard = 2,
    }

    /// <summary>One for each complexity.</summary>
    public LevelPoolSettings[] levelPoolSettings = [];

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (levelPoolSettings.Length == 0)
        {
            result.LogError("Не указаны настройки для пулов уровней", Validation.Flags.Default);
            return;
        }

        var places = new Dictionary<BlastLevelData, (Complexity complexity, int index)>();
        string repeated = "";
        for (var complexity = Complexity.Easy; (int)complexity < levelPoolSettings.Length; complexity++)
        {
            var levels = levelPoolSettings[(int)complexity].levels;
            if (levels.Length == 0)
                result.LogError($"Не добавлены уровни в пул {complexity}", Validation.Flags.Default);
            for (int i = 0; i < levels.Length; i++)
                if (levels[i].levelData is { } level && !places.TryAdd(level, (complexity, i)))
                    repeated += $"\n Уровень ({level.name}) повторяется: {places[level].complexity}, индекс {places[level].index}; {complexity}, индекс {i}";
        }
        if (repeated != "")
            result.LogError("В настройках пулов повторяются конфиги уровней: " + repeated, Validation.Flags.Default);
    }

    public class LevelPoolSettings
    {
        /// <summary>What a level is worth.</summary>
        public int levelScore = 50;

        /// <summary>How often it is this pool's turn.</summary>
        public int baseWeight;

        /// <summary>The weight is multiplied by it after a round in which moves were bought...</summary>
        public int cashSpendCoef;

        /// <summary>...and by these after one, two and more that were won. The last one stays.</summary>
        public int[] streakWeightCoef = [];

        public BlastLevelPoolItem[] levels = [];

        /// <summary>The positions of the levels, each as often as it comes.</summary>
        public IEnumerable<int> GetPositions() => levels.SelectMany((item, position) => Enumerable.Repeat(position, item.repeat));

        public int GetWeight(int streak, bool spentCash)
        {
            int streakCoef = streak < 1 || streakWeightCoef.Length == 0 ? 1 : streakWeightCoef[Math.Min(streak, streakWeightCoef.Length) - 1];
            return baseWeight * streakCoef * (spentCash ? cashSpendCoef : 1);
        }
    }
}
