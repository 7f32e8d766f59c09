namespace Corvane;

// Checks the quest when the game data is built. The errors are written for the game designers, in their language.
public abstract partial class QuestBaseData
{
    /// <summary>Whether validation reports an error if the quest has no awards.</summary>
    public virtual bool MustHaveAwards => true;

    /// <summary>Whether validation reports an error if the quest has no tasks.</summary>
    public virtual bool MustHaveTask => true;

    /// <summary>Whether validation reports an error if the awards contain no story points. By default, quests for town decorations must give some.</summary>
    public virtual bool awardRequiresStorypoints => elements.Any(step => step is HaveCityDecoractionsStep);

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (isGeneric)
            return;
        if (!IsEnabled)
        {
            result.LogWarning("Не используется", Validation.Flags.Default);
            return;
        }
        if (MustHaveTask && elements.Length == 0)
            Error("В квесте нет заданий");
        if (caption.EmptyKey && this is not StoryQuestData)
            result.NoLocKey(nameof(caption));
        if (MustHaveAwards)
            ValidateAwards(Error);

        void Error(string message) => result.LogError(message, Validation.Flags.Default);
    }

    void ValidateAwards(Action<string> error)
    {
        if (awards.Length == 0)
        {
            error("Не задана награда");
            return;
        }
        if (awards.Any(award => !award.exists))
            error("Некорректная награда");
        if (awardRequiresStorypoints && !awards.Any(award => award.IsCurrency(CurrencyType.StoryPoints)))
            error("Не заданы сторипоинты в награде");
    }
}
