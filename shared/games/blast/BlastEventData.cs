namespace Corvane;

/// <summary>An event of the tile puzzle, in which players compete.</summary>
public class BlastEventData : TLEEventData
{
    /// <summary>Moves that a lost round goes on with.</summary>
    public int buyMovesCount = 5;

    /// <summary>What the points of a round count after one, two and more that were won. The last one stays.</summary>
    public float[] streakRewardCoef = [];

    public int bonusScorePerMove = 4;
    public int maxMovesBonusScore = 20;
    public BlastEventExpendableData[] expendables = [];

    /// <summary>A lost level gives way to the next one.</summary>
    public bool changeLevelOnFail = true;

    /// <summary>Of the first levels.</summary>
    public int defaultLevelScore;

    /// <summary>Played first, in this order.</summary>
    public BlastLevelData[] startLevels = [];

    /// <summary>Played afterwards.</summary>
    public BlastEventLevelPoolData? levelPoolData;

    public CharacterData? tutorialCharacter;

    public override Type ProgressType => typeof(BlastEventPromoProgress);
    public override LocationType Location => LocationType.BlastMiniGame;
    public override MiniGameType MiniGameType => MiniGameType.Blast;
    public override IReadOnlyList<float> StreakRewardCoef => streakRewardCoef;

    /// <param name="streak">Rounds won in a row before.</param>
    public float GetStreakRewardCoefficient(int streak) =>
        streak < 1 || streakRewardCoef.Length == 0 ? 1 : streakRewardCoef[Math.Min(streak, streakRewardCoef.Length) - 1];

    /// <summary>What may be used in that level.</summary>
    public IEnumerable<BlastExpendableItemData> GetAvailableExpendables(int levelIndex) =>
        expendables.Where(expendable => levelIndex + 1 >= expendable.unlockLevel).Select(expendable => expendable.item!);

    public override IEnumerable<IDataValidate> GetValidationComponents() => base.GetValidationComponents().Append(islandData);
}

/// <summary>Something that helps on the boards of an event.</summary>
public class BlastEventExpendableData
{
    public BlastExpendableItemData? item;

    /// <summary>The first level, counted from 1, in which it may be used.</summary>
    public int unlockLevel;
}

/// <summary>The video that continues a lost round.</summary>
public class BlastEventAdvertisementData : TLEEventAdvertisementData
{
    public class BlastEventRewardAdsData : RewardAdsDataBase
    {
        public int movesCount;
        public BlastTilesData? tilesData;

        public override IEnumerable<ItemStack> Rewards => [ItemStack.BlastMoves(movesCount, tilesData)];
    }

    public BlastEventRewardAdsData rewardData = new();

    public override RewardAdsDataBase GetRewardData() => rewardData;
}
