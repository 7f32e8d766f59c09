/*
 * Plays the home scene through the same input that a player uses, such as clicks, drags, touches
 * and the wheel, and checks the resulting state. The helpers Scene, Grid, Tufts and Paved read the
 * current state again on each use, and On converts a cell to the screen position to click. Input
 * and requests take effect over time, so the tests advance the app or wait for a condition before
 * they look at the result. The nested FailingFeature lets a test break the next loading of a
 * scene.
 */
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Spending;

namespace Corvane.Client.Tests;

/// <summary>Tests the tooltips, the grass, the roads and the camera of the world.</summary>
public sealed class WorldTests : GameTests
{
    /// <summary>
    /// Fails if the player isn't at home. A reloaded scene is a new object, so a test that compares
    /// scenes has to keep the old one itself.
    /// </summary>
    static HomeScene Scene => WorldController.Instance!.Home!;

    [Fact]
    public void SomeScreensHideTooltipsWhichThenReturn()
    {
        var entity = Scene.PlayerMap.PlayerEntities.First();
        Notice front = entity.ui.AddUI(new Notice(0), 1), back = entity.ui.AddUI(new Notice(1), 1), closed = entity.ui.AddUI(new Notice(2), 1);
        foreach (var notice in (Notice[])[front, back, closed])
            notice.Show(entity).Forget();
        App.Advance(.5f);
        // The lower ReverseSiblingIndex has to give the higher sibling index, which draws that
        // notice in front. The parents are compared because each notice sits in a container of its
        // own.
        Assert.True(front.Object.Parent!.SiblingIndex > back.Object.Parent!.SiblingIndex);

        App.Await(ScreenController.Instance.Show<SettingsScreen>());
        Assert.Equal((false, false), (front.Object.IsLive, closed.Object.IsLive));
        // Closes a notice that is already hidden. Hiding alone is temporary, but closing must be
        // remembered, or the notice would come back with the others when the screen goes away.
        closed.Close();
        App.Await(ScreenController.Instance.PopScreen<SettingsScreen>());
        App.Advance(.5f);
        Assert.Equal((true, false), (front.Object.IsLive, closed.Object.IsLive));
        // A closed notice isn't used up: the same object can be shown again.
        closed.Show(entity).Forget();
        App.Advance(.5f);
        Assert.True(closed.Object.IsLive);
    }

    [Fact]
    public void GrassGrowsIsCutAndMakesRoom()
    {
        // Grass needs time to grow, so the game continues three minutes later. The tufts may
        // appear some frames after the restart.
        Game.RestartLater(Duration.Minutes(3));
        App.Until(() => Tufts.Count > 0);
        var tuft = Tufts.First();
        var cell = MathUtils.Round(tuft.position);
        Assert.True(Grid.CellTest(cell, HomeSceneGrid.Flags.FarmGrass));
        // The tuft on the map and its entry in the saved state share the SceneId. Cutting must
        // remove both and free the cell, as the checks at the end show.
        Assert.Equal([tuft.SceneId], Grass.InstanceReadonly.entities.Keys);

        // A player who needs grass gets a message, and then an arrow that points at the grass.
        GameSceneGrass.Get()!.ShowGrassTutorial().Forget();
        App.Until(() => ScreenController.Instance.IsScreen<MessageBoxPopup>());
        App.Advance(1);
        App.Click(ScreenController.Instance.Peek()!.Object.GetBelow<BlockButton>()!.Rect);
        App.Until(() => TutorialBehaviour.Instance.Arrows.Count > 0);
        // The click on the tuft comes after the arrow has appeared, so it also shows that the
        // tutorial doesn't block the grass it points at.
        App.Click(WorldController.Instance!.WorldToScreenPos(tuft.Object.WorldPosition));
        App.Until(() => Grass.InstanceReadonly.entities.Count == 0);
        Assert.Equal((0, true), (Tufts.Count, Grid.CellTest(cell, HomeSceneGrid.Flags.FarmFree)));
        Assert.Equal(tuft.Data.reward[0].amount, Inventory.InstanceReadonly.Count(GlobalConfigs.Instance.items.grass));
    }

