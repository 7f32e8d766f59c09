using Corvane.Modules;

namespace Corvane;

/// <summary>A goal of an expedition.</summary>
public abstract class ExpeditionNode : NodeComponent<ExpeditionNode>
{
    [KeyGeneration("[rootType].[rootName].X[fileid]")]
    public Lkey caption = new();

    public Icon icon = new();

    /// <summary>It begins as soon as all its parents are completed. Others begin together with the goal whose part they are.</summary>
    public bool autoStart = true;

    public new ExpeditionData owner => (ExpeditionData)base.owner!;

    public override string? editorDescription => caption.IsEmptyValue ? base.editorDescription : caption.ToString();

    public virtual string AnalyticsCaption => caption.ToString();

    /// <summary>The class of its record in a profile.</summary>
    public virtual Type ProgressType => typeof(ExpeditionNodeProgress);

    /// <summary>It is done at this progress.</summary>
    public abstract int Total { get; }

    /// <summary>Players see the numbers.</summary>
    public virtual bool ShowProgress => true;

    /// <summary>A node that it waits for without being its child.</summary>
    public virtual ExpeditionNode? VirtualDependency => null;

    /// <summary>The first quest that it is a part of.</summary>
    public ENodeQuest? ParentQuest => owner.elements.OfType<ENodeQuest>().FirstOrDefault(quest => quest.subNodes.Contains(this));

    /// <param name="progress">None before the node has begun.</param>
    public virtual int GetProgress(ExpeditionNodeProgress? progress) => progress?.GetProgress() ?? 0;

    public virtual bool CanComplete(ExpeditionNodeProgress? progress) => GetProgress(progress) >= Total;

    /// <summary>The goals that it consists of.</summary>
    public virtual ExpeditionNode[] GetSubtasks() => [];

    /// <summary>Adds the modules that its progress depends on.</summary>
    public virtual IModulesSubscriber AddSubscribers(IModulesSubscriber subscriber) => subscriber;

    public virtual AnalyticsEvent CreateCompleteEvent(Timestamp nodeStartTime) => AnalyticsEvent.ExpeditionNodeComplete(
        this, ParentQuest, GetDuration(nodeStartTime), Inventory.InstanceReadonly.expeditionEnergy, Expeditions.GetEventDetails(owner));

    public override bool Validate(out string? error)
    {
        var items = GetSubtasks().OfType<ENodeHaveItems>().Select(task => task.items).ToList();
        if (items.Find(item => items.Count(other => other == item) > 1) is { exists: true } repeated)
            return Fail($"Повторяются айтемы {NameOf(repeated)} в подзадачах HaveItems", out error);
        if (this is IExpeditionItemProducer { ExpeditionItem: { Empty: false } made })
        {
            int consumed = owner.elements.OfType<IExpeditionItemConsumer>().Sum(consumer =>
                consumer.GetAllItems().Where(IsMine).Sum(stack => stack.amount) * ((ExpeditionNode)consumer).Total);
            if (consumed != Total)
                return Fail($"Несовпадение количества предметов ({consumed} / {Total})", out error);
            if (!made.Validate(out error))
                return false;
        }
        return base.Validate(out error);
    }

    protected static Duration GetDuration(Timestamp startTime) => startTime.IsNull ? Duration.Zero : Timestamp.Now - startTime;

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
