using System.Diagnostics.CodeAnalysis;
using Corvane.Modules;

namespace Corvane;

/// <summary>The player's state in a level of the tile puzzle. A level can be played in several rounds.</summary>
/// <remarks>A round starts when the board is created, and ends when the player has reached all goals or gives up.</remarks>
[SharedSerializable]
public abstract partial class BlastLevel
{
    public BlastLevelData data { get; internal set; } = null!;

    /// <summary>The number of moves that the player has left.</summary>
    public int moves { get; internal set; }

    /// <summary>How often the player continued this round with more moves. In events, rewarded videos count in <see cref="AdsRedeemIndex"/> instead.</summary>
    public int buyMoves { get; internal set; }

    /// <summary>The number of rewarded videos with which the player has continued this round. Used only in events.</summary>
    public int AdsRedeemIndex { get; internal set; }

    /// <summary>The board, or null between two rounds.</summary>
    public BlastField? field { get; internal set; }

    /// <summary>The kinds of ordinary tiles that appear on the board.</summary>
    public List<FileId> tiles { get; internal set; } = [];

    /// <summary>The level's goals, in the same order as in its configuration.</summary>
    public List<BlastGoal> goals { get; internal set; } = [];

    public BlastScoreCollection score { get; internal set; } = new();

    /// <summary>The price of one round.</summary>
    public abstract ItemStack LevelCost { get; }

    /// <summary>The number of moves that one purchase gives.</summary>
    public abstract int MovesBuyAmount { get; }

    public ItemStack MovesBuyStack => ItemStack.BlastMoves(MovesBuyAmount, data.tiles);

    /// <summary>Whether a round is running.</summary>
    [MemberNotNullWhen(true, nameof(field))]
    public bool IsStarted => @field is { IsEmpty: false };

    public IEnumerable<BlastGoal> NeedGoals => GetProgress().Where(goal => goal.score < goal.limit).Select(goal => goal.goal);

    public bool CanComplete => !NeedGoals.Any();

    /// <summary>Whether the player has reached all goals, but the round hasn't been ended yet, for example because the game was closed.</summary>
    public bool IsWon => IsStarted && CanComplete;

    /// <summary>Returns the price for the next purchase of moves. Empty if the moves are free.</summary>
    public abstract ItemStack[] GetMovesCost();

    public static T Create<T>(BlastLevelData data) where T : BlastLevel, new()
    {
        var level = new T { data = data };
        level.Validate();
        return level;
    }

    /// <summary>Returns a copy of the level, which the client can still show when the profile already contains the next level.</summary>
    public BlastLevel Copy() => (BlastLevel)Serialization.Deserialize(Serialization.Serialize(this), GetType())!;

    /// <summary>Starts a round.</summary>
    /// <param name="fieldPreset">The tiles of a special board by column and row, or null for the level's own board.</param>
    public void Start(BlastTile[,]? fieldPreset = null)
    {
        Reset();
        moves = data.movesLimit;
        CreateFiled(fieldPreset);
    }

    public void Reset()
    {
        moves = 0;
        ResetContinuations();
        score.Clear();
        field = null;
    }

    /// <summary>Forgets how often the player has continued the round, so that the prices for more moves start again.</summary>
    public void ResetContinuations()
    {
        buyMoves = 0;
        AdsRedeemIndex = 0;
    }

    /// <summary>Returns the level's goals, each with the required and the current score.</summary>
    /// <remarks>Goals that were removed from the configuration since the start of the round are left out.</remarks>
    public IEnumerable<(BlastGoal goal, int limit, int score)> GetProgress() =>
        goals.Zip(data.goals, (goal, wanted) => (goal, wanted.scoreLimit, score[goal.ToByte()]));

    public (int limit, int score) GetProgress(BlastGoal goal) =>
        (data.goals.ElementAtOrDefault(goals.IndexOf(goal))?.scoreLimit ?? 0, score[goal.ToByte()]);

    /// <summary>Ends the round. If the player has lost, the level is reset so that it can be played again.</summary>
    /// <returns>Whether the player has won.</returns>
    public bool CompleteLevel()
    {
        if (CanComplete)
            return true;
        Reset();
        return false;
    }

    /// <summary>Sets all goals to their required scores. For developers.</summary>
    public void ForceComplete()
    {
        foreach (var (goal, limit, _) in GetProgress().ToArray())
            score[goal.ToByte()] = limit;
    }

    /// <summary>Gives the player more moves. Allowed only if there are none left.</summary>
    /// <param name="movesCount">The number of moves.</param>
    /// <param name="addCount">Whether to count this in <see cref="buyMoves"/>.</param>
    public void AddMoves(int movesCount, bool addCount)
    {
        CheckCanAddMoves();
        moves += movesCount;
        if (addCount)
            buyMoves++;
    }

    /// <summary>Sells moves to the player. Allowed only if there are none left.</summary>
    /// <param name="movesCost">The price. Empty if the moves are free.</param>
    /// <param name="transaction">The reason for the payment, for analytics.</param>
    public void BuyMoves(ItemStack[] movesCost, TransactionInfo transaction)
    {
        CheckCanAddMoves();
        if (Profile.current is TestProfile)
            Inventory.Instance.GuaranteedEnough(movesCost, TransactionSource.Cheat);
        Inventory.Instance.Spend(movesCost, transaction);
        AddMoves(MovesBuyAmount, addCount: true);
    }

    public void AddMovesForAds()
    {
        AddMoves(MovesBuyAmount, addCount: false);
        AdsRedeemIndex++;
    }

    /// <summary>Adds data that older versions of the game didn't store.</summary>
    /// <returns>False if the level no longer exists in the configuration.</returns>
    internal bool Repair()
    {
        score ??= new();
        return data?.tiles != null;
    }

    void CheckCanAddMoves()
    {
        if (!IsStarted)
            RequestBase.Fail("Level not started");
        if (moves >= 1)
            RequestBase.Fail("Enough moves");
    }
}
