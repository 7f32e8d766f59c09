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
    // The texts in their order. The names are also the keys of the translations.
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

        var screen = await TutorialSteps.ForceOpen<OrderBoardScreen>(
            ted, [board], text7_1, arrowPivot: new(.7f, .5f, -90), "Open orderboard", mentioned: delivery.Vespa?.Object);
        // The camera will follow the scooter, so it mustn't skip a part of its path.
        screen.ForceFullPathDelivery = true;
        await CompleteOrder(screen);
        // Ripens the apples on the first tree, so that the player can pick some soon after this tutorial.
        SpeedupAppleTree();
        await CompleteAndClose(TutorialId.FirstStartOrder, screen);

        await WatchDelivery(delivery);
        await TutorialSteps.MoveToCharacterAnyTap(meylin, CityHall, text7_3, CityHallPivot, animation: CharacterAnimType.Greeting);
        // The last text says that the scooter is back.
        delivery.ForceCompleteDelivery();
        await TutorialHelpers.MoveCameraTo(board);
        // The click only ends the step. If it opened a screen, that would be behind the screen with the rewards.
        await TutorialSteps.AnyTap().ShowText(text7_4, ted);
    }

    /// <summary>Waits until the player has selected an order and completed it, or has completed the one that was already selected.</summary>
    static async Task CompleteOrder(OrderBoardScreen screen)
    {
        int orders = Orderboard.InstanceReadonly.totalOrders;
        bool hasClicked = false;
        // The board may replace its orders before the click. The step then starts again with a new note.
        while (!hasClicked)
        {
            var note = screen.GetAllOrders.First();
            await TutorialSteps.ForceClickUI(note, pivot: Pivot.middleRight)
                .AllowUIObject(screen.CollectButton, addArrow: false)
                .OnClick(_ => hasClicked = true)
                .AddFinishCondition(() => note.IsDestroyed)
                .Highlight(screen.Details).ShowText(text7_1_1, ted, Pivot.bottomLeft).Track("Select order");
        }
        await TutorialSteps.Condition(() => Orderboard.InstanceReadonly.totalOrders != orders)
            .AllowUIObject(screen.CollectButton, pivot: Pivot.middleLeft).Highlight(screen.Details).Track("Collect order");
    }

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
