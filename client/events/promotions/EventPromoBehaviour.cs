using Corvane.Gui;
using Corvane.Gui.Events;

namespace Corvane.Events;

/// <summary>The client side of an event, for code that works with all kinds of events.</summary>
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

    /// <summary>Whether the event's icon gets a mark because there is something for the player to do.</summary>
    bool NeedShowIconNotify { get; }

    /// <summary>The time at which <see cref="NeedShowIconNotify"/> may change without an action of the player.</summary>
    Timestamp UpdateIconTime { get; }

    /// <summary>The tutorial that introduces the event, or <see cref="TutorialId.None"/>.</summary>
    TutorialId IntroTutorialId { get; }

    bool FinishedIntroTutorial { get; }

    bool IntroTutorialInProgress { get; }

    /// <summary>Starts the tutorial that introduces the event, if it may start now.</summary>
    /// <returns>True if the tutorial has started.</returns>
    bool TryStartIntroTutorial();
}

/// <inheritdoc cref="IEventPromoBehavior"/>
public abstract class EventPromoBehaviour<T, TP>(T data) : PromoBehaviour<T, TP>(data), IEventPromoBehavior, IPromoImageProvider
    where T : EventData where TP : PromoProgress
{
    public EventData EventData => Data;
    public AssetReferenceTexture PromoImage => Data.image;

    // Events have an icon on the main screen, so they don't need to open automatically or show tips as offers do.

    public override bool NeedToShow => false;
    public override bool NeedShowPromoTipInHUD => false;
    public override bool NeedShowPromoTipInPromoScreen => false;

    public virtual bool NeedShowIconNotify => false;
    public virtual Timestamp UpdateIconTime => Timestamp.Maximum;

    /// <summary>Whether the event is active and, in some events, the player has enough lives. Can still be true when the event's time is up.</summary>
    public virtual bool CanPlayEvent => IsActivePromo;

    /// <summary>Opens the event's main screen. Returns null if the event has no screen for this data.</summary>
    public virtual Task<UIScreen?> ShowMainScreen(PromoView.Data? data) => Task.FromResult<UIScreen?>(null);

    /// <summary>Creates the data for <see cref="ShowMainScreen"/>. Returns null if the event has no such screen.</summary>
    /// <param name="autoShow">True if the screen opens automatically, not because of a click.</param>
    public virtual PromoView.Data? CreateScreenData(bool autoShow) => null;

    // The tutorial that introduces the event. Events that have one override IntroTutorialId and StartIntroTutorial.

    public virtual TutorialId IntroTutorialId => TutorialId.None;
    public virtual bool CanStartIntroTutorial => false;
    protected virtual Task StartIntroTutorial() => Task.CompletedTask;

    public bool FinishedIntroTutorial => IntroTutorialId == TutorialId.None || Tutorial.InstanceReadonly.IsFinished(IntroTutorialId);
    public bool IntroTutorialInProgress => Tutorial.InstanceReadonly.InProgress(IntroTutorialId);

    public bool TryStartIntroTutorial()
    {
        if (!CanStartIntroTutorial)
            return false;
        StartIntroTutorial().Forget();
        return true;
    }
}
