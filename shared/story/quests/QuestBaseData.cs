using Corvane.Modules;

namespace Corvane;

/// <summary>The base class of quests. A quest consists of tasks and has awards for completing all of them.</summary>
public abstract partial class QuestBaseData : GameItemContainer<QuestStep>, IHasPrerequisites, ISortingLocalization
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

    public virtual Requirement? GetRequirement() => null;

    /// <summary>Returns whether the quest is running and all its tasks are done.</summary>
    public bool CanComplete() => CanComplete(Quests.InstanceReadonly.Find(this));

    public bool CanComplete(QuestProgress? progress) => progress is { CanComplete: true };

    /// <summary>Returns the awards that <see cref="Completed"/> gives.</summary>
    public virtual ItemStack[] GetAwards(QuestProgress? progress) => awards;

    /// <summary>Returns what screens show: the awards and, for <see cref="DailyQuestData"/>, the experience that the quest gives besides.</summary>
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

    // The following members are only for exported lists of texts.

    /// <summary>The position of the quest's texts.</summary>
    public virtual int Priority => 100;

    /// <summary>The record under which the texts of the quest are listed.</summary>
    public virtual ISortingLocalization? KeysKeeper => this;

    public virtual IEnumerable<string> GetSortedKeys() => KeysOf(caption, description);

    protected static IEnumerable<string> KeysOf(params Lkey[] texts) =>
        texts.Select(text => text.key).Where(key => !string.IsNullOrEmpty(key)).Select(key => key!);
}
