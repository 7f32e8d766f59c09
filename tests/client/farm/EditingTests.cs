/*
 * Plays the editing of a farm through simulated clicks, drags and key presses, and compares the
 * scene, the grid, the wallet and the profile afterwards. Most tests lift an entity with Hold,
 * bring it to a cell found by FindFree, and end with a button of the edit tool or Escape; until
 * then the move is unconfirmed. GrowUp, FillFarm and the grass arguments of a restart set up the
 * farm beforehand. App.Advance and App.Frames let the game run between two inputs, so the pauses
 * are part of what is tested. Positions are farm cells and become window coordinates in ToScreen,
 * which depends on the current camera.
 */
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests how players buy, turn, move and put away objects on the farm.</summary>
public sealed class EditingTests : FarmGameTests
{
    static HomeSceneGrid Grid => HomeSceneGrid.Get()!;
    static Inventory Wallet => Inventory.InstanceReadonly;
    /// <summary>
    /// Looked up anew at each access. Tests keep the result in a local to follow one object through
    /// several steps, and read it again after a restart.
    /// </summary>
    static FarmEntityBehaviour Field => Fields[0];
    /// <summary>
    /// A lazy query: each enumeration reads the map again, so the same property shows the farm
    /// before and after a change.
    /// </summary>
    static IEnumerable<FarmDecorEntityBehaviour> Decorations => Scene.PlayerMap.PlayerEntities.OfType<FarmDecorEntityBehaviour>();

    static DecorData FlowerBed => GameData.All<DecorData>().Single(decor => decor.name == "flowerBed");

    /// <summary>
    /// The money is read after GrowUp, which adds coins. The price of 160 must be missing after the
    /// purchase, and still exactly 160 after the bed has come back from storage, so the second
    /// placement costs nothing.
    /// </summary>
    [Fact]
    public void DecorationIsBoughtStoredAndPlacedAgainForFree()
    {
        GrowUp();
        int money = Wallet.money;
        OpenDecorations();
        var card = Offer("flowerBed");
        // Drags the decoration over the neighbouring cards and out of the shop. It appears under the pointer, which still moves while the shop closes.
        App.Press(App.Center(card.Rect));
        // The offsets are measured from the centre of the card and don't add up: the pointer goes
        // 300 to the left and then comes back to 200.
        foreach (float x in (float[])[-60, -140, -300, -200])
        {
            App.MoveTo(App.Center(card.Rect) + new Vector2(x, 0));
            App.Frames(2);
        }
        App.Advance(1);
        var placed = Tool.PlayerEntity!;
        var free = FindFree(placed);
        // A position is the corner with the smallest coordinates, but the pointer holds the
        // middle. For an entity of 2 by 2 cells at (10, 4), the pointer goes to (11, 5).
        App.MoveTo(ToScreen(free.ToVector2() + new Vector2(placed.RectInt.width, placed.RectInt.height) / 2));
        App.Advance(.2f);
        App.Release();
        App.Advance(1);
        Assert.Equal(free.ToVector2(), placed.position);
        Assert.True(Tool.ApplyButton.Interactable);
        App.Click(Tool.ApplyButton.Rect);
        App.Advance(1);
        var bed = Decorations.Single();
        Assert.Same(placed, bed);
        Assert.Equal(money - 160, Wallet.money);

        Hold(bed);
        App.Click(Tool.InventoryButton.Rect);
        App.Advance(4);
        Assert.Empty(Decorations);
        // The removed bed still knows its last area. Looking at the grid as well finds cells that
        // stay occupied although the bed has left the list of entities.
        Assert.True(IsFree(bed.RectInt));

        OpenDecorations();
        Assert.True(Offer("flowerBed").FromInventory);
        App.Click(Offer("flowerBed").BuyButton.Rect);
        App.Advance(2);
        // No position is chosen this time: the place that the tool proposes is confirmed as it is.
        App.Click(Tool.ApplyButton.Rect);
        App.Advance(1);
        Assert.Single(Decorations);
        Assert.Equal(money - 160, Wallet.money);
    }

