using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the tutorials about the pier with its planes.</summary>
public sealed class PlaneTutorialTests : PlayedTutorialTests
{
    [Fact]
    public void TutorialsSendAPlaneAndBuyAnother()
    {
        RestartWithTown(level: 14, district: 1, "hydroplanePier");
        SendPlane();
        Unload();
        BuyPlane();
    }

    /// <summary>The game logs in again before every click, as it does after being minimised for a while. The tutorial must continue after that.</summary>
    void SendPlane()
    {
        new TutorialPlayer(App) { BeforeAction = () => App.Await(Connection.Reconnect()) }.PlayTutorial(TutorialId.Hydroplane, StartDueTutorials);
        Assert.True(Hydroplanes.InstanceReadonly.planes![0]!.IsFinishFly);
        Assert.IsType<ChestScreenHydro>(Top);
    }

    /// <summary>The tutorial starts when the player has unloaded the plane after its second flight.</summary>
    void BuyPlane()
    {
        PlayTutorial(TutorialId.HydroplaneBuyPlane, () =>
        {
            // Sends the plane to the nearest island.
            App.Click(WaitFor<HydroplanScreen>().Islands[0].SelectButton!.Rect);
            App.Click(WaitFor<IslandInfoScreen>().FlyButton.Rect);
            // The flight takes more than an hour.
            Game.RestartLater(Duration.Hours(12));
            City.GetSlot<HydroplanEntityBehaviour>()!.Tap();
            App.Click(WaitFor<HydroplanScreen>().Planes.First().ActionButton!.Rect);
            Unload();
        });
        Assert.IsType<HydroplanScreen>(Top);
    }

    /// <summary>Opens the cargo of the plane, and collects it with one sweep.</summary>
    void Unload()
    {
        var cargo = WaitFor<ChestScreenHydro>();
        App.Click(App.Center(cargo.Rect));
        App.Advance(1);
        App.Drag(20, App.Center(cargo.Awards[0].Rect), App.Center(cargo.Awards[^1].Rect));
        App.Until(() => Top is HydroplanScreen { active: true });
    }
}
