using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Modules;

namespace Corvane.Events;

/// <summary>An event, whatever it is about.</summary>
public interface IEventPromoBehavior
{
    EventData EventData { get; }

    /// <inheritdoc cref="PromoBehaviour.IsOpen"/>
    bool IsOpen { get; }

    /// <inheritdoc cref="PromoBehaviour.Ended"/>
    PromoEnd Ended { get; }

    /// <inheritdoc cref="PromoBehaviour.Send{T}"/>
    Task<T?> Send<T>(RequestBase<T> request, IEnumerable<ItemStack>? cost = null, LocationType? location = null) where T : Response;

    /// <inheritdoc cref="PromoBehaviour.Send(RequestBase, IEnumerable{ItemStack}?, LocationType?)"/>
    Task<bool> Send(RequestBase request, IEnumerable<ItemStack>? cost = null, LocationType? location = null);

    /// <summary>Introduces the event; none for one that needs no words.</summary>
    TutorialId IntroTutorialId { get; }

    bool FinishedIntroTutorial { get; }

    bool IntroTutorialInProgress { get; }

    /// <summary>Introduces it now, if that is due.</summary>
    /// <returns>Whether it has started.</returns>
    bool TryStartIntroTutorial();

    /// <summary>There is something to do for the player.</summary>
    bool NeedShowIconNotify { get; }

    /// <summary>When that may change by itself.</summary>
    Timestamp UpdateIconTime { get; }
}

/// <inheritdoc cref="IEventPromoBehavior"/>
public abstract class EventPromoBehaviour<T, TP>(T data) : PromoBehaviour<T, TP>(data), IEventPromoBehavior, IPromoImageProvider where T : EventData where TP : PromoProgress
{
    public EventData EventData => Data;

    public AssetReferenceTexture PromoImage => Data.image;

    public virtual TutorialId IntroTutorialId => TutorialId.None;

    public virtual bool CanStartIntroTutorial => false;

    public bool FinishedIntroTutorial => IntroTutorialId == TutorialId.None || Tutorial.InstanceReadonly.IsFinished(IntroTutorialId);

    public bool IntroTutorialInProgress => Tutorial.InstanceReadonly.InProgress(IntroTutorialId);

    public virtual bool CanPlayEvent => IsActivePromo;

    // An event isn't for sale. Its icon, and what the game tells of it, are enough.

    public override bool NeedToShow => false;

    public override bool NeedShowPromoTipInHUD => false;

    public override bool NeedShowPromoTipInPromoScreen => false;

    public virtual bool NeedShowIconNotify => false;

    /// <summary>When the next life has grown.</summary>
    public virtual Timestamp UpdateIconTime =>
        this is IEventWithCostBehaviour { Life.eventCostItem: { } life } && Inventory.InstanceReadonly.eventCostItems[life] is { Accumulatable: true, IsFilled: false } lives
            ? lives.Updated + lives.GetAccumulationDuration()
            : Timestamp.Maximum;

    public virtual bool TryStartIntroTutorial() => false;

    /// <returns>Null when it has none, or none for such data.</returns>
    public virtual Task<UIScreen?> ShowMainScreen(PromoView.Data? data) => Task.FromResult<UIScreen?>(null);

    /// <param name="autoShow">Nobody has asked for the screen.</param>
    public virtual PromoView.Data? CreateScreenData(bool autoShow) => null;
}
