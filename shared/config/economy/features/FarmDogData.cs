namespace Corvane;

/// <summary>The farm dog: how it arrives, its doghouse and what it brings each day.</summary>
public class FarmDogData : GameItemSingleton<FarmDogData>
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
    }

    public Lkey defaultName = "Морсик";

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
}
