using Corvane.Kit;
using Corvane.Modules;
using Engine;

namespace Corvane.Play;

/// <summary>Plays in a real window: sends out a ship and a plane, and unloads them after their return.</summary>
public sealed class PortTests : IDisposable
{
    readonly PlayedFarm _farm = new("port");

    PlayedWindow Game => _farm.Window;

    [Fact]
    public void PlayerSendsAndUnloadsAShipAndAPlane()
    {
        // The player is at level 14, and has the pier of the planes and the cargo for the first ship.
        _farm.RestartLater(minutes: 4, "port.json");
        SendShip();
        UnloadShip();
        SendPlane();

        // The flight takes 90 minutes.
        _farm.RestartLater(minutes: 120);
        UnloadPlane();
    }

    public void Dispose() => _farm.Dispose();

    void SendShip()
    {
        Game.Click(() => Screens.Part<CargoportButton>());
        Game.WaitUntil(() => Screens.Top is CargoportScreen);
        _farm.TakePicture("crates");
        Game.Drag(Game.Find(() => Screens.Parts<CargoNeedItemView>()));
        Game.WaitUntil(() => Harbour.Ship.finishTime.IsActive);
        _farm.TakePicture("loaded");
    }

    /// <summary>Pays for the ship's immediate return and collects its rewards.</summary>
    void UnloadShip()
    {
        Game.Click(() => Harbour.SpeedupButton);
        Game.WaitUntil(() => Harbour.Ship.IsFinish);
        _farm.TakePicture("back");
        Game.Drag(Game.Find(() => Screens.Parts<CargoRewardItem>()));
        Game.WaitUntil(() => !Harbour.Ship.IsFinish && !DropSystem.Active);
        _farm.TakePicture("unloaded");
        _farm.ClosePanel();
    }

    void SendPlane()
    {
        Game.Run(() => Farm.LookAt(Harbour.Pier));
        Game.Click(() => Harbour.Pier);
        Game.WaitUntil(() => Screens.Top is HydroplanScreen);
        _farm.TakePicture("islands");
        Game.Click(() => Harbour.FirstIsland);
        Game.Click(() => Screens.MainButton);
        Game.WaitUntil(() => Screens.Top is HydroplanScreen && Harbour.Plane.IsFlying);
        _farm.TakePicture("flies");
        _farm.ClosePanel();
        _farm.TakePicture("takes-off");
    }

    void UnloadPlane()
    {
        Game.Run(() => Farm.LookAt(Harbour.Pier));
        _farm.TakePicture("landed");
        Game.Click(() => Harbour.SeenPlane);
        Game.WaitUntil(() => Screens.Top is ChestScreenHydro);
        _farm.TakePicture("chest");
        // The first click opens the chest.
        _farm.ClickAnywhere();
        _farm.TakePicture("cargo");
        Game.Drag(Game.Find(() => Screens.Parts<HydroAwardStackView>()));
        Game.WaitUntil(() => Harbour.Plane.IsReadyToFly && Screens.IsIdle);
        _farm.TakePicture("home");
    }

    /// <summary>Finds objects of the port in the game. This code runs in the game's process, not in the test's.</summary>
    static class Harbour
    {
        public static CargoportShip Ship => Cargoport.GetShip(0)!;

        public static Hydroplanes.Plane Plane => Hydroplanes.InstanceReadonly.planes![0]!;

        public static HydroplanEntityBehaviour Pier => WorldController.Instance!.Home!.PlayerCity.GetSlot<HydroplanEntityBehaviour>()!;

        /// <summary>The first plane as an object of the pier. It stays there even during flights, and is null until the model of the pier has loaded.</summary>
        public static HydroplanePlaneView? SeenPlane => Pier.Object.GetBelow<HydroplanePlaneView>();

        /// <summary>The button that lets the ship return at once, or null if it isn't shown.</summary>
        public static BlockButton? SpeedupButton => Screens.Part<CargoportShipView>()?.SpeedupButton is { Object.IsLive: true } button ? button : null;

        public static Component? FirstIsland => Screens.Part<IslandView>()?.SelectButton;
    }
}
