using Corvane.Farm;
using Corvane.Gui.Trade;
using Corvane.Story;
using Corvane.Streets;
using Corvane.Trade;
using Corvane.World;

namespace Corvane.Tutorials;

// The seventh and last tutorial of a new player, who completes the first order. Ted delivers it on his scooter.
public static partial class FirstStartTutorial
{
    static readonly Lkey text7_1 = "This is the Bee, my scooter. We deliver. Click the board to see who's hungry.";
    static readonly Lkey text7_1_1 = "Click a note to see what they would like.";
    static readonly Lkey text7_2 = "Orders bring coins and experience. You pack, I drive. I've only fallen off twice.";
    static readonly Lkey text7_3 = "Grow, bake, deliver: that's how a town wakes up. The rest is on my list.";
    static readonly Lkey text7_4 = "The Bee is back. Who's next?";

    static async Task StartOrder()
    {
        // After skipping an earlier tutorial, the player can deliver an order before this one starts.
        if (Orderboard.InstanceReadonly.completed > 0)
            return;
        if (Orderboard.InstanceReadonly.orders.At(0) is not { CanComplete: true })
            throw new AbortTutorialException("Can't complete order");
        var board = City.GetSlot<OrderboardEntityBehaviour>() ?? throw new AbortTutorialException("No Orderboard");
        var delivery = GameSceneDelivery.Get()!;
        await TutorialHelpers.MoveCameraTo(board);
        delivery.Greet();
        using var end = new Finally(delivery.EndGreeting);
        await CompleteOrder(board, delivery);
        await WatchDelivery(delivery);
        await TutorialSteps.MoveToCharacterAnyTap(meylin, CityHall, text7_3, CityHallPivot, animation: CharacterAnimType.Greeting);
        delivery.ForceCompleteDelivery();
        await TutorialHelpers.MoveCameraTo(board);
        // The click only ends the step. If it opened a screen, that would be behind the screen with the rewards.
        await TutorialSteps.AnyTap().ShowText(text7_4, ted);
    }

    static async Task CompleteOrder(OrderboardEntityBehaviour board, GameSceneDelivery delivery)
    {
        var screen = await TutorialSteps.ForceOpen<OrderBoardScreen>(
            ted, [board], text7_1, arrowPivot: new(.7f, .5f, -90), "Open orderboard", mentioned: delivery.Vespa?.Object);
        int orders = Orderboard.InstanceReadonly.totalOrders;
        screen.ForceFullPathDelivery = true;
        await SelectOrder(screen);
        await TutorialSteps.Condition(() => Orderboard.InstanceReadonly.totalOrders != orders)
            .AllowUIObject(screen.CollectButton, pivot: Pivot.middleLeft).Highlight(screen.Details).Track("Collect order");
        SpeedupAppleTree();
        await CompleteAndClose(TutorialId.FirstStartOrder, screen);
    }

    /// <summary>Waits until the player has selected an order or completed the selected one. Asks again if the board has replaced its orders.</summary>
    static async Task SelectOrder(OrderBoardScreen screen)
    {
        bool hasClicked = false;
        while (!hasClicked)
        {
            var note = screen.GetAllOrders.First();
            await TutorialSteps.ForceClickUI(note, pivot: Pivot.middleRight)
                .AllowUIObject(screen.CollectButton, addArrow: false)
                .AddFinishCondition(() => note.IsDestroyed)
                .FilterUIEvents((what, _) =>
                {
                    // This filter blocks nothing. It only remembers a click.
                    hasClicked |= what == TutorialStep.Event.UIPointerClick;
                    return TutorialStep.Result.Allow;
                })
                .Highlight(screen.Details).ShowText(text7_1_1, ted, Pivot.bottomLeft).Track("Select order");
        }
    }

    /// <summary>Ripens the apples on the first tree, so that the player can pick some soon after the first tutorials.</summary>
    static void SpeedupAppleTree() => (Map.GetEntity(Entities.appleTree.itemId) as TreeEntityBehaviour)?.TrySpeedupSingle().Forget();

    /// <summary>Follows the scooter with the camera until it has delivered the order, or until the player clicks.</summary>
    static async Task WatchDelivery(GameSceneDelivery delivery)
    {
        var camera = WorldController.Instance!.CameraController;
        if (delivery.Vespa is { } scooter)
            camera.StartCameraFollow(scooter);
        await TutorialSteps.Condition(() => delivery.DeliveryState is not (DeliveryState.MoveTo or DeliveryState.Delivered))
            .FinishOnAnyTap()
            .Highlight(delivery.Vespa?.Object).ShowText(text7_2, ted, Pivot.bottomLeft).Track("Complete delivery");
        camera.StopControl(WorldCameraController.ControlCoroutineType.Follow);
    }
}