    /// <summary>
    /// A click on free ground moves a held entity there, so a click that misses the arrows would
    /// change the position. The area is read once before the loop, which is enough because the
    /// field must not move.
    /// </summary>
    [Fact]
    public void ClicksOnTheArrowsAroundAFieldDontMoveIt()
    {
        var field = Field;
        Hold(field);
        var ground = field.RectInt.ToFloatRect();
        foreach (var side in (Vector2[])[new(-1, 0), new(1, 0), new(0, -1), new(0, 1)])
        {
            // The point lies 1.4 cells outside the middle of one edge. For a field of 2 by 2 cells
            // that is 1 + 1.4 = 2.4 cells from its centre; the zero in the direction removes the
            // offset on the other axis.
            App.Click(ToScreen(ground.Center + side * (ground.Size / 2 + new Vector2(1.4f))));
            App.Advance(.3f);
            Assert.Equal(ground.Min, field.position);
        }
    }

    /// <summary>The edit buttons appear only when the player has stopped dragging the field.</summary>
    [Fact]
    public void ClicksWhereTheEditButtonsWillAppearMoveNothing()
    {
        var field = Field;
        Hold(field);
        // The place of the button is remembered now, because the later clicks must go there even
        // if the button hasn't appeared yet.
        var (button, free) = (App.Center(Tool.ApplyButton.Rect), FindFree(field));
        // The pauses between the release and the click grow, to hit moments before and after the
        // buttons appear. From the second round on, the field already stands on the free position
        // and is dragged to the same cells again.
        foreach (float pause in (float[])[0, .05f, .1f, .15f, .2f])
        {
            App.Press(ToScreen(field.RectInt.ToFloatRect().Center));
            App.Advance(.3f);
            App.MoveTo(ToScreen(free.ToVector2() + Vector2.One));
            App.Frames(2);
            App.Release();
            App.Advance(pause);
            App.Click(button);
            App.Advance(.5f);
            Assert.Equal(free.ToVector2(), field.position);
            // An empty tool means that this click has reached the button and confirmed the move.
            // That is a valid end, and there is no held field for a longer pause.
            if (Tool.Entity == null)
                return;
        }
    }

    [Fact]
    public void AFullFarmLeadsToNewLand()
    {
        // The farm must be full before the purchase, so that the new object finds no room: its
        // place can't be confirmed, and the way on is the button for land.
        FillFarm();
        App.Click(MainScreen.Instance!.ShopButton.Rect);
        App.Advance(1);
        App.Click(((ShopScreen)Top).Offers.First().BuyButton.Rect);
        App.Advance(2);
        Assert.False(Tool.ApplyButton.Interactable);
        App.Click(Tool.LandButton.Rect);
        App.Until(() => Top is BuySomethingScreen or UnlockBuildingScreen);
        App.Advance(1);
    }

    [Fact]
    public void WildGrassIsOnlyRemovedWhenAMoveIsConfirmed()
    {
        // The position is searched while the cell has no grass yet. The field is read after the
        // restart, and the same object then goes through both rounds: cancelling must leave the
        // very same tuft in place, and confirming must destroy it.
        var free = FindFree(Field);
        Game.RestartLater(Duration.Zero, grass: grass => grass.AddEntity(GrassData.Instance!.entities[0].itemId, free.x, free.y));
        var field = Field;
        var home = field.position;
        var tuft = Assert.IsType<GrassEntityBehaviour>(Grid.GetEntity(free.x, free.y));

        MoveTo(field, free);
        App.Click(Tool.CancelButton.Rect);
        App.Advance(1);
        Assert.Same(tuft, Grid.GetEntity(free.x, free.y));
        Assert.Same(field, Scene.PlayerMap.GetEntity(home));

        MoveTo(field, free);
        App.Click(Tool.ApplyButton.Rect);
        App.Advance(1);
        Assert.True(tuft.IsDestroyed);
        Assert.Empty(Grass.InstanceReadonly.entities);
        Assert.Same(field, Scene.PlayerMap.GetEntity(free.ToVector2()));
        Assert.Null(Scene.PlayerMap.GetEntity(home));
    }

