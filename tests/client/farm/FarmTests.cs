using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the farm with clicks, drags and sweeps on what the screen shows.</summary>
public sealed class FarmTests : GameTests
{
    static HomeScene Scene => WorldController.Instance!.Home!;
    static FarmEntityBehaviour[] Fields => [.. Scene.PlayerMap.PlayerEntities.OfType<FarmEntityBehaviour>()];

    [Fact]
    public void WheatIsSownRipensAndFillsTheBarn()
    {
        int wheat = Wheat;
        App.Click(GetScreenPosition(Fields[0]));
        App.Advance(1.5f);
        Assert.IsType<FarmScreen>(ScreenController.Instance.Peek());
        Sweep();
        Assert.All(Fields, field => Assert.False(field.Recipes!.IsEmpty));
        // All fields have been sown, so the panel closes.
        App.Advance(1);
        Assert.IsType<MainScreen>(ScreenController.Instance.Peek());

        Game.RestartLater(Duration.Minutes(3));
        Assert.All(Fields, field => Assert.True(field.Recipes!.Finished));
        App.Click(GetScreenPosition(Fields[0]));
        App.Advance(1.5f);
        Sweep();
        Assert.Contains(SoundEmitters.Runtime, emitter => emitter.ClipGUID == "harvest");
        Assert.Equal(wheat + 2 * Fields.Length, Wheat);

        Game.RestartLater(Duration.Zero);
        Assert.Equal(wheat + 2 * Fields.Length, Wheat);
        Assert.All(Fields, field => Assert.True(field.Recipes!.IsEmpty));
    }

    [Fact]
    public void FieldsBesideEachOtherHaveDifferentSoil()
    {
        var soils = Fields.ToDictionary(field => field.position, field => field.View!.Model.GetBelow<ModelParts>()!.Model!.Name);
        Assert.All(soils, field => Assert.All((Vector2[])[new(2, 0), new(0, 2)], step => Assert.NotEqual(field.Value, soils.GetValueOrDefault(field.Key + step))));
    }

    [Fact]
    public void CameraStaysWhereAPanelHasMovedIt()
    {
        var camera = WorldController.Instance!.CameraController;
        var before = camera.WorldFocus;
        App.Click(GetScreenPosition(Fields.MinBy(field => GetScreenPosition(field).Y)!));
        App.Advance(1.5f);
        var seen = camera.WorldFocus;
        Assert.NotEqual(before, seen);
        ScreenController.Instance.Peek()!.Close();
        App.Advance(1.5f);
        Assert.Equal(seen, camera.WorldFocus);
    }

    [Fact]
    public void ClickableAreaOfAFieldGrowsWithItsCrop()
    {
        float soil = Fields[0].View!.Bounds.Max.Y;
        App.Click(GetScreenPosition(Fields[0]));
        App.Advance(1.5f);
        Sweep();
        App.Advance(1);
        float seedlings = Fields[0].View!.Bounds.Max.Y;
        Game.Pass(Duration.Minutes(3));
        App.Advance(2);
        float ripe = Fields[0].View!.Bounds.Max.Y;
        Assert.True(ripe > 2 * seedlings);
        Game.RestartLater(Duration.Zero);
        Assert.Equal(Fields[0].View!.Bounds.Max.Y, ripe, 3);
        App.Click(GetScreenPosition(Fields[0]));
        App.Advance(1.5f);
        Sweep();
        App.Advance(1);
        Assert.Equal(soil, Fields[0].View!.Bounds.Max.Y, 3);
    }

    [Fact]
    public void MillShowsItsSacksOnlyAfterTheConstruction()
    {
        Game.RestartLater(Duration.Zero, map: map =>
        {
            var site = map.objects.Values.OfType<PlayerBuilding>().Single(building => building.data!.name == "feedMill");
            (site.step, site.stepTime, site.buildDuration) = (-1, Timestamp.Now, Duration.Minutes(1));
        });
        var mill = Scene.PlayerMap.PlayerEntities.OfType<ManufactureEntityBehaviour>().Single();
        var house = mill.Object.AllBelow<PlayerEntityView>().ToArray().Single(view => view.FindPart("sails") != null);
        Assert.NotSame(mill.View, house);
        Assert.False(house.FindPart("parts")!.Active);
        mill.Tap();
        App.Advance(2);
        Assert.Same(mill.View, house);
        Assert.True(house.FindPart("parts")!.Active);
    }

