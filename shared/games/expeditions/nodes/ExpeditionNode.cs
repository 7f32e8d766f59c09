using Corvane.Modules;

namespace Corvane;

/// <summary>A goal of an expedition. It becomes available when all its parents are completed.</summary>
public abstract partial class ExpeditionNode : NodeComponent<ExpeditionNode>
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

    /// <summary>Whether the goal yields items for other goals.</summary>
    public bool ProducesItems => this is IExpeditionItemProducer { ExpeditionItem.Empty: false };

    /// <param name="progress">The goal's stored progress, or null if the goal isn't in progress.</param>
    public virtual int GetProgress(ExpeditionNodeProgress? progress) => progress?.GetProgress() ?? 0;

    public virtual bool CanComplete(ExpeditionNodeProgress? progress) => GetProgress(progress) >= Total;

    /// <summary>Returns the goals that are parts of this one.</summary>
    public virtual ExpeditionNode[] GetSubtasks() => [];

    /// <summary>Subscribes to the modules whose changes can advance the goal.</summary>
    public virtual IModulesSubscriber AddSubscribers(IModulesSubscriber subscriber) => subscriber;

    public virtual AnalyticsEvent CreateCompleteEvent(Timestamp nodeStartTime) => AnalyticsEvent.ExpeditionNodeComplete(
        this, ParentQuest, GetDuration(nodeStartTime), Inventory.InstanceReadonly.expeditionEnergy, Expeditions.GetEventDetails(owner));

    protected static Duration GetDuration(Timestamp startTime) => startTime.IsNull ? Duration.Zero : Timestamp.Now - startTime;
}
