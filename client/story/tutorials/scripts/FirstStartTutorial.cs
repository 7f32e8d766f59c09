using Corvane.Farm;
using Corvane.Gui;
using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Gui.Trade;
using Corvane.Services;
using Corvane.Story;
using Corvane.Streets;
using Corvane.Town;
using Corvane.Trade;
using Corvane.World;

namespace Corvane.Tutorials;

/// <summary>The first tutorials of a new player, from the privacy consent to the first delivered order.</summary>
/// <remarks>
/// Each part adapts to the current state of the farm. If the player leaves the game, it continues at that point. After an exception, a part isn't repeated, and
/// the next one starts soon. The texts of a part are above its method, and their names are also the keys of the translations.
/// </remarks>
public static class FirstStartTutorial
{
    /// <summary>The parts in their order. Each is completed after its last step, or earlier if texts or flying goods follow the player's last task.</summary>
    static readonly (TutorialId Id, Func<Task> Tutorial)[] Chain =
    [
        (TutorialId.FirstStartGreeting, StartGreeting),
        (TutorialId.FirstStartField, StartField),
        (TutorialId.FirstStartCowshed, StartCowshed),
        (TutorialId.FirstStartFieldCollect, StartFieldCollect),
        (TutorialId.FirstStartBuildBakery, StartBuildBakery),
        (TutorialId.FirstStartBakery, StartBakery),
        (TutorialId.FirstStartOrder, StartOrder),
    ];

    /// <summary>The position of a character at the town hall: beside its stairs, where no other building is in front.</summary>
    static readonly Pivot CityHallPivot = new(.46f, .03f, 0);

    public static bool Completed => Tutorial.InstanceReadonly.IsFinished(TutorialId.FirstStartOrder);

    public static CharacterData ted => GlobalConfigs.Instance.characters.ted;
    public static CharacterData lisa => GlobalConfigs.Instance.characters.lisa;
    public static CharacterData meylin => GlobalConfigs.Instance.characters.meylin;

    static CommonEntities Entities => GlobalConfigs.Instance.entities;
    static CommonItems Items => GlobalConfigs.Instance.items;
    static GameScenePlayerMap Map => WorldController.Instance!.Home!.PlayerMap;
    static GameScenePlayerCity City => WorldController.Instance!.Home!.PlayerCity;
    static CitySlotBehaviour? CityHall => City.GetSlot(GlobalConfigs.Instance.slots.cityHall.itemId);

    /// <summary>Starts the first part of this tutorial that the player hasn't finished, and then all later parts.</summary>
    public static async Task Start()
    {
        if (Completed)
            return;
        WorldController.Instance!.CameraController.SetCameraSize(TutorialData.Instance.startTutorCamSize);
        await TutorialSystem.Start(Chain);
    }

    /// <summary>Skips all parts of this tutorial. Only developers can do this.</summary>
    public static void Skip() => TutorialSystem.Skip([.. Chain.Select(part => part.Id)]);

    static readonly Lkey text1_1 = "Good morning, Mayor. Item one of your first day: a signature.";
    static readonly Lkey text1_2 = "Thank you. Item two: a whole town.";
    static readonly Lkey text1_3 = "Corvane went dark, and people left. We start with bread: the smell will bring them back.";
    static readonly Lkey text1_4 = "I'm Ted. I'm in charge of the farm. Nobody has told the cows yet.";

    static async Task StartGreeting()
    {
        var hall = CityHall ?? throw new AbortTutorialException("No City Hall");
        // The player can't skip the privacy consent.
        TutorialBehaviour.Instance.CanSkip = false;
        await TutorialHelpers.MoveToCharacter(meylin, hall, CityHallPivot, CharacterAnimType.Greeting);
        await TutorialSteps.AnyTap().ShowText(text1_1, meylin);
        // Usually does nothing, because install attribution starts at the login, independently of the consent.
        AppsFlyerWrapper.Init(Profile.current!.id!);
        await ScreenController.Screen<GDPRScreen>().Show().AllowInTutorial();
        await Permissions.Init();
        TutorialBehaviour.Instance.CanSkip = true;
        await TutorialSteps.AnyTap().ShowText(text1_2, meylin).Track("Accept GDPR");
        await TutorialSteps.AnyTap().ShowText(text1_3, meylin);

        var field = Map.GetEntity(Entities.field.itemId) ?? throw new AbortTutorialException("No Field");
        await TutorialBehaviour.Instance.SpawnCharacter(meylin, field, Pivot.middleRight + new Vector2(.2f, 0));
        await TutorialHelpers.MoveToCharacter(ted, field, Pivot.middleRight, CharacterAnimType.Greeting);
        await TutorialSteps.AnyTap().ShowText(text1_4, ted);
    }

