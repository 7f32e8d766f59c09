/*
 * Shows three notices over one entity, and checks their order and what a screen in front of the
 * world does to them. Opening the settings hides them, and leaving the settings brings back only
 * those that weren't closed meanwhile.
 */
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>What the world does by itself, behind the screens and over its entities.</summary>
public sealed class WorldTests : IDisposable
{
    readonly StartedGame _game = new();

    TestApp App => _game.App;

    static HomeScene Scene => WorldController.Instance!.Home!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TooltipsMakeRoomForCertainScreensAndComeBack()
    {
        var entity = Scene.PlayerMap.PlayerEntities.First();
        Notice front = entity.ui.AddUI(new Notice(0), 1), back = entity.ui.AddUI(new Notice(1), 1), closed = entity.ui.AddUI(new Notice(2), 1);
        foreach (var notice in (Notice[])[front, back, closed])
            notice.Show(entity).Forget();
        App.Advance(.5f);
        // The smaller ReverseSiblingIndex gets the higher sibling index: place 0 comes after place
        // 1.
        Assert.True(front.Object.Parent!.SiblingIndex > back.Object.Parent!.SiblingIndex);

        App.Await(ScreenController.Instance.Show<SettingsScreen>());
        Assert.Equal((false, false), (front.Object.IsLive, closed.Object.IsLive));
        // Closed while already hidden, so the return from the settings must not revive it. Showing
        // it again later still works.
        closed.Close();
        App.Await(ScreenController.Instance.PopScreen<SettingsScreen>());
        App.Advance(.5f);
        Assert.Equal((true, false), (front.Object.IsLive, closed.Object.IsLive));
        closed.Show(entity).Forget();
        App.Advance(.5f);
        Assert.True(closed.Object.IsLive);
    }

    sealed class Notice(int place) : EntityTooltipBase
    {
        public override int ReverseSiblingIndex => place;

        public override bool HideOnScreen(ScreenType screen) => screen == ScreenType.Default;
    }
}
