namespace Corvane.Client.Tests;

public sealed class TapTests : IDisposable
{
    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(.45f, "short")]
    [InlineData(.6f, "long")]
    public void LongPressIsReportedBeforeTheRelease(float seconds, string expected)
    {
        var taps = new List<string>();
        var thing = Show(new LongTapHandlerDefault { OnShortTap = () => taps.Add("short"), OnLongTap = () => taps.Add("long") });

        _stage.App.Press(thing.Rect.ScreenAt(.5f, .5f));
        _stage.App.Advance(seconds - .02f);
        Assert.Equal(expected == "long" ? ["long"] : [], taps);
        // The pointer leaves the object before the release. The press must still be reported, but only once.
        _stage.App.MoveTo(default);
        _stage.App.Release();
        Assert.Equal([expected], taps);
    }

    /// <param name="seconds">The duration of the press.</param>
    /// <param name="expected">The expected kind of press: "short" or "long".</param>
    /// <param name="isWhole">Whether the press and the release are in the same slow frame. Otherwise the press comes one frame earlier.</param>
    [Theory]
    [InlineData(.3f, "short", false), InlineData(.3f, "short", true)]
    [InlineData(.6f, "long", false), InlineData(.6f, "long", true)]
    public void ShortAndLongPressesDifferEvenInASlowFrame(float seconds, string expected, bool isWhole)
    {
        var taps = new List<string>();
        var thing = Show(new LongTapHandlerDefault { OnShortTap = () => taps.Add("short"), OnLongTap = () => taps.Add("long") });
        void Press() => _stage.App.Press(thing.Rect.ScreenAt(.5f, .5f));
        if (!isWhole)
            Press();
        _stage.App.Stall(() =>
        {
            if (isWhole)
                Press();
            _stage.App.Advance(seconds);
            _stage.App.Release();
            _stage.App.Advance(1);
        });
        Assert.Equal([expected], taps);
    }

    [Fact]
    public void HeldButtonRepeatsFasterAndFaster()
    {
        var times = new List<double>();
        var thing = Show(new HoldButton { OnTriggered = () => times.Add(App.Clock.Now) });
        App.Clock.Scale = 0;

        _stage.App.Press(thing.Rect.ScreenAt(.5f, .5f), MouseButton.Right);
        Assert.Empty(times);
        _stage.App.Release(MouseButton.Right);
        _stage.App.Press(thing.Rect.ScreenAt(.5f, .5f));
        _stage.App.Advance(2.5f);
        _stage.App.Release();
        int count = times.Count;
        _stage.App.Advance(1);

        Assert.Equal(count, times.Count);
        double[] intervals = [.5, .333, .264, .211, .167, .127, .092, .07, .07];
        // The button triggers in the next frame after each interval, so it can be late by one frame.
        for (int i = 0; i < intervals.Length; i++)
            Assert.InRange(times[i + 1] - times[i], intervals[i] - .001, intervals[i] + .018);
    }

    [Fact]
    public void LockedHandlerIgnoresClicks()
    {
        int taps = 0;
        var handler = new SimpleTapHandler { onTapHandler = () => taps++ };
        var thing = Show(handler);
        using (handler.Lock())
        {
            using (handler.Lock())
            {
            }
            _stage.App.Click(thing.Rect);
        }
        _stage.App.Click(thing.Rect);
        Assert.Equal(1, taps);
    }

    [Theory]
    [InlineData(true, "Ён 7*")]
    [InlineData(false, "Ён *")]
    public void NameFieldRejectsSpecialCharacters(bool digits, string expected)
    {
        var focus = new List<bool>();
        var field = _stage.Show(new UIInputField { text = "Old", allowDigits = digits, onChangeFocus = focus.Add });
        _stage.App.Type("Ё-н, <7>*");
        // The field appears with its whole text selected, so the first letter has replaced the text "Old".
        Assert.Equal(expected, field.text);
        _stage.App.Click(new Vector2(5, 5));
        Assert.Equal([true, false], focus);
    }

    /// <summary>The collider limits where a component can be clicked.</summary>
    /// <param name="isPicture">Whether the component is an image. Otherwise it is invisible.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OnlyTheShapeOfAColliderAcceptsClicks(bool isPicture)
    {
        var triangle = new FlatCollider();
        triangle.SetOutlines((Vector2[])[new(-100, -100), new(100, -100), new(-100, 100)]);
        int taps = 0;
        UIComponent target = isPicture ? new Image { With = [new ColliderRaycastFilter()] } : new ColliderRaycastTarget();
        target.Rect.Size = new(200);
        target.Object.Add(triangle);
        target.Object.Add(new ClickHandler { callback = () => taps++ });
        var thing = _stage.Show(target);

        _stage.App.Click(thing.Rect.ScreenAt(.8f, .8f));
        Assert.Equal(0, taps);
        _stage.App.Click(thing.Rect.ScreenAt(.2f, .2f));
        Assert.Equal(1, taps);
    }

    [Fact]
    public void DelayedObjectDisappearsAndReturnsWithItsOwner()
    {
        var late = new SceneObject("late") { Active = false };
        var owner = _stage.Show(new Panel { With = [new NextFrameActivator { skipFrames = 3, activations = [late] }], Children = [late] });
        for (int i = 0; i < 2; i++)
        {
            owner.Object.Active = false;
            owner.Object.Active = true;
            _stage.App.Frames(2);
            Assert.False(late.Active);
            _stage.App.Frames(2);
            Assert.True(late.Active);
        }
    }

    /// <summary>A button that disappears protects the objects behind it from late clicks. It must not try that when its whole scene is destroyed.</summary>
    [Fact]
    public void ButtonCanBeDestroyedWithEverythingBehindIt()
    {
        var button = App.Scenes.Create("Screen").Add(new LeavingButton());
        _stage.App.Await(button.Object.Scene!.UnloadAsync());
    }

    UIComponent Show(Component handler) => _stage.Show(new Image { Rect = { Size = new(200, 100) }, With = [handler] });

    sealed class LeavingButton : UIComponent
    {
        protected override void OnDestroy() => LateClicks.Catch(this);
    }
}
