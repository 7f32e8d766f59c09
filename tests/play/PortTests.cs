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
        game.Click(() => Farm.Part<CargoportButton>());
        game.WaitUntil(() => Farm.Top is CargoportScreen);
        farm.TakePicture("crates");
        game.Drag(game.Find(() => Farm.Parts<CargoNeedItemView>()));
        game.WaitUntil(() => Harbour.Ship.finishTime.IsActive);
        farm.TakePicture("loaded");
        game.Click(() => Harbour.SpeedupButton);
        game.WaitUntil(() => Harbour.Ship.IsFinish);
        farm.TakePicture("back");
        game.Drag(game.Find(() => Farm.Parts<CargoRewardItem>()));
        game.WaitUntil(() => !Harbour.Ship.IsFinish && !DropSystem.Active);
        farm.TakePicture("unloaded");
        farm.ClosePanel();

        game.Ask(() => Farm.LookAt(Harbour.Pier));
        game.Click(() => Harbour.Pier);
        game.WaitUntil(() => Farm.Top is HydroplanScreen);
        farm.TakePicture("islands");
        game.Click(() => Harbour.FirstIsland);
        game.Click(() => Farm.MainButton);
        game.WaitUntil(() => Farm.Top is HydroplanScreen && Harbour.Plane.IsFlying);
        farm.TakePicture("flies");
        farm.ClosePanel();
        farm.TakePicture("takes-off");

        farm.RestartLater(120);
        game.Ask(() => Farm.LookAt(Harbour.Pier));
        farm.TakePicture("landed");
        game.Click(() => Harbour.SeenPlane);
        game.WaitUntil(() => Farm.Top is ChestScreenHydro);
        farm.TakePicture("chest");
        farm.Tap(900, 300);
        farm.TakePicture("cargo");
        game.Drag(game.Find(() => Farm.Parts<HydroAwardStackView>()));
        game.WaitUntil(() => Harbour.Plane.IsReadyToFly && Farm.IsIdle);
        farm.TakePicture("home");
    }

    /// <summary>Finds objects of the port in the game. This code runs in the game's process, not in the test's.</summary>
    static class Harbour
    {
        public static CargoportShip Ship => Cargoport.GetShip(0)!;

        public static Hydroplanes.Plane Plane => Hydroplanes.InstanceReadonly.planes![0]!;

        public static HydroplanEntityBehaviour Pier => WorldController.Instance!.Home!.PlayerCity.GetSlot<HydroplanEntityBehaviour>()!;

        public static HydroplanePlaneView? SeenPlane => Pier.Object.GetBelow<HydroplanePlaneView>();

        public static BlockButton? SpeedupButton => Farm.Part<CargoportShipView>()?.SpeedupButton is { Object.IsLive: true } button ? button : null;

        public static Component? FirstIsland => Farm.Part<IslandView>()?.SelectButton;
    }
}
