using System.Diagnostics.CodeAnalysis;
using Corvane.Modules;

namespace Corvane;

/// <summary>
/// A level of the tile puzzle as a player has it. It is ready from the start; a round begins when its board is laid, and ends
/// when its goals are reached or it is given up.
/// </summary>
[SharedSerializable]
public abstract partial class BlastLevel
{
    public BlastLevelData data { get; internal set; } = null!;

    /// <summary>What is left of them.</summary>
    public int moves { get; internal set; }

    /// <summary>How often moves were bought in this round.</summary>
    public int buyMoves { get; internal set; }

    /// <summary>How often a video gave moves in this round.</summary>
    public int AdsRedeemIndex { get; internal set; }

    /// <summary>None between rounds.</summary>
    public BlastField? field { get; internal set; }

    /// <summary>The kinds of ordinary pieces that come.</summary>
    public List<FileId> tiles { get; internal set; } = [];

    /// <summary>One for each of the configuration, in its order.</summary>
    public List<BlastGoal> goals { get; internal set; } = [];

    public BlastScoreCollection score { get; internal set; } = new();

    /// <summary>What a round costs.</summary>
    public abstract ItemStack LevelCost { get; }

    /// <summary>Moves that one purchase gives.</summary>
    public abstract int MovesBuyAmount { get; }

    public ItemStack MovesBuyStack => ItemStack.BlastMoves(MovesBuyAmount, data.tiles);

    /// <summary>A round has begun.</summary>
    [MemberNotNullWhen(true, nameof(field))]
    public bool IsStarted => @field is { IsEmpty: false };

    public IEnumerable<BlastGoal> NeedGoals => GetProgress().Where(goal => goal.score < goal.limit).Select(goal => goal.goal);

    public bool CanComplete => !NeedGoals.Any();

    /// <summary>All is sorted, and the round only has to be ended. The game may have been closed before that.</summary>
    public bool IsWon => IsStarted && CanComplete;

    /// <summary>What the next purchase of moves costs; nothing when it is free.</summary>
    public abstract ItemStack[] GetMovesCost();

    public static T Create<T>(BlastLevelData data) where T : BlastLevel, new()
    {
        var level = new T { data = data };
        level.Validate();
        return level;
    }

    /// <summary>The level as it is now, for those who still show it when the profile has gone on to the next.</summary>
    public BlastLevel Copy() => (BlastLevel)Serialization.Deserialize(Serialization.Serialize(this), GetType())!;

    /// <summary>Begins a round.</summary>
    /// <param name="fieldPreset">By column and row; none for the level's own board.</param>
    public void Start(BlastTile[,]? fieldPreset = null)
    {
        Reset();
        moves = data.movesLimit;
        CreateFiled(fieldPreset);
    }

    public void Reset()
    {
        moves = 0;
        buyMoves = 0;
        AdsRedeemIndex = 0;
        score.Clear();
        field = null;
    }

    /// <remarks>Designers may have taken goals away since the round began. Those don't count any more.</remarks>
    public IEnumerable<(BlastGoal goal, int limit, int score)> GetProgress() =>
        goals.Zip(data.goals, (goal, wanted) => (goal, wanted.scoreLimit, score[goal.ToByte()]));

    public (int limit, int score) GetProgress(BlastGoal goal) =>
        (data.goals.ElementAtOrDefault(goals.IndexOf(goal))?.scoreLimit ?? 0, score[goal.ToByte()]);

    /// <summary>Ends the round. A lost one leaves the level as it was before.</summary>
    /// <returns>Whether it was won.</returns>
    public bool CompleteLevel()
    {
        if (CanComplete)
            return true;
        Reset();
        return false;
    }

    /// <summary>Reaches all goals at once, for developers.</summary>
    public void ForceComplete()
    {
        foreach (var (goal, limit, _) in GetProgress().ToArray())
            score[goal.ToByte()] = limit;
    }

    /// <summary>Gives moves to a player who has none left.</summary>
    /// <param name="movesCount">How many.</param>
    /// <param name="addCount">This counts as a purchase.</param>
    public void AddMoves(int movesCount, bool addCount)
    {
        CheckCanAddMoves();
        moves += movesCount;
        if (addCount)
            buyMoves++;
    }

    /// <summary>Sells moves to a player who has none left.</summary>
    /// <param name="movesCost">Nothing when they are free.</param>
    /// <param name="transaction">Says what is paid for.</param>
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

    /// <summary>Mends what an older save or older content has left.</summary>
    /// <returns>False when the level is no more.</returns>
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
