using Corvane.Modules;

namespace Corvane;

/// <summary>A quest: its tasks, and what completing them all gives.</summary>
public abstract class QuestBaseData : GameItemContainer<QuestStep>, IHasPrerequisites, ISortingLocalization
{
    public ItemStack[] awards = [];

    public virtual int Priority => 100;
    public virtual ISortingLocalization? KeysKeeper => this;

    /// <summary>A quest without them is a mistake.</summary>
    public virtual bool MustHaveAwards => true;

    /// <inheritdoc cref="MustHaveAwards"/>
    public virtual bool MustHaveTask => true;

    /// <summary>What the player's profile keeps while the quest runs.</summary>
    public virtual Type ProfileQuestType => typeof(QuestProgress);

    /// <summary>Who gives the quest, for its button on the main screen.</summary>
    public virtual Icon? QuestIcon => null;

    /// <summary>Begins by itself as soon as it may.</summary>
    public virtual bool autoStart => false;

    /// <summary>Ends by itself as soon as it can.</summary>
    public virtual bool autoComplete => false;

    /// <summary>Comes back after it was completed.</summary>
    public virtual bool persistent => false;

    /// <summary>A template: it may run several times at once, and nobody notes its end.</summary>
    public virtual bool isGeneric => false;

    public virtual bool awardRequiresStorypoints => elements.Any(step => step is HaveCityDecoractionsStep);

    public virtual int sortOrder => 0;

    /// <summary>In play.</summary>
    public virtual bool IsEnabled => QuestsData.Instance.IsEnabled(this);

    /// <summary>The player did all that the quest would ask for before it began.</summary>
    public bool AlreadyComplete => elements.All(step => step.AlreadyComplete);

    public virtual Requirement? GetRequirement() => null;

    /// <summary>The player works on the quest and has reached all its targets.</summary>
    public bool CanComplete() => CanComplete(Quests.InstanceReadonly.Find(this));

    public bool CanComplete(QuestProgress? progress) => progress is { CanComplete: true };

    public virtual ItemStack[] GetAwards(QuestProgress? progress) => awards;

    /// <summary>With what comes on top of them.</summary>
    public virtual IEnumerable<ItemStack> GetAllAwards(QuestProgress? progress) => GetAwards(progress);

    public bool CompleteRequest(QuestProgress progress, bool force)
    {
        foreach (var element in elements)
            if (progress.GetStep(element) is var step && (force || step.progress >= 0))
                step.CompleteStep(force);
        Completed(progress);
        return true;
    }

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
        if (!MustHaveAwards)
            return;
        if (awards.Length == 0)
        {
            Error("Не задана награда");
            return;
        }
        if (awards.Any(award => !award.exists))
            Error("Некорректная награда");
        if (awardRequiresStorypoints && !awards.Any(award => award.IsCurrency(CurrencyType.StoryPoints)))
            Error("Не заданы сторипоинты в награде");

        void Error(string message) => result.LogError(message, Validation.Flags.Default);
    }

    protected static IEnumerable<string> KeysOf(params Lkey[] texts) =>
        texts.Select(text => text.key).Where(key => !string.IsNullOrEmpty(key)).Select(key => key!);
}
