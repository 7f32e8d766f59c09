using Corvane.Kit;

namespace Corvane.Client.Tests;

/// <summary>Tests that nothing on the main screen is in the way of something else.</summary>
public sealed class HudTests : GameTests
{
    [Fact]
    public void EventIconsNeverCoverTheTools()
    {
        var (events, tools) = (MainScreen.Instance!.Events, MainScreen.Instance.Tools);
        for (int i = 0; i < 7; i++)
            events.Object.AddChild(new Panel { Rect = { Size = new(130, 150) } });
        App.Frames(2);
        Assert.True(events.Rect.ScreenAt(0, 0).Y > tools.Rect.ScreenAt(0, 1).Y);
        // There are too many icons for one column, so they use at least two.
        Assert.True(events.Rect.Width > 2 * 130);
    }

    /// <summary>The player may want to click either the reward or the button behind it.</summary>
    [Fact]
    public void ClickOnARewardAlsoClicksTheButtonBehindIt()
    {
        var screen = MainScreen.Instance!;
        // Without a click, the reward would wait for a minute.
        DropSystem.Drop([ItemStack.Money(5)], screen.Rect.ScreenAt(.5f, .5f), screen, waitDelay: 60);
        App.Advance(1);
        var reward = screen.Object.GetBelow<DropItemView>()!.Rect;
        bool isClicked = false;
        var behind = screen.Object.AddChild(new BlockButton(Tone.Leaf)
        {
            Rect = { Anchor = reward.Anchor, Position = reward.Position, Size = new(200) },
            Clicked = () => isClicked = true
        });
        behind.Object.SiblingIndex = 0;
        App.Frames();
        App.Click(reward.ScreenAt(.5f, .5f));
        Assert.True(isClicked);
        App.Advance(1.5f);
        Assert.False(DropSystem.Active);
    }
}
