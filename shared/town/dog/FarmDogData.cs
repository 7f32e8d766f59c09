namespace Corvane;

/// <summary>The farm dog: how it arrives, its doghouse and what it brings each day.</summary>
public class FarmDogData : GameItemSingleton<FarmDogData>, IHasPrerequisites
{
    public class DailyReward
    {
        public RangeInt count;
        public CurrencyType currency;
    }

    public class PremiumDailyReward : DailyReward
    {
        public struct ChanceByDay
        {
            /// <summary>Percent.</summary>
            public int chance;

            /// <summary>Counted from 1; after the last day the count starts again.</summary>
            public int day;
        }

        public ChanceByDay[] chanceByDay = [];

        /// <summary>The last day; 0 without a table.</summary>
        public int MaxDay => chanceByDay.Select(row => row.day).DefaultIfEmpty().Max();

        public int GetChanceByDay(int day) => chanceByDay.FirstOrDefault(row => row.day == day).chance;
    }

    [KeyGeneration("[type]Data.[fieldName]")]
    public Lkey defaultName = "Morsel";

    /// <summary>From the completed quest until the dog arrives.</summary>
    public Duration dogUnlockTime = Duration.Hours(20);

    public CityBuildingEntityQuestData? dogRequiredQuest;
    public ScenarioData? unlockDogFinish;
    public SceneId doghouseSlot;
    public Duration doghouseBuildTime = Duration.Days(6);
    public ScenarioData? buildDoghouseStart;
    public ScenarioData? buildDoghouseFinish;
    public ItemStack[] doghouseReward = [];
    public DailyReward dailyReward = new();
    public PremiumDailyReward premiumDailyReward = new();
    public CharacterData dogEntityData = null!;

    /// <summary>Dreams that the dog shows while the farm stays open.</summary>
    public int dreamLimitPerSession = 2;

    public Requirement? GetRequirement() => Requirement.QuestCompleted(dogRequiredQuest);

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        foreach (var day in premiumDailyReward.chanceByDay.CountBy(row => row.day).Where(day => day.Value > 1))
            result.LogError($"В массиве шанса на премиум дейли-бонус день {day.Key} повторяется {day.Value} раз", Validation.Flags.Default);
        foreach (var row in premiumDailyReward.chanceByDay.Where(row => row.day < 1))
            result.LogError("Нельзя указать день получения премиум дейли-бонуса меньше 1", Validation.Flags.Default);
    }
}
