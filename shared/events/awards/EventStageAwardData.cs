namespace Corvane;

/// <summary>The settings for the stages of an event. The player reaches each stage with a certain number of points, and gets awards for it.</summary>
/// <remarks>The player's progress is an <see cref="IEventStageAwardsProgress"/>. <see cref="EventAwardsUtils"/> updates it and gives the awards.</remarks>
public class EventStageAwardData : IDataValidate
{
    /// <summary>Whether the stages form a round that starts again after the last stage. Each round counts the points from 0.</summary>
    /// <remarks>
    /// This also changes the awards. Each stage then gives only one award of its <see cref="EventAwardBlock"/>, which is drawn at random for each round.
    /// <see cref="repeatLastStage"/> and <see cref="repeatAllStages"/> have no effect, because they are for events that count all points together.
    /// </remarks>
    public bool useChain;

    /// <summary>The awards. Each stage refers to one of these blocks by its <see cref="EventPersonalAward.blockIndex"/>.</summary>
    public EventAwardBlock[] awardBlocks = [];

    /// <summary>The stages, in their order. If the first one needs 50 points and the second one 100, the player reaches the second one with 150.</summary>
    public EventPersonalAward[] personalAwards = [];

    /// <summary>The icon for a point.</summary>
    public AssetReferenceSprite scoreSprite = new();

    /// <summary>Whether the last stage repeats without end. After stages at 50 and 150 points, the next ones are at 250 and 350.</summary>
    /// <remarks>Takes precedence over <see cref="repeatAllStages"/>.</remarks>
    public bool repeatLastStage;

    /// <summary>Whether all stages repeat without end. After stages at 50 and 150 points, the next ones are at 200 and 300.</summary>
    public bool repeatAllStages;

    /// <summary>The person who presents an event with a leaderboard, or null. Expeditions use <see cref="ExpeditionEventData.tutorialCharacter"/>.</summary>
    public CharacterData? characterData;

    // Content files set the fields above by their names. The game's code reads these four settings through properties.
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

    /// <summary>Returns the stages that the player has reached with <paramref name="maxScore"/> points, and the next one.</summary>
    /// <remarks>The next stage is included because progress bars show how many of its points the player already has.</remarks>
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