    /// <summary>The player asks where a missing item comes from.</summary>
    [Fact]
    public void MissingItemLeadsToItsSource()
    {
        var items = GlobalConfigs.Instance.items;
        (ItemStack Missing, Type Screen)[] cases =
        [
            (ItemStack.Item(items.wheat!, 1), typeof(FarmScreen)),
            (ItemStack.Item(items.milk!, 1), typeof(AnimalsScreen)),
            (ItemStack.Money(5), typeof(OrderBoardScreen)),
        ];
        // Screens are not closed between the cases, so a search must also work while the screen of
        // the previous one is open.
        foreach (var (missing, screen) in cases)
        {
            App.Await(ItemFinderUtils.ShowBuilding(missing, needTap: true));
            App.Advance(1);
            Assert.IsType(screen, ScreenController.Instance.Peek());
        }

        // The player has no bakery yet, so a tutorial leads to the shop.
        App.Await(ItemFinderUtils.ShowBuilding(ItemStack.Item(items.bread!, 1), needTap: true));
        // The arrow is the sign that the tutorial is ready. The click on the shop button then has
        // to open the shop in spite of the tutorial.
        App.Until(() => TutorialBehaviour.Instance.Arrows.Count > 0);
        App.Click(App.Center(MainScreen.Instance!.ShopButton.Rect));
        App.Until(() => ScreenController.Instance.IsScreen<ShopScreen>());
    }

    [Fact]
    public void RoadsOccupyTheirCellsUntilTheyAreRemoved()
    {
        // Makes sure that the land under the cells used here belongs to the player. Otherwise a
        // later check could fail for a reason that has nothing to do with roads.
        Assert.True(GameScenePlayerMap.Get()!.GetExpansion((ExpansionId)1)!.Unlocked);
        Vector2Int cell = new(12, 7), next = new(13, 7);
        SetRoads(level: 1);
        Assert.False(Grid.CellTest(cell, HomeSceneGrid.Flags.Unoccupied));
        Assert.True(RoadBehaviour.TryGetRoadLevel(cell, out var level));
        Assert.Equal(RoadLevel.Updated, level);
        var roads = Scene.PlayerMap.RoadCells;
        // With one neighbour each, the two cells form the ends of a short road: the one with the
        // lower x is the left end, the other the right end. The sprite has to follow the
        // direction.
        Assert.Equal((RoadBehaviour.DirectionType.Left, RoadBehaviour.DirectionType.Right), (roads[cell].DirType, roads[next].DirType));
        Assert.Equal(("road3Left", "road3Right"), (LookOf(cell), LookOf(next)));
        SetRoads(level: -1);
        // Compares the whole set of flags, so a flag left behind by the road would be noticed too.
        Assert.Equal(HomeSceneGrid.Flags.FarmFree, Grid[cell].flags);

        string? LookOf(Vector2Int position) => Grid.blockMap.GetTile(position)?.GetTileData(position, Grid.blockMap)?.guid;

        // The request names each cell by its block and its index in that block. Block 12 begins at the cell (8, 5).
        void SetRoads(sbyte level)
        {
            // A block is 8 cells wide and numbered row by row: index 20 = 2 * 8 + 4 is the cell (8
            // + 4, 5 + 2) = (12, 7), and 21 is its neighbour (13, 7). Level 1 builds and -1
            // removes.
            App.Await(Send(new() { roadsForSet = [new() { RoadBlockId = 12, RoadLevel = level, RoadIndexes = [20, 21] }] }));
            App.Frames(2);
            static async Task Send(Roads.SetRoad request) => await request;
        }
    }

