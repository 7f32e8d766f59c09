using Corvane.Kit;

namespace Corvane.Client.Tests;

/// <summary>Tests the shop for objects on the farm.</summary>
public sealed class ShopTests : FarmGameTests
{
    [Fact]
    public void OpenScreenFitsIntoANarrowerWindow()
    {
        App.Click(MainScreen.Instance!.ShopButton.Rect);
        App.Advance(1);
        App.Resize(960, 640);
        App.Advance(1);
        var close = ScreenController.Instance.Peek()!.Object.GetBelow<RoundButton>()!;
        Assert.InRange(App.Center(close.Rect).X, 0, 960 - 20);
    }
}