    [Fact]
    public void TurnedFieldStaysTurnedWhenItsPlaceIsConfirmed()
    {
        // The field is first turned and confirmed without a move. The second round then moves it
        // without touching the flip button, so a move that resets the direction would be noticed.
        var field = Field;
        Hold(field);
        App.Click(Tool.FlipButton.Rect);
        App.Click(Tool.ApplyButton.Rect);
        App.Advance(1);
        Assert.Equal((true, true), (field.Flip, field.profileEntity!.d));

        // The player moves the field later, without turning it again.
        MoveTo(field, FindFree(field));
        App.Click(Tool.ApplyButton.Rect);
        App.Advance(1);
        Assert.Equal((true, true), (field.Flip, field.profileEntity.d));
    }

    /// <summary>The player can still cancel the move, so no grass may grow on the object's old position.</summary>
    [Fact]
    public void NoGrassGrowsWhileThePlayerMovesSomething()
    {
        Hold(Field);
        // The clock jumps one second past the moment at which grass is due. Nothing may appear
        // while the field is held; after Escape and another minute, exactly one tuft is expected.
        Game.GoTo(Grass.InstanceReadonly.spawnTime + Duration.Seconds(1));
        App.Advance(1);
        Assert.Empty(Grass.InstanceReadonly.entities);
        App.Press(Key.Escape);
        Game.GoTo(GameTime.time + Duration.Minutes(1));
        App.Advance(1);
        Assert.Single(Grass.InstanceReadonly.entities);
    }

    [Fact]
    public void RoadReplacesGrass()
    {
        var free = FindFree(Field);
        Game.RestartLater(Duration.Zero, grass: grass => grass.AddEntity(GrassData.Instance!.entities[0].itemId, free.x, free.y));
        // LayRoad leaves the road unconfirmed. Roads have a tool of their own, so the button that
        // confirms them is not the one of the tool for objects.
        LayRoad(free);
        App.Click(MainScreen.Instance!.EditRoadTool.ApplyButton.Rect);
        App.Advance(1);
        Assert.Empty(Grass.InstanceReadonly.entities);
        Assert.IsType<RoadBehaviour>(Grid.GetEntity(free.x, free.y));
    }

    /// <summary>The test adds grass only to the scene, not to the profile. A request that would replace this grass is therefore refused.</summary>
    /// <param name="request">The name of the request that is refused.</param>
    [Theory]
    [InlineData(nameof(PlayerMap.EditEntityRequest))]
    [InlineData(nameof(PlayerMap.SpawnFromShopRequest))]
    [InlineData(nameof(PlayerMap.SpawnFromInventoryRequest))]
    [InlineData(nameof(Roads.SetRoad))]
    public void RefusedChangeOfTheFarmIsReportedAndUndone(string request)
    {
        // The same click on the card leads to different requests: with a bed in storage it takes
        // that one, without it buys a new one.
        GrowUp(beds: request == nameof(PlayerMap.SpawnFromInventoryRequest) ? 1 : 0);
        var free = FindFree(Field);
        // Grass goes on 2 by 2 cells from the free corner. The id combines both coordinates, for
        // example 1207 for the cell (12, 7), and stays distinct within this area while y is from 0
        // to 99.
        foreach (var cell in new RectInt(free.x, free.y, 2, 2).Cells)
        {
            var tuft = GameSceneGrass.Get()!.Object.AddChild(new GrassEntityBehaviour((SceneId)(cell.x * 100 + cell.y), GrassData.Instance!.entities[0]));
            tuft.position = cell.ToVector2();
            App.Await(tuft.Spawn(Scene));
        }
        // Taken after the grass has been added and before a tool opens, so the comparison at the
        // end covers everything that the attempt has changed.
        string before = Describe();
        if (request == nameof(Roads.SetRoad))
            LayRoad(free);
        else
        {
            if (request == nameof(PlayerMap.EditEntityRequest))
                Hold(Field);
            else
            {
                OpenDecorations();
                App.Click(Offer("flowerBed").BuyButton.Rect);
                App.Advance(2);
            }
            DragTo(Tool.PlayerEntity!, free);
        }
        var apply = request == nameof(Roads.SetRoad) ? MainScreen.Instance!.EditRoadTool.ApplyButton : Tool.ApplyButton;
        // The refusal must be logged during the click itself, because the exception is expected to
        // leave this call. Game.TryAgain then has to run before the farm can be compared.
        Assert.Throws<LoggedErrorException>(() => App.Click(apply.Rect));
        Game.TryAgain();
        App.Advance(1);
        Assert.Equal(before, Describe());

        // Covers money, stored beds, the road on the target cell, and the entities with their
        // areas. The last value of an entity tells whether the map also finds it at its own
        // position. Sorting makes the order in the map irrelevant.
        string Describe() => string.Join('\n', [
            $"{Wallet.money} {Wallet.Count(ItemStack.FarmDecor(FlowerBed, 1))} {RoadBehaviour.TryGetRoadLevel(free, out var road)} {road}",
            .. Scene.PlayerMap.PlayerEntities
                .Select(entity => $"{entity.Data.name} {entity.RectInt} {entity == Scene.PlayerMap.GetEntity(entity.position)}")
                .Order()]);
    }

