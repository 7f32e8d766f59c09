/*
 * Checks where tooltips open, what closes them and which clicks they accept. xUnit creates a new
 * instance of the class for each case, so each one starts with a new Stage and an empty frame of
 * 800 by 500. The tests put targets and tooltips into that frame with Add, move simulated time on
 * with App.Advance or App.Frames, and then compare click counters and Object.Active. Source is an
 * event that a tooltip listens to, and Thing is an entity to which a bubble is attached.
 */
using Corvane.Kit;
using Engine.Testing;

namespace Corvane.Client.Tests;

public sealed class TooltipTests : IDisposable
{
    readonly Stage _stage = new();
    readonly Panel _frame = new() { Rect = { Size = new(800, 500) } };

    public TooltipTests() => _stage.Show(_frame);

    TestApp App => _stage.App;

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(TooltipPosition.Top, 0, true)]
    [InlineData(TooltipPosition.Top, 380, true)]
    [InlineData(TooltipPosition.Right, 380, true)]
    [InlineData(TooltipPosition.LeftOrRight, 380, true)]
    [InlineData(TooltipPosition.LeftOrRight, -380, true)]
    [InlineData(TooltipPosition.Right, 380, false)]
    public void TooltipStaysInsideItsParent(TooltipPosition position, float x, bool useClamp)
    {
        // At x = 380 the target covers 360 to 400, so it ends at the frame's right edge. A tooltip
        // of width 200 on its right would reach about 600.
        var target = Add(new Panel { Rect = { Size = new(40), Position = new(x, 0) } });
        var tooltip = Add(new SimpleTooltip(new Panel { Rect = { Size = new(200, 60) } }) { position = position, useClamp = useClamp });
        tooltip.Show(target.Rect);
        App.Advance(1);
        var rect = tooltip.Rect.In(_frame.Rect);
        // This checks both directions: the row without clamping must leave the frame, which shows
        // that the same position with clamping really depends on the clamp. The .01 allows for
        // rounding.
        Assert.Equal(useClamp, rect.X >= -400.01f && rect.Right <= 400.01f);
        // At x = 380 the tooltip's centre must be left of the target's, and at -380 it must not
        // be, so the tooltip lies towards the middle of the frame.
        if (position == TooltipPosition.LeftOrRight)
            Assert.Equal(x > 0, rect.Center.X < x);
    }

    [Fact]
    public void TooltipClosesAfterAClickElsewhereOrWithItsTarget()
    {
        int clicks = 0;
        var target = Add(new Panel { Rect = { Size = new(40), Position = new(0, -100) } });
        var button = new BlockButton(Tone.Leaf, "Yes") { Clicked = () => clicks++, Rect = { Size = new(200, 80) } };
        var tooltip = Add(new SimpleTooltip(button));
        tooltip.Show(target.Rect);
        App.Advance(1);
        App.Click(button.Rect);
        Assert.Equal((1, true), (clicks, tooltip.Object.Active));
        // This point is outside the tooltip, so the click closes it. The click on the button
        // before was counted and left it open.
        App.Click(new Vector2(20, 20));
        Assert.False(tooltip.Object.Active);

        tooltip.Show(target.Rect);
        App.Advance(1);
        Assert.True(tooltip.Object.Active);
        // Nothing tells the tooltip directly that its target is hidden, so it gets two frames to
        // notice.
        target.Object.Active = false;
        App.Frames(2);
        Assert.False(tooltip.Object.Active);
    }

    /// <summary>A tooltip can open under the pointer. The second click must not hit the tooltip's button.</summary>
    [Fact]
    public void SecondClickOfADoubleClickHitsNothingInATooltip()
    {
        int clicks = 0;
        var button = new BlockButton(Tone.Leaf, "Sell") { Clicked = () => clicks++, Rect = { Size = new(200, 80) } };
        // The centre position puts the button exactly where the first click lands, before the
        // tooltip is shown.
        var tooltip = Add(new SimpleTooltip(button) { position = TooltipPosition.Center });
        App.Click(App.Center(_frame.Rect));
        tooltip.Show(_frame.Rect);
        App.Advance(.3f);
        App.Click(App.Center(button.Rect));
        // A click .3 seconds after opening is swallowed: it neither presses the button nor closes
        // the tooltip. At .6 seconds the same click counts.
        Assert.Equal((0, true), (clicks, tooltip.Object.Active));
        App.Advance(.3f);
        App.Click(App.Center(button.Rect));
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void ClickBesideATooltipsButtonDoesNothing()
    {
        int clicks = 0, behind = 0;
        // This handler counts clicks that pass through the tooltip to the frame behind it.
        _frame.Object.Add(new ClickHandler { callback = () => behind++ });
        var button = new BlockButton(Tone.Leaf, "Buy") { IgnoresDoubleClicks = true, Clicked = () => clicks++, Rect = { Size = new(200, 80) } };
        var tooltip = Add(new SimpleTooltip(button) { position = TooltipPosition.Center });
        tooltip.Show(_frame.Rect);
        App.Advance(1);
        // With a height of 80, -.1 is 8 units outside the button and .1 is 8 units inside.
        App.Click(button.Rect.ScreenAt(.5f, -.1f));
        Assert.Equal((0, 0, true), (clicks, behind, tooltip.Object.Active));
        // The player has missed the button and clicks again at once.
        App.Click(button.Rect.ScreenAt(.5f, .1f));
        // No time passes between the two clicks, yet the second one counts although the button
        // ignores double clicks, because the first one didn't hit it.
        Assert.Equal((1, 0), (clicks, behind));
    }

    [Fact]
    public void TooltipClosesWhenItsSourceChanges()
    {
        var (before, now) = (new Source(), new Source());
        var header = new TooltipHeader();
        var tooltip = Add(new ConstructibleTooltip(header));
        tooltip.Show(_frame.Rect, before);
        tooltip.Add(header).SetData((LString)"Bread");
        var button = tooltip.Add(new TooltipButton(Tone.Leaf, (LString)"Yes"));
        // Showing the tooltip for another source must end its subscription to the first one. The
        // new source calls back during this call, and that must not close the tooltip.
        tooltip.Show(_frame.Rect, now);
        App.Frames();
        Assert.True(tooltip.Object.Active);
        before.Change();
        Assert.True(tooltip.Object.Active);
        now.Change();
        // Closing only hides the header, which was given to the constructor, but destroys the
        // button that was added later.
        Assert.Equal((false, false, true, false), (tooltip.Object.Active, header.Object.Active, button.IsDestroyed, header.IsDestroyed));
    }

    [Fact]
    public void TooltipShownAgainWhileClosingStaysOpen()
    {
        var entity = _stage.Show(new Thing());
        int closed = 0;
        var tooltip = Add(new BubbleTooltip());
        tooltip.OnClosed += () => closed++;
        tooltip.Show(entity, (LString)"Hello", expanded: true, destroyOnClose: true).Forget();
        App.Advance(.5f);
        tooltip.Close();
        App.Frames(2);
        // This call comes while the tooltip is closing and must cancel that, so OnClosed isn't
        // raised. The tooltip is still destroyed when it finally closes.
        tooltip.Show(entity).Forget();
        App.Advance(.5f);
        Assert.Equal((0, true, true), (closed, tooltip.Shown, tooltip.Object.Active));

        App.Click(new Vector2(20, 20));
        App.Advance(.5f);
        Assert.Equal((1, true), (closed, tooltip.IsDestroyed));
    }

    [Fact]
    public void CollapsedTooltipStaysAfterAClickElsewhere()
    {
        var tooltip = Add(new BubbleTooltip());
        // Without the expanded argument the tooltip starts collapsed, and the click that closes an
        // expanded one leaves it alone.
        tooltip.Show(_stage.Show(new Thing()), (LString)"Hello").Forget();
        App.Click(new Vector2(20, 20));
        App.Advance(.5f);
        Assert.Equal((true, false), (tooltip.Shown, tooltip.Expanded));
    }

    T Add<T>(T part) where T : UIComponent => _frame.Object.AddChild(part);

    /// <summary>An event that notifies each new listener immediately, as modules do.</summary>
    sealed class Source : IChangeEvent
    {
        Action? _listeners;

        public event Action OnChange
        {
            add
            {
                // The listener is stored before it is called, so one that unsubscribes during this
                // first call is really removed.
                _listeners += value;
                value();
            }
            remove => _listeners -= value;
        }

        public void Change() => _listeners?.Invoke();
    }

    sealed class Thing : EntityBehaviour;
}