    static readonly Lkey text2_1 = "No wheat, no bread. Click a field.";
    static readonly Lkey text2_2 = "Now drag the wheat over all the fields. One sweep is enough.";

    static async Task StartField()
    {
        var fields = GetFields(field => field.Recipes is { IsEmpty: true });
        if (fields.Count == 0)
            throw new AbortTutorialException("No empty Fields");
        var screen = await TutorialSteps.MoveToCharacterOpen<FarmScreen>(ted, fields, text2_1, TutorialHelpers.BesideField, Pivot.center, "Tap Field");
        fields = StartWith(screen.Entity, fields);

        var wheat = ItemsMap.Instance.GetRecipe(Items.wheat.itemId);
        var seed = (wheat == null ? null : screen.GetItemView(wheat)) ?? throw new AbortTutorialException("No wheat in field");
        await TutorialSteps.Condition(() => fields.All(field => field.Recipes is not { IsEmpty: true }))
            .AllowUIObject(seed, addArrow: false).AllowWorldRaycast<FarmEntityBehaviour>()
            .ShowText(text2_2, ted).HideTextOnAction().AddHand([seed, .. fields], Items.wheat.icon.GetSprite(), hideOnAction: false)
            .Track("Plant wheat");
        await TutorialSteps.Close(screen);
    }

    static readonly Lkey text3_1 = "The wheat needs time, and the cows need breakfast. Click their shed.";
    static readonly Lkey text3_2 = "Drag the feed over every cow. They don't share.";
    static readonly Lkey text3_3 = "Too slow? Click a cow, then the speed-up button. Today it's free.";
    static readonly Lkey text3_4 = "She's done. Now her neighbour.";
    static readonly Lkey text3_5 = "And the last one. She's been watching you all along.";
    static readonly Lkey text3_6 = "Sweep over the cows to collect the milk.";

    static async Task StartCowshed()
    {
        var shed = Map.GetEntity(Entities.cowshed.itemId) as AnimalsEntityBehaviour ?? throw new AbortTutorialException("No Cowshed");
        var screen = await TutorialSteps.MoveToCharacterOpen<AnimalsScreen>(
            ted, [shed], text3_1, TutorialHelpers.BesideBuilding, new(.75f, .25f, -90), "Tap Cowshed");
        await FeedCows(screen);
        // The profile changes only a moment after the player's last action.
        await TutorialSteps.WaitForAllServerRequests();
        await SpeedupCows(screen);
        await CollectMilk(screen);
        await CompleteAndClose(TutorialId.FirstStartCowshed, screen);
    }

    static async Task FeedCows(AnimalsScreen screen)
    {
        var hungry = GetCows(screen, cow => cow.IsEmpty);
        if (hungry.Length == 0 || Inventory.InstanceReadonly.Count(Items.feed) == 0)
            return;
        var feed = screen.Tools.First();
        await TutorialSteps
            .Condition(() => GetCows(screen, cow => cow.IsEmpty).Length == 0 || !screen.DragActive && Inventory.InstanceReadonly.Count(Items.feed) == 0)
            .AllowUIObject(feed, addArrow: false)
            .ShowText(text3_2, ted).HideTextOnAction().AddHand([feed, .. hungry], Items.feed.icon.GetSprite())
            .Track("Feed cows");
        screen.EndDrag();
    }

