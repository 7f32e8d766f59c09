namespace Corvane.Client.Tests;

public sealed class SignpostTests
{
    [Fact]
    public void ButtonForABuildingAppearsWhenItIsBuiltAndOpensIt()
    {
        using var game = new StartedGame();
        SignpostButton[] Boards() => [.. MainScreen.Instance!.Places.Object.AllBelow<SignpostButton>()];

        var orders = Assert.IsType<OrderboardButton>(Assert.Single(Boards()));
        game.App.Click(orders.Rect);
        game.App.Until(() => ScreenController.Instance.Peek() is OrderBoardScreen);

        game.RestartLater(Duration.Zero, wallet => wallet.level = 20, build: city =>
        {
            city.lastDistrict = 5;
            var bureau = ArchitectureBureauData.Instance.needCitySlot;
            city.slots[bureau] = PlayerCitySlotCollection.CreateSlot(bureau, out _);
            foreach (var slot in city.slots.Values.OfType<PlayerCitySlotBuilding>())
                slot.level = Math.Max(1, slot.level);
        });
        // The buttons of the order board, the port, the sorting yard and the bureau. The last one appears together with the bureau's first orders.
        game.App.Until(() => Boards().Length == 4);
    }
}