    [Fact]
    public void ChangeThatCantBeSavedIsUndone()
    {
        // The one stored bed is placed first, so the storage holds 0 beds when saving fails. A bed
        // that came into storage and stayed on the farm, or left both, would break one of the last
        // two checks.
        GrowUp(beds: 1);
        OpenDecorations();
        App.Click(Offer("flowerBed").BuyButton.Rect);
        App.Advance(2);
        App.Click(Tool.ApplyButton.Rect);
        App.Advance(1);
        Hold(Decorations.Single());
        // A directory with this name prevents a file from being written at the same path, so the
        // change can't be saved. It is deleted as part of the retry, which lets the game go on.
        string obstacle = LocalServerControllerBinding.GetProfilePath(Connection.Current!.profile.id!) + ".new";
        Directory.CreateDirectory(obstacle);
        App.ExpectErrors(() => App.Click(Tool.InventoryButton.Rect));
        Game.TryAgain(() => Directory.Delete(obstacle));
        App.Advance(1);
        Assert.Single(Decorations);
        Assert.Equal(0, Wallet.Count(ItemStack.FarmDecor(FlowerBed, 1)));
    }

    [Fact]
    public void CameraMovesWhileAFieldIsHeldAtTheWindowEdge()
    {
        var field = Field;
        var camera = WorldController.Instance!.CameraController;
        var from = camera.Focus;
        App.Press(ToScreen(FieldSpace.FromWorld(field.Object.WorldPosition)));
        App.Advance(.7f);
        App.MoveTo(new(1262, 400));
        App.Advance(.6f);
        Assert.InRange(Vector2.Distance(from, camera.Focus), 1, 30);
        // Although the camera moves, the field stays under the pointer.
        Assert.InRange(Vector2.Distance(new(1262, 400), ToScreen(FieldSpace.FromWorld(field.Object.WorldPosition))), 0, 120);
        // Back in the middle, the camera gets half a second to stop. Two readings half a second
        // apart must then be identical.
        App.MoveTo(new(640, 400));
        App.Advance(.5f);
        var rest = camera.Focus;
        App.Advance(.5f);
        Assert.Equal(rest, camera.Focus);
        App.Release();
        App.Advance(.5f);
        App.Click(Tool.CancelButton.Rect);
        App.Advance(.5f);
        Assert.Same(field, Scene.PlayerMap.GetEntity(field.position));
    }

    /// <summary>The player drops a field outside the farm. The game moves it back onto the farm, but the player cancels before it has arrived.</summary>
    [Fact]
    public void CancelledMoveReturnsTheFieldImmediately()
    {
        var field = Field;
        var (home, position) = (field.position, field.Object.WorldPosition);
        App.Press(WorldController.Instance!.WorldToScreenPos(position));
        App.Advance(.7f);
        // Six cells beyond the smallest x of the grid is outside the farm.
        App.MoveTo(ToScreen(new(Grid.Rect.x - 6, home.Y)));
        App.Release();
        App.Frames(5);
        // Makes sure that the field is still on its way. Otherwise the test would also pass if the
        // field had arrived before the player cancels.
        Assert.NotEqual(home, field.position);
        App.Press(Key.Escape);
        App.Advance(2);
        Assert.Equal((home, position), (field.position, field.Object.WorldPosition));
        Assert.Same(field, Scene.PlayerMap.GetEntity(home));
    }

