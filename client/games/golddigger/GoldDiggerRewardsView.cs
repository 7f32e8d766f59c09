namespace Corvane.Gui.Games;

/// <summary>The rewards of the current field of the digging event. One tab shows the main reward and its keys, the other lists the rest.</summary>
public sealed class GoldDiggerRewardsView : UIComponent
{
    public const float Width = 510, Height = 556;

    const float TabWidth = 220, TabHeight = 84;

    /// <summary>The height of the frame. The tabs overlap its upper edge.</summary>
    const float FrameHeight = 500;

    const int OtherRewardsCount = 3;

    readonly MainRewardView _mainReward;
    readonly SimpleList<SimpleItemWithLimitView, SimpleItemWithLimitView.Data> _otherRewards =
        new(() => new(Badge.Check(22), 62)) { container = new Grid { CellSize = new(220, 66), Columns = 2 } };
    readonly BlockButton _mainRewardTab = new(Tone.Honey) { FontSize = 30 }, _otherRewardsTab = new(Tone.Milk);
    readonly Row _otherIcons = new() { Gap = 2, Align = new(.5f) };

    /// <param name="nextFieldButton">The button at the lower edge. It is hidden until the player can start the next field.</param>
    /// <param name="tabClicked">Called when the player clicks a tab, with true for the main reward and false for the other rewards.</param>
    public GoldDiggerRewardsView(MainRewardView mainReward, BlockButton nextFieldButton, Action<bool> tabClicked)
    {
        _mainReward = mainReward;
        _mainRewardTab.Clicked = () => tabClicked(true);
        _otherRewardsTab.Clicked = () => tabClicked(false);
        _otherRewardsTab.Put(_otherIcons.In(Anchor.Fill));
        Frame.Content.Add(
            mainReward.In(Anchor.Fill),
            _otherRewards.container.In(Anchor.Fill, new(22, 14)),
            nextFieldButton.Sized(height: 96).In(Anchor.FillBottom, new(34, 0, 34, 8)));
        Rect.Size = new(Width, Height);
        Children =
        [
            Frame.In(Anchor.Fill, new(0, Height - FrameHeight, 0, 0)),
            new Row { Gap = 18, Children = [_mainRewardTab.Sized(TabWidth, TabHeight), _otherRewardsTab.Sized(TabWidth, TabHeight)] }.In(Anchor.Top)
        ];
    }

    /// <summary>The frame with the rewards, without the tabs.</summary>
    public WoodPanel Frame { get; } = new();

    /// <summary>Opens one of the tabs. Call <see cref="ShowProgress"/> afterwards: a list that is hidden isn't kept up to date.</summary>
    public void OpenTab(bool showMainReward)
    {
        _mainReward.Object.Active = showMainReward;
        _otherRewards.container.Object.Active = !showMainReward;
        _mainRewardTab.Tone = showMainReward ? Tone.Honey : Tone.Milk;
        _otherRewardsTab.Tone = showMainReward ? Tone.Milk : Tone.Honey;
    }

    /// <summary>Shows the icons of the first rewards on the tab that lists them.</summary>
    public void ShowIcons(FieldSettings field)
    {
        var icons = field.pools.SelectMany(pool => pool.rewards).Select(entry => entry.item.GetIconSprite()).Distinct().Take(OtherRewardsCount);
        _otherIcons.Refill(icons.Select(sprite => Icons.Image(sprite, 62)));
    }

    /// <summary>Shows which of the field's rewards the player has already received.</summary>
    public void ShowProgress(GoldDiggerEventProgress progress)
    {
        var (item, received) = progress.GetCurrentMainRewardInfo();
        if (item != null)
        {
            _mainRewardTab.Localized(item.reward.GetName());
            _mainReward.SetData(new(item, received, progress.MainRewardCost));
        }
        if (_otherRewards.container.Object.Active)
            // The player sees one entry for each icon, so different amounts of an item count together.
            _otherRewards.SetData(progress.GetRewardsCount()
                .GroupBy(count => count.Received.GetIconSprite())
                .Select(finds => new SimpleItemWithLimitView.Data
                {
                    icon = finds.Key,
                    count = finds.Sum(count => count.Received.amount),
                    limit = finds.Sum(count => count.Total),
                }));
    }
}