    [Fact]
    public void RoadIsBuiltWithADragAndRemovedAgain()
    {
        var tool = MainScreen.Instance!.EditRoadTool;
        Vector2Int[] cells = [new(8, 6), new(9, 6), new(9, 5), new(9, 4)];
        // The cells have to be on the screen, since the drags and clicks below use their screen
        // positions.
        WorldController.Instance!.CameraController.SetCameraPosition(FieldSpace.ToWorld(cells[2].ToVector2()));
        Start(kind: 1);
        App.Drag(8, [.. cells.Select(On)]);
        // The road already counts among the road cells while it is being drawn, before the player
        // applies it. The comparison ignores the order of the cells but doesn't accept additional
        // ones.
        Assert.Equivalent(cells, Paved, strict: true);
        // A drag back along the road makes it shorter.
        App.Drag(8, On(cells[3]), On(cells[2]));
        Assert.Equivalent(cells[..3], Paved, strict: true);
        // Escape discards the drawn road. The same road is then drawn again and kept with the
        // apply button.
        App.Press(Key.Escape);
        App.Advance(.5f);
        Assert.Empty(Paved);

        Start(kind: 1);
        App.Drag(8, [.. cells.Select(On)]);
        Click(tool.ApplyButton);
        Assert.Equivalent(cells, Paved, strict: true);
        Assert.False(Grid.CellTest(cells[1], HomeSceneGrid.Flags.FarmFree));
        Assert.IsType<MainScreen>(ScreenController.Instance.Peek());

        // Start has already clicked the first cell, so the loop continues with the second one. The
        // removal is confirmed with the same button as the building.
        Start(kind: 2);
        foreach (var cell in cells[1..])
            App.Click(On(cell));
        Click(tool.ApplyButton);
        Assert.Empty(Paved);
        Assert.True(Grid.CellTest(cells[0], HomeSceneGrid.Flags.FarmFree));

        void Start(int kind)
        {
            Click(MainScreen.Instance!.RoadBuildingButton);
            Click(tool.KindTiles[kind]);
            App.Click(On(cells[0]));
        }

        void Click(UIComponent button)
        {
            // The pause before the click lets the button finish appearing or moving, as its
            // rectangle is read after it. The pause afterwards lets the click take effect.
            App.Advance(.5f);
            App.Click(button.Rect);
            App.Advance(.5f);
        }
    }

    /// <summary>A second movement of the camera interrupts the first one. Code that waits for the first one must still continue.</summary>
    [Fact]
    public void WaitForTheCameraEndsWhenAnotherMovementStarts()
    {
        var camera = WorldController.Instance!.CameraController;
        // Makes two movements in a row, so the waiting code has something left to do after its
        // first movement is interrupted.
        Task LookAround() => LookAt(new(2, 2), new(20, 2));
        async Task LookAt(params Vector2[] positions)
        {
            foreach (var position in positions)
                await camera.MoveCameraTo(FieldSpace.ToWorld(position));
        }

        var first = LookAround();
        App.Frames();
        // Interrupts the movement to (2, 2). The first task has to go on to its second target (20,
        // 2), and neither task may be left waiting, whichever movement wins.
        var second = LookAt(new Vector2(8, 8));
        App.Advance(3);
        Assert.Equal((true, true), (first.IsCompleted, second.IsCompleted));

        var third = LookAt(new Vector2(2, 2));
        App.Frames();
        camera.StartCameraFollow(Scene.PlayerMap.PlayerEntities.First().Object);
        // Following an object also ends the wait, and does so at once: no frame passes between the
        // call and this check.
        Assert.True(third.IsCompleted);
        camera.StopControl();
    }

