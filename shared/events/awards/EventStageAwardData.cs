namespace Corvane;

/// <summary>The stages of an event, and their awards. The player reaches each stage with a certain number of points.</summary>
public class EventStageAwardData : IDataValidate
{
    /// <summary>Whether stages repeat in rounds, with one random award per stage. Otherwise, a stage gives its whole <see cref="EventAwardBlock"/>.</summary>
    /// <remarks>Each round counts the points from 0 again. So <see cref="repeatLastStage"/> and <see cref="repeatAllStages"/> then have no effect.</remarks>
    public bool useChain;

    /// <summary>The awards. Each stage refers to one of these blocks by its <see cref="EventPersonalAward.blockIndex"/>.</summary>
    public EventAwardBlock[] awardBlocks = [];

    /// <summary>The stages, in their order.</summary>
    public EventPersonalAward[] personalAwards = [];

    /// <summary>The icon for a point.</summary>
    public AssetReferenceSprite scoreSprite = new();

    /// <summary>Whether the last stage repeats without end. Takes precedence over <see cref="repeatAllStages"/>.</summary>
    public bool repeatLastStage;

    /// <summary>Whether the first stage follows again after the last one.</summary>
    public bool repeatAllStages;

    /// <summary>The person who presents an event with a leaderboard, or null. Expeditions use <see cref="ExpeditionEventData.tutorialCharacter"/>.</summary>
    public CharacterData? characterData;

    // Content files set the fields above by name. The game reads the following settings through properties.
    public bool UseChain => useChain;
    public EventAwardBlock[] AwardBlocks => awardBlocks;
    public AssetReferenceSprite ScoreSprite => scoreSprite;
    public CharacterData? Character => characterData;

    /// <summary>Which stages follow after the last one, according to the settings above.</summary>
    public StageRepetition Repetition =>
        useChain ? StageRepetition.AllStages
        : repeatLastStage ? StageRepetition.LastStage
        : repeatAllStages ? StageRepetition.AllStages
        : StageRepetition.None;

    /// <summary>The number of stages, without repetitions.</summary>
    public int AwardAmount => personalAwards.Length;

    /// <summary>The score at which all stages have been reached once.</summary>
    public int TotalAwardsScore => personalAwards.Sum(award => award.scorePeriod);

    /// <summary>The first stage, or null if the event has no stages.</summary>
    public EventPersonalAward? FirstAward => personalAwards.FirstOrDefault();

    /// <summary>Returns a stage from the endless rounds of <see cref="useChain"/>. Fails if the event has no stages.</summary>
    /// <param name="index">The number of stages before this one, in all rounds.</param>
    public EventPersonalAward GetAward(int index) => personalAwards[index % personalAwards.Length];

    /// <summary>Returns the awards of a stage.</summary>
    /// <param name="index">The <see cref="EventPersonalAward.blockIndex"/> of the stage.</param>
    public EventAwardBlock GetAwardBlock(int index) => awardBlocks[index];

    /// <summary>Returns the stages that the player has reached with <paramref name="maxScore"/> points, and the stage after them.</summary>
    public IEnumerable<EventPersonalAward> EnumerateEventPersonalAwards(int maxScore) =>
        new StageSequence(this).GetBeyond(0).TakeWhile(stage => stage.PreviousScore <= maxScore).Select(stage => stage.Award);

    public virtual void Validate(Validation.Context context, Validation.Result result)
    {
        if (Array.Exists(personalAwards, award => award.scorePeriod <= 0))
            result.Invalid(nameof(EventPersonalAward.scorePeriod));
        if (Array.Exists(personalAwards, award => awardBlocks.At(award.blockIndex) is not { awards.Length: > 0 }))
            result.Invalid(nameof(EventPersonalAward.blockIndex));
    }
}

/// <summary>Which stages of an event follow after the last one. With three stages, their indices are 0 1 2, or 0 1 2 2 2…, or 0 1 2 0 1 2…</summary>
public enum StageRepetition { None, LastStage, AllStages }

/// <summary>A list of awards. A stage gives all of them or, with <see cref="EventStageAwardData.useChain"/>, a random one.</summary>
public class EventAwardBlock
{
    public ItemStack[] awards = [];
}
