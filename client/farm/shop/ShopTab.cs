namespace Corvane.Gui.Farm;

/// <summary>The tab of a page in the shop. It shows the number of new offers on that page.</summary>
public sealed class ShopTab : WindowTab
{
    readonly NotifyCounter _counter = new();

    public ShopTab()
    {
        Object.AddChild(_counter.On(Anchor.TopLeft, 88, 20));
        FollowWhileEnabled(() => Variables.Follow(Refresh));
        FollowWhileEnabled(() => Inventory.Follow(Refresh));
    }

    ShopPageData Page => (ShopPageData)key!;

    bool IsOpen => state == State.active;

    /// <summary>Hides the tab while the player's level is too low for its page.</summary>
    public override void SetDisabled(bool disabled)
    {
        base.SetDisabled(disabled);
        Object.Active = !disabled;
    }

    protected override void UpdateView(bool useAnimation)
    {
        base.UpdateView(useAnimation);
        var picture = (IsOpen ? Page.activeIcon : Page.icon).GetSprite();
        if (picture != null)
            icon!.Sprite = picture;
        Refresh();
    }

    /// <summary>Shows the number of new offers on the page and its subpages, or hides it while the page is open.</summary>
    void Refresh()
    {
        int news = IsOpen ? 0 : Page.pages.Append(Page).Sum(Variables.InstanceReadonly.CountUnseenNotifies);
        _counter.SetCounter(news);
    }
}