    /// <summary>With a mouse, the right button acts as a second finger, which stays where the button was pressed.</summary>
    /// <param name="areReal">Whether the player uses two fingers. Otherwise the player uses the mouse.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TwoFingersZoomAroundTheGroundBetweenThem(bool areReal)
    {
        var world = WorldController.Instance!;
        var camera = world.CameraController;
        Vector2 first = new(600, 400), second = new(700, 400);
        if (areReal)
        {
            App.Touch(1, first);
            App.Touch(2, second);
        }
        else
        {
            // Presses the left button, drags to the place of the second finger, puts that finger
            // down with the right button and returns. Both variants then have their fingers at
            // first and second. The size and the ground are read after this, since the drag can
            // move the land.
            App.Press(first + new Vector2(0, 40));
            App.MoveTo(second);
            App.Press(second, MouseButton.Right);
            App.MoveTo(first);
        }
        var (size, ground) = (camera.Size, world.ScreenToFieldPos((first + second) / 2));
        for (int step = 1; step <= 10; step++)
            Spread(step * 10);
        // The distance between the fingers has grown from 100 to 300 pixels, which must zoom in
        // clearly.
        Assert.True(camera.Size < size * .8f, $"{size} became {camera.Size}.");
        // With a mouse, the second finger stays in place, so the point in the middle moves.
        var middle = (first + second) / 2 - new Vector2(areReal ? 0 : 100, 0);
        Assert.True(Vector2.Distance(ground, world.ScreenToFieldPos(middle)) < .1f);

        // Moves the fingers together again. When one of them is then lifted, the camera must not jump.
        for (int step = 9; step >= -3; step--)
            Spread(step * 10);
        var before = camera.WorldFocus;
        // The second finger is lifted first, so the remaining one could take over the movement of
        // the land. The focus is compared before any time passes.
        Action lift = areReal ? () => App.Lift(2) : () => App.Release(MouseButton.Right);
        lift();
        Assert.True(Vector3.Distance(before, camera.WorldFocus) < .01f);
        lift = areReal ? () => App.Lift(1) : () => App.Release();
        lift();
        App.Advance(2);
        // The last steps brought the fingers to 40 pixels apart, closer than at the start, which
        // can zoom out too far. Two seconds after the release, the size must be within its limits
        // again.
        Assert.InRange(camera.Size, LandData.Instance.camera.minSize, LandData.Instance.camera.maxSize + .01f);
        Assert.IsType<MainScreen>(ScreenController.Instance.Peek());

        // Both variants make the fingers 100 + 2 * by pixels apart. Real fingers each move by half
        // of the difference, while the mouse moves by all of it.
        void Spread(float by)
        {
            if (!areReal)
            {
                App.MoveTo(first - new Vector2(2 * by, 0));
                return;
            }
            App.Touch(1, first - new Vector2(by, 0));
            App.Touch(2, second + new Vector2(by, 0));
        }
    }

    [Fact]
    public void WheelZoomsByEachNotchAroundTheGroundUnderThePointer()
    {
        var world = WorldController.Instance!;
        var camera = world.CameraController;
        Vector2 pointer = new(400, 500);
        var (size, ground) = (camera.Size, world.ScreenToFieldPos(pointer));
        foreach (int notches in (int[])[2, -1])
        {
            App.Scroll(pointer, notches);
            App.Advance(1);
            // The comparisons are evaluated before the ==, so this demands that a positive number
            // of notches makes the size smaller and a negative one doesn't.
            Assert.True(notches > 0 == camera.Size < size, $"{notches} notches changed the size from {size} to {camera.Size}.");
            Assert.True(Vector2.Distance(ground, world.ScreenToFieldPos(pointer)) < .1f, "The ground under the pointer has moved.");
            size = camera.Size;
        }

        // One turn by three notches undoes three quick turns by one notch.
        for (int i = 0; i < 3; i++)
            App.Scroll(pointer, 1);
        App.Advance(1);
        App.Scroll(pointer, -3);
        App.Advance(1);
        Assert.Equal(size, camera.Size, .01f);

        // Far more notches than needed in both directions must stop exactly at the limits.
        foreach (var (notches, limit) in ((int, float)[])[(40, LandData.Instance.camera.minSize), (-40, LandData.Instance.camera.maxSize)])
        {
            App.Scroll(pointer, notches);
            App.Advance(1);
            Assert.Equal(limit, camera.Size, .01f);
        }
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(2560, 720)]
    [InlineData(720, 1280)]
    public void NoWindowShowsWhatIsBeyondTheLand(int width, int height)
    {
        App.Resize(width, height);
        var (world, land) = (WorldController.Instance!, LandData.Instance.VisibleArea.ToFloatRect());
        // Asks for more than can be allowed, so the camera has to limit the size to what fits the
        // land in this window. The window is resized first because the limit depends on its shape.
        world.CameraController.SetCameraSize(float.MaxValue);
        foreach (var corner in (Vector2[])[land.Min, land.Max, new(land.X, land.Top), new(land.Right, land.Y)])
        {
            // A corner of the land is the worst case: centred there, most of the view would lie
            // outside. The camera has to stay far enough inside for the four corners of the window
            // to show land.
            world.CameraController.SetCameraPosition(FieldSpace.ToWorld(corner));
            Assert.All((Vector2[])[new(0, 0), new(width, 0), new(0, height), new(width, height)], point =>
                Assert.True(land.Contains(world.ScreenToFieldPos(point))));
        }
    }

