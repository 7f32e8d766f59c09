using Corvane.Kit;
using Corvane.Modules;
using Engine;

namespace Corvane.Play;

/// <summary>Plays in a real window: sends out a ship and a plane, and unloads them after their return.</summary>
public sealed class PortTests
{
    [Fact]
    public void PlayerSendsAndUnloadsAShipAndAPlane()
    {
        using var farm = new PlayedFarm("port");
        var game = farm.Window;
        farm.RestartLater(4, "port.json");
        game.Click(() => Screens.Part<CargoportButton>());
        game.WaitUntil(() => Screens.Top is CargoportScreen);
        farm.TakePicture("crates");
        game.Drag(game.Find(() => Screens.Parts<CargoNeedItemView>()));
        game.WaitUntil(() => Harbour.Ship.finishTime.IsActive);
        farm.TakePicture("loaded");
        game.Click(() => Harbour.SpeedupButton);
        game.WaitUntil(() => Harbour.Ship.IsFinish);
        farm.TakePicture("back");
        game.Drag(game.Find(() => Screens.Parts<CargoRewardItem>()));
        game.WaitUntil(() => !Harbour.Ship.IsFinish && !DropSystem.Active);
        farm.TakePicture("unloaded");
        farm.ClosePanel();

        game.Run(() => Farm.LookAt(Harbour.Pier));
        game.Click(() => Harbour.Pier);
        game.WaitUntil(() => Screens.Top is HydroplanScreen);
        farm.TakePicture("islands");
        game.Click(() => Harbour.FirstIsland);
        game.Click(() => Screens.MainButton);
        game.WaitUntil(() => Screens.Top is HydroplanScreen && Harbour.Plane.IsFlying);
        farm.TakePicture("flies");
        farm.ClosePanel();
        farm.TakePicture("takes-off");

        farm.RestartLater(120);
        game.Run(() => Farm.LookAt(Harbour.Pier));
        farm.TakePicture("landed");
        game.Click(() => Harbour.SeenPlane);
        game.WaitUntil(() => Screens.Top is ChestScreenHydro);
        farm.TakePicture("chest");
        farm.Tap(900, 300);
        farm.TakePicture("cargo");
        game.Drag(game.Find(() => Screens.Parts<HydroAwardStackView>()));
        game.WaitUntil(() => Harbour.Plane.IsReadyToFly && Screens.IsIdle);
        farm.TakePicture("home");
    }

    /// <summary>Finds objects of the port in the game. This code runs in the game's process, not in the test's.</summary>
    static class Harbour
    {
        public static CargoportShip Ship => Cargoport.GetShip(0)!;

        public static Hydroplanes.Plane Plane => Hydroplanes.InstanceReadonly.planes![0]!;

        public static HydroplanEntityBehaviour Pier => WorldController.Instance!.Home!.PlayerCity.GetSlot<HydroplanEntityBehaviour>()!;

        public static HydroplanePlaneView? SeenPlane => Pier.Object.GetBelow<HydroplanePlaneView>();

        public static BlockButton? SpeedupButton => Screens.Part<CargoportShipView>()?.SpeedupButton is { Object.IsLive: true } button ? button : null;

        public static Component? FirstIsland => Screens.Part<IslandView>()?.SelectButton;
    }
}
