using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>The rewards of the current field of the digging event. One tab shows the main reward and its keys, the other lists what can be dug up.</summary>
public sealed class GoldDiggerRewardsView : UIComponent
{
    // The sizes in UI units. The tabs overlap the upper edge of the frame.
    public const float Width = 510, Height = FrameHeight + TabHeight - TabOverlap;
    const float FrameHeight = 500, TabWidth = 220, TabHeight = 84, TabOverlap = 28;

    readonly MainRewardView _mainReward;
    readonly SimpleList<SimpleItemWithLimitView, SimpleItemWithLimitView.Data> _otherRewards =
        new(() => new(Badge.Check(22), 62)) { container = new Grid { CellSize = new(220, 66), Columns = 2 } };
    readonly BlockButton _mainRewardTab = new(Tone.Honey) { FontSize = 30 }, _otherRewardsTab = new(Tone.Milk);
    readonly Row _otherIcons = new() { Gap = 2, Align = new(.5f) };
    readonly Action _tabOpened;

    /// <param name="nextFieldButton">The button at the lower edge. It is hidden until the player can start the next field.</param>
    /// <param name="tabOpened">Called when a tab has opened. Must call <see cref="ShowProgress"/>, but during a dig only when its reward has appeared.</param>
    public GoldDiggerRewardsView(MainRewardView mainReward, BlockButton nextFieldButton, Action tabOpened)
    {
        _mainReward = mainReward;
        _tabOpened = tabOpened;
        _mainRewardTab.Clicked = () => OpenTab(showMainReward: true);
        _otherRewardsTab.Clicked = () => OpenTab(showMainReward: false);
        _otherRewardsTab.Put(_otherIcons.In(Anchor.Fill));
        Frame.Content.Add(
            mainReward.In(Anchor.Fill),
            _otherRewards.container.In(Anchor.Fill, new(22, 14)),
            nextFieldButton.Sized(height: 96).In(Anchor.FillBottom, new(34, 0, 34, 8)));
        Rect.Size = new(Width, Height);
        this.Add(
            Frame.In(Anchor.Fill, new(0, TabHeight - TabOverlap, 0, 0)),
            new Row { Gap = 18, Children = [_mainRewardTab.Sized(TabWidth, TabHeight), _otherRewardsTab.Sized(TabWidth, TabHeight)] }.In(Anchor.Top));
    }

    /// <summary>The frame with the rewards, without the tabs.</summary>
    public WoodPanel Frame { get; } = new();

    public void OpenTab(bool showMainReward)
    {
        _mainReward.Object.Active = showMainReward;
        _otherRewards.container.Object.Active = !showMainReward;
        _mainRewardTab.Tone = showMainReward ? Tone.Honey : Tone.Milk;
        _otherRewardsTab.Tone = showMainReward ? Tone.Milk : Tone.Honey;
        _tabOpened();
    }

    /// <summary>Shows the icons of the first three rewards on the tab that lists them.</summary>
    public void ShowIcons(FieldSettings field)
    {
        var icons = field.pools.SelectMany(pool => pool.rewards).Select(entry => entry.item.GetIconSprite()).Distinct().Take(3);
        _otherIcons.Refill(icons.Select(sprite => Icons.Image(sprite, 62)));
    }

    /// <summary>Shows which of the field's rewards the player has already received.</summary>
    public void ShowProgress(GoldDiggerEventBehavior promo)
    {
        var (item, received) = promo.Progress!.GetCurrentMainRewardInfo();
        if (item != null)
        {
            _mainRewardTab.Localized(item.reward.GetName());
            _mainReward.SetData(new(item, received, promo));
        }
        // Otherwise, the list is filled when its tab opens, because that calls this method again.
        if (_otherRewards.container.Object.Active)
            _otherRewards.SetData(CountOtherRewards(promo.Progress));
    }

    /// <summary>Returns how much of each reward the player has found. Different amounts of an item have the same icon, so they count together.</summary>
    static IEnumerable<SimpleItemWithLimitView.Data> CountOtherRewards(GoldDiggerEventProgress progress) =>
        from reward in progress.GetRewardsCount()
        group reward by reward.Received.GetIconSprite() into same
        select new SimpleItemWithLimitView.Data { icon = same.Key, count = same.Sum(find => find.Received.amount), limit = same.Sum(find => find.Total) };
}
