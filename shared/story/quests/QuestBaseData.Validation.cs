namespace Corvane;

// Checks the quest when the game data is built or loaded.
public abstract partial class QuestBaseData
{
    // Messages for the game designers, in Russian. The names of the constants tell what they say.
    const string NotUsed = "Не используется";
    const string NoTasks = "В квесте нет заданий";
    const string NoAwards = "Не задана награда";
    const string InvalidAward = "Некорректная награда";
    const string NoStoryPoints = "Не заданы сторипоинты в награде";

    // What a quest must have. Kinds of quests that can do without it override these properties.

    public virtual bool MustHaveAwards => true;

    public virtual bool MustHaveTask => true;

    public virtual bool MustHaveCaption => true;

    /// <summary>Whether the awards must contain story points. By default, they must if one of the tasks is to build a decoration in the town.</summary>
    public virtual bool awardRequiresStorypoints => elements.Any(step => step is HaveCityDecoractionsStep);

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        // The rules below don't apply to generic quests. Their classes can have rules of their own.
        if (isGeneric)
            return;
        if (!IsEnabled)
        {
            result.LogWarning(NotUsed, Validation.Flags.Default);
            return;
        }
        if (MustHaveTask && elements.Length == 0)
            result.LogError(NoTasks, Validation.Flags.Default);
        if (MustHaveCaption && caption.EmptyKey)
            result.NoLocKey(nameof(caption));
        if (MustHaveAwards)
            ValidateAwards(result);
    }

    void ValidateAwards(Validation.Result result)
    {
        if (awards.Length == 0)
        {
            result.LogError(NoAwards, Validation.Flags.Default);
            return;
        }
        if (awards.Any(award => !award.exists))
            result.LogError(InvalidAward, Validation.Flags.Default);
        if (awardRequiresStorypoints && !awards.Any(award => award.IsCurrency(CurrencyType.StoryPoints)))
            result.LogError(NoStoryPoints, Validation.Flags.Default);
    }
}