    [Fact]
    public void CameraReturnsFromBeyondACorner()
    {
        var camera = WorldController.Instance!.CameraController;
        var corner = LandData.Instance.viewArea.ToFloatRect().Min;
        camera.SetCameraPosition(FieldSpace.ToWorld(corner));
        // Drags the land to the right and down, which moves the camera beyond the corner.
        App.Drag(6, new(300, 500), new(900, 500), new(900, 150));
        // Checked right after the drag, while the camera is still outside. One axis beyond the
        // corner is enough here, but after the return both axes must be back within .1.
        Assert.True(camera.Focus.X < corner.X - .2f || camera.Focus.Y < corner.Y - .2f, $"The camera doesn't move beyond the corner {corner}: {camera.Focus}.");
        App.Advance(2);
        Assert.True(camera.Focus.X > corner.X - .1f && camera.Focus.Y > corner.Y - .1f, $"The camera doesn't return to the corner {corner}: {camera.Focus}.");
    }

    [Fact]
    public void AFingerMovesTheLandAndSowsTheFields()
    {
        var camera = WorldController.Instance!.CameraController;
        var before = camera.WorldFocus;
        App.Touch(1, new(640, 360));
        for (int step = 1; step <= 10; step++)
            App.Touch(1, new(640 - step * 20, 360));
        Assert.True(Vector3.Distance(before, camera.WorldFocus) > 1);
        App.Lift(1);
        // Waits until the land has come to rest after the swipe, so it doesn't disturb the
        // positions used below.
        App.Advance(2);

        FarmEntityBehaviour[] fields = [.. Scene.PlayerMap.PlayerEntities.OfType<FarmEntityBehaviour>()];
        camera.SetCameraPosition(fields[0].Object.WorldPosition);
        App.Frames();
        App.Touch(1, GetScreenPosition(fields[0]));
        App.Lift(1);
        App.Advance(1.5f);
        Assert.IsType<FarmScreen>(ScreenController.Instance.Peek());
        // The finger isn't lifted between the fields, so they are sown in a single stroke. The
        // screen position is calculated anew for each field, in case the camera has moved
        // meanwhile.
        foreach (var field in fields)
            App.Touch(1, GetScreenPosition(field));
        App.Lift(1);
        Assert.All(fields, field => Assert.False(field.Recipes!.IsEmpty));

        static Vector2 GetScreenPosition(EntityBehaviour entity) => WorldController.Instance!.WorldToScreenPos(entity.Object.WorldPosition);
    }

    [Fact]
    public void FailedSceneChangeKeepsTheSceneAndTheCamera()
    {
        var world = WorldController.Instance!;
        world.CameraController.SetCameraPosition(new(4, 0, -9));
        world.CameraController.SetCameraSize(4);
        var before = Scene;
        // Set before the change of scene, because the factory of FailingFeature looks at it when a
        // scene is requested.
        FailingFeature.Failure = new InvalidOperationException("Closed");
        var travel = world.ChangeScene(force: true);
        App.Until(() => travel.IsCompleted);
        // A task wraps its failure in an AggregateException, so the thrown exception is the inner
        // one.
        Assert.Equal("Closed", travel.Exception?.InnerException?.Message);
        CheckView();

        App.Await(world.LoadScene());
        CheckView();

        void CheckView()
        {
            App.Advance(1);
            // Arguments are evaluated from left to right: the first is the scene before, and the
            // second stores the current one and passes it on. So this checks that the scene was
            // replaced and prepares the next call.
            Assert.NotSame(before, before = Scene);
            Assert.Equal((new Vector3(4, 0, -9), 4), (world.CameraController.WorldFocus, world.CameraController.Size));
            // Opening the shop shows that the game still reacts to the player, not just that the
            // view looks right.
            App.Click(MainScreen.Instance!.ShopButton.Rect);
            App.Until(() => ScreenController.Instance.IsScreen<ShopScreen>());
            App.Await(ScreenController.Instance.CloseAllScreens());
        }
    }

