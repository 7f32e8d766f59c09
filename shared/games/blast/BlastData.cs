using Corvane.Modules;

namespace Corvane;

/// <summary>The configuration of the sorting yard, where players can always play the tile puzzle.</summary>
public class BlastData : GameItemSingleton<BlastData>, IHasPrerequisites, IStockExchangeCurrency
{
    /// <summary>The id of the lot on which the sorting yard is built.</summary>
    public SceneId needCitySlot;

    public int levelEnergyCost;

    /// <summary>The level that is played until the player has finished the puzzle's tutorial.</summary>
    public BlastLevelData? tutorialLevel;

    public BlastLevelPoolItem[] levels = [];

    /// <summary>The reward for each won round, as long as the player hasn't finished the tutorial about chests.</summary>
    public FixedChest? tutorialReward;

    /// <summary>The reward for each won round once the player has finished the tutorial about chests, by player level.</summary>
    public MixedChestLevelDependencyItem[] rewardByLevel = [];

    /// <summary>The number of rounds that the player must play, won or lost, to unlock the daily rewards.</summary>
    public int requiredPlays;

    /// <summary>The reward that the player gets once, when the daily rewards are unlocked.</summary>
    public DropTable? unlockReward;

    /// <summary>The daily rewards, sorted by the number of rounds that the player must win for them.</summary>
    public DailyReward[] dailyRewards = [];

    public BlastInfoExchange exchange = new();
    public TicketData? energyTicket;
    public int movesBuyAmount;
    public ItemStack[] movesCost = [];

    /// <summary>The rewarded video that gives more moves when the player has none left.</summary>
    public BlastAdvertisementData? defeatAdvertisementData;

    /// <summary>The id of the ticket with which players can pay instead of the puzzle's energy.</summary>
    public static ItemId EnergyTicketId => Instance?.energyTicket?.itemId ?? ItemId.None;

    public ItemStack LevelCost => ItemStack.BlastEnergy(levelEnergyCost);

    /// <summary>The player level at which the puzzle's building can be built.</summary>
    public int Level => CityData.Instance.GetBuildingUnlockLevel(needCitySlot);

    public Requirement? GetRequirement() => Requirement.CityBuildingUnlockedAndBuilt(needCitySlot);

    /// <summary>Returns the reward for winning the current round.</summary>
    public DropTable? GetRewardChest() => Tutorial.InstanceReadonly.IsFinished(TutorialId.BlastChest)
        ? rewardByLevel.GetAtLevel<MixedChestLevelDependencyItem, MixedChest?>(Inventory.InstanceReadonly.level, null)
        : tutorialReward.ToVariant();

    /// <summary>Returns all rewards that players of any level can get for winning a round.</summary>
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

    /// <summary>A reward for winning a number of rounds on one day.</summary>
    public class DailyReward
    {
        public DropTable? reward;

        /// <summary>The number of rounds that the player must win on one day.</summary>
        public int completed;

        /// <summary>The reward, with the values that the current player's A/B tests set.</summary>
        public DropTable? Reward => reward.ToVariant();
    }

    /// <summary>The price of the puzzle's energy, and how it refills over time.</summary>
    public class BlastInfoExchange : IStockExchangeInfo
    {
        /// <summary>The price of one unit of energy in diamonds, for each purchase of a day. The last price applies to all later ones.</summary>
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
