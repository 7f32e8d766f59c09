namespace Corvane;

/// <summary>The awards that an event gives in stages. Each stage is reached with a certain number of points.</summary>
public class EventStageAwardData : IDataValidate
{
    /// <summary>Whether stages repeat in rounds, with one random award per stage. Otherwise, a stage gives its whole <see cref="EventAwardBlock"/>.</summary>
    public bool useChain;

    public EventAwardBlock[] awardBlocks = [];
    public EventPersonalAward[] personalAwards = [];
    public AssetReferenceSprite scoreSprite = new();

    /// <summary>Whether the last stage repeats without end. Takes precedence over <see cref="repeatAllStages"/>.</summary>
    public bool repeatLastStage;

    /// <summary>Whether the first stage follows again after the last one.</summary>
    public bool repeatAllStages;

    public CharacterData? characterData;

    // Read-only access to the settings above.
    public bool UseChain => useChain;
    public EventAwardBlock[] AwardBlocks => awardBlocks;
    public AssetReferenceSprite ScoreSprite => scoreSprite;
    public CharacterData? Character => characterData;
    public int AwardAmount => personalAwards.Length;

    /// <summary>The score at which all stages have been reached once.</summary>
    public int TotalAwardsScore => personalAwards.Sum(award => award.scorePeriod);

    public EventPersonalAward? FirstAward => personalAwards.FirstOrDefault();

    /// <summary>Returns a stage by its index. After the last stage, the first one follows again, whether or not the event repeats its stages.</summary>
    public EventPersonalAward GetAward(int index) => personalAwards[index % personalAwards.Length];

    public EventAwardBlock GetAwardBlock(int index) => awardBlocks[index];

    /// <summary>Returns the stages that the player has reached with <paramref name="maxScore"/> points, and the stage after them.</summary>
    public IEnumerable<EventPersonalAward> EnumerateEventPersonalAwards(int maxScore) =>
        EnumerateStages(passedScore: 0).TakeWhile(stage => stage.Score - stage.Award.scorePeriod <= maxScore).Select(stage => stage.Award);

    /// <summary>Returns all stages beyond a score, each with the score at which it is reached. The sequence may be endless.</summary>
    internal IEnumerable<(int Index, long Score, EventPersonalAward Award)> EnumerateStages(int passedScore)
    {
        var (index, score) = SkipRounds(passedScore);
        while (At(index) is { scorePeriod: > 0 } award)
        {
            score += award.scorePeriod;
            if (score > passedScore)
                yield return (index, score, award);
            index++;
        }
    }

    public virtual void Validate(Validation.Context context, Validation.Result result)
    {
        if (Array.Exists(personalAwards, award => award.scorePeriod <= 0))
            result.Invalid(nameof(EventPersonalAward.scorePeriod));
        if (Array.Exists(personalAwards, award => awardBlocks.At(award.blockIndex) is not { awards.Length: > 0 }))
            result.Invalid(nameof(EventPersonalAward.blockIndex));
    }

    /// <summary>Skips completed rounds of stages, so that <see cref="EnumerateStages"/> is fast even after many repetitions.</summary>
    /// <returns>The index of the first stage that isn't skipped, and the score at which that stage begins.</returns>
    /// <remarks>
    /// An example with stages of 10, 20 and 30 points, and 100 passed points: if all stages repeat, one round is skipped. The result is index 3,
    /// which begins at 60 points. If only the last stage repeats, a round and one repetition are skipped: index 4 begins at 90 points.
    /// </remarks>
    (int Index, long Score) SkipRounds(int passedScore)
    {
        int round = TotalAwardsScore;
        if (passedScore <= round || !Array.TrueForAll(personalAwards, award => award.scorePeriod > 0))
            return (0, 0);
        if (repeatLastStage)
        {
            int lastStage = personalAwards[^1].scorePeriod;
            int repetitions = (passedScore - round) / lastStage;
            return (AwardAmount + repetitions, round + (long)repetitions * lastStage);
        }
        // Without repetitions, this skips all stages, because the score is beyond the last one.
        int rounds = repeatAllStages ? passedScore / round : 1;
        return (rounds * AwardAmount, (long)rounds * round);
    }

    /// <summary>Returns a stage by its index, as the event repeats them. Null if all stages are over.</summary>
    EventPersonalAward? At(int index)
    {
        if (index < AwardAmount || AwardAmount == 0)
            return personalAwards.At(index);
        if (repeatLastStage)
            return personalAwards[^1];
        return repeatAllStages ? GetAward(index) : null;
    }
}

/// <summary>A list of awards. A stage gives all of them or, with <see cref="EventStageAwardData.useChain"/>, a random one.</summary>
public class EventAwardBlock
{
    public ItemStack[] awards = [];
}

/// <summary>One stage of an event, and the award for reaching it.</summary>
public class EventPersonalAward
{
    /// <summary>Whether <see cref="amount"/> is the amount of the award. Otherwise, the amount in the <see cref="EventAwardBlock"/> applies.</summary>
    /// <remarks>The name suggests the opposite, so use <see cref="GetAmount"/>.</remarks>
    public bool amountFromBlock;

    public int amount;

    /// <summary>The number of points between the previous stage and this one.</summary>
    public int scorePeriod;

    /// <summary>The index of the stage's awards in <see cref="EventStageAwardData.awardBlocks"/>.</summary>
    public int blockIndex;

    /// <summary>Returns the amount of the award.</summary>
    /// <param name="inBlock">The amount in the <see cref="EventAwardBlock"/>.</param>
    internal int GetAmount(int inBlock) => amountFromBlock ? amount : inBlock;
}
