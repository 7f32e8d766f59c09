namespace Corvane;

/// <summary>The settings of the farm dog: its arrival, its doghouse and its daily rewards.</summary>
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
            /// <summary>The probability of the premium reward, in percent.</summary>
            public int chance;

            /// <summary>The day to which the chance applies, starting from 1. After the last day, the first one follows.</summary>
            public int day;
        }

        public ChanceByDay[] chanceByDay = [];

        /// <summary>The last day in <see cref="chanceByDay"/>, or 0 if there are no entries.</summary>
        public int MaxDay => chanceByDay.Select(row => row.day).DefaultIfEmpty().Max();

        public int GetChanceByDay(int day) => chanceByDay.FirstOrDefault(row => row.day == day).chance;
    }

    [KeyGeneration("[type]Data.[fieldName]")]
    public Lkey defaultName = "Morsel";

    /// <summary>The time from the completion of <see cref="dogRequiredQuest"/> to the dog's arrival.</summary>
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

    /// <summary>The maximum number of times that a dog without a doghouse shows what it dreams of. The count restarts whenever the farm is loaded.</summary>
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
