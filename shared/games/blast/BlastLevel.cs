using System.Diagnostics.CodeAnalysis;

namespace Corvane;

/// <summary>The player's state in a level of the tile puzzle. A level can be played in several rounds.</summary>
/// <remarks>A round starts when the board is created. The player wins it by reaching all goals, and then gets the next level. A lost level is reset.</remarks>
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

    /// <summary>One goal for each entry of <see cref="BlastLevelData.goals"/>, in the same order. <see cref="Validate"/> keeps it so.</summary>
    public List<BlastGoal> goals { get; internal set; } = [];

    public BlastScoreCollection score { get; internal set; } = new();

    /// <summary>The price of one round.</summary>
    public abstract ItemStack LevelCost { get; }

    /// <summary>Whether a round is running.</summary>
    [MemberNotNullWhen(true, nameof(field))]
    public bool IsStarted => @field is { IsEmpty: false };

    /// <summary>The goals that the player hasn't reached yet.</summary>
    public IEnumerable<BlastGoal> NeedGoals => GetProgress().Where(goal => goal.score < goal.limit).Select(goal => goal.goal);

    public bool CanComplete => !NeedGoals.Any();

    /// <summary>Whether the player has reached all goals, but the round hasn't been ended yet, for example because the game was closed.</summary>
    public bool IsWon => IsStarted && CanComplete;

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

    /// <summary>Removes everything that belongs to a round: the board, the moves and the scores. The kinds of tiles and the goals stay.</summary>
    public void Reset()
    {
        moves = 0;
        ResetContinuations();
        score.Clear();
        field = null;
    }

    /// <summary>Returns the level's goals, each with the required and the current score.</summary>
    public IEnumerable<(BlastGoal goal, int limit, int score)> GetProgress() =>
        goals.Zip(data.goals, (goal, wanted) => (goal, wanted.scoreLimit, score[goal.ToByte()]));

    /// <summary>Returns the required and the current score of one goal. The required score is 0 if the level doesn't have this goal.</summary>
    public (int limit, int score) GetProgress(BlastGoal goal) =>
        (data.goals.ElementAtOrDefault(goals.IndexOf(goal))?.scoreLimit ?? 0, score[goal.ToByte()]);

    /// <summary>Returns whether the player has won. If not, resets the level, so that it can be played again.</summary>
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
        foreach (var (goal, limit, _) in GetProgress())
            score[goal.ToByte()] = limit;
    }

    /// <summary>Adds data that older versions of the game didn't store.</summary>
    /// <returns>False if the level no longer exists in the configuration.</returns>
    internal bool Repair()
    {
        score ??= new();
        return data?.tiles != null;
    }
}
