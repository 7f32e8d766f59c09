/*
 * Checks that the main screen has one place button at first, which opens the order board, and four
 * once the city's buildings stand.
 */
namespace Corvane.Client.Tests;

public sealed class SignpostTests
{
    [Fact]
    public void ABoardHangsThereOnceItsPlaceStandsAndLeadsToIt()
    {
        using var game = new StartedGame();
        PlaceButton[] Boards() => [.. MainScreen.Instance!.Places.Object.AllBelow<PlaceButton>()];

        var orders = Assert.IsType<OrderboardButton>(Assert.Single(Boards()));
        game.App.Click(orders.Rect);
        game.App.Until(() => ScreenController.Instance.Peek() is OrderBoardScreen);

        game.RestartLater(Duration.Zero, build: city =>
        {
            city.lastDistrict = 5;
            // Levels below 1 become 1, so each building stands, and higher levels stay.
            foreach (var slot in city.slots.Values.OfType<PlayerCitySlotBuilding>())
                slot.GetType().GetProperty(nameof(slot.level))!.SetValue(slot, Math.Max(1, slot.level));
        });
        Assert.Equal(4, Boards().Length);
    }
}
