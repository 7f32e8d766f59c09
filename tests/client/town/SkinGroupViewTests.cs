namespace Corvane.Client.Tests;

public sealed class SkinGroupViewTests
{
    [Fact]
    public void LastRequestedViewIsShown()
    {
        using var game = new StartedGame();
        var part = new SlowView { skinGroupIndex = 0 };
        WorldController.Instance!.Object.Scene!.Add(part);
        Task<bool> bakery = part.LoadView(Look("bakery")), barn = part.LoadView(Look("farmBarn")), again = part.LoadView(Look("farmBarn"));
        Assert.Equal((false, true, false), (game.App.Await(bakery), game.App.Await(barn), game.App.Await(again)));
        Assert.Single(part.Object.Children);
        Assert.Same(part.View, part.Object.Children[0]);
        Assert.True(game.App.Await(part.LoadView(Look(""))));
        Assert.Null(part.View);
    }

    /// <summary>Ships can have a separate model for screens. Without one, the screen shows the usual model, but rotates it.</summary>
    [Fact]
    public void ScreenUsesTheViewThatIsMadeForScreens()
    {
        using var game = new StartedGame();
        var port = WorldController.Instance!.Home!.PlayerCity.GetSlot<PortEntityBehaviour>()!;
        var ship = port.slotData.skinGroups[0];
        var part = new SkinGroupUIView { skinGroupIndex = 0, worldAngles = new(0, 90, 0) };
        ScreenController.Instance.Object.AddChild(new Panel { With = [part] });
        try
        {
            foreach (var (made, shown, angle) in (ReadOnlySpan<(string, string, float)>)[("", "ship1", 90), ("boat", "boat", 0)])
            {
                ship.defaultUIView = Look(made);
                game.App.Await(part.UpdateState(port));
                var look = part.View!.Find($"c/look/{shown}");
                Assert.Equal(angle, look?.Angles.Y);
            }
        }
        finally
        {
            ship.defaultUIView = new();
        }
    }

    static AssetReferenceGameObject Look(string name) => new() { guid = name };

    /// <summary>Builds each model one frame later. Models that the game has already loaded would otherwise appear before the next one is requested.</summary>
    sealed class SlowView : SkinGroupView
    {
        protected override async Task<SceneObject?> Build(string name)
        {
            await Wait.NextFrame;
            return await base.Build(name);
        }
    }
}