    /// <summary>Lets the player finish the milk of all eating cows, one after another.</summary>
    static async Task SpeedupCows(AnimalsScreen screen)
    {
        AnimalUIItemView[] GetEating() => GetCows(screen, cow => cow is { IsEmpty: false, IsFinished: false });
        for (int i = 0; GetEating() is { Length: > 0 } eating; i++)
        {
            var text = i == 0 ? text3_3 : eating.Length > 1 ? text3_4 : text3_5;
            bool IsOneDone() => GetEating().Length < eating.Length;
            await TutorialSteps.Condition(() => screen.SpeedupTooltip != null || IsOneDone())
                .AllowUIObject(eating[0], pivot: Pivot.center + new Vector2(0, .2f)).ShowText(text, ted);
            if (screen.SpeedupTooltip is { } tooltip)
                await TutorialSteps.Condition(() => tooltip.IsDestroyed || IsOneDone())
                    .AllowUIObject(tooltip.Button).ShowText(text, ted).Track($"Speedup cow {i + 1}");
        }
    }

    static async Task CollectMilk(AnimalsScreen screen)
    {
        var ready = GetCows(screen, cow => cow.IsFinished);
        if (ready.Length == 0)
            return;
        await TutorialSteps.Condition(() => GetCows(screen, cow => cow.IsFinished).Length == 0)
            .AllowUIObject(screen, addArrow: false)
            .FilterUIEvents((what, press) => GUIUtils.GetUnderMouseElement<AnimalUIItemView>(press.Position) != null
                ? TutorialStep.Result.Allow
                : TutorialSteps.OnlyDrags(what, press))
            .ShowText(text3_6, ted).AddHand(ready.Select(cow => cow.Object))
            .Track("Collect milk");
    }

    static AnimalUIItemView[] GetCows(AnimalsScreen screen, Func<AnimalUIItemView, bool> filter) =>
        [.. screen.Animals.Where(cow => cow.IsBought && filter(cow))];

    static readonly Lkey text4_1 = "Look, the wheat is ripe already. Click a field.";
    static readonly Lkey text4_2 = "Sweep the sickle over all the wheat. I'll move my feet.";
    static readonly Lkey text4_3 = "That's enough for the first bread in years. All we lack is a bakery.";

    static async Task StartFieldCollect()
    {
        var fields = GetFields(field => field.Recipes is { IsEmpty: false });
        if (fields.Count == 0)
            throw new AbortTutorialException("No working Fields");
        await ProductionEntityBehaviour.SpeedupMultiple(fields);
        fields = [.. fields.Where(field => field.Recipes is { Finished: true })];
        if (fields.Count == 0)
            throw new AbortTutorialException("No finished Fields");
        var screen = await TutorialSteps.MoveToCharacterOpen<FarmScreen>(ted, fields, text4_1, TutorialHelpers.BesideField, Pivot.center, "Tap Field");
        fields = StartWith(screen.Entity, fields);

        var sickle = screen.Tools.First();
        await TutorialSteps.Condition(() => fields.All(field => field.Recipes is not { IsEmpty: false }))
            .AllowUIObject(sickle, addArrow: false).AllowWorldRaycast<FarmEntityBehaviour>()
            .ShowText(text4_2, ted).HideTextOnAction().AddHand([sickle, .. fields], App.Assets.Find<Sprite>(sickle.Tool!.Icon), hideOnAction: false)
            .Track("Collect wheat");
        await TutorialSteps.Close(screen);
        await TutorialSystem.CompleteTutorial(TutorialId.FirstStartFieldCollect);
        await TutorialSteps.AnyTap().ShowText(text4_3, ted);
    }

    static IReadOnlyList<FarmEntityBehaviour> GetFields(Func<FarmEntityBehaviour, bool> filter) =>
        [.. Map.GetEntitiesOrderByColumn(Entities.field.itemId).OfType<FarmEntityBehaviour>().Where(filter)];

    /// <summary>Returns the fields in the order in which the tutorial's hand passes them. It begins with the one that the player has clicked.</summary>
    static IReadOnlyList<FarmEntityBehaviour> StartWith(FarmEntityBehaviour first, IReadOnlyList<FarmEntityBehaviour> fields)
    {
        int index = Math.Max(0, fields.ToList().IndexOf(first));
        return [.. fields.Skip(index), .. fields.Take(index)];
    }

    static readonly Lkey text5_1 = "Open the shop and drag the bakery onto the farm.";
    static readonly Lkey text5_2 = "Finished! Click it and cut the ribbon. They don't trust me with scissors.";