    /// <summary>The player lifts the building a second time before it has come down.</summary>
    [Fact]
    public void PartsOfAMovedBuildingReturnToTheirPositions()
    {
        var shed = Scene.PlayerMap.PlayerEntities.OfType<AnimalsEntityBehaviour>().First();
        App.Advance(.5f);
        Vector3[] GetPartPositions() => [.. shed.Object.Children.Select(part => part.Position)];
        var before = GetPartPositions();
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
            Assert.True(Vector3.Dot(Vector3.Transform(-Vector3.UnitZ, shed.Object.WorldRotation), FieldSpace.Near) > .7f);
        }
    }

    [Fact]
    public void CropWithoutModelsIsShownAsAnIcon()
    {
        var field = Fields[0];
        var wheat = field.Recipes!.data.elements[0];
        field.SetRecipeState(new() { rewards = wheat.rewards }, slot: 0, force: true);
        Assert.Equal(wheat.rewards[0].GetIcon(), field.ui.GetEntityTooltip<Image>()!.Sprite!.Name);
        field.ResetRecipeState();
        Assert.Null(field.ui.GetEntityTooltip<Image>());
    }

    [Fact]
    public void AFullBarnLeavesTheCropOnTheField()
    {
        App.Click(GetScreenPosition(Fields[0]));
        App.Advance(1.5f);
        Sweep();
        // The barn has room for the crop of one field only.
        int limit = Inventory.InstanceReadonly.storageLimit;
        Game.RestartLater(Duration.Minutes(3), wallet =>
        {
            int more = limit - wallet.storage - 3;
            wallet.items[GlobalConfigs.Instance.items.milk!.itemId] = more;
            wallet.storage += more;
        });
        var session = Connection.Current;
        App.Click(GetScreenPosition(Fields[0]));
        App.Advance(1.5f);
        Sweep();
        App.Advance(3);
        Assert.Equal(Fields.Length - 1, Fields.Count(field => field.Recipes!.Finished));
        Assert.Same(session, Connection.Current);
    }

    [Fact]
    public void CameraMovesUntilThePanelCoversNoField()
    {
        // Moves the camera until the farthest field is so low on the screen that the panel would cover the fields in front of it.
        var farthest = Fields.MaxBy(field => GetScreenPosition(field).Y)!;
        var world = WorldController.Instance!;
        var low = world.ScreenToFieldPos(GetScreenPosition(farthest) with { Y = Engine.App.Window.Size.Y * .4f });
        world.CameraController.MoveCameraTo(world.CameraController.WorldFocus + farthest.Object.Position - FieldSpace.ToWorld(low));
        App.Advance(2);
        var before = world.CameraController.Focus;
        App.Click(GetScreenPosition(farthest));
        App.Advance(1.5f);
        Assert.NotEqual(before, world.CameraController.Focus);
        foreach (var field in Fields)
            App.Click(Front(field));
        Assert.All(Fields, field => Assert.False(field.Recipes!.IsEmpty));
    }

    /// <summary>The sweep starts as soon as the panel is open, while the camera is still moving. The sweep must also work at a low frame rate.</summary>
    /// <param name="moves">The number of pointer events in each frame. The lower the frame rate, the more there are.</param>
    /// <param name="pause">The time from the click to the start of the sweep, in seconds.</param>
    /// <param name="isPressed">Whether the player sweeps with the sickle that the panel has already selected. Otherwise the player drags the sickle out of the panel.</param>
    [Theory]
    [InlineData(1, .1f, false), InlineData(6, .2f, false), InlineData(12, .3f, false)]
    [InlineData(1, .1f, true), InlineData(6, .2f, true), InlineData(12, .3f, true)]
    public void SweepHarvestsFieldsWhileTheCameraMoves(int moves, float pause, bool isPressed)
    {
        Sow(Fields, "wheat");
        Game.RestartLater(Duration.Minutes(3));
        Show(Fields[0], new(300, 260));
        var clicked = GetScreenPosition(Fields[0]);
        Play([() => App.Press(clicked), () => App.Release(), .. Enumerable.Repeat(() => App.Frames(), (int)(pause * 60))]);
        var swept = Fields[1..3];
        Vector2[] path = [.. isPressed ? (Vector2[])[] : [App.Center(((FarmScreen)Top).Tools.First().Rect)], .. swept.Select(GetScreenPosition)];
        List<Action> hand = [() => App.Press(path[0])];
        for (int i = 1; i < path.Length; i++)
            for (int step = 1; step <= 10; step++)
            {
                var point = Vector2.Lerp(path[i - 1], path[i], step / 10f);
                hand.Add(() => App.MoveTo(point));
            }
        Play([.. hand, () => App.Release()]);
        Assert.All(swept, field => Assert.True(field.Recipes!.IsEmpty));

        void Play(IEnumerable<Action> inputs)
        {
            foreach (var together in inputs.Chunk(moves))
                App.Stall(() => Array.ForEach(together, input => input()));
        }
    }

    [Fact]
    public void PanelMayCoverFieldsThatCantBeHarvested()
    {
        Sow(Fields[..3], "wheat");
        Sow(Fields[3..], "corn");
        Game.RestartLater(Duration.Minutes(3));
        Show(Fields[2], new(640, 375));
        var seen = WorldController.Instance!.CameraController.Focus;
        App.Click(GetScreenPosition(Fields[0]));
        App.Advance(1.5f);
        Assert.IsType<FarmScreen>(Top);
        Assert.Equal(seen, WorldController.Instance.CameraController.Focus);
    }

    [Fact]
    public void OpenScreenFitsIntoANarrowerWindow()
    {
        App.Click(MainScreen.Instance!.ShopButton.Rect);
        App.Advance(1);
        App.Resize(960, 640);
        App.Advance(1);
        var close = ScreenController.Instance.Peek()!.Object.GetBelow<RoundButton>()!;
        Assert.InRange(App.Center(close.Rect).X, 0, 960 - 20);
    }

    [Fact]
    public void DraggedSeedsAreSownWhenTheyReachTheClickedField()
    {
        App.Click(GetScreenPosition(Fields[0]));
        App.Advance(1.5f);
        var corn = ScreenController.Instance.GetTopScreen<FarmScreen>()!.Tools.ElementAt(1);
        // No field is sown before the seeds reach the field for which the panel was opened.
        var at = App.Center(corn.Rect);
        App.Press(at);
        bool isTipPutAway = false;
        Move(GetScreenPosition(Fields[2]));
        Assert.True(isTipPutAway);
        Assert.Contains(Scene.UI.Object.AllBelow<Label>().ToArray(), label => label.Text == "Begin here");
        Move(GetScreenPosition(Fields[0]));
        Assert.DoesNotContain(Scene.UI.Object.AllBelow<Label>().ToArray(), label => label.Text == "Begin here");
        Move(GetScreenPosition(Fields[1]));
        App.Release();
        App.Frames();
        Assert.All(Fields[..3], field => Assert.Equal("corn", field.Recipes!.RecipeFromSlot(0)!.rewards[0].item!.name));
        App.Advance(1);
        Assert.IsType<MainScreen>(ScreenController.Instance.Peek());

        void Move(Vector2 to)
        {
            for (int i = 1; i <= 8; i++)
            {
                App.MoveTo(Vector2.Lerp(at, to, i / 8f));
                App.Frames(2);
                isTipPutAway |= SoundEmitters.Runtime.Any(emitter => emitter.ClipGUID?.StartsWith("pageBack") == true);
            }
            at = to;
        }
    }

    /// <summary>The player drags seeds over other fields, but not over the field for which the panel was opened.</summary>
    /// <param name="isOverField">Whether the drag ends over a field. Otherwise it ends beside the fields.</param>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void SeedsForOtherFieldsAreSownOnlyIfDroppedOnAField(bool isOverField)
    {
        FarmEntityBehaviour[] fields = [.. Fields.OrderBy(field => GetScreenPosition(field).Y)];
        App.Click(GetScreenPosition(fields[^1]));
        App.Advance(1.5f);
        var corn = ScreenController.Instance.GetTopScreen<FarmScreen>()!.Tools.ElementAt(1);
        var beside = GetScreenPosition(fields[0]) + new Vector2(260, 0);
        App.Drag(8, [App.Center(corn.Rect), GetScreenPosition(fields[0]), GetScreenPosition(fields[1]), .. isOverField ? (Vector2[])[] : [beside]]);
        App.Frames();
        Assert.Equal(isOverField ? fields[..2] : [], fields.Where(field => !field.Recipes!.IsEmpty));
        App.Advance(1.5f);
        Assert.Equal(!isOverField, SaysBeginHere());
        App.Advance(1);
        Assert.False(SaysBeginHere());

        static bool SaysBeginHere() => Scene.UI.Object.AllBelow<Label>().ToArray().Any(label => label.Text == "Begin here");
    }

    /// <summary>If the player drags seeds straight from the panel to the clicked field, the fields on the way stay empty. If the drag makes a detour, it sows all fields that it touches.</summary>
    /// <param name="how">A description of the drag, for the failure message.</param>
    /// <param name="clicked">The index of the field for which the panel is opened.</param>
    /// <param name="path">The indices of the fields to which the player drags the seeds, one after another.</param>
    /// <param name="sown">The indices of the fields that are sown.</param>
    [Theory]
    [InlineData("straight", 0, new[] { 0 }, new[] { 0 })]
    [InlineData("straight and on", 0, new[] { 0, 1, 2 }, new[] { 0, 1, 2 })]
    [InlineData("round, to the clicked one", 0, new[] { 5, 2, 1, 0 }, new[] { 0, 1, 2, 5 })]
    [InlineData("along a row, to the clicked one", 4, new[] { 5, 4 }, new[] { 4, 5 })]
    [InlineData("over two others, to the clicked one behind them", 0, new[] { 5, 4, 0 }, new[] { 0, 4, 5 })]
    [InlineData("to and fro, by the clicked one", 1, new[] { 5, 4, 3, 0, 1, 2 }, new[] { 0, 1, 2, 3, 4, 5 })]
    [InlineData("round the clicked one, and back to it", 4, new[] { 3, 0, 1, 4 }, new[] { 0, 1, 3, 4 })]
    public void DraggedSeedsAreSownOnTheIntendedFields(string how, int clicked, int[] path, int[] sown)
    {
        foreach (int steps in (int[])[2, 20])
        {
            App.Click(GetScreenPosition(Fields[clicked]));
            App.Advance(1.5f);
            var corn = ScreenController.Instance.GetTopScreen<FarmScreen>()!.Tools.ElementAt(1);
            App.Drag(steps, [App.Center(corn.Rect), .. path.Select(field => GetScreenPosition(Fields[field]))]);
            App.Advance(1);
            Assert.True(sown.SequenceEqual(Enumerable.Range(0, Fields.Length).Where(field => !Fields[field].Recipes!.IsEmpty)), $"{how}, {steps} steps");
            Game.RestartLater(Duration.Minutes(10));
            new Recipes.CollectRecipes { list = [.. sown.Select(field => new Recipes.BuildingSlotInfo(Fields[field].SceneId, 0))] }.Run();
        }
    }

    /// <summary>On its way to the clicked field, the drag can pass over other fields, which must not be sown.</summary>
    /// <param name="corner">The quarter of the clicked field in which the drag ends, from 0 to 3.</param>
    [Theory]
    [InlineData(0), InlineData(1), InlineData(2), InlineData(3)]
    public void SeedsDraggedStraightToTheClickedFieldAreSownOnlyThere(int corner)
    {
        var sown = new List<FarmEntityBehaviour>();
        foreach (var field in Fields.OrderByDescending(field => GetScreenPosition(field).Y))
        {
            sown.Add(field);
            App.Click(GetScreenPosition(field));
            App.Advance(1.5f);
            var end = field.RectInt.ToFloatRect().Center + new Vector2(corner % 2 - .5f, corner / 2 - .5f) * field.RectInt.width / 2;
            App.Drag(20, App.Center(((FarmScreen)Top).Tools.First().Rect), WorldController.Instance!.WorldToScreenPos(FieldSpace.ToWorld(end)));
            App.Advance(1);
            Assert.Equal(Fields.Where(sown.Contains), Fields.Where(field => !field.Recipes!.IsEmpty));
            App.Await(ScreenController.Instance.CloseAllScreens());
            App.Advance(.6f);
        }
    }

    /// <summary>The player drags seeds from the panel to the clicked field, with a slight turn at a neighbouring field. This sows both fields, not only the clicked one.</summary>
    [Fact]
    public void SeedsDraggedInACurveAreSownOnBothFields()
    {
        // This test needs a path with only a slight turn. At this level, the panel has so many crops that the drag begins far enough to the side.
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 30);
        App.Click(GetScreenPosition(Fields[0]));
        App.Advance(1.5f);
        App.Drag(20, App.Center(((FarmScreen)Top).Tools.First().Rect), GetScreenPosition(Fields[3]), GetScreenPosition(Fields[0]));
        App.Advance(1);
        Assert.Equal([Fields[0], Fields[3]], Fields.Where(field => !field.Recipes!.IsEmpty));
    }

    /// <summary>If the barn has room for the crop of only one field, the clicked field has priority, even if the sickle reaches it last.</summary>
    /// <param name="room">The free space in the barn. The crop of one field takes 2.</param>
    /// <param name="toClicked">Whether the drag ends on the clicked field. Otherwise, the sickle never reaches this field.</param>
    /// <param name="cut">The indices of the fields that are harvested.</param>
    [Theory]
    [InlineData(100, false, new[] { 1, 2 }), InlineData(2, false, new[] { 2 })]
    [InlineData(100, true, new[] { 0, 1, 2 }), InlineData(2, true, new[] { 0 })]
    public void SickleHarvestsAllRipeFieldsOnItsPath(int room, bool toClicked, int[] cut)
    {
        App.Click(GetScreenPosition(Fields[0]));
        App.Advance(1.5f);
        Sweep();
        Game.RestartLater(Duration.Minutes(3), wallet =>
        {
            wallet.items.Clear();
            wallet.SetItems(100 - room, "milk");
        });
        App.Click(GetScreenPosition(Fields[0]));
        App.Advance(1.5f);
        var sickle = ((FarmScreen)Top).Tools.First();
        var beside = GetScreenPosition(Fields[2]) + new Vector2(260, 0);
        App.Drag(8, [App.Center(sickle.Rect), beside, GetScreenPosition(Fields[2]), GetScreenPosition(Fields[1]), toClicked ? GetScreenPosition(Fields[0]) : GetScreenPosition(Fields[1]) + new Vector2(100, 150)]);
        App.Advance(1.5f);
        Assert.Equal(cut, Enumerable.Range(0, Fields.Length).Where(field => Fields[field].Recipes!.IsEmpty));
        if (room == 100)
            return;
        // The screen about the full barn opens once, not for each field.
        Assert.IsType<InventoryUpgradeScreen>(Top);
        Top.Close();
        App.Advance(1.5f);
        // The panel still offers the sickle, although the clicked field may be empty now.
        Assert.IsType<CollectItemProductionTool>(Assert.Single(Assert.IsType<FarmScreen>(Top).Tools).Tool);
        CheckPanelIsThere();
    }

    /// <summary>The player lacks coins for seeds, or compost for a withered tree, and doesn't buy them. The panel must then be open again.</summary>
    /// <param name="isTree">Whether the panel belongs to the withered tree. Otherwise it belongs to a field.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void PanelReturnsAfterThePlayerDeclinesAPurchase(bool isTree)
    {
        Game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = 20;
            wallet.items.Clear();
            wallet.currency[CurrencyType.Money].count = 0;
            wallet.currency[CurrencyType.Cash].count = 20;
        });
        var tree = Scene.PlayerMap.PlayerEntities.OfType<TreeEntityBehaviour>().Single();
        for (int harvest = 0; isTree && harvest < tree.Recipes!.data.totalHarvestingBeforeDecay; harvest++)
        {
            Game.GoTo(tree.Recipes.FinishTime);
            new Recipes.CollectRecipe { building = tree.SceneId }.Run();
        }
        ProductionEntityBehaviour entity = isTree ? tree : Fields[0];
        App.Click(GetScreenPosition(entity));
        App.Advance(1.5f);
        for (int i = 0; i < 3; i++)
        {
            var panel = Top;
            App.Drag(6, App.Center(panel.Object.AllBelow<ProductionItemView>().ToArray().First(view => view.Tool is RestoreTreeTool or { Data.cost.Length: > 0 }).Rect), GetScreenPosition(entity));
            App.Until(() => Top is NotEnoughResourcesPopup { Locked: false });
            App.Advance(1);
            if (isTree && i == 2)
            {
                App.Click(((NotEnoughResourcesPopup)Top).BuyButton.Rect);
                App.Advance(2);
                Assert.False(tree.Recipes!.IsDecayed);
                Assert.IsType<MainScreen>(Top);
                return;
            }
            App.Press(Key.Escape);
            App.Until(() => Top == panel);
            App.Advance(1);
            CheckPanelIsThere();
        }
    }

    /// <summary>The season's popup can open while the panel of a field is open. The player must still be able to use the panel's tools.</summary>
    [Fact]
    public void SeasonPopupDoesntCoverTheTools()
    {
        App.Click(GetScreenPosition(Fields[0]));
        App.Advance(1.5f);
        SeasonPassRewardPopup.Instance.Show();
        App.Advance(.5f);
        App.Drag(6, App.Center(((FarmScreen)Top).Tools.First().Rect), GetScreenPosition(Fields[0]));
        App.Frames();
        Assert.False(Fields[0].Recipes!.IsEmpty);
    }

    /// <summary>A message box opens above the panel while the player is still holding the seeds. That ends the sweep.</summary>
    [Fact]
    public void PanelClosesAfterSowingEvenBehindAMessageBox()
    {
        App.Click(GetScreenPosition(Fields[0]));
        App.Advance(1.5f);
        Vector2[] path = [App.Center(((FarmScreen)Top).Tools.First().Rect), .. Fields.Select(GetScreenPosition)];
        App.Press(path[0]);
        for (int i = 1; i < path.Length; i++)
            for (int step = 1; step <= 4; step++)
                App.MoveTo(Vector2.Lerp(path[i - 1], path[i], step / 4f));
        MessageBoxPopup.ShowMessage((LString)"News").Forget();
        App.Until(() => Top is MessageBoxPopup);
        App.Release();
        App.Advance(1);
        App.Await(ScreenController.Instance.PopScreen<MessageBoxPopup>());
        App.Advance(1);
        Assert.All(Fields, field => Assert.False(field.Recipes!.IsEmpty));
        Assert.IsType<MainScreen>(Top);
    }

    /// <summary>The panel disappears when the player drags the sickle out of it.</summary>
    [Fact]
    public void ThePanelDoesNotComeBackAfterTheHarvest()
    {
        App.Click(GetScreenPosition(Fields[0]));
        App.Advance(1.5f);
        Sweep();
        Game.RestartLater(Duration.Minutes(3));
        App.Click(GetScreenPosition(Fields[0]));
        App.Advance(1.5f);
        var panel = Panel();
        App.Drag(8, [App.Center(((FarmScreen)ScreenController.Instance.Peek()!).Tools.First().Rect), .. Fields.Select(GetScreenPosition)]);
        for (int i = 0; i < 30; i++)
        {
            Assert.Equal(0, panel.Alpha);
            App.Frames();
        }
        App.Advance(1);
        App.Click(GetScreenPosition(Fields[0]));
        App.Advance(1.5f);
        CheckPanelIsThere();
    }

    /// <summary>The camera may move between the two clicks, so that the second one hits something else.</summary>
    [Fact]
    public void ADoubleClickOnAnEmptyFieldOnlyOpensItsPanel()
    {
        var camera = WorldController.Instance!.CameraController;
        var start = camera.WorldFocus;
        foreach (var field in Fields)
            foreach (float pause in (float[])[.05f, .15f, .25f, .35f])
            {
                camera.SetCameraPosition(start);
                App.Frames();
                var position = GetScreenPosition(field);
                App.Click(position);
                App.Advance(pause);
                App.Click(position);
                App.Advance(1);
                Assert.Same(field, Assert.IsType<FarmScreen>(Top).Entity);
                Assert.All(Fields, field => Assert.True(field.Recipes!.IsEmpty));
                App.Await(ScreenController.Instance.CloseAllScreens());
                App.Advance(.6f);
            }
    }

    /// <summary>The sickle is selected. A click or double click on an empty field only changes the tool to seeds; the next clicks and sweeps sow.</summary>
    /// <param name="pause">The time between the clicks, in seconds.</param>
    /// <param name="sweeps">Whether the player then drags the pointer over two empty fields, instead of clicking them.</param>
    [Theory]
    [InlineData(.1f, false), InlineData(.35f, false), InlineData(.1f, true), InlineData(.35f, true)]
    public void DoubleClickOnAnEmptyFieldOnlySelectsItWhileAnotherIsRipe(float pause, bool sweeps)
    {
        // Uses the farthest field, so that its ripe crop doesn't cover the others.
        Sow([Fields.MaxBy(field => GetScreenPosition(field).Y)!], "wheat");
        Game.RestartLater(Duration.Minutes(3));
        App.Click(GetScreenPosition(Fields.Single(field => field.Recipes!.Finished)));
        App.Advance(1.5f);
        FarmEntityBehaviour[] empty = [.. Fields.Where(field => field.Recipes!.IsEmpty)];
        App.Click(GetScreenPosition(empty[0]));
        App.Advance(pause);
        if (sweeps)
            App.Drag(5, GetScreenPosition(empty[0]), GetScreenPosition(empty[1]));
        else
        {
            App.Click(GetScreenPosition(empty[0]));
            App.Advance(pause);
            Assert.Same(empty[0], Assert.IsType<FarmScreen>(Top).Entity);
            Assert.All(empty, field => Assert.True(field.Recipes!.IsEmpty));
            // After two quick clicks, a third one on the same field would be ignored, so the test clicks the other field first.
            foreach (int next in pause > .25f ? [0, 1] : (int[])[1, 0])
                App.Click(GetScreenPosition(empty[next]));
        }
        Assert.Equal(empty[2..], Fields.Where(field => field.Recipes!.IsEmpty));
    }

    [Fact]
    public void DoubleClickHarvestsARipeFieldWhileThePanelOffersSeeds()
    {
        Sow(Fields[..1], "wheat");
        Game.RestartLater(Duration.Minutes(3));
        App.Click(GetScreenPosition(Fields.First(field => field.Recipes!.IsEmpty)));
        App.Advance(1.5f);
        var ripe = Fields.Single(field => field.Recipes!.Finished);
        for (int i = 0; i < 2; i++)
        {
            Assert.False(ripe.Recipes!.IsEmpty);
            App.Click(GetScreenPosition(ripe));
            App.Advance(.1f);
        }
        Assert.True(ripe.Recipes!.IsEmpty);
    }

    [Fact]
    public void ARowOfQuickClicksOnAnEmptyFieldOnlyOpensItsPanel()
    {
        var position = GetScreenPosition(Fields[0]);
        for (int i = 0; i < 5; i++)
        {
            App.Click(position);
            App.Advance(.12f);
        }
        Assert.Same(Fields[0], Assert.IsType<FarmScreen>(Top).Entity);
        Assert.True(Fields[0].Recipes!.IsEmpty);
    }

    /// <summary>The sowing waits until the server has responded to an earlier request.</summary>
    [Fact]
    public void AFieldThatIsPressedWhileTheServerIsBusyIsSownLater()
    {
        App.Click(GetScreenPosition(Fields[0]));
        App.Advance(1.5f);
        new ServerQuestion().Run();
        App.Stall(() =>
        {
            App.Click(GetScreenPosition(Fields[0]));
            App.Click(GetScreenPosition(Fields[1]));
        });
        App.Advance(1);
        Assert.Equal([Fields[0], Fields[1]], Fields.Where(field => !field.Recipes!.IsEmpty));
    }

    /// <summary>The player has more crops than the panel can show at once.</summary>
    [Fact]
    public void PanelScrollsToTheSelectedCrop()
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 30);
        var last = Fields[0].Recipes!.data.elements.Where(recipe => recipe.CanUse).MaxBy(recipe => recipe.level)!;
        Scene.PlayerMap.LastSown = last.fileId;
        for (int i = 0; i < 2; i++)
        {
            App.Click(GetScreenPosition(Fields[i]));
            App.Advance(1.5f);
            var chosen = ((FarmScreen)Top).Tools.Single(tool => tool.IsChosen);
            Assert.Same(last, chosen.Tool!.Data);
            App.Click(chosen.Rect);
            Assert.False(Fields[i].Recipes!.IsEmpty);
            App.Await(ScreenController.Instance.CloseAllScreens());
            App.Advance(1);
        }
    }

    [Fact]
    public void HarvestedFieldOffersSeedsWhileOthersAreRipe()
    {
        App.Click(GetScreenPosition(Fields[0]));
        App.Advance(1.5f);
        Sweep();
        Game.RestartLater(Duration.Minutes(3));
        // The lowest field on the screen is in front of all others, so no crop covers it.
        var field = Fields.MinBy(field => GetScreenPosition(field).Y)!;
        for (int i = 0; i < 3; i++)
        {
            App.Click(GetScreenPosition(field));
            App.Advance(1.5f);
        }
        Assert.Equal([field], Fields.Where(field => field.Recipes!.IsEmpty));
        Assert.NotNull(((FarmScreen)ScreenController.Instance.Peek()!).Tools.First().Tool!.Data);
    }

    [Theory]
    [InlineData(.97f, .6f), InlineData(.03f, .6f), InlineData(.5f, .97f)]
    public void NeighboursOfAFieldAtTheEdgeOfTheWindowComeIntoView(float x, float y)
    {
        var (camera, window) = (WorldController.Instance!.CameraController, Engine.App.Window.Size);
        var field = Fields.MinBy(field => Vector2.Distance(GetScreenPosition(field), new Vector2(1 - x, 1 - y) * window))!;
        camera.SetCameraPosition(camera.WorldFocus + field.Object.WorldPosition - WorldController.Instance.ScreenToWorldPos(new Vector2(x, y) * window));
        App.Advance(.2f);
        App.Click(GetScreenPosition(field));
        App.Advance(1.5f);
        Assert.IsType<FarmScreen>(ScreenController.Instance.Peek());
        Assert.All(Fields, field => Assert.True(new RectF(0, 0, window.X, window.Y).Contains(GetScreenPosition(field)), $"{GetScreenPosition(field)}"));
    }

    [Fact]
    public void MovedFieldReturnsWhenThePlayerCancels()
    {
        var field = Fields[0];
        var home = field.position;
        Assert.True(EntityPlaceChecker.TryFindPositionNear(field, 20, out var free));
        MoveTo(free, tool => tool.CancelButton);
        Assert.Equal(home, field.position);

        MoveTo(free, tool => tool.ApplyButton);
        Assert.Equal(free.ToVector2(), field.position);
        Assert.Equal(free.ToVector2(), new(field.profileEntity!.x, field.profileEntity.y));
        Assert.Same(field, Scene.PlayerMap.GetEntity(free.ToVector2()));
        Assert.Null(Scene.PlayerMap.GetEntity(home));

        void MoveTo(Vector2Int corner, Func<EditEntityTool, BlockButton> button)
        {
            App.Press(GetScreenPosition(field));
            App.Advance(.7f);
            App.MoveTo(WorldController.Instance!.WorldToScreenPos(FieldSpace.ToWorld(corner.ToVector2() + Vector2.One)));
            App.Frames(2);
            App.Release();
            Assert.Equal(corner.ToVector2(), field.position);
            App.Click(button(MainScreen.Instance!.EditTool).Rect);
            App.Advance(.5f);
        }
    }

    [Fact]
    public void OneFrameASecondIsEnoughToLookAroundAndToSow()
    {
        var (from, step) = (GetScreenPosition(Fields[0]), new Vector2(-60, 0));
        App.Stall(() =>
        {
            App.Press(from);
            App.Advance(.3f);
            App.MoveTo(from + step);
            App.Advance(1);
        });
        App.Frames();
        Assert.Equal(0, Vector2.Distance(from + step, GetScreenPosition(Fields[0])), 1f);
        App.Release();
        Assert.IsType<MainScreen>(ScreenController.Instance.Peek());

        App.Advance(1);
        App.Stall(() =>
        {
            App.Press(GetScreenPosition(Fields[0]));
            App.Advance(.3f);
            App.Release();
            App.Advance(1);
        });
        App.Advance(1.5f);
        App.Stall(Sweep);
        Assert.All(Fields, field => Assert.False(field.Recipes!.IsEmpty));
    }

    [Fact]
    public void HungryCowsEatAndGiveMilk()
    {
        var pen = Scene.PlayerMap.PlayerEntities.OfType<AnimalsEntityBehaviour>().Single();
        App.Click(GetScreenPosition(pen));
        App.Advance(1.5f);
        App.Click(ScreenController.Instance.GetTopScreen<AnimalsScreen>()!.Tools.First().Rect);
        Assert.Equal(3, pen.Recipes!.CountActive);

        Game.RestartLater(Duration.Minutes(15));
        pen = Scene.PlayerMap.PlayerEntities.OfType<AnimalsEntityBehaviour>().Single();
        // After the first click, the sign is no longer at this position. The second click must be ignored.
        var sign = App.Center(Scene.UI.Object.GetBelow<Pin>()!.Rect);
        App.Click(sign);
        App.Advance(.35f);
        App.Click(sign);
        App.Advance(1.5f);
        var cows = ScreenController.Instance.GetTopScreen<AnimalsScreen>()!.Animals;
        App.Drag(4, [.. cows.Select(cow => App.Center(cow.Rect))]);
        Assert.Equal(3, Inventory.InstanceReadonly.Count(GlobalConfigs.Instance.items.milk));
    }

    [Fact]
    public void ATreeBlossomsBearsGreenFruitThatRipensAndWithersAfterItsLastHarvest()
    {
        var tree = Scene.PlayerMap.PlayerEntities.OfType<TreeEntityBehaviour>().Single();
        for (int harvest = 0; harvest < tree.Recipes!.data.totalHarvestingBeforeDecay; harvest++)
        {
            var (start, finish) = (tree.Recipes.Start, tree.Recipes.FinishTime);
            Assert.Equal("appleTreeGrowing1", LookAt(start + (finish - start) * .4f));
            Assert.Equal("appleTreeGrowing2", LookAt(start + (finish - start) * .6f));
            Assert.Equal("appleTreeGrowing2", LookAt(finish - Duration.Seconds(3)));
            Assert.Equal("appleTree", LookAt(finish));
            App.Click(GetScreenPosition(tree));
            App.Advance(1.5f);
            App.Drag(1, [App.Center(((TreeScreen)ScreenController.Instance.Peek()!).Tools.First().Rect), GetScreenPosition(tree)]);
            App.Advance(1.5f);
        }
        Assert.Equal("appleTreeWithered", LookAt(GameTime.time));

        string LookAt(Timestamp time)
        {
            Game.GoTo(time);
            App.Advance(1.5f);
            return tree.View!.Model.GetBelow<MeshRenderer>()!.Mesh!.Name;
        }
    }

    /// <summary>A bakery stands in front of the tree. Its roof slopes, so a part of the tree is visible beside the roof and must accept clicks.</summary>
    [Fact]
    public void TreeAcceptsClicksBesideTheRoofInFrontOfIt()
    {
        Game.BuildBakery();
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
        var seen = TutorialTargets.GetArea(Scene.PlayerMap.PlayerEntities.OfType<TreeEntityBehaviour>().Single());
        Assert.IsType<TreeEntityBehaviour>(Scene.RaycastTap(seen.Min + seen.Size * new Vector2(.4f, .65f)));
    }

    /// <summary>The carrots behind the wheat are visible between its ears, but a click there still counts for the wheat.</summary>
    [Fact]
    public void RipeWheatAcceptsClicksUpToItsLastRow()
    {
        var near = Fields.MinBy(field => GetScreenPosition(field).Y)!;
        var recipes = near.Recipes!.data.elements;
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 10);
        foreach (var field in Fields)
            new Recipes.AddRecipes { recipe = field.SceneId == near.SceneId ? recipes[0] : recipes.First(recipe => recipe.rewards[0].item?.name == "carrot"), list = [new(field.SceneId, 0)] }.Run();
        Game.RestartLater(Duration.Minutes(3));
        near = Fields.Single(field => field.Recipes!.Finished);
        var ground = near.RectInt.ToFloatRect().Grow(-.15f);
        // The two far edges of the field. They connect its left, its farthest and its right corner on the screen.
        Vector2[] edge = [new(ground.X, ground.Top), ground.Min, new(ground.Right, ground.Y)];
        for (int i = 0; i <= 20; i++)
        {
            var position = Vector2.Lerp(edge[i / 11], edge[i / 11 + 1], i % 11 / 10f);
            Assert.Same(near, Scene.RaycastTap(WorldController.Instance!.WorldToScreenPos(FieldSpace.ToWorld(position) + new Vector3(0, .75f * near.View!.Bounds.Max.Y, 0))));
        }
    }

    [Fact]
    public void AStillFarmAllocatesNothing()
    {
        // Starting the background sounds allocates memory, so this waits until all of them have started.
        App.Advance(5);
        Game.CheckStill("farm");
    }

    static int Wheat => Inventory.InstanceReadonly.Count(GlobalConfigs.Instance.items.wheat);

    static Vector2 GetScreenPosition(EntityBehaviour entity) => WorldController.Instance!.WorldToScreenPos(entity.Object.WorldPosition);

    /// <summary>Returns a screen position on the entity's ground, near the corner that is lowest on the screen.</summary>
    static Vector2 Front(PlayerEntityBehaviour entity)
    {
        var ground = entity.RectInt.ToFloatRect().Grow(-.3f);
        return new[] { ground.Min, ground.Max, new(ground.Min.X, ground.Max.Y), new(ground.Max.X, ground.Min.Y) }
            .Select(corner => WorldController.Instance!.WorldToScreenPos(FieldSpace.ToWorld(corner))).MinBy(point => point.Y);
    }

    /// <summary>Moves the camera so that the entity is at this position of the screen.</summary>
    void Show(EntityBehaviour entity, Vector2 point)
    {
        var world = WorldController.Instance!;
        world.CameraController.SetCameraPosition(world.CameraController.WorldFocus + entity.Object.WorldPosition - world.ScreenToWorldPos(point));
        App.Frames();
    }

    static void Sow(FarmEntityBehaviour[] fields, string crop) => new Recipes.AddRecipes
    {
        recipe = fields[0].Recipes!.data.elements.First(recipe => recipe.rewards[0].item!.name == crop),
        list = [.. fields.Select(field => new Recipes.BuildingSlotInfo(field.SceneId, 0))],
    }.Run();

    void Sweep() => App.Drag(3, [.. Fields.Select(GetScreenPosition)]);

    static CanvasGroup Panel() => Top.Object.GetBelow<BottomPanel>()!.Object.Get<CanvasGroup>()!;

    static void CheckPanelIsThere() => Assert.Equal((1, true), (Panel().Alpha, Panel().TakesPointers));
}