    [Fact]
    public void NextFieldIsOfferedAfterOneWasPlaced()
    {
        GrowUp();
        int fields = Scene.PlayerMap.PlayerEntities.OfType<FarmEntityBehaviour>().Count();
        App.Click(MainScreen.Instance!.ShopButton.Rect);
        App.Advance(1);
        ShopData.Instance.GetPageWithItem<ShopEntityItemData>(
            offer => GlobalConfigs.Instance.entities.field.Equals(offer.EntityData), out int page, out int below);
        App.Await(ScreenController.Screen<ShopScreen>().Show(new ShopScreen.Data(page, below)));
        App.Advance(1);
        App.Click(Offer("Field").BuyButton.Rect);
        // Each round confirms one field and clicks again 0.2 seconds later. A farm with 4 fields
        // must end with 6: neither the double clicks nor the third field, which is still on offer
        // when Escape is pressed, may count.
        for (int i = 0; i < 2; i++)
        {
            App.Advance(2);
            App.Click(Tool.ApplyButton.Rect);
            // The second click of a double click doesn't buy another field.
            App.Advance(.2f);
            App.Click(App.Center(Tool.ApplyButton.Rect));
        }
        App.Advance(2);
        App.Press(Key.Escape);
        App.Advance(1);
        Assert.Equal(fields + 2, Scene.PlayerMap.PlayerEntities.OfType<FarmEntityBehaviour>().Count());
        Assert.True(MainScreen.Instance!.InState(MainScreen.StateType.Default));
    }

    [Fact]
    public void ShopExplainsWhyADecorationIsLocked()
    {
        GrowUp();
        OpenDecorations();
        var shop = (ShopScreen)Top;
        var locked = shop.Offers.Last(offer => !offer.CanTake);
        // The frames after scrolling let the list follow before the area of the card is read for
        // the click.
        locked.Object.GetAbove<ScrollView>()!.Value = default;
        App.Frames(2);
        App.Click(locked.Rect);
        App.Advance(1);
        Assert.IsType<PopulationLimitScreen>(Top).Close();
        App.Advance(1);
        Assert.Same(shop, Top);
        Assert.False(shop.Locked);
    }

    [Fact]
    public void NoScreenOpensAutomaticallyWhileThePlayerMovesSomething()
    {
        Hold(Scene.PlayerMap.PlayerEntities.OfType<FarmEntityBehaviour>().First());
        bool isDone = false;
        // The flag is set when the job runs, not when it is added. It must stay false while the
        // field is held, and the same job must run after Escape without being added again.
        AutoScreenSystem.AddJobAndTryShow(new DoSomethingJob(() => Task.FromResult(isDone = true)));
        App.Advance(2);
        Assert.False(isDone);
        App.Press(Key.Escape);
        App.Advance(2);
        Assert.True(isDone);
    }

    /// <summary>The screen from which the player came to the shop must not stay open above the farm.</summary>
    [Fact]
    public void PurchaseCanBePlacedEvenIfTheShopWasOpenedFromAScreen()
    {
        App.Await(ScreenController.Screen<SettingsScreen>().Show());
        App.Await(ScreenController.Screen<ShopScreen>().Show());
        App.Advance(1);
        App.Click(((ShopScreen)Top).Offers.First().BuyButton.Rect);
        App.Advance(2);
        // Both the shop and the settings below it must be gone, so that the player can reach the
        // object on the farm.
        Assert.IsType<MainScreen>(Top);
        Assert.True(MainScreen.Instance!.IsEditing);
    }