    static async Task StartBuildBakery()
    {
        var bakery = Map.GetEntity(Entities.bakery.itemId) as BuildingEntityBehaviour;
        if (bakery == null)
        {
            if (TutorialData.Instance.bakeryCameraFocus is var focus && focus != default)
                await WorldController.Instance!.CameraController.MoveCameraTo(FieldSpace.ToWorld(focus));
            bakery = await TutorialSteps.SpawnFromShop<BuildingEntityBehaviour>(Entities.bakery, ted, text5_1) ?? throw new AbortTutorialException("No bakery");
        }
        if (bakery.IsBuilt)
            return;
        await TutorialHelpers.MoveCameraTo(bakery);
        // The construction takes some seconds, in which the player can move the camera.
        await TutorialSteps.Condition(() => bakery.IsBuilt || bakery.CanFinishBuild).UnlockDrag();
        await TutorialHelpers.MoveCameraTo(bakery);
        await TutorialSteps.ForceTapWorld(bakery, finish: false, pivot: Pivot.center).AddFinishCondition(() => bakery.IsBuilt).ShowText(text5_2, ted);
    }

    static readonly Lkey text6_1 = "I'm Lisa, Ted's mother. I've kept the recipe in my apron all these years.";
    static readonly Lkey text6_2 = "Click the bakery, dear. It's time for the first loaf.";
    static readonly Lkey text6_3 = "Drag the bread here. The oven takes the wheat from the barn.";
    static readonly Lkey text6_4 = "I can't wait either. Hurry the oven along: it's free today.";
    static readonly Lkey text6_5 = "Click the bread to put it in the barn. Careful, it's hot.";

    static async Task StartBakery()
    {
        var bakery = Map.GetEntity(Entities.bakery.itemId) as FactoryEntityBehaviour ?? throw new AbortTutorialException("No bakery");
        await TutorialSteps.MoveToCharacterAnyTap(lisa, bakery, text6_1, TutorialHelpers.BesideBuilding, animation: CharacterAnimType.Greeting);
        var screen = await TutorialSteps.MoveToCharacterOpen<FactoryScreen>(
            lisa, [bakery], text6_2, TutorialHelpers.BesideBuilding, new(.65f, .25f, -90), "Tap Bakery");
        // Don't keep the object, since the profile can replace it at any time.
        RecipeHostFactory Host() => bakery.Recipes!;

        if (Host().IsEmpty)
        {
            var recipe = ItemsMap.Instance.GetRecipe(Items.bread.itemId);
            var bread = (recipe == null ? null : screen.GetItemView(recipe)) ?? throw new AbortTutorialException("No bread in bakery");
            await TutorialSteps.Condition(() => !Host().IsEmpty)
                .AllowUIObject(bread, addArrow: false).AllowUIObject(screen.MakeButton, addArrow: false)
                .ShowText(text6_3, lisa).HideTextOnAction().AddHand([bread, screen.Machine], Items.bread.icon.GetSprite())
                .Track("Start production");
        }
        if (Host().Ready == 0)
            await TutorialSteps.Condition(() => Host().IsEmpty || Host().Ready > 0)
                .AllowUIObject(screen.Machine.SpeedupButton).ShowText(text6_4, lisa).Track("Speedup production");
        if (Host().Ready > 0)
        {
            int ready = Host().Ready;
            var shelf = screen.Shelf.First();
            await TutorialSteps.Condition(() => shelf.IsReady);
            await TutorialSteps.Condition(() => Host().Ready < ready).AllowUIObject(shelf).ShowText(text6_5, lisa).Track("Collect production");
        }
        await CompleteAndClose(TutorialId.FirstStartBakery, screen);
    }

    static readonly Lkey text7_1 = "This is the Bee, my scooter. We deliver. Click the board to see who's hungry.";
    static readonly Lkey text7_1_1 = "Click a note to see what they would like.";
    static readonly Lkey text7_2 = "Orders bring coins and experience. You pack, I drive. I've only fallen off twice.";
    static readonly Lkey text7_3 = "Grow, bake, deliver: that's how a town wakes up. The rest is on my list.";
    static readonly Lkey text7_4 = "The Bee is back. Who's next?";

