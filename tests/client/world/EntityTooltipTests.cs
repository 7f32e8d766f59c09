/*
 * Attaches tooltips to the first entity of the player's map and checks when they are visible, in
 * which order they are drawn, and when they disappear. Showing and hiding take time, so the tests
 * advance the app before they look at the result.
 */
namespace Corvane.Client.Tests;

/// <summary>Tests the tooltips above entities of the world.</summary>
public sealed class EntityTooltipTests : GameTests
{
    static EntityBehaviour Entity => WorldController.Instance!.Home!.PlayerMap.PlayerEntities.First();

    [Fact]
    public void SomeScreensHideTooltipsWhichThenReturn()
    {
        Notice front = Add(new Notice(0)), back = Add(new Notice(1)), closed = Add(new Notice(2));
        foreach (var notice in (Notice[])[front, back, closed])
            notice.Show(Entity).Forget();
        App.Advance(.5f);
        // The order is set on the parents of the notices. A higher sibling index is in front, so
        // index 0 must get the higher one.
        Assert.True(front.Object.Parent!.SiblingIndex > back.Object.Parent!.SiblingIndex);

        App.Await(ScreenController.Instance.Show<SettingsScreen>());
        Assert.Equal((false, false), (front.Object.IsLive, closed.Object.IsLive));
        // Closing a tooltip while a screen hides it must last: it may not return with the others.
        closed.Close();
        App.Await(ScreenController.Instance.PopScreen<SettingsScreen>());
        App.Advance(.5f);
        Assert.Equal((true, false), (front.Object.IsLive, closed.Object.IsLive));

        // Closing doesn't use up the tooltip, so the same instance can be shown again.
        closed.Show(Entity).Forget();
        App.Advance(.5f);
        Assert.True(closed.Object.IsLive);

        static Notice Add(Notice notice) => Entity.ui.AddUI(notice, height: 1);
    }

    [Fact]
    public void LabelAboveAnEntityCountsDownToItsText()
    {
        var label = new ExpansionWorldUI(Entity.ui.AddProtoGui(height: 1));
        // The label draws into this panel, which is registered as a tooltip of the entity. This
        // makes its removal testable below.
        var panel = Entity.ui.GetEntityTooltip<Panel>()!;
        label.SetTimes(TimeRange.FromNow(Duration.Minutes(2)), (LString)"Open");
        App.Advance(.1f);
        Assert.Contains("2:00", GetText());
        Assert.True(panel.Rect.Size.X > 50);

        // Passes exactly the two minutes of the countdown, after which the text replaces the time.
        Game.Pass(Duration.Minutes(2));
        App.Until(() => GetText() == "Open");
        label.Die();
        // The panel is looked up only after the app has run frames, to let the removal take
        // effect.
        App.Frames();
        Assert.Null(Entity.ui.GetEntityTooltip<Panel>());

        string GetText() => panel.Object.GetBelow<Label>()!.Text;
    }

    /// <summary>A tooltip that most screens hide.</summary>
    /// <param name="index">The position among the tooltips of its entity. 0 is in front.</param>
    sealed class Notice(int index) : EntityTooltipBase
    {
        public override int ReverseSiblingIndex => index;

        public override bool HideOnScreen(ScreenType screen) => screen == ScreenType.Default;
    }
}