    /// <summary>The player lifts the building a second time before it has come down.</summary>
    [Fact]
    public void PartsOfAMovedBuildingReturnToTheirPositions()
    {
        var shed = Scene.PlayerMap.PlayerEntities.OfType<AnimalsEntityBehaviour>().First();
        App.Advance(.5f);
        Vector3[] GetPartPositions() => [.. shed.Object.Children.Select(part => part.Position)];
        var before = GetPartPositions();
        // After the pause of 0.1 seconds, the building is lifted again while its parts are still
        // coming down; the pause of 1 second lets them arrive. If the second lift took the
        // positions in between as the resting ones, the parts would end up shifted.
        foreach (float pause in (float[])[.1f, 1])
        {
            shed.SetEditing(true);
            App.Advance(.6f);
            shed.SetEditing(false);
            shed.ResetToProfile();
            App.Advance(pause);
        }
        Assert.Equal(before, GetPartPositions());
    }

    [Fact]
    public void ATurnedBuildingStillShowsItsFront()
    {
        var shed = Scene.PlayerMap.PlayerEntities.OfType<AnimalsEntityBehaviour>().First();
        foreach (bool flip in (bool[])[false, true])
        {
            shed.Flip = flip;
            // The front is the local -Z direction. For vectors of length 1, a product above .7
            // means an angle of less than about 46 degrees to the near side, so a half turn would
            // fail.
            Assert.True(Vector3.Dot(Vector3.Transform(-Vector3.UnitZ, shed.Object.WorldRotation), FieldSpace.Near) > .7f);
        }
    }

    [Fact]
    public void MovedFieldReturnsWhenThePlayerCancels()
    {
        var field = Field;
        var home = field.position;
        Assert.True(EntityPlaceChecker.TryFindPositionNear(field, 20, out var free));
        MoveTo(free, tool => tool.CancelButton);
        Assert.Equal(home, field.position);

        MoveTo(free, tool => tool.ApplyButton);
        Assert.Equal(free.ToVector2(), field.position);
        Assert.Equal(free.ToVector2(), new(field.profileEntity!.x, field.profileEntity.y));
        Assert.Same(field, Scene.PlayerMap.GetEntity(free.ToVector2()));
        Assert.Null(Scene.PlayerMap.GetEntity(home));

        // Does the whole move in one press, unlike the method of the same name in the class, which
        // lifts the field first and then clicks. The button is passed as a function, so it is
        // looked up after the field has been dropped.
        void MoveTo(Vector2Int corner, Func<EditEntityTool, BlockButton> button)
        {
            App.Press(GetScreenPosition(field));
            App.Advance(.7f);
            App.MoveTo(ToScreen(corner.ToVector2() + Vector2.One));
            App.Frames(2);
            App.Release();
            Assert.Equal(corner.ToVector2(), field.position);
            App.Click(button(MainScreen.Instance!.EditTool).Rect);
            App.Advance(.5f);
        }
    }

    [Fact]
    public void UnconfirmedMoveIsUndoneByARestart()
    {
        // MoveTo has already checked that the field stands elsewhere in the scene, so finding the
        // old area after the restart shows that the unconfirmed position was not kept.
        var before = Field.RectInt;
        MoveTo(Field, FindFree(Field));
        Game.RestartLater(Duration.Zero);
        Assert.Equal(before, Field.RectInt);
    }

    [Fact]
    public void SearchForSpaceOnAFullFarmIsFast()
    {
        FillFarm();
        // Nothing fits, so the search can't end early with a result. The inner assertion makes
        // sure that this worst case is what is measured.
        Assert.InRange(CpuTime.Measure(() => Assert.False(EntityPlaceChecker.TryFindPositionNear(Field, 50, out _))), 0, 5);
    }

    /// <summary>Occupies every second cell of the farm, so that there is no room for any building.</summary>
    static void FillFarm()
    {
        // The pattern of a chessboard blocks any area of 2 by 2 cells, though single cells stay
        // free: (3, 4) is free, (3, 5) and (4, 4) are not. The field is entered into the grid
        // without being moved, and errors are switched off because a cell may already be occupied.
        foreach (var cell in Grid.Rect.Cells)
            if ((cell.x + cell.y) % 2 == 0)
                Grid[cell].Add(Field, logError: false);
    }

