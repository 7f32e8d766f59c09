namespace Corvane.Gui.Farm;

/// <summary>The tab of a page in the shop. It shows the number of new offers on that page.</summary>
public sealed class ShopTab : Tab
{
    readonly SideTab _look = new("question", "");
    readonly NotifyCounter _counter = new() { Rect = { Anchor = Anchor.TopLeft with { Pivot = new(.5f) }, Position = new(88, -20) } };

    public ShopTab()
    {
        text = new LText(_look.Label);
        icon = _look.Icon;
        _look.Object.AddChild(_counter);
        _look.Object.Add(this);
        FollowWhileEnabled(() => Variables.Follow(Refresh));
        FollowWhileEnabled(() => Inventory.Follow(Refresh));
    }

    ShopPageData Page => (ShopPageData)key!;

    /// <summary>Hides the tab while the player's level is too low for its page.</summary>
    public override void SetDisabled(bool disabled)
    {
        base.SetDisabled(disabled);
        Object.Active = !disabled;
    }

    protected override void UpdateView(bool useAnimation)
    {
        _look.IsChosen = state == State.active;
        if (key != null && (_look.IsChosen ? Page.activeIcon : Page.icon).GetSprite() is { } picture)
            icon!.Sprite = picture;
        Refresh();
    }

    /// <summary>Shows the number of new offers on the page, or hides it while the page is open.</summary>
    void Refresh() =>
        _counter.SetCounter(state == State.active || key == null ? 0 : Page.pages.Append(Page).Sum(Variables.InstanceReadonly.CountUnseenNotifies));
}
