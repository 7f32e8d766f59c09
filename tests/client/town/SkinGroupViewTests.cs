namespace Corvane.Client.Tests;

public sealed class SkinGroupViewTests
{
    [Fact]
    public void TheNewestLookStays()
    {
        using var game = new StartedGame();
        var part = new SkinGroupUIView { skinGroupIndex = 0 };
        WorldController.Instance!.Object.Scene!.Add(part);
        Task<bool> bakery = part.LoadView(Look("bakery")), barn = part.LoadView(Look("farmBarn")), again = part.LoadView(Look("farmBarn"));
        Assert.Equal((false, true, false), (game.App.Await(bakery), game.App.Await(barn), game.App.Await(again)));
        Assert.Single(part.Object.Children);
        Assert.Same(part.View, part.Object.Children[0]);
        Assert.True(game.App.Await(part.LoadView(Look(""))));
        Assert.Null(part.View);
    }

    static AssetReferenceGameObject Look(string name) => new() { guid = name };
}