    /// <summary>Restarts the game with a higher level and more coins.</summary>
    /// <param name="beds">The number of flower beds in the player's storage of decorations.</param>
    void GrowUp(int beds = 0) => Game.RestartLater(Duration.Zero, wallet =>
    {
        wallet.level = 12;
        wallet.currency[CurrencyType.Money].Award(5000, info: null);
        // Without beds, the entry in the storage is left alone instead of being set to 0.
        if (beds > 0)
            wallet.items[FlowerBed.itemId] = beds;
    });

    void LayRoad(Vector2Int cell)
    {
        var tool = MainScreen.Instance!.EditRoadTool;
        App.Click(MainScreen.Instance!.RoadBuildingButton.Rect);
        App.Advance(1);
        App.Click(tool.KindTiles[1].Rect);
        App.Advance(.5f);
        // Half a cell is added to hit the middle of the cell instead of its corner. The road is
        // not confirmed here; the caller does that.
        App.Click(ToScreen(cell.ToVector2() + new Vector2(.5f)));
        App.Advance(.5f);
    }

    /// <summary>Returns a free position for an entity. The position is some cells away from the entity, and a click there hits nothing.</summary>
    static Vector2Int FindFree(PlayerEntityBehaviour entity) => Grid.Rect.Cells.First(cell =>
    {
        // The distance runs from the middle of the candidate to the corner of the entity. The
        // limits on the screen keep the click away from the edges, where buttons are. If no cell
        // meets all conditions, First throws.
        var middle = cell.ToVector2() + new Vector2(entity.RectInt.width, entity.RectInt.height) / 2;
        var position = ToScreen(middle);
        return EntityPlaceChecker.CheckCanPlace(entity, cell.ToVector2()) && Vector2.Distance(middle, entity.position) > 4
            && position is { X: > 60 and < 1220, Y: > 180 and < 640 } && Scene.RaycastTap(position) == null;
    });

    static bool IsFree(RectInt ground) => Grid.CellTest(ground, HomeSceneGrid.Flags.FarmFree);

    /// <summary>
    /// The result is valid for the current position of the camera, so compute it shortly before the
    /// click.
    /// </summary>
    static Vector2 ToScreen(Vector2 field) => WorldController.Instance!.WorldToScreenPos(FieldSpace.ToWorld(field));

    /// <summary>
    /// A press of .7 seconds lifts the entity, and it stays in the tool after the release. The
    /// check at the end catches a press that has grabbed something else. The caller must confirm or
    /// cancel.
    /// </summary>
    void Hold(PlayerEntityBehaviour entity)
    {
        App.Press(GetScreenPosition(entity));
        App.Advance(.7f);
        App.Release();
        App.Advance(.5f);
        Assert.Same(entity, Tool.PlayerEntity);
    }

    void MoveTo(PlayerEntityBehaviour entity, Vector2Int cell)
    {
        Hold(entity);
        ClickCell(entity, cell);
    }

    /// <summary>Drags an entity to another cell. Unlike <see cref="ClickCell"/>, this also works right beside the entity, where a click grabs it.</summary>
    void DragTo(PlayerEntityBehaviour entity, Vector2Int cell)
    {
        // The entity must already be held. The same offset is added at both ends, so the pointer
        // travels exactly as many cells as the corner of the entity should.
        var middle = new Vector2(entity.RectInt.width, entity.RectInt.height) / 2;
        App.Drag(5, ToScreen(entity.position + middle), ToScreen(cell.ToVector2() + middle));
        App.Advance(.3f);
        Assert.Equal(cell.ToVector2(), entity.position);
    }

    /// <summary>Moves the held entity to a cell with a click. The player clicks where the centre of the entity should be.</summary>
    void ClickCell(PlayerEntityBehaviour entity, Vector2Int cell)
    {
        App.Click(ToScreen(cell.ToVector2() + entity.RectInt.ToFloatRect().Size / 2));
        App.Advance(.3f);
        Assert.Equal(cell.ToVector2(), entity.position);
    }
}
