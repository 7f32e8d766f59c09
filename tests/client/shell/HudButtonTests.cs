/*
 * Checks that a double click on the main screen's buttons opens only one thing, using two sample
 * buttons that count how often they open. The first hides itself when opened, so the second slides
 * under the pointer.
 */
using Corvane.Gui.Events;
using Corvane.Modules;

namespace Corvane.Client.Tests;

public sealed class HudButtonTests : GameTests
{
    /// <summary>When a button disappears, the next one moves into its place. The second click of a double click must not hit it.</summary>
    [Fact]
    public void DoubleClickOnAButtonThatDisappearsOpensOnlyThisOne()
    {
        var area = MainScreen.Instance!.Part<SeasonPassButton>().Object.Parent!;
        Sample first = area.AddChild(new Sample { Disappears = true }), next = area.AddChild(new Sample());
        App.Advance(1);
        var position = App.Center(first.Place);
        App.Click(position);
        App.Advance(.1f);
        // Without this check, the test would also pass if the second click simply hit nothing.
        Assert.True(next.Place.ContainsScreen(position));
        App.Click(position);
        Assert.Equal((1, 0), (first.Opened, next.Opened));

        // After a second, the button accepts clicks again. It stays in place this time, yet two
        // quick clicks still open it once.
        App.Advance(1);
        App.Click(position);
        App.Click(position);
        Assert.Equal(1, next.Opened);
    }

    sealed class Sample() : HudButton<Inventory>(new(120))
    {
        public bool Disappears { get; init; }
        public int Opened { get; private set; }
        public UIRect Place => Body.Rect;

        protected override void Open()
        {
            Opened++;
            IsShown = !Disappears;
        }

        protected override void UpdateData() => IsShown = true;
    }
}
