using Corvane.Modules;

namespace Corvane;

/// <summary>A goal of an expedition. It becomes available when all its parents are completed.</summary>
public abstract class ExpeditionNode : NodeComponent<ExpeditionNode>
{
    [KeyGeneration("[rootType].[rootName].X[fileid]")]
    public Lkey caption = new();

    public Icon icon = new();

    /// <summary>Whether the goal starts as soon as it is available. Otherwise, it starts with the quest or other goal of which it is a part.</summary>
    public bool autoStart = true;

    public new ExpeditionData owner => (ExpeditionData)base.owner!;

    public override string? editorDescription => caption.IsEmptyValue ? base.editorDescription : caption.ToString();

    /// <summary>The name of the goal in analytics.</summary>
    public virtual string AnalyticsCaption => caption.ToString();

    /// <summary>The class that stores the goal's progress in profiles.</summary>
    public virtual Type ProgressType => typeof(ExpeditionNodeProgress);

    /// <summary>The progress at which the goal is complete.</summary>
    public abstract int Total { get; }

    /// <summary>Whether the player sees the goal's progress as a number.</summary>
    public virtual bool ShowProgress => true;

    /// <summary>Another goal on whose state or progress the completion of this one depends, or null.</summary>
    public virtual ExpeditionNode? VirtualDependency => null;

    /// <summary>The quest of which this goal is a part, or null.</summary>
    public ENodeQuest? ParentQuest => owner.elements.OfType<ENodeQuest>().FirstOrDefault(quest => quest.subNodes.Contains(this));

    /// <param name="progress">The goal's stored progress, or null if the goal hasn't started.</param>
    public virtual int GetProgress(ExpeditionNodeProgress? progress) => progress?.GetProgress() ?? 0;

    public virtual bool CanComplete(ExpeditionNodeProgress? progress) => GetProgress(progress) >= Total;

    /// <summary>Returns the goals that are parts of this one.</summary>
    public virtual ExpeditionNode[] GetSubtasks() => [];

    /// <summary>Subscribes to the modules whose changes can advance the goal.</summary>
    public virtual IModulesSubscriber AddSubscribers(IModulesSubscriber subscriber) => subscriber;

    public virtual AnalyticsEvent CreateCompleteEvent(Timestamp nodeStartTime) => AnalyticsEvent.ExpeditionNodeComplete(
        this, ParentQuest, GetDuration(nodeStartTime), Inventory.InstanceReadonly.expeditionEnergy, Expeditions.GetEventDetails(owner));

    /// <inheritdoc/>
    /// <remarks>The errors are written for the game designers, in their language.</remarks>
    public override bool Validate(out string? error) => CheckSubtasks(out error) && CheckYield(out error) && base.Validate(out error);

    protected static Duration GetDuration(Timestamp startTime) => startTime.IsNull ? Duration.Zero : Timestamp.Now - startTime;

    /// <summary>Checks that no two subtasks ask for the same item.</summary>
    bool CheckSubtasks(out string? error)
    {
        error = null;
        var items = GetSubtasks().OfType<ENodeHaveItems>().Select(task => task.items).ToList();
        var repeated = items.Find(item => items.Count(other => other == item) > 1);
        return !repeated.exists || Fail($"Повторяются айтемы {NameOf(repeated)} в подзадачах HaveItems", out error);
    }

    /// <summary>Checks that the other goals use up exactly as many items as this one yields, if it yields any.</summary>
    bool CheckYield(out string? error)
    {
        error = null;
        if (this is not IExpeditionItemProducer { ExpeditionItem: { Empty: false } made })
            return true;
        int consumed = owner.elements.OfType<IExpeditionItemConsumer>().Sum(CountConsumed);
        if (consumed != Total)
            return Fail($"Несовпадение количества предметов ({consumed} / {Total})", out error);
        return made.Validate(out error);
    }

    /// <summary>Returns how many of the items that this goal yields another goal needs.</summary>
    int CountConsumed(IExpeditionItemConsumer consumer) =>
        consumer.GetAllItems().Where(IsMine).Sum(stack => stack.amount) * ((ExpeditionNode)consumer).Total;

    /// <summary>Whether the stack contains items that this goal yields.</summary>
    bool IsMine(ItemStack stack) => stack.stackType == StackType.ExpeditionItem && stack.itemId == ItemId && stack.index == (int)fileId;

    static string NameOf(ItemStack stack)
    {
        if (stack.stackType == StackType.Currency)
            return ((CurrencyType)stack.index).ToString();
        if (GameData.As<GameItem>(stack.itemId) is not { } item)
            return stack.stackType.ToString();
        return item.caption.IsEmptyValue ? $"{stack.stackType} {item.itemIdAsString}" : item.caption.ToString();
    }
}
