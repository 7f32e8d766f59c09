using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>The base class of tests that need the port with its first ship.</summary>
public abstract class PortGameTests : GameTests
{
    private protected static PortEntityBehaviour Port => WorldController.Instance!.Home!.PlayerCity.GetSlot<PortEntityBehaviour>()!;

    /// <summary>The state of the first ship.</summary>
    private protected static CargoportShip Ship => Cargoport.GetShip(0)!;

    /// <summary>The first ship in the town. New players have none before <see cref="OpenPort"/>.</summary>
    private protected static SceneObject ShipObject => ((SkinGroupShipView)Port.SkinGroupViews[0]).ShipView.Object;

    /// <summary>Restarts the game with a port, and opens its screen.</summary>
    /// <param name="goods">How many of each item that the first ship needs are in the barn.</param>
    private protected CargoportScreen OpenPort(int goods)
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 8;
            wallet.AddDiamonds(500);
            wallet.SetItems(goods, "wheat", "milk", "bread");
        }, people: 100, build: city => city.lastDistrict = 1);
        return OpenScreen();
    }

    private protected CargoportScreen OpenScreen()
    {
        Port.Tap();
        return WaitFor<CargoportScreen>();
    }

    /// <summary>Drags the pointer over all these crates, which loads or unloads them.</summary>
    private protected void Sweep(IEnumerable<UIComponent> crates)
    {
        Vector2[] points = [.. crates.Select(crate => App.Center(crate.Rect))];
        App.Drag(20, points[0], points[^1]);
    }
}
