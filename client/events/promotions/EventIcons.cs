using Corvane.Events;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Events;

/// <summary>The main screen's icons for events that are running or still have something to show.</summary>
public sealed class EventIcons : ProfileWidget<Promotions>, IDropTargetProvider
{
    public EventIcons()
    {
        List.prefab = () => new EventIconView();
        With = [new Column { FitsWidth = true, FitsHeight = true }];
        Children = [List];
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<PromoBehaviour.Changed>(_ => OnPromoChanged()));
        FollowWhileEnabled(() => EventManager.Instance.AddHandler<EventIconView.EventViewUpdate>(_ => Invalidate()));
    }

    public IconList<IPromoIconMediator> List { get; } =
        new(item => item.Click()) { With = [new Column { Gap = 30, Align = new(1), FitsWidth = true, FitsHeight = true }] };

    /// <summary>Returns the icon of the event to which a reward belongs. Null if there is none, or while the icons are hidden.</summary>
    public IDropTarget? GetDropTarget(ItemStack stack) =>
        Object.IsLive ? List.Elements<EventIconView>().FirstOrDefault(icon => icon.IsTarget(stack)) : null;

    protected override void UpdateData() => List.Show(PromoSystem.ActiveEventsIconList);

    /// <summary>Updates the icons. Then ends events whose time is up, and opens an offer if one may open automatically.</summary>
    void OnPromoChanged()
    {
        Invalidate();
        PromoSystem.TryShowAny(offersOnly: false).Forget();
    }
}