    static async Task StartOrder()
    {
        // After skipping an earlier part, the player can deliver an order before this part starts.
        if (Orderboard.InstanceReadonly.completed > 0)
            return;
        if (Orderboard.InstanceReadonly.orders.At(0) is not { CanComplete: true })
            throw new AbortTutorialException("Can't complete order");
        var board = City.GetSlot<OrderboardEntityBehaviour>() ?? throw new AbortTutorialException("No Orderboard");
        var delivery = GameSceneDelivery.Get();
        await TutorialHelpers.MoveCameraTo(board);
        delivery?.Greet();
        using var end = new Finally(() => delivery?.EndGreeting());
        await DeliverOrder(board, delivery);
        await WatchDelivery(delivery);
        if (CityHall is not { } hall)
            return;
        await TutorialHelpers.MoveToCharacter(meylin, hall, CityHallPivot, CharacterAnimType.Greeting);
        await TutorialSteps.AnyTap().ShowText(text7_3, meylin);
        delivery?.ForceCompleteDelivery();
        await TutorialHelpers.MoveCameraTo(board);
        // The click only ends the step. If it opened a screen, that would be behind the screen with the rewards.
        await TutorialSteps.AnyTap().ShowText(text7_4, ted);
    }

    static async Task DeliverOrder(OrderboardEntityBehaviour board, GameSceneDelivery? delivery)
    {
        var screen = await TutorialSteps.ForceOpen<OrderBoardScreen>(ted, [board], text7_1, new(.7f, .5f, -90), "Open orderboard", delivery?.Vespa?.Object);
        int orders = Orderboard.InstanceReadonly.totalOrders;
        screen.ForceFullPathDelivery = true;
        await ChooseNote(screen);
        await TutorialSteps.Condition(() => Orderboard.InstanceReadonly.totalOrders != orders)
            .AllowUIObject(screen.CollectButton, pivot: Pivot.middleLeft).Highlight(screen.Details).Track("Collect order");
        SpeedupAppleTree();
        await CompleteAndClose(TutorialId.FirstStartOrder, screen);
    }

    /// <summary>The camera follows the scooter until it has delivered the order, or until the player clicks.</summary>
    static async Task WatchDelivery(GameSceneDelivery? delivery)
    {
        var camera = WorldController.Instance!.CameraController;
        if (delivery?.Vespa is { } scooter)
            camera.StartCameraFollow(scooter);
        await TutorialSteps.Condition(() => delivery is not { DeliveryState: DeliveryState.MoveTo or DeliveryState.Delivered })
            .FinishOnAnyTap()
            .Highlight(delivery?.Vespa?.Object).ShowText(text7_2, ted, Pivot.bottomLeft).Track("Complete delivery");
        camera.StopControl(WorldCameraController.ControlCoroutineType.Follow);
    }

    /// <summary>Waits until the player has selected an order or delivered the selected one. Asks again if the board has replaced its orders.</summary>
    static async Task ChooseNote(OrderBoardScreen screen)
    {
        bool isChosen = false;
        while (!isChosen)
        {
            var note = screen.GetAllOrders.First();
            await TutorialSteps.ForceClickUI(note, pivot: Pivot.middleRight)
                .AllowUIObject(screen.CollectButton, addArrow: false)
                .AddFinishCondition(() => note.IsDestroyed)
                .FilterUIEvents((what, _) =>
                {
                    isChosen |= what == TutorialStep.Event.UIPointerClick;
                    return TutorialStep.Result.Allow;
                })
                .Highlight(screen.Details)
                .ShowText(text7_1_1, ted, Pivot.bottomLeft)
                .Track("Select order");
        }
    }

    /// <summary>Ripens the apples on the first tree, so that the player can pick some soon after the first tutorials.</summary>
    static void SpeedupAppleTree() => (Map.GetEntity(Entities.appleTree.itemId) as TreeEntityBehaviour)?.TrySpeedupSingle().Forget();

    /// <summary>Completes a part after the player's last task. Closes the screen when the goods and rewards have reached their counters.</summary>
    static async Task CompleteAndClose(TutorialId id, UIScreen screen)
    {
        await TutorialSystem.CompleteTutorial(id);
        await TutorialSteps.Condition(() => !DropSystem.Active);
        await TutorialSteps.Close(screen);
    }
}