    /// <summary>The signs above buildings are updated when the inventory changes. That can happen in the frame in which the player leaves the scene.</summary>
    [Fact]
    public void SignsCanChangeWhileTheirSceneIsUnloaded()
    {
        // The unloading is deliberately not awaited yet, so the inventory changes while it is in
        // progress. The test passes if none of these steps throws.
        var unloading = WorldController.Instance!.UnloadCurrentScene();
        new ChangeInventory { stacks = [ItemStack.Money(1)] }.Run();
        App.Await(unloading);
        App.Await(WorldController.Instance.LoadScene());
    }

    [Fact]
    public void FailedPhotoLeavesTheWorldUnchanged()
    {
        var cameras = Cameras.Instance!;
        // The world is hidden beforehand, so the check at the end can tell restoring the earlier
        // visibility from simply turning it on.
        cameras.SetWorldVisible(false);
        bool isChanged = false;
        // The second function prepares the world and returns the function that undoes it. When
        // taking the photo throws, a change already made must be undone, and the exception must
        // still reach the caller.
        Assert.Throws<IOException>(() => cameras.Capture(() => throw new IOException(), () =>
        {
            isChanged = true;
            return () => isChanged = false;
        }));
        Assert.Equal((false, false), (isChanged, cameras.IsWorldVisible));
    }

    [Fact]
    public void LabelAboveAnEntityCountsDownToItsText()
    {
        var entity = Scene.PlayerMap.PlayerEntities.First();
        var label = new ExpansionWorldUI(entity.ui.AddProtoGui(1));
        var panel = entity.ui.GetEntityTooltip<Panel>()!;
        label.SetTimes(TimeRange.FromNow(Duration.Minutes(2)), (LString)"Open");
        App.Advance(.1f);
        Assert.Contains("2:00", panel.Object.GetBelow<Label>()!.Text);
        Assert.True(panel.Rect.Size.X > 50);
        // Moves the time of the game to the end of the countdown. The label follows in a later
        // frame, hence the wait for its text.
        Game.Pass(Duration.Minutes(2));
        App.Until(() => panel.Object.GetBelow<Label>()!.Text == "Open");
        label.Die();
        // The panel is removed with a delay of up to a frame, so the tooltip is looked up after
        // one.
        App.Frames();
        Assert.Null(entity.ui.GetEntityTooltip<Panel>());
    }

    /// <summary>The cells on which the player has built a brick road.</summary>
    static IEnumerable<Vector2Int> Paved => Scene.PlayerMap.RoadCells.Where(road => road.Value.RoadLvl == RoadLevel.Updated).Select(road => road.Key);

    /// <summary>
    /// The added half leads from the corner of the cell to its middle, so that small inaccuracies
    /// don't hit a neighbour. The result holds until the camera moves.
    /// </summary>
    static Vector2 On(Vector2Int cell) => WorldController.Instance!.WorldToScreenPos(FieldSpace.ToWorld(cell.ToVector2() + new Vector2(.5f)));

    static HomeSceneGrid Grid => HomeSceneGrid.Get()!;
    static IReadOnlyCollection<GrassEntityBehaviour> Tufts => GameSceneGrass.Get()!.Entities;

    sealed class Notice(int index) : EntityTooltipBase
    {
        public override int ReverseSiblingIndex => index;

        /// <summary>
        /// Hides the notice on screens of the default type, which is what the settings screen
        /// relies on in the tooltip test.
        /// </summary>
        public override bool HideOnScreen(ScreenType screen) => screen == ScreenType.Default;
    }

    /// <summary>Makes the loading of the next scene fail if a test wants it to.</summary>
    sealed class FailingFeature : Feature
    {
        public static Exception? Failure;

        /// <summary>
        /// Takes the failure out of the field, so it is thrown once and later loads work again.
        /// Without a failure the factory returns null.
        /// </summary>
        public override IEnumerable<IFeaturePart> Parts => [new SceneFactory(_ => Utils.Take(ref Failure) is { } failure ? throw failure : null)];
    }
}
