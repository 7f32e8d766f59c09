using Corvane.Gui;
using Corvane.Gui.Events;

namespace Corvane.Events;

/// <summary>The client side of an event, independent of its kind.</summary>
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

    /// <summary>The tutorial that introduces the event, or <see cref="TutorialId.None"/>.</summary>
    TutorialId IntroTutorialId { get; }

    bool FinishedIntroTutorial { get; }

    bool IntroTutorialInProgress { get; }

    /// <summary>Starts the tutorial that introduces the event, if it may start now.</summary>
    /// <returns>True if the tutorial has started.</returns>
    bool TryStartIntroTutorial();

    /// <summary>Whether the event's icon gets a mark because there is something for the player to do.</summary>
    bool NeedShowIconNotify { get; }

    /// <summary>The time at which <see cref="NeedShowIconNotify"/> may change without an action of the player.</summary>
    Timestamp UpdateIconTime { get; }
}

/// <inheritdoc cref="IEventPromoBehavior"/>
public abstract class EventPromoBehaviour<T, TP>(T data) : PromoBehaviour<T, TP>(data), IEventPromoBehavior, IPromoImageProvider
    where T : EventData where TP : PromoProgress
{
    public EventData EventData => Data;

    public AssetReferenceTexture PromoImage => Data.image;

    public virtual TutorialId IntroTutorialId => TutorialId.None;

    public virtual bool CanStartIntroTutorial => false;

    public bool FinishedIntroTutorial => IntroTutorialId == TutorialId.None || Tutorial.InstanceReadonly.IsFinished(IntroTutorialId);

    public bool IntroTutorialInProgress => Tutorial.InstanceReadonly.InProgress(IntroTutorialId);

    public virtual bool CanPlayEvent => IsActivePromo;

    // Events have an icon on the main screen, so they don't need to open automatically or show tips as offers do.

    public override bool NeedToShow => false;
    public override bool NeedShowPromoTipInHUD => false;
    public override bool NeedShowPromoTipInPromoScreen => false;

    public virtual bool NeedShowIconNotify => false;

    /// <summary>The time at which the next life is refilled and the event's icon may get a mark.</summary>
    public virtual Timestamp UpdateIconTime =>
        this is IEventWithCostBehaviour { Life.eventCostItem: { } life }
        && Inventory.InstanceReadonly.eventCostItems[life] is { Accumulatable: true, IsFilled: false } lives
            ? lives.Updated + lives.GetAccumulationDuration()
            : Timestamp.Maximum;

    public bool TryStartIntroTutorial()
    {
        if (!CanStartIntroTutorial)
            return false;
        StartIntroTutorial().Forget();
        return true;
    }

    /// <returns>The screen, or null if the event has no screen for this data.</returns>
    public virtual Task<UIScreen?> ShowMainScreen(PromoView.Data? data) => Task.FromResult<UIScreen?>(null);

    /// <summary>Creates the data with which the event's main screen opens.</summary>
    /// <param name="autoShow">True if the screen opens automatically, not because of a click.</param>
    public virtual PromoView.Data? CreateScreenData(bool autoShow) => null;

    /// <summary>Plays the tutorial that introduces the event. Events without such a tutorial don't override this.</summary>
    protected virtual Task StartIntroTutorial() => Task.CompletedTask;
}
