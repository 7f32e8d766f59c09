/*
 * Drives the skin screen and the signs above buildings with simulated clicks, then compares what
 * the building's profile slot stores, which view is shown and what the player's inventory holds.
 * Each test restarts the game with a prepared wallet, town or dog and looks up its building only
 * afterwards. The order board tests then run through Open, Choose and the apply button, with
 * ChoosePart in between when more than one part of the board has skins. These helpers act on the
 * screen on top, so Open must come first. The house tests use Finish to get a completed house, and
 * Click to bring it into view and hit it.
 */
using Corvane.Gui.Events;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests how players try skins on buildings. A building keeps a new skin only if the player applies it.</summary>
public sealed class SkinTests : GameTests
{
    /// <summary>
    /// Looked up again at each use, so it still finds the board of the running game after a
    /// restart. Skin data can be kept in variables across restarts, as the order board test does.
    /// </summary>
    static OrderboardEntityBehaviour Board => WorldController.Instance!.Home!.PlayerCity.GetSlot<OrderboardEntityBehaviour>()!;

    [Fact]
    public void SkinIsPreviewedAndThenCancelledOrApplied()
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            // One item of each skin lets the counts at the end tell an applied skin from a
            // cancelled one.
            foreach (var skin in Skins)
                wallet.items[skin.itemId] = 1;
        });
        foreach (var skin in Skins)
            GameSceneSkins.CompleteTutorial(skin, Board);
        // Must be read before the first preview, because cancelling has to bring back this view.
        string own = Board.GetView()!.guid;
        Open();
        // There is one card more than there are skins, because the look without a skin has its own
        // card. Three skins would give four cards.
        Assert.Equal(1 + Skins.Length, ((SkinScreen)Top).Skins.Count());
        Choose(Skins[0]);
        // The preview changes the board in the town itself, before anything is applied.
        Assert.True(Board.IsCurrentView(Skins[0].view.guid));
        // A click outside the panel cancels the choice.
        App.Click(new Vector2(60, 500));
        App.Advance(2);
        Assert.IsType<MainScreen>(Top);
        Assert.True(Board.IsCurrentView(own));

        Open();
        // The skin that the player has cancelled is no longer selected.
        Assert.Null(((SkinScreen)Top).Skins.Single(card => card.IsSelected).Data.SkinData);
        // The selected card is the look that the board already wears, so there is nothing to
        // apply.
        Assert.False(((SkinScreen)Top).ApplyButton.Interactable);
        // Choose waits only two frames, so the view of the first skin may still be loading when
        // the second is requested. The second must win.
        Choose(Skins[0]);
        Choose(Skins[1]);
        // The player applies the skin immediately, while its view may still be loading.
        App.Click(((SkinScreen)Top).ApplyButton.Rect);
        App.Advance(2);
        Assert.IsType<MainScreen>(Top);
        Assert.Same(Skins[1], Board.profileSlot.GetSkinData(0));
        Assert.True(Board.IsCurrentView(Skins[1].view.guid));
        // Applying a skin takes its item out of the inventory: the cancelled skin still counts 1,
        // the applied one went from 1 to 0.
        Assert.Equal((1, 0), (Inventory.InstanceReadonly.Count(Skins[0].itemId), Inventory.InstanceReadonly.Count(Skins[1].itemId)));
    }

    [Fact]
    public void OrderBoardAndScooterGetTheirSkinsTogether()
    {
        // The index of a skin group selects the part of the building: 0 is the board itself, 1 is
        // the scooter. ChoosePart and GetSkinData use the same index.
        CitySlotSkinData blossom = Skins[0], scooter = Board.slotData.skinGroups[1].skins[0];
        Game.RestartLater(Duration.Zero, wallet => wallet.items[scooter.itemId] = 1);
        GameSceneSkins.CompleteTutorial(scooter, Board);
        Open();
        // The player's only skin is for the delivery scooter, which belongs to the order board. Null stands for the scooter without a skin.
        Assert.Equal([null, scooter], ((SkinScreen)Top).Skins.Select(card => card.Data.SkinData));
        App.Await(ScreenController.Instance.CloseAllScreens());

        GameSceneSkins.CompleteTutorial(blossom, Board);
        App.Await(new QuestPlayer.GiveStacks { stacks = [ItemStack.CitySlotSkin(blossom, 1)] }.WaitForServerApprove());
        var delivery = GameSceneDelivery.Get()!;
        // The delivery isn't awaited, because the skin screen has to open while the scooter is
        // still on its way.
        delivery.DeliverTo(WorldController.Instance!.Home!.PlayerCity.GetSlot<FarmMainHouseBehaviour>()!, Timestamp.Now + Duration.Seconds(30)).Forget();
        App.Advance(3);
        Open();
        delivery.DeliverTo(WorldController.Instance!.Home!.PlayerCity.GetSlot<FarmMainHouseBehaviour>()!, Timestamp.Now + Duration.Seconds(30)).Forget();
        App.Advance(1);
        // One delivery began before the screen opened and one while it was open, both set to 30
        // seconds ahead. Only about five seconds have passed, yet the scooter must be waiting, so
        // that its skin can be previewed.
        Assert.Equal(DeliveryState.Waiting, delivery.DeliveryState);
        // Now both parts have a skin, so the screen shows no cards until the player chooses a
        // part. With skins for only one part, the cards appeared at once.
        Assert.Empty(((SkinScreen)Top).Skins);
        ChoosePart(1);
        Choose(scooter);
        ChoosePart(0);
        Choose(blossom);
        App.Advance(1);
        // The scooter must keep its preview after the player has switched to the board and chosen
        // a skin there.
        Assert.True(delivery.Vespa!.IsCurrentView(scooter.view.guid));
        App.Click(((SkinScreen)Top).ApplyButton.Rect);
        App.Advance(2);
        // One click applies the choices for both parts. The result is in the order of the groups,
        // although the scooter's skin was chosen first.
        Assert.Equal([blossom, scooter], Board.profileSlot.GetCurrentSkins());

        // After a restart, the views can only come from the saved profile, not from the preview.
        Game.RestartLater(Duration.Minutes(1));
        Assert.Equal((true, true), (Board.IsCurrentView(blossom.view.guid), GameSceneDelivery.Get()!.Vespa!.IsCurrentView(scooter.view.guid)));
        Assert.Equal(blossom.caption, Board.GetName());
    }

    [Fact]
    public void LockedSeasonSkinCanOnlyBePreviewed()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 12);
        App.Until(() => SeasonPass.InstanceReadonly.IsActive);
        var port = WorldController.Instance!.Home!.PlayerCity.GetSlot<PortEntityBehaviour>()!;
        var moonlight = GameData.All<CitySlotSkinData>().Single(skin => skin.name == "shipMoonlight");
        // The player has been given no skin, so it is the skin of the active season that counts as
        // available here.
        Assert.True(port.AnySkinAvailable);

        // The second argument preselects the skin, which is why its card is already selected below
        // without a click.
        App.Await(ScreenController.Instance.Show<SkinScreen, SkinScreen.Data>(new(port, moonlight)));
        App.Advance(1);

        var wardrobe = (SkinScreen)Top;
        Assert.Equal([false, true], wardrobe.Skins.Select(card => card.Data.IsLocked));
        Assert.Equal([false, true], wardrobe.Skins.Select(card => card.IsSelected));
        Assert.False(wardrobe.ApplyButton.Interactable);
        // The district of the port is locked, so the port has no ship yet. The skin screen shows one as a preview.
        Assert.True(port.SkinGroupViews[0].View is { IsLive: true });
        App.Click(wardrobe.Skins.Last().SeasonButton.Rect);
        App.Advance(2);
        Assert.IsType<SeasonPassScreen>(Top);
        // The preview ship must disappear with the skin screen, as the port itself still has none.
        Assert.Null(port.SkinGroupViews[0].View);
    }

    /// <summary>When the next reward is ready, a sign for it appears automatically above the building.</summary>
    [Fact]
    public void SkinGivesItsRewardsOneAfterAnother()
    {
        var royal = GameData.All<CitySlotSkinData>().Single(skin => skin.name == "doghouseRoyal");
        // The doghouse is built, its own reward is claimed and the dog's reward of today is taken.
        // That leaves the skin's reward as the one that the sign can stand for.
        Game.RestartLater(Duration.Zero,
            wallet => (wallet.level, wallet.items[royal.itemId]) = (12, 1),
            build: city => city.slots[FarmDogData.Instance.doghouseSlot]!.BuildInitial(1),
            dog: dog => (dog.state, dog.claimedDoghouseReward, dog.dailyClaimed, dog.day) =
                (FarmDogState.DoghouseBuilt, true, true, GameTime.CurrentDay(GameTime.timezone)));
        var house = WorldController.Instance!.Home!.PlayerCity.GetSlot<FarmDoghouseEntityBehaviour>()!;
        App.Await(new PlayerCity.SetSlotSkin { sceneId = house.sceneId, groups = [new() { index = 0, skin = royal }] }.WaitForServerApprove());
        App.Advance(1);
        // The second round proves that the sign returns by itself: between the rounds, only time
        // passes.
        for (int present = 0; present < 2; present++)
        {
            Assert.NotNull(house.ui.GetEntityTooltip<CitySlotSkinTooltip>());
            int money = Inventory.InstanceReadonly.money;
            house.Tap();
            App.Advance(1);
            Assert.Equal((money + royal.rewardInfo.item.amount, null), (Inventory.InstanceReadonly.money, house.ui.GetEntityTooltip<CitySlotSkinTooltip>()));
            // Read after the reward has been collected, so it is the time of the next one. The
            // extra second moves the clock safely past it.
            Game.GoTo(house.skinReward.NearRewardTime + Duration.Seconds(1));
            App.Advance(1);
        }
    }

    /// <summary>The purchase of the royal doghouse applies its skin. If the player removes the skin, no tutorial may present it as new.</summary>
    [Fact]
    public void RemovedSkinIsntPresentedAsNew()
    {
        var royal = GameData.All<CitySlotSkinData>().Single(skin => skin.name == "doghouseRoyal");
        Game.RestartLater(Duration.Zero,
            wallet => wallet.level = 12,
            build: city => city.slots[FarmDogData.Instance.doghouseSlot]!.BuildInitial(1),
            dog: dog => (dog.state, dog.claimedDoghouseReward, dog.dailyClaimed, dog.day) =
                (FarmDogState.DoghouseBuilt, true, true, GameTime.CurrentDay(GameTime.timezone)));
        var house = WorldController.Instance!.Home!.PlayerCity.GetSlot<FarmDoghouseEntityBehaviour>()!;
        // Unlike the other tests, this one doesn't call CompleteTutorial for the skin, since that
        // would hide the very tutorial that must not start.
        new ChangeInventory { stacks = [ItemStack.CitySlotSkin(royal, 1)] }.Run();
        App.Await(new PlayerCity.SetSlotSkin { sceneId = house.sceneId, groups = [new() { index = 0, skin = royal }] }.WaitForServerApprove());
        App.Await(ScreenController.Instance.Show<SkinScreen, SkinScreen.Data>(new(house)));
        App.Advance(1);
        Choose(null);
        App.Click(((SkinScreen)Top).ApplyButton.Rect);
        App.Advance(2);
        // The item count goes from 1 to 0 when the skin is applied, and back to 1 when it is
        // removed.
        Assert.Equal((null, 1), (house.profileSlot.GetSkinData(0), Inventory.InstanceReadonly.Count(royal.itemId)));
        Assert.False(TutorialSystem.active);
    }

    /// <summary>The first click opens a tooltip, and a later one opens the screen with the skins. The second click of a double click is ignored.</summary>
    /// <param name="givesPresents">Whether the current skin gives rewards. The tooltip then says when the next one is due.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void FirstClickShowsTheNameOfAHouseAndTheNextItsSkins(bool givesPresents)
    {
        var ivy = GameData.All<CitySlotSkinData>().Single(skin => skin.name == "lilyHouseIvy");
        var house = Finish("lilyHouse", wallet => wallet.items[ivy.itemId] = 1);
        GameSceneSkins.CompleteTutorial(ivy, house);
        if (givesPresents)
            WearWithPresents(house, ivy);
        Click(house);
        // The pause is short enough for the next click to count as the second of a double click.
        App.Advance(.1f);
        // Makes the second click of a double click, so quickly that no frame is rendered between press and release.
        App.Stall(() => App.Click(Find(house)));
        App.Advance(1);
        Assert.True(house.ui.GetEntityTooltip<BaseCitySlotSkinTooltip>() is { Shown: true });
        Click(house);
        App.Advance(1);
        Assert.IsType<SkinScreen>(Top);
    }

    [Fact]
    public void HouseAcceptsClicksWhileItsNameIsVisible()
    {
        var house = Finish("rayHouse");
        Click(house);
        App.Advance(.6f);
        var name = house.ui.GetEntityTooltip<EntityReadyTooltip>();
        Assert.True(name is { Shown: true });
        int answers = 0;
        // The callback counts how often the house answers. Exactly one answer shows that the
        // visible name neither blocks the tap nor doubles it.
        house.Tap(() =>
        {
            answers++;
            return Task.CompletedTask;
        });
        App.Frames(2);
        Assert.Equal(1, answers);
        Click(house);
        App.Advance(.6f);
        // Another click must keep the tooltip that is already there instead of replacing it with a
        // new one.
        Assert.Same(name, house.ui.GetEntityTooltip<EntityReadyTooltip>());
    }

    /// <summary>Applies a skin that gives rewards, and collects the first one.</summary>
    void WearWithPresents(CitySlotBehaviour house, CitySlotSkinData skin)
    {
        (skin.hasReward, skin.rewardInfo) =
            (true, new() { item = ItemStack.Money(10), nextItemDuration = Duration.Hours(12), availableDuration = Duration.Hours(48) });
        try
        {
            App.Await(new PlayerCity.SetSlotSkin { sceneId = house.sceneId, groups = [new() { index = 0, skin = skin }] }.WaitForServerApprove());
            house.Tap();
            App.Advance(3);
        }
        finally
        {
            // The skin's data is shared by all that use it, so the flag is reset even if a step
            // above fails.
            skin.hasReward = false;
        }
        // The house keeps its reward state although the flag is off again. Nothing can be
        // collected, because the tap took the first reward and the next is due in 12 hours.
        Assert.True(house.skinReward is { HasReward: true, CanCollectAny: false });
    }

    /// <summary>
    /// Restarts the game with this house at its highest level: a house with three available levels
    /// is built at level 3. Buildings from before the call belong to the old game.
    /// </summary>
    CityBuildingBehaviour Finish(string name, Action<Inventory>? change = null)
    {
        var lot = GameData.All<CitySlotInstanceData>().Single(slot => slot.name == name);
        Game.RestartLater(Duration.Zero, change, people: 300, build: city =>
        {
            city.slots[lot.sceneId]!.Reset();
            city.slots[lot.sceneId]!.BuildInitial(((CityBuildingSlotData)lot.SlotData!).availableLevels.Length);
        });
        return WorldController.Instance!.Home!.PlayerCity.GetSlot<CityBuildingBehaviour>(name);
    }

    /// <summary>
    /// The camera must move first and get two frames, because Find computes the screen position
    /// from the current camera.
    /// </summary>
    void Click(CitySlotBehaviour house)
    {
        WorldController.Instance!.CameraController.SetCameraPosition(house.Object.WorldPosition);
        App.Frames(2);
        App.Click(Find(house));
    }

    static Vector2 Find(CitySlotBehaviour house) => WorldController.Instance!.WorldToScreenPos(house.Object.WorldPosition + new Vector3(0, .3f, 0));

    static CitySlotSkinData[] Skins => Board.slotData.skinGroups[0].skins;

    void Open()
    {
        App.Await(ScreenController.Instance.Show<SkinScreen, SkinScreen.Data>(new(Board)));
        App.Advance(1);
    }

    void ChoosePart(int group)
    {
        App.Click(Top.Object.AllBelow<SkinGroupTooltip>().ToArray().Single(sign => sign.GroupIndex == group).Object.GetBelow<Kit.Pin>()!.Object);
        App.Advance(.5f);
    }

    /// <summary>
    /// Null chooses the card without a skin. Exactly one card must match, so the right part has to
    /// be chosen before.
    /// </summary>
    void Choose(CitySlotSkinData? skin)
    {
        App.Click(((SkinScreen)Top).Skins.Single(card => card.Data.SkinData == skin).Rect);
        App.Frames(2);
    }
}
