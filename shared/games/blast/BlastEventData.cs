namespace Corvane;

/// <summary>An event in which players compete in the tile puzzle.</summary>
public class BlastEventData : TLEEventData
{
    /// <summary>The number of moves that the player gets for continuing a lost round.</summary>
    public int buyMovesCount = 5;

    /// <summary>The factors for the points of a round after one, two and more victories in a row. The last one applies to all longer streaks.</summary>
    public float[] streakRewardCoef = [];

    public int bonusScorePerMove = 4;
    public int maxMovesBonusScore = 20;
    public BlastEventExpendableData[] expendables = [];

    /// <summary>Whether the player moves on to the next level after losing a round.</summary>
    public bool changeLevelOnFail = true;

    /// <summary>The points for winning one of the <see cref="startLevels"/>.</summary>
    public int defaultLevelScore;

    /// <summary>The first levels of the event, in order.</summary>
    public BlastLevelData[] startLevels = [];

    /// <summary>The levels that follow after the <see cref="startLevels"/>.</summary>
    public BlastEventLevelPoolData? levelPoolData;

    public CharacterData? tutorialCharacter;

    public override Type ProgressType => typeof(BlastEventPromoProgress);
    public override LocationType Location => LocationType.BlastMiniGame;
    public override MiniGameType MiniGameType => MiniGameType.Blast;
    public override IReadOnlyList<float> StreakRewardCoef => streakRewardCoef;

    /// <summary>Returns the factor for the points of a won round.</summary>
    /// <param name="streak">The number of victories in a row before this round.</param>
    public float GetStreakRewardCoefficient(int streak) =>
        streak < 1 || streakRewardCoef.Length == 0 ? 1 : streakRewardCoef[Math.Min(streak, streakRewardCoef.Length) - 1];

    /// <summary>Returns the items, such as a rake, that players can use in a level.</summary>
    public IEnumerable<BlastExpendableItemData> GetAvailableExpendables(int levelIndex) =>
        expendables.Where(expendable => levelIndex + 1 >= expendable.unlockLevel).Select(expendable => expendable.item!);

    public override IEnumerable<IDataValidate> GetValidationComponents() => base.GetValidationComponents().Append(islandData);
}

/// <summary>An item, such as a rake, that players can use on the boards of an event.</summary>
public class BlastEventExpendableData
{
    public BlastExpendableItemData? item;

    /// <summary>The first level in which the item can be used, counted from 1.</summary>
    public int unlockLevel;
}

/// <summary>The rewarded video that lets the player continue a lost round of an event.</summary>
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
