using Corvane.Modules;

namespace Corvane;

/// <summary>The base class of quests. A quest consists of tasks and has awards for completing all of them.</summary>
/// <remarks>This is the quest's record, which is the same for all players. <see cref="QuestProgress"/> contains what a player has done for it.</remarks>
public abstract partial class QuestBaseData : GameItemContainer<QuestStep>, IHasPrerequisites
{
    public ItemStack[] awards = [];

    // How quests of this kind behave.

    /// <summary>Whether the client starts the quest, or offers it to the player, as soon as its requirements are met.</summary>
    public virtual bool autoStart => false;

    /// <summary>Whether the client completes the quest automatically when all its tasks are done and the player isn't on an expedition.</summary>
    public virtual bool autoComplete => false;

    /// <summary>Whether the quest can start again after it was completed.</summary>
    public virtual bool persistent => false;

    /// <summary>Whether the quest is a template that can run several times at once. Its completion isn't stored.</summary>
    public virtual bool isGeneric => false;

    /// <summary>The priority in the journal. Quests with a higher number come first, but after new ones and those that can be completed.</summary>
    public virtual int sortOrder => 0;

    /// <summary>The icon of the character who gives the quest. If null, the quest's own icon determines the character.</summary>
    public virtual Icon? QuestIcon => null;

    /// <summary>The subclass of <see cref="QuestProgress"/> that stores the player's progress.</summary>
    public virtual Type ProfileQuestType => typeof(QuestProgress);

    // Whether the quest can start.

    /// <summary>Whether the quest is available in the game. If it isn't, it is removed from the player's running quests.</summary>
    public virtual bool IsEnabled => QuestsData.Instance.IsEnabled(this);

    /// <summary>Whether all tasks would already be done if the quest started now. Only <see cref="HaveCityBuildingsStep"/> tasks can count as done.</summary>
    public bool AlreadyComplete => elements.All(step => step.AlreadyComplete);

    public virtual Requirement? GetRequirement() => null;

    // Completion and awards.

    /// <summary>Returns whether the quest is running and all its tasks are done.</summary>
    public bool CanComplete() => CanComplete(Quests.InstanceReadonly.Find(this));

    /// <summary>Returns whether all tasks are done.</summary>
    /// <param name="progress">The progress of the quest, or null if it isn't running.</param>
    public bool CanComplete(QuestProgress? progress) => progress is { CanComplete: true };

    /// <summary>Completes all tasks, which takes the items that they ask for, and gives the player the awards.</summary>
    /// <param name="progress">The progress of the quest.</param>
    /// <param name="force">Whether to complete the quest even if a task isn't done.</param>
    /// <returns>True, because the quest is now complete. If a task can't be completed, this method throws, and the player's request fails.</returns>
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

    /// <summary>Returns the awards that <see cref="Completed"/> gives. Some quests choose them when they start, and store them in their progress.</summary>
    public virtual ItemStack[] GetAwards(QuestProgress? progress) => awards;

    /// <summary>Returns what screens show: the awards and, for <see cref="DailyQuestData"/>, the experience that the quest gives besides.</summary>
    public virtual IEnumerable<ItemStack> GetAllAwards(QuestProgress? progress) => GetAwards(progress);

    /// <summary>Returns the reason for the awards, for analytics.</summary>
    public virtual TransactionInfo CreateTransactionInfo() => new(TransactionSource.QuestComplete, itemId, customLocation: LocationType.Main);
}
