using Corvane.Modules;

namespace Corvane;

/// <summary>The tile puzzle that is always open.</summary>
public class BlastData : GameItemSingleton<BlastData>, IHasPrerequisites, IStockExchangeCurrency
{
    /// <summary>The building where it is played.</summary>
    public SceneId needCitySlot;

    public int levelEnergyCost;

    /// <summary>Played until the player knows how it goes.</summary>
    public BlastLevelData? tutorialLevel;

    public BlastLevelPoolItem[] levels = [];

    /// <summary>What a level gives until the player has opened a chest here.</summary>
    public FixedChest? tutorialReward;

    /// <summary>What it gives afterwards.</summary>
    public MixedChestLevelDependencyItem[] rewardByLevel = [];

    /// <summary>Rounds before there are awards for a day's work.</summary>
    public int requiredPlays;

    /// <summary>Given with the first of these awards in sight.</summary>
    public DropTable? unlockReward;

    /// <summary>In ascending order.</summary>
    public DailyReward[] dailyRewards = [];

    public BlastInfoExchange exchange = new();
    public TicketData? energyTicket;
    public int movesBuyAmount;
    public ItemStack[] movesCost = [];

    /// <summary>Gives moves after a defeat.</summary>
    public BlastAdvertisementData? defeatAdvertisementData;

    /// <summary>The ticket that buys energy for the puzzle.</summary>
    public static ItemId EnergyTicketId => Instance?.energyTicket?.itemId ?? ItemId.None;

    public ItemStack LevelCost => ItemStack.BlastEnergy(levelEnergyCost);

    /// <summary>The player level at which the puzzle's building can be built.</summary>
    public int Level => CityData.Instance.GetBuildingUnlockLevel(needCitySlot);

    public Requirement? GetRequirement() => Requirement.CityBuildingUnlockedAndBuilt(needCitySlot);

    /// <summary>What the next level gives.</summary>
    public DropTable? GetRewardChest() => Tutorial.InstanceReadonly.IsFinished(TutorialId.BlastChest)
        ? rewardByLevel.GetAtLevel<MixedChestLevelDependencyItem, MixedChest?>(Inventory.InstanceReadonly.level, null)
        : tutorialReward.ToVariant();

    /// <summary>Everything that a level may be rewarded with.</summary>
    public IEnumerable<DropTable> GetAllRewardChests() =>
        rewardByLevel.Select(row => row.Value).Prepend<DropTable?>(tutorialReward.ToVariant()).OfType<DropTable>();

    public IStockExchangeInfo? Exchange(CurrencyType currency) => currency == CurrencyType.BlastEnergy ? exchange : null;

    public override void PreValidate(Validation.Context context)
    {
        base.PreValidate(context);
        foreach (var reward in dailyRewards.Select(daily => daily.reward).Append(tutorialReward).Append(unlockReward))
            context.AddUsage(reward?.PossibleReward, this, Level, required: false);
        foreach (var row in rewardByLevel)
            context.AddUsage(row.value.PossibleReward, this, Math.Max(Level, row.level), required: false);
    }

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (levels.Length == 0)
            result.LogError("Не заданы уровни", Validation.Flags.Default);
        else if (levels.Any(item => item.levelData == null))
            result.LogError("Пустая ссылка на уровень", Validation.Flags.Default);
    }

    /// <summary>An award for the levels of one day.</summary>
    public class DailyReward
    {
        public DropTable? reward;

        /// <summary>So many levels.</summary>
        public int completed;

        /// <summary>As the current player's experiments make it.</summary>
        public DropTable? Reward => reward.ToVariant();
    }

    /// <summary>How energy for the puzzle grows and what it costs.</summary>
    public class BlastInfoExchange : IStockExchangeInfo
    {
        /// <summary>In cash: today's first, second, third... The last price stays.</summary>
        public int[] energyCashCost = [];

        public Duration accumulationDuration;
        public int limit = int.MaxValue;

        public Duration Accumulation => accumulationDuration;
        public int Limit => Perks.ApplyPerk(PerkType.BlastEnergyLimit, limit);
        public bool NeedDaily => true;

        public int GetCashCost(int amount)
        {
            if (energyCashCost.Length == 0)
                return SharedUtils.NotForSale;
            int bought = Inventory.InstanceReadonly.currency[CurrencyType.BlastEnergy].DailyBought;
            return WalletMath.Multiply(amount, energyCashCost[Math.Min(bought, energyCashCost.Length - 1)]);
        }
    }
}
