using Corvane.Modules;

namespace Corvane;

/// <summary>The base class of quests. A quest consists of tasks and has awards for completing all of them.</summary>
public abstract class QuestBaseData : GameItemContainer<QuestStep>, IHasPrerequisites, ISortingLocalization
{
    public ItemStack[] awards = [];

    /// <summary>Whether the quest is available in the game. If it isn't, it is removed from the player's running quests.</summary>
    public virtual bool IsEnabled => QuestsData.Instance.IsEnabled(this);

    /// <summary>Whether the client starts the quest, or offers it to the player, as soon as its requirements are met.</summary>
    public virtual bool autoStart => false;

    /// <summary>Whether the quest is completed automatically as soon as all its tasks are done.</summary>
    public virtual bool autoComplete => false;

    /// <summary>Whether the quest can start again after it was completed.</summary>
    public virtual bool persistent => false;

    /// <summary>Whether the quest is a template that can run several times at once. Its completion isn't stored.</summary>
    public virtual bool isGeneric => false;

    /// <summary>Whether all tasks would already be done if the quest started now.</summary>
    public bool AlreadyComplete => elements.All(step => step.AlreadyComplete);

    /// <summary>The class that stores the quest's progress in the player's profile.</summary>
    public virtual Type ProfileQuestType => typeof(QuestProgress);

    /// <summary>The icon of the character who gives the quest, or null.</summary>
    public virtual Icon? QuestIcon => null;

    /// <summary>The priority in the player's list of quests. Quests with a higher number come first.</summary>
    public virtual int sortOrder => 0;

    // The next three are only used by Validate, the last two only by exported lists of texts.

    /// <summary>Whether validation reports an error if the quest has no awards.</summary>
    public virtual bool MustHaveAwards => true;

    /// <summary>Whether validation reports an error if the quest has no tasks.</summary>
    public virtual bool MustHaveTask => true;

    /// <summary>Whether validation reports an error if the awards contain no story points. By default, quests for town decorations must give some.</summary>
    public virtual bool awardRequiresStorypoints => elements.Any(step => step is HaveCityDecoractionsStep);

    /// <summary>The position of the quest's texts.</summary>
    public virtual int Priority => 100;

    /// <summary>The record under which the texts of the quest are listed.</summary>
    public virtual ISortingLocalization? KeysKeeper => this;

    public virtual Requirement? GetRequirement() => null;

    /// <summary>Returns whether the quest is running and all its tasks are done.</summary>
    public bool CanComplete() => CanComplete(Quests.InstanceReadonly.Find(this));

    public bool CanComplete(QuestProgress? progress) => progress is { CanComplete: true };

    public virtual ItemStack[] GetAwards(QuestProgress? progress) => awards;

    /// <summary>Returns everything that the player receives: the awards and any extra experience.</summary>
    public virtual IEnumerable<ItemStack> GetAllAwards(QuestProgress? progress) => GetAwards(progress);

    /// <summary>Completes all tasks, which takes the items that they ask for, and gives the player the awards.</summary>
    /// <param name="progress">The progress of the quest.</param>
    /// <param name="force">Whether to complete the quest even if a task isn't done.</param>
    /// <returns>Always true. A task that can't be completed fails the player's request.</returns>
    public bool CompleteRequest(QuestProgress progress, bool force)
    {
        foreach (var element in elements)
        {
            var step = progress.GetStep(element);
            if (force || !step.IsDisabled)
                step.CompleteStep(force);
        }
        Completed(progress);
        return true;
    }

    /// <summary>Gives the player the awards of a completed quest.</summary>
    public virtual void Completed(QuestProgress progress)
    {
        if (GetAwards(progress) is { Length: > 0 } given)
            Inventory.Instance.Award(given, checkStorage: false, CreateTransactionInfo());
    }

    public virtual TransactionInfo CreateTransactionInfo() => new(TransactionSource.QuestComplete, itemId, customLocation: LocationType.Main);

    public virtual IEnumerable<string> GetSortedKeys() => KeysOf(caption, description);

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

    protected static IEnumerable<string> KeysOf(params Lkey[] texts) =>
        texts.Select(text => text.key).Where(key => !string.IsNullOrEmpty(key)).Select(key => key!);
}
