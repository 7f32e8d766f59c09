/*
 * Sends the delivery scooter to buildings of the town and follows its state from MoveTo through
 * Delivered and MoveBack to Waiting. DeliverTo takes a target and a deadline, and its task
 * completes when the trip is over. The tests check the timing, an early end, and how scenarios
 * hold up or hide the scooter.
 */
namespace Corvane.Client.Tests;

public sealed class DeliveryTests : GameTests
{
    /// <summary>
    /// Looked up on each access, as is the scooter, so nothing is cached between the steps of a
    /// test.
    /// </summary>
    static GameSceneDelivery Delivery => GameSceneDelivery.Get()!;
    static VespaBehaviour Scooter => Delivery.Vespa!;

    /// <summary>The first house is near. The second one is far away, and the scooter has little time to reach it.</summary>
    [Theory]
    [InlineData("farmBarn", 25)]
    [InlineData("port", 12)]
    public void ScooterDeliversAnOrderAndReturnsInTime(string house, int seconds)
    {
        // Must be read before the trip starts, as the return is measured against it.
        var home = Scooter.Object.WorldPosition;
        var trip = Delivery.DeliverTo(Find(house), Timestamp.Now + Duration.Seconds(seconds));
        App.Advance(1);
        Assert.Equal(DeliveryState.MoveTo, Delivery.DeliveryState);
        App.Until(() => Delivery.DeliveryState == DeliveryState.Delivered);
        Assert.True(Vector3.Distance(Find(house).Object.WorldPosition, Scooter.Object.WorldPosition) < 6);
        // The limit is the whole time allowed, although part of it has already passed.
        App.Await(trip, limit: seconds);
        Assert.Equal((DeliveryState.Waiting, true), (Delivery.DeliveryState, Scooter.Object.Active));
        App.Advance(1);
        Assert.True(Vector3.Distance(home, Scooter.Object.WorldPosition) < 2);
    }

    /// <summary>The scooter must not skip a part of the path to save time.</summary>
    [Fact]
    public void ScooterDrivesItsWholeWayBackIfThereIsTime()
    {
        Delivery.DeliverTo(Find("cityHall"), Timestamp.Now + Duration.Seconds(20)).Forget();
        App.Until(() => Delivery.DeliveryState == DeliveryState.MoveBack);
        // Lets one frame pass after the change of state, so the first measured step lies within
        // the way back.
        App.Frames();
        // Compares the position before and after each frame. A jump of .5 units or more, or a
        // hidden scooter, fails the test, even in the frame that ends the way back.
        for (var before = Scooter.Object.WorldPosition; Delivery.DeliveryState == DeliveryState.MoveBack; before = Scooter.Object.WorldPosition)
        {
            App.Frames();
            Assert.True(Scooter.Object.Active && Vector3.Distance(before, Scooter.Object.WorldPosition) < .5f);
        }
    }

    [Fact]
    public void RiderSitsStillOnTheScooter()
    {
        Delivery.DeliverTo(Find("farmBarn"), Timestamp.Now + Duration.Seconds(25)).Forget();
        App.Advance(1.5f);
        var leg = Scooter.View!.Object.AllBelow<ModelParts>().ToArray().Select(parts => parts.Find("legLeft")).OfType<SceneObject>().Single();
        var (position, pose) = (Scooter.Object.WorldPosition, leg.Rotation);
        App.Advance(.2f);
        // Proves that the scooter is moving. Without this, a leg at rest would say nothing about
        // the ride.
        Assert.NotEqual(position, Scooter.Object.WorldPosition);
        Assert.Equal(pose, leg.Rotation);
    }

    [Fact]
    public void DeliveryCanBeEndedAtAnyMoment()
    {
        var home = Scooter.Object.WorldPosition;
        // Ends the trip after .2, 1.2 and so on up to 11.2 seconds, just before the deadline of
        // 12. The rounds share one game, so each also shows that a new delivery can follow one
        // that was cut short.
        for (int moment = 0; moment < 12; moment++)
        {
            var trip = Delivery.DeliverTo(Find("farmBarn"), Timestamp.Now + Duration.Seconds(12));
            App.Advance(.2f + moment);
            Delivery.ForceCompleteDelivery();
            // Ending a delivery isn't instant: the task gets up to 3 seconds to complete.
            App.Await(trip, limit: 3);
            Assert.Equal((DeliveryState.Waiting, true, false), (Delivery.DeliveryState, Scooter.Object.Active, Scooter.Locked));
            Assert.True(Vector3.Distance(home, Scooter.Object.WorldPosition) < 2);
        }
    }

    [Fact]
    public void ScooterWaitsDuringAScenario()
    {
        Delivery.DeliverTo(Find("farmBarn"), Timestamp.Now + Duration.Seconds(30)).Forget();
        App.Until(() => Delivery.DeliveryState == DeliveryState.Delivered);
        var told = Scenario.Start(GameData.All<ScenarioData>().First(scene => scene.letterbox));
        App.Until(() => Scenario.IsLetterboxActive);
        // Taken only once the letterbox is visible, because the scooter may still move until then.
        var position = Scooter.Object.WorldPosition;
        App.Advance(4);
        Assert.Equal((DeliveryState.Delivered, position), (Delivery.DeliveryState, Scooter.Object.WorldPosition));
        Scenario.Skip();
        App.Await(told);
        // The way back must begin within a second after the scenario, so the delivery resumes
        // instead of starting over.
        App.Until(() => Delivery.DeliveryState == DeliveryState.MoveBack, 1);
    }

    [Fact]
    public void ScooterIsHiddenWhileItsRiderIsInAScenario()
    {
        var scene = Scenario.Start(GameData.All<ScenarioData>().Single(scene => scene.name == "darkSquareBegin"));
        // Waits for both conditions, so a view that was hidden before the scenario began isn't
        // enough.
        App.Until(() => Scenario.Active.Count > 0 && !Scooter.View!.Object.Active);
        Scenario.Skip();
        App.Await(scene);
        Assert.True(Scooter.View!.Object.Active);
    }

    /// <summary>
    /// Looks the building up by its name in the player's city. The tests use the result both as a
    /// destination and to measure distances.
    /// </summary>
    static CitySlotBehaviour Find(string name) => GameScenePlayerCity.Get()!.GetSlot<CityBuildingBehaviour>(name);
}
