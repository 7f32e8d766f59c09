namespace Corvane;

/// <summary>What an event gives on the way: an award each time the score has grown by so much.</summary>
public class EventStageAwardData : IDataValidate
{
    /// <summary>Each round draws its awards from the blocks, one for each stage; without it, a stage gives its whole block.</summary>
    public bool useChain;

    public EventAwardBlock[] awardBlocks = [];
    public EventPersonalAward[] personalAwards = [];
    public AssetReferenceSprite scoreSprite = new();

    /// <summary>The last stage comes again and again.</summary>
    public bool repeatLastStage;

    /// <summary>After the last stage comes the first.</summary>
    public bool repeatAllStages;

    public CharacterData? characterData;

    public bool UseChain => useChain;
    public EventAwardBlock[] AwardBlocks => awardBlocks;
    public AssetReferenceSprite ScoreSprite => scoreSprite;
    public CharacterData? Character => characterData;
    public int AwardAmount => personalAwards.Length;

    /// <summary>The score of a whole round.</summary>
    public int TotalAwardsScore => personalAwards.Sum(award => award.scorePeriod);

    public EventPersonalAward? FirstAward => personalAwards.FirstOrDefault();

    public EventPersonalAward GetAward(int index) => personalAwards[index % personalAwards.Length];

    public EventAwardBlock GetAwardBlock(int index) => awardBlocks[index];

    /// <summary>The awards that the score has reached, and the one that comes next.</summary>
    public IEnumerable<EventPersonalAward> EnumerateEventPersonalAwards(int maxScore) =>
        EnumerateStages(passedScore: 0).TakeWhile(stage => stage.Score - stage.Award.scorePeriod <= maxScore).Select(stage => stage.Award);

    /// <summary>All stages beyond a score, with the score at which each is reached. They may be endless.</summary>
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

    /// <summary>Stages that come again are counted, not walked.</summary>
    (int Index, long Score) SkipRounds(int passedScore)
    {
        int round = TotalAwardsScore;
        if (passedScore <= round || !Array.TrueForAll(personalAwards, award => award.scorePeriod > 0))
            return (0, 0);
        if (repeatLastStage)
        {
            int last = personalAwards[^1].scorePeriod, times = (passedScore - round) / last;
            return (AwardAmount + times, round + (long)times * last);
        }
        return repeatAllStages ? (passedScore / round * AwardAmount, (long)(passedScore / round) * round) : (AwardAmount, round);
    }

    EventPersonalAward? At(int index)
    {
        if (index < AwardAmount || AwardAmount == 0)
            return personalAwards.At(index);
        if (repeatLastStage)
            return personalAwards[^1];
        return repeatAllStages ? GetAward(index) : null;
    }
}

public class EventAwardBlock
{
    public ItemStack[] awards = [];
}

/// <summary>A stage.</summary>
public class EventPersonalAward
{
    /// <summary>The drawn award comes in this amount, not in its own.</summary>
    public bool amountFromBlock;

    public int amount;

    /// <summary>From the award before.</summary>
    public int scorePeriod;

    public int blockIndex;
}
